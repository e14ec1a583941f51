#include "Updater/WebFile.h"

#include <QNetworkAccessManager>
#include <QNetworkReply>

namespace duzedi {

namespace {

constexpr int patience = 60000; // ms

QNetworkRequest request(const WebFile &file)
{
    QNetworkRequest result(file.url);
    result.setTransferTimeout(patience);
    result.setSslConfiguration(file.encryption);
    result.setAttribute(QNetworkRequest::RedirectPolicyAttribute, QNetworkRequest::NoLessSafeRedirectPolicy);
    result.setHeader(QNetworkRequest::UserAgentHeader, QStringLiteral("Ruzidizo-Updater"));
    result.setRawHeader("Accept", file.accept);
    result.setRawHeader("Accept-Encoding", "identity"); // so that the announced size is the one that arrives
    return result;
}

/// A disk that gets full first takes a part without a word.
bool writeAll(QIODevice &target, QByteArrayView data)
{
    while (!data.isEmpty()) {
        const qint64 written = target.write(data.data(), data.size());
        if (written < 1)
            return false;
        data = data.sliced(written);
    }
    return true;
}

}

void EndOfTransfer::operator()(QNetworkReply *reply) const
{
    reply->disconnect();
    reply->abort();
    reply->deleteLater(); // it may be telling of its end
}

Transfer fetch(QNetworkAccessManager &network, const WebFile &file, QIODevice &target,
               const std::function<void(std::optional<WebFailure>)> &done)
{
    Transfer transfer(network.get(request(file)));
    QNetworkReply *reply = transfer.get();
    const auto own = std::make_shared<WebFailure>(); // why this side has ended it
    QObject::connect(reply, &QNetworkReply::readyRead, reply, [reply, &target, own, maximumSize = file.maximumSize] {
        const QByteArray data = reply->readAll();
        own->isTooLarge = target.pos() + data.size() > maximumSize;
        if (!own->isTooLarge && !writeAll(target, data))
            own->message = target.errorString(); // the disk is full
        if (own->isTooLarge || !own->message.isEmpty())
            reply->abort();
    });
    QObject::connect(reply, &QNetworkReply::finished, reply, [reply, own, done] {
        const int status = reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
        const bool isOtherAnswer = status != 0 && status != 200;
        if (isOtherAnswer || reply->error() != QNetworkReply::NoError)
            done(WebFailure{isOtherAnswer ? status : 0, own->isTooLarge,
                            own->message.isEmpty() ? reply->errorString() : own->message});
        else
            done(std::nullopt);
    });
    return transfer;
}

}
