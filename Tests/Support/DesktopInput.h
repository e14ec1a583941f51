#pragma once

#include <QPoint>
#include <QString>

#include <chrono>
#include <cstdint>
#include <map>
#include <vector>

struct xcb_connection_t;

namespace duzedi::testing {

/// The mouse and keyboard of a virtual desktop. Positions are pixels of its root window, y downwards.
/// Every call begins when the server has done what this program asked of it, as a person acts on what they see,
/// and returns when the events are on their way to the programs, which handle them a moment later.
class DesktopInput {
public:
    explicit DesktopInput(const QString &display);
    ~DesktopInput();

    void move(QPoint position);
    void press(Qt::MouseButton button = Qt::LeftButton);
    void release(Qt::MouseButton button = Qt::LeftButton);
    void click(QPoint position, Qt::MouseButton button = Qt::LeftButton);
    void doubleClick(QPoint position);
    /// Press, several moves on the way, release.
    void drag(QPoint from, QPoint to, Qt::MouseButton button = Qt::LeftButton);
    /// Notches of the wheel: y above 0 turns away from the user (content moves down), x above 0 to the left.
    void wheel(QPoint notches);

    /// One stroke: "ctrl+alt+4", "shift+Tab", "Escape", "super+F2", "a".
    /// Modifiers are ctrl, alt, shift and super; keys have the names of X11.
    void key(const QString &stroke);
    void keyDown(const QString &name);
    void keyUp(const QString &name);
    /// Any text, character by character, also what a US keyboard doesn't have.
    void type(const QString &text);

private:
    struct Key {
        std::uint8_t code = 0;
        bool shift = false;
    };

    void pressKey(std::uint8_t code);
    void releaseKey(std::uint8_t code);
    void send(std::uint8_t type, std::uint8_t detail, QPoint position = {});
    void flush();
    void waitForButton(Qt::MouseButton button, bool isDown);
    [[nodiscard]] Key keyFor(std::uint32_t symbol);
    [[nodiscard]] Key keyNamed(const QString &name);

    xcb_connection_t *m_connection = nullptr;
    std::uint32_t m_root = 0;
    std::map<std::uint32_t, Key> m_keys; // by key symbol
    std::vector<std::uint8_t> m_freeCodes; // for characters that the keyboard lacks
    std::map<std::uint8_t, std::chrono::steady_clock::time_point> m_releases; // of keys, by code
};

}
