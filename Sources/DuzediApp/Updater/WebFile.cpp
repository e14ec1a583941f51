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
    const auto isTooLarge = std::make_shared<bool>(false);
    QObject::connect(reply, &QNetworkReply::readyRead, reply,
                     [reply, &target, isTooLarge, maximumSize = file.maximumSize] {
                         const QByteArray data = reply->readAll();
                         *isTooLarge = target.pos() + data.size() > maximumSize;
                         if (*isTooLarge || target.write(data) != data.size())
                             reply->abort();
                     });
    QObject::connect(reply, &QNetworkReply::finished, reply, [reply, isTooLarge, done] {
        const int status = reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
        const bool isOtherAnswer = status != 0 && status != 200;
        if (isOtherAnswer || reply->error() != QNetworkReply::NoError)
            done(WebFailure{isOtherAnswer ? status : 0, *isTooLarge, reply->errorString()});
        else
            done(std::nullopt);
    });
    return transfer;
}

}
