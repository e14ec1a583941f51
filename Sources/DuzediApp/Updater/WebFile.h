#pragma once

#include <QSslConfiguration>
#include <QString>
#include <QUrl>

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>

class QIODevice;
class QNetworkAccessManager;
class QNetworkReply;

namespace duzedi {

/// A file on a web server.
struct WebFile {
    QUrl url;
    std::int64_t maximumSize = 0; // bytes
    QByteArray accept = "*/*"; // kinds of content
    QSslConfiguration encryption = QSslConfiguration::defaultConfiguration();
};

struct WebFailure {
    int status = 0; // of the server, when it answered something else than the file
    bool isTooLarge = false;
    QString message; // about the connection
};

struct EndOfTransfer {
    void operator()(QNetworkReply *reply) const;
};
/// Ends with its owner, then without a word.
using Transfer = std::unique_ptr<QNetworkReply, EndOfTransfer>;

/// Writes the file to `target` while it arrives, then calls `done`. Fails at once when it is larger than allowed, when
/// nothing arrives for a minute, and when the server leads from HTTPS to something less safe.
[[nodiscard]] Transfer fetch(QNetworkAccessManager &network, const WebFile &file, QIODevice &target,
                             const std::function<void(std::optional<WebFailure>)> &done);

}
