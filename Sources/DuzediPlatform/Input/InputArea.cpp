#include "Input/InputArea.h"

#include "Screen/ScreenSpace.h"

#include <algorithm>
#include <set>

namespace duzedi {

namespace {

Qt::MouseButton buttonOf(xcb_button_t detail)
{
    switch (detail) {
    case XCB_BUTTON_INDEX_1:
        return Qt::LeftButton;
    case XCB_BUTTON_INDEX_2:
        return Qt::MiddleButton;
    case XCB_BUTTON_INDEX_3:
        return Qt::RightButton;
    default:
        return Qt::NoButton;
    }
}

Qt::KeyboardModifiers modifiersOf(std::uint16_t state)
{
    Qt::KeyboardModifiers modifiers;
    modifiers.setFlag(Qt::ShiftModifier, state & XCB_MOD_MASK_SHIFT);
    modifiers.setFlag(Qt::ControlModifier, state & XCB_MOD_MASK_CONTROL);
    modifiers.setFlag(Qt::AltModifier, state & XCB_MOD_MASK_1);
    return modifiers;
}

std::set<const InputArea *> shownAreas;

constexpr std::uint32_t mouseEvents =
    XCB_EVENT_MASK_BUTTON_PRESS | XCB_EVENT_MASK_BUTTON_RELEASE | XCB_EVENT_MASK_BUTTON_MOTION;

}

InputArea::InputArea(QObject *parent)
    : QObject(parent)
    , m_events([this](xcb_connection_t *x) { m_window.emplace(x, mouseEvents); },
               [this](const xcb_generic_event_t &event) { handle(event); })
{
}

InputArea::~InputArea()
{
    shownAreas.erase(this);
    m_window.reset(); // before its connection closes
}

void InputArea::setPixels(const QRegion &pixels)
{
    m_pixels = pixels;
    if (m_window)
        m_window->setPixels(pixels);
}

void InputArea::show()
{
    shownAreas.insert(this);
    if (m_window)
        m_window->show();
}

void InputArea::hide()
{
    shownAreas.erase(this);
    if (m_window)
        m_window->hide();
}

void InputArea::setCursor(const QByteArray &name)
{
    if (m_window)
        m_window->setCursor(name);
}

bool InputArea::isAnyAt(Point global)
{
    const QPoint pixel = ScreenSpace::current().toPixels(global).toPoint();
    return std::any_of(shownAreas.begin(), shownAreas.end(),
                       [pixel](const InputArea *area) { return area->m_pixels.contains(pixel); });
}

void InputArea::handle(const xcb_generic_event_t &event)
{
    const int type = event.response_type & 0x7f;
    if (type != XCB_BUTTON_PRESS && type != XCB_BUTTON_RELEASE && type != XCB_MOTION_NOTIFY)
        return;
    // The three kinds have the same layout.
    const auto &mouse = reinterpret_cast<const xcb_button_press_event_t &>(event);
    const Point position = ScreenSpace::current().fromPixels(QPointF(mouse.root_x, mouse.root_y));
    const Qt::KeyboardModifiers modifiers = modifiersOf(mouse.state);
    if (type == XCB_MOTION_NOTIFY) {
        Q_EMIT dragged(position, modifiers);
        return;
    }
    const Qt::MouseButton button = buttonOf(mouse.detail);
    if (button == Qt::NoButton)
        return; // the wheel
    if (type == XCB_BUTTON_PRESS)
        Q_EMIT pressed(position, button, modifiers);
    else
        Q_EMIT released(position, button, modifiers);
}

}
