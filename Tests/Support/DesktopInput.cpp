#include "Support/DesktopInput.h"

#include <QGuiApplication>
#include <QStringList>

#include <chrono>
#include <cstdlib>
#include <stdexcept>
#include <thread>
#include <xcb/xcb.h>
#include <xcb/xtest.h>
#include <xkbcommon/xkbcommon.h>

namespace duzedi::testing {

namespace {

std::uint8_t buttonNumber(Qt::MouseButton button)
{
    switch (button) {
    case Qt::MiddleButton:
        return 2;
    case Qt::RightButton:
        return 3;
    case Qt::BackButton:
        return 8;
    case Qt::ForwardButton:
        return 9;
    default:
        return 1;
    }
}

QString symbolName(const QString &name)
{
    static const std::map<QString, QString> modifiers{
        {"ctrl", "Control_L"}, {"alt", "Alt_L"}, {"shift", "Shift_L"}, {"super", "Super_L"}};
    const auto found = modifiers.find(name.toLower());
    return found == modifiers.end() ? name : found->second;
}

/// The server serves each connection for itself: what this program has just moved or let go may still be where it was.
void waitForOwnRequests()
{
    const auto *application = qobject_cast<QGuiApplication *>(QCoreApplication::instance());
    const auto *x11 = application ? application->nativeInterface<QNativeInterface::QX11Application>() : nullptr;
    if (x11)
        std::free(xcb_get_input_focus_reply(x11->connection(), xcb_get_input_focus(x11->connection()), nullptr));
}

}

DesktopInput::DesktopInput(const QString &display)
    : m_connection(xcb_connect(display.toLatin1().constData(), nullptr))
{
    if (xcb_connection_has_error(m_connection))
        throw std::runtime_error("the virtual desktop can't be reached");
    const xcb_setup_t *setup = xcb_get_setup(m_connection);
    m_root = xcb_setup_roots_iterator(setup).data->root;

    const int count = setup->max_keycode - setup->min_keycode + 1;
    auto *mapping = xcb_get_keyboard_mapping_reply(
        m_connection, xcb_get_keyboard_mapping(m_connection, setup->min_keycode, std::uint8_t(count)), nullptr);
    const xcb_keysym_t *symbols = xcb_get_keyboard_mapping_keysyms(mapping);
    for (int index = 0; index < count; ++index) {
        const auto code = std::uint8_t(setup->min_keycode + index);
        const xcb_keysym_t *row = symbols + index * mapping->keysyms_per_keycode;
        bool used = false;
        for (int column = 0; column < mapping->keysyms_per_keycode; ++column) {
            used |= row[column] != 0;
            if (row[column] && column < 2)
                m_keys.try_emplace(row[column], Key{code, column == 1});
        }
        if (!used)
            m_freeCodes.push_back(code);
    }
    std::free(mapping);
}

DesktopInput::~DesktopInput()
{
    xcb_disconnect(m_connection);
}

void DesktopInput::send(std::uint8_t type, std::uint8_t detail, QPoint position)
{
    waitForOwnRequests();
    xcb_test_fake_input(m_connection, type, detail, XCB_CURRENT_TIME, m_root, std::int16_t(position.x()),
                        std::int16_t(position.y()), 0);
}

void DesktopInput::flush()
{
    std::free(xcb_get_input_focus_reply(m_connection, xcb_get_input_focus(m_connection), nullptr));
}

void DesktopInput::move(QPoint position)
{
    send(XCB_MOTION_NOTIFY, 0, position);
    flush();
}

void DesktopInput::press(Qt::MouseButton button)
{
    send(XCB_BUTTON_PRESS, buttonNumber(button));
    waitForButton(button, true);
}

void DesktopInput::release(Qt::MouseButton button)
{
    send(XCB_BUTTON_RELEASE, buttonNumber(button));
    waitForButton(button, false);
}

/// A window manager looks at a press before the program gets it, and the server keeps back what comes meanwhile.
/// Of two clicks faster than that, the second may get lost: no hand is that fast.
void DesktopInput::waitForButton(Qt::MouseButton button, bool isDown)
{
    const int mask = XCB_BUTTON_MASK_1 << (buttonNumber(button) - 1);
    const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(30);
    while (std::chrono::steady_clock::now() < deadline) {
        auto *pointer = xcb_query_pointer_reply(m_connection, xcb_query_pointer(m_connection, m_root), nullptr);
        const bool isDone = !pointer || mask > XCB_BUTTON_MASK_5 || bool(pointer->mask & mask) == isDown;
        std::free(pointer);
        if (isDone)
            return;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    throw std::runtime_error("a window manager or program holds the mouse back");
}

void DesktopInput::click(QPoint position, Qt::MouseButton button)
{
    move(position);
    press(button);
    release(button);
}

void DesktopInput::doubleClick(QPoint position)
{
    click(position);
    click(position);
}

void DesktopInput::drag(QPoint from, QPoint to, Qt::MouseButton button)
{
    constexpr int steps = 8;
    move(from);
    press(button);
    for (int step = 1; step <= steps; ++step)
        move(from + (to - from) * step / steps);
    release(button);
}

void DesktopInput::wheel(QPoint notches)
{
    const auto turn = [this](int count, std::uint8_t positive, std::uint8_t negative) {
        for (int notch = 0; notch < std::abs(count); ++notch) {
            send(XCB_BUTTON_PRESS, count > 0 ? positive : negative);
            send(XCB_BUTTON_RELEASE, count > 0 ? positive : negative);
        }
    };
    turn(notches.y(), 4, 5);
    turn(notches.x(), 6, 7);
    flush();
}

void DesktopInput::key(const QString &stroke)
{
    // "ctrl++" is the plus key
    QStringList names = stroke.split(u'+', Qt::SkipEmptyParts);
    if (stroke.endsWith(u'+'))
        names.append("plus");
    for (const QString &name : names)
        keyDown(name);
    for (auto name = names.crbegin(); name != names.crend(); ++name)
        keyUp(*name);
}

/// A release and a press at the same millisecond are how the server repeats a key that is held.
void DesktopInput::pressKey(std::uint8_t code)
{
    if (const auto release = m_releases.find(code); release != m_releases.end())
        std::this_thread::sleep_until(release->second + std::chrono::milliseconds(2));
    send(XCB_KEY_PRESS, code);
}

void DesktopInput::releaseKey(std::uint8_t code)
{
    send(XCB_KEY_RELEASE, code);
    flush();
    m_releases[code] = std::chrono::steady_clock::now();
}

void DesktopInput::keyDown(const QString &name)
{
    const Key key = keyNamed(name);
    if (key.shift)
        pressKey(keyNamed("shift").code);
    pressKey(key.code);
    flush();
}

void DesktopInput::keyUp(const QString &name)
{
    const Key key = keyNamed(name);
    releaseKey(key.code);
    if (key.shift)
        releaseKey(keyNamed("shift").code);
    flush();
}

void DesktopInput::type(const QString &text)
{
    for (const char32_t character : text.toStdU32String()) {
        const Key key = keyFor(character == U'\n' ? XKB_KEY_Return : xkb_utf32_to_keysym(character));
        const std::uint8_t shift = keyNamed("shift").code;
        if (key.shift)
            pressKey(shift);
        pressKey(key.code);
        releaseKey(key.code);
        if (key.shift)
            releaseKey(shift);
    }
    flush();
}

DesktopInput::Key DesktopInput::keyNamed(const QString &name)
{
    const QByteArray symbol = symbolName(name).toLatin1();
    const xkb_keysym_t exact = xkb_keysym_from_name(symbol.constData(), XKB_KEYSYM_NO_FLAGS);
    const xkb_keysym_t found =
        exact != XKB_KEY_NoSymbol || name.size() != 1 ? exact : xkb_utf32_to_keysym(name.front().unicode());
    if (found == XKB_KEY_NoSymbol)
        throw std::invalid_argument("no key is named " + name.toStdString());
    return keyFor(found);
}

DesktopInput::Key DesktopInput::keyFor(std::uint32_t symbol)
{
    if (const auto known = m_keys.find(symbol); known != m_keys.end())
        return known->second;
    if (m_freeCodes.empty())
        throw std::runtime_error("the keyboard has no free key for another character");
    // A key once taken keeps its character: programs look it up only when they handle the event.
    const Key key{m_freeCodes.back(), false};
    m_freeCodes.pop_back();
    const xcb_keysym_t row[] = {symbol, symbol};
    xcb_change_keyboard_mapping(m_connection, 1, key.code, 2, row);
    m_keys.emplace(symbol, key);
    return key;
}

}
