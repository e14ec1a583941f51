#include "Glass/OthersAbove.h"

#include <QGuiApplication>

namespace duzedi {

OthersAbove::OthersAbove()
{
    for (QWindow *window : QGuiApplication::topLevelWindows()) {
        // Small panels that no window manager knows stay where they are.
        if (!window->flags().testFlag(Qt::WindowStaysOnTopHint)
            || window->flags().testFlag(Qt::BypassWindowManagerHint))
            continue;
        window->setFlag(Qt::WindowStaysOnTopHint, false);
        m_lowered.emplace_back(window);
    }
}

OthersAbove::~OthersAbove()
{
    for (const QPointer<QWindow> &window : m_lowered) {
        if (window)
            window->setFlag(Qt::WindowStaysOnTopHint);
    }
}

}
