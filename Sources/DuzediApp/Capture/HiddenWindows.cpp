#include "Capture/HiddenWindows.h"

#include "Glass/GlassAppearance.h"
#include "Shell/Log/RuntimeLogger.h"

#include <QEventLoop>
#include <QTimer>

namespace duzedi {

namespace {

constexpr int paintMilliseconds = 35; // for the windows below to paint what was covered
constexpr int fadeMilliseconds = 200; // compositing managers let windows fade away

}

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
    const int settlingMilliseconds = GlassAppearance::shared().isComposited() ? fadeMilliseconds : paintMilliseconds;
    RuntimeLogger::log(QStringLiteral("capture hiding windows count=%1 settlingDelay=%2")
                           .arg(m_windows.size())
                           .arg(settlingMilliseconds / 1000.0));
    QEventLoop loop;
    QTimer::singleShot(settlingMilliseconds, &loop, &QEventLoop::quit);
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
