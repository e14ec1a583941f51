#include "Capture/DebugCaptureHelper.h"

#include "Capture/ScreenCaptureError.h"
#include "Screen/ScreenGrabber.h"
#include "Shell/Bundle/AppBundle.h"
#include "Shell/Log/RuntimeLogger.h"

#include <QEventLoop>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QThread>
#include <QTimer>
#include <QUrlQuery>

#include <cmath>
#include <memory>

namespace duzedi {

namespace {

constexpr std::chrono::seconds limit{8};
constexpr std::chrono::milliseconds listingLifetime{350};

QUrl withQuery(QUrl address, const QList<std::pair<QString, qint64>> &items)
{
    QUrlQuery query;
    for (const auto &[name, value] : items)
        query.addQueryItem(name, QString::number(value));
    address.setQuery(query);
    return address;
}

std::optional<QByteArray> fetchHere(const QUrl &address)
{
    QNetworkAccessManager network;
    const std::unique_ptr<QNetworkReply> reply(network.get(QNetworkRequest(address)));
    QEventLoop loop;
    QObject::connect(reply.get(), &QNetworkReply::finished, &loop, &QEventLoop::quit);
    QTimer::singleShot(limit, &loop, &QEventLoop::quit);
    if (!reply->isFinished())
        loop.exec();

    const QString url = QStringLiteral(" url=") + address.toString();
    if (!reply->isFinished()) {
        reply->abort();
        RuntimeLogger::log(QStringLiteral("captureWithDebugHelper timed out") + url);
        return std::nullopt;
    }
    const QVariant status = reply->attribute(QNetworkRequest::HttpStatusCodeAttribute);
    const bool refused = status.isValid() && (status.toInt() < 200 || status.toInt() > 299);
    if (refused || reply->error() != QNetworkReply::NoError) {
        const QString reason = refused ? errorDescription(ScreenCaptureError::captureFailed) : reply->errorString();
        RuntimeLogger::log(QStringLiteral("captureWithDebugHelper request failed error=") + reason + url);
        return std::nullopt;
    }
    return reply->readAll();
}

/// The request has a thread of its own: it needs an event loop, and the caller's must stand still.
std::optional<QByteArray> fetch(const QUrl &address)
{
    std::optional<QByteArray> body;
    const std::unique_ptr<QThread> thread(QThread::create([&] { body = fetchHere(address); }));
    thread->start();
    thread->wait();
    return body;
}

/// Absent when a key is missing or of another type.
std::optional<CapturedWindowInfo> readWindow(const QJsonObject &record, const ScreenSpace &space)
{
    const QJsonObject bounds = record["bounds"].toObject();
    double sides[4];
    const char *const names[4] = {"x", "y", "width", "height"};
    for (int i = 0; i < 4; ++i) {
        const QJsonValue side = bounds[QLatin1String(names[i])];
        if (!side.isDouble())
            return std::nullopt;
        sides[i] = side.toDouble();
    }
    const double id = record["id"].toDouble(NAN);
    if (id != std::floor(id) || !record["title"].isString() || !record["ownerName"].isString())
        return std::nullopt;
    return CapturedWindowInfo{static_cast<std::int64_t>(id), record["title"].toString(), record["ownerName"].toString(),
                              std::nullopt, space.fromQt(QRectF(sides[0], sides[1], sides[2], sides[3]))};
}

std::optional<std::vector<CapturedWindowInfo>> readWindows(const QByteArray &body, const ScreenSpace &space)
{
    const QJsonDocument document = QJsonDocument::fromJson(body);
    if (!document.isArray())
        return std::nullopt;
    std::vector<CapturedWindowInfo> windows;
    for (const QJsonValue &record : document.array()) {
        const auto window = readWindow(record.toObject(), space);
        if (!window)
            return std::nullopt;
        windows.push_back(*window);
    }
    return windows;
}

DebugCaptureHelper::Settings settingsOf(const AppBundle &bundle)
{
    const QString address = bundle.info[QStringLiteral("RuzidizoDebugCaptureHelperURL")].toString();
    return {QUrl(address, QUrl::StrictMode), bundle.bypassesScreenRecordingPermission()};
}

}

DebugCaptureHelper::DebugCaptureHelper(Settings settings)
    : m_settings(std::move(settings))
{
}

DebugCaptureHelper &DebugCaptureHelper::shared()
{
    static DebugCaptureHelper helper(settingsOf(AppBundle::main()));
    return helper;
}

void DebugCaptureHelper::configure(const Settings &settings)
{
    m_settings = settings;
    m_latest.reset();
}

QImage DebugCaptureHelper::capture(const QRect &toolRect) const
{
    if (m_settings.address.isEmpty())
        return {};
    const QUrl url =
        withQuery(m_settings.address,
                  {{"x", toolRect.x()}, {"y", toolRect.y()}, {"w", toolRect.width()}, {"h", toolRect.height()}});
    if (!url.isValid()) {
        RuntimeLogger::log(QStringLiteral("captureWithDebugHelper invalid url base=") + m_settings.address.toString());
        return {};
    }
    const auto body = fetch(url);
    if (!body)
        return {};
    const QImage image = QImage::fromData(*body);
    if (image.isNull())
        RuntimeLogger::log(QStringLiteral("captureWithDebugHelper decode failed url=") + url.toString());
    return image;
}

std::optional<std::vector<CapturedWindowInfo>> DebugCaptureHelper::windows(qint64 excluding, const ScreenSpace &space)
{
    if (m_settings.address.isEmpty() || !m_settings.listsWindows || ScreenGrabber::seesScreen())
        return std::nullopt;
    // Held during the request too: a second thread then takes the first one's answer.
    const std::lock_guard lock(m_mutex);
    const auto now = std::chrono::steady_clock::now();
    if (m_latest && m_latest->excluding == excluding && now - m_latest->fetchedAt <= listingLifetime)
        return m_latest->windows;

    QUrl address = m_settings.address;
    address.setPath(QStringLiteral("/windows"));
    const auto body = fetch(withQuery(address, {{"exclude_pid", excluding}}));
    if (!body)
        return std::nullopt;
    auto windows = readWindows(*body, space);
    if (windows)
        m_latest = Listing{excluding, std::chrono::steady_clock::now(), *windows};
    return windows;
}

}
