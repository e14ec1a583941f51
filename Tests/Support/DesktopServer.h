#pragma once

#include <QImage>
#include <QRect>
#include <QString>

#include <cstdint>
#include <vector>

struct xcb_connection_t;
struct xcb_screen_t;

namespace duzedi::testing {

/// A window that a person sees.
struct DesktopWindow {
    std::uint32_t id = 0;
    QString program; // the name of its executable
    QString title;
    QRect frame; // pixels of the root window, without the window manager's frame
};

/// The X server of a virtual desktop, asked from outside.
class DesktopServer {
public:
    explicit DesktopServer(const QString &display);
    ~DesktopServer();
    DesktopServer(const DesktopServer &) = delete;
    DesktopServer &operator=(const DesktopServer &) = delete;

    void paintBackground(std::uint32_t rgb);
    [[nodiscard]] bool isOwned(const char *selection) const;
    [[nodiscard]] bool hasWindowManager() const;
    /// From bottom to top.
    [[nodiscard]] std::vector<DesktopWindow> windows() const;
    [[nodiscard]] QImage screenshot() const;

private:
    [[nodiscard]] std::uint32_t atom(const char *name) const;
    [[nodiscard]] QByteArray property(std::uint32_t window, const char *name) const;
    void collectWindows(std::uint32_t parent, std::vector<DesktopWindow> &found) const;

    xcb_connection_t *m_connection;
    const xcb_screen_t *m_screen = nullptr;
};

}
