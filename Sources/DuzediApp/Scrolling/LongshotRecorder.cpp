#include "Scrolling/LongshotRecorder.h"

namespace duzedi {

LongshotRecorder::LongshotRecorder(LongshotSession session, bool isAutomatic, QObject *parent)
    : QObject(parent)
{
    m_controls.isAutomatic = isAutomatic;
    const auto report = [this](auto signal) {
        return [this, signal](const auto &news) {
            QMetaObject::invokeMethod(
                this, [this, signal, news] { (this->*signal)(news); }, Qt::QueuedConnection);
        };
    };
    m_thread = std::thread([this, session = std::move(session),
                            reports = LongshotRun::Reports{report(&LongshotRecorder::statusChanged),
                                                           report(&LongshotRecorder::previewChanged)}] {
        if (XConnection *x = XConnection::ofThisThread())
            m_result = LongshotRun(*x, session, m_controls, reports).run();
        QMetaObject::invokeMethod(this, &LongshotRecorder::ended, Qt::QueuedConnection);
    });
}

LongshotRecorder::~LongshotRecorder()
{
    join();
}

LongshotResult LongshotRecorder::stop()
{
    join();
    disconnect();
    return std::move(m_result);
}

void LongshotRecorder::join()
{
    m_controls.isStopped = true;
    if (m_thread.joinable())
        m_thread.join();
}

}
