#include "Screen/ScreenshotPortal.h"

#include <QDBusConnection>
#include <QDBusInterface>
#include <QDBusMessage>
#include <QDBusObjectPath>
#include <QEventLoop>
#include <QFile>
#include <QImageReader>
#include <QThread>
#include <QTimer>
#include <QUrl>
#include <QUuid>

#include <memory>
#include <optional>

namespace duzedi {

namespace {

const QString service = QStringLiteral("org.freedesktop.portal.Desktop");
const QString requestInterface = QStringLiteral("org.freedesktop.portal.Request");

/// Waits for the one answer to a request.
class PortalAnswer : public QObject {
    Q_OBJECT

public:
    struct Response {
        uint code = 2; // 0 for success, 1 when the user refused
        QVariantMap results;
    };
    std::optional<Response> response;

public Q_SLOTS:
    void receive(uint code, const QVariantMap &results)
    {
        response = Response{code, results};
        Q_EMIT received();
    }

Q_SIGNALS:
    void received();
};

QString requestPath(const QDBusConnection &bus, const QString &token)
{
    const QString sender = bus.baseService().mid(1).replace(u'.', u'_');
    return QStringLiteral("/org/freedesktop/portal/desktop/request/") + sender + u'/' + token;
}

tl::expected<QImage, QString> readAndRemove(const QString &address)
{
    const QUrl url(address);
    if (!url.isLocalFile())
        return tl::unexpected(QStringLiteral("no local file: ") + address);
    const QString path = url.toLocalFile();
    QImageReader reader(path);
    reader.setDecideFormatFromContent(true);
    const QImage image = reader.read();
    QFile::remove(path);
    if (image.isNull())
        return tl::unexpected(reader.errorString());
    return image;
}

tl::expected<QImage, QString> ask(QDBusConnection bus, std::chrono::milliseconds limit)
{
    if (!bus.isConnected())
        return tl::unexpected(bus.lastError().message());
    const QString token = QStringLiteral("ruzidizo_") + QUuid::createUuid().toString(QUuid::Id128);
    const QString path = requestPath(bus, token);

    PortalAnswer answer;
    QEventLoop loop;
    QObject::connect(&answer, &PortalAnswer::received, &loop, &QEventLoop::quit);
    QTimer::singleShot(limit, &loop, &QEventLoop::quit);
    // Listening before asking: the answer may come at once.
    bus.connect(service, path, requestInterface, QStringLiteral("Response"), &answer, SLOT(receive(uint, QVariantMap)));

    QDBusMessage call = QDBusMessage::createMethodCall(service, QStringLiteral("/org/freedesktop/portal/desktop"),
                                                       QStringLiteral("org.freedesktop.portal.Screenshot"),
                                                       QStringLiteral("Screenshot"));
    call << QString() << QVariantMap{{QStringLiteral("handle_token"), token}, {QStringLiteral("interactive"), false}};
    QString refusal;
    QDBusPendingCallWatcher watcher(bus.asyncCall(call, static_cast<int>(limit.count())));
    QObject::connect(&watcher, &QDBusPendingCallWatcher::finished, &loop, [&] {
        if (watcher.isError()) {
            refusal = watcher.error().message();
            loop.quit();
        }
    });
    if (!answer.response)
        loop.exec();

    if (!refusal.isEmpty())
        return tl::unexpected(refusal);
    if (!answer.response) {
        bus.send(QDBusMessage::createMethodCall(service, path, requestInterface, QStringLiteral("Close")));
        return tl::unexpected(QStringLiteral("timed out"));
    }
    if (answer.response->code != 0)
        return tl::unexpected(QStringLiteral("refused with code ") + QString::number(answer.response->code));
    return readAndRemove(answer.response->results.value(QStringLiteral("uri")).toString());
}

}

tl::expected<QImage, QString> ScreenshotPortal::capture(std::chrono::milliseconds limit)
{
    // A thread and a connection of its own: the answer needs an event loop, and the caller's must stand still.
    tl::expected<QImage, QString> result;
    const std::unique_ptr<QThread> thread(QThread::create([&] {
        const QString name = QUuid::createUuid().toString();
        result = ask(QDBusConnection::connectToBus(QDBusConnection::SessionBus, name), limit);
        QDBusConnection::disconnectFromBus(name);
    }));
    thread->start();
    thread->wait();
    return result;
}

}

#include "ScreenshotPortal.moc"
