#include "Editor/Input/ClickCounter.h"

#include <QGuiApplication>
#include <QMouseEvent>
#include <QStyleHints>

namespace duzedi {

int ClickCounter::count(const QMouseEvent &press)
{
    const QStyleHints &hints = *QGuiApplication::styleHints();
    const bool goesOn = m_sinceLast.isValid() && m_sinceLast.elapsed() < hints.mouseDoubleClickInterval()
        && press.button() == m_button
        && (press.position() - m_place).manhattanLength() <= hints.mouseDoubleClickDistance();
    m_count = goesOn ? m_count + 1 : 1;
    m_sinceLast.start();
    m_place = press.position();
    m_button = press.button();
    return m_count;
}

}
