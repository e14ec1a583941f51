#include "Recording/RegionStream.h"

#include "Screen/ScreenSpace.h"
#include "Shell/Log/RuntimeLogger.h"

#include <QCoreApplication>
#include <QPointer>

#include <algorithm>

namespace duzedi {

using namespace std::chrono_literals;

QRect recordedPixels(const Rect &region)
{
    const ScreenSpace space = ScreenSpace::current();
    const ScreenInfo *screen = space.screenFor(region);
    const QRect pixels = space.toPixels(region).toAlignedRect();
    return screen ? pixels & screen->pixels : pixels;
}

RegionStream::RegionStream(const FrameRequest &request, std::function<void(const Frame &)> receiver)
    : m_request(request)
    , m_receiver(std::move(receiver))
{
    m_checks.setInterval(500ms);
    connect(&m_checks, &QTimer::timeout, this, &RegionStream::check);
}

void RegionStream::begin()
{
    m_lastSeen = std::chrono::steady_clock::now();
    m_checks.start();
    open();
}

std::shared_ptr<FrameStream> RegionStream::end()
{
    m_checks.stop();
    return std::move(m_stream);
}

void RegionStream::open()
{
    const auto failed = [self = QPointer(this)](GrabError) {
        QMetaObject::invokeMethod(
            QCoreApplication::instance(),
            [self] {
                if (self)
                    self->m_hasFailed = true;
            },
            Qt::QueuedConnection);
    };
    m_hasFailed = false;
    m_stream = std::make_shared<FrameStream>(m_request, FrameStream::Receiver{m_receiver, failed});
}

/// The stream alone doesn't tell: where nothing is painted any more it has nothing to read.
void RegionStream::check()
{
    const auto now = std::chrono::steady_clock::now();
    if (!m_hasFailed && isOnScreen()) {
        m_lastSeen = now;
    } else if (now - m_lastSeen > 3s) {
        RuntimeLogger::log(QStringLiteral("recording stream stopped"));
        m_checks.stop();
        Q_EMIT lost();
    } else if (m_hasFailed) {
        open();
    }
}

bool RegionStream::isOnScreen() const
{
    const ScreenSpace space = ScreenSpace::current();
    return std::any_of(space.screens().begin(), space.screens().end(),
                       [this](const ScreenInfo &screen) { return screen.pixels.contains(m_request.region); });
}

}
