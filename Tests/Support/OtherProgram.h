#pragma once

#include <QImage>
#include <QRect>
#include <QString>

#include <cstdint>
#include <optional>
#include <vector>

struct xcb_connection_t;

namespace duzedi::testing {

/// A window of another program, as this one sees it. Each of its pixels has a colour of its own,
/// so that a picture of it tells exactly what it shows.
class OtherProgram {
public:
    struct Options {
        QRect pixels{100, 100, 400, 300}; // without the frame, in the root window
        std::uint8_t tint = 0; // the blue of all its pixels
        QString title;
        QString name; // of the program
        std::optional<int> pid = 999999;
        bool decorated = false;
        bool unmanaged = false; // as a menu
        std::uint32_t opacity = 0xffffffff;
        QString type = "NORMAL"; // of _NET_WM_WINDOW_TYPE
    };

    /// Returns when the window is on the screen.
    explicit OtherProgram(Options options);
    ~OtherProgram();
    OtherProgram(const OtherProgram &) = delete;
    OtherProgram &operator=(const OtherProgram &) = delete;

    [[nodiscard]] std::uint32_t window() const { return m_window; }
    /// Where it really is, without the frame, in the root window.
    [[nodiscard]] QRect pixels() const;
    /// What it shows.
    [[nodiscard]] const QImage &content() const { return m_content; }

    void setCardinals(const char *property, const std::vector<std::uint32_t> &values);
    void setText(const char *property, const QByteArray &text);
    void raise();
    /// As a program that ends. The window's number is not used again.
    void close();

private:
    [[nodiscard]] std::uint32_t atom(const char *name) const;
    void sync() const;

    xcb_connection_t *m_connection = nullptr;
    std::uint32_t m_root = 0;
    std::uint32_t m_window = 0;
    QImage m_content;
};

}
