#include "Capture/HiddenWindows.h"

#include "Glass/GlassAppearance.h"
#include "Shell/Log/RuntimeLogger.h"

#include <QEventLoop>
#include <QTimer>

namespace duzedi {

HiddenWindows::HiddenWindows(const QList<QWidget *> &windows)
{
    for (QWidget *window : windows) {
        if (!window->isVisible())
            continue;
        window->hide();
        m_windows.append(window);
    }
    if (m_windows.isEmpty())
        return;
    const auto settlingTime = GlassAppearance::shared().timeToVanish();
    RuntimeLogger::log(QStringLiteral("capture hiding windows count=%1 settlingDelay=%2")
                           .arg(m_windows.size())
                           .arg(static_cast<double>(settlingTime.count()) / 1000));
    QEventLoop loop;
    QTimer::singleShot(settlingTime, &loop, &QEventLoop::quit);
    loop.exec(QEventLoop::ExcludeUserInputEvents);
}

HiddenWindows::~HiddenWindows()
{
    for (const QPointer<QWidget> &window : m_windows) {
        if (!window)
            continue;
        const bool activates = !window->testAttribute(Qt::WA_ShowWithoutActivating);
        window->setAttribute(Qt::WA_ShowWithoutActivating);
        window->show();
        window->raise();
        window->setAttribute(Qt::WA_ShowWithoutActivating, !activates);
    }
}

}
