#include "Screen/VanishingWatch.h"

#include "Appearance/CompositorWatch.h"
#include "Screen/ScreenGrabber.h"

#include <chrono>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

constexpr auto interval = 30ms; // longer than a frame; also for windows below to paint what was covered
constexpr auto timeToBegin = 400ms; // what hasn't changed by then was gone before; slow machines need most of it
constexpr auto longest = 900ms; // the place may never stand still: a video

}

VanishingWatch::VanishingWatch(const QRect &pixels, QObject *parent)
    : QObject(parent)
    , m_pixels(pixels)
{
    if (!isCompositingManagerRunning()) {
        QTimer::singleShot(interval, this, &VanishingWatch::finish);
        return;
    }
    m_last = ScreenGrabber::grab(pixels).value_or(QImage());
    m_time.start();
    connect(&m_timer, &QTimer::timeout, this, &VanishingWatch::look);
    m_timer.start(interval);
}

void VanishingWatch::look()
{
    const QImage now = ScreenGrabber::grab(m_pixels).value_or(QImage());
    m_stillLooks = now == m_last ? m_stillLooks + 1 : 0;
    m_hasChanged |= m_stillLooks == 0;
    m_last = now;
    const std::chrono::milliseconds time(m_time.elapsed());
    if (now.isNull() || (m_stillLooks >= 2 && (m_hasChanged || time >= timeToBegin)) || time >= longest)
        finish();
}

void VanishingWatch::finish()
{
    m_timer.stop();
    deleteLater();
    Q_EMIT gone();
}

}
