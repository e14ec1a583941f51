#include "Recording/RegionStream.h"

#include "Screen/ScreenSpace.h"
#include "Shell/Log/RuntimeLogger.h"

#include <QCoreApplication>
#include <QPointer>

namespace duzedi {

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
}

void RegionStream::begin()
{
    const auto failed = [self = QPointer(this)](GrabError) {
        QMetaObject::invokeMethod(
            QCoreApplication::instance(),
            [self] {
                if (self)
                    self->streamFailed();
            },
            Qt::QueuedConnection);
    };
    m_stream = std::make_shared<FrameStream>(m_request, FrameStream::Receiver{m_receiver, failed});
}

void RegionStream::streamFailed()
{
    if (!isRunning())
        return;
    RuntimeLogger::log(QStringLiteral("recording stream stopped"));
    if (std::exchange(m_hasTriedAgain, true)) {
        Q_EMIT lost();
        return;
    }
    m_stream.reset();
    begin();
}

}
