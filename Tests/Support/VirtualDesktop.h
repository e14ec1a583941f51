#pragma once

#include "Support/DesktopInput.h"
#include "Support/DesktopServer.h"
#include "Support/OwnedProcess.h"

#include <QSize>
#include <QStringList>

#include <memory>
#include <vector>

namespace duzedi::testing {

/// A desktop of its own on an invisible screen: X server, window manager, D-Bus session and home folder.
/// Nothing in it touches the user's, and all of it ends with this object or this process.
class VirtualDesktop {
public:
    struct Options {
        QSize screen{1440, 900}; // pixels of each screen
        int screens = 1; // side by side, the left one first
        double scale = 1; // device pixels a point
        bool windowManager = true;
        bool compositing = false; // real transparency
        bool panel = false; // with the open windows and a tray
        Environment environment; // what programs in it get besides
    };

    /// Throws std::runtime_error, with the end of the logs, when a part of it doesn't start.
    explicit VirtualDesktop(Options options);
    ~VirtualDesktop();

    /// The one that this test program lives in; see DesktopTestMain.h.
    static VirtualDesktop &shared();

    [[nodiscard]] const QString &display() const { return m_display; }
    /// An empty home folder, thrown away at the end.
    [[nodiscard]] const QString &home() const { return m_home; }
    /// The whole environment of a program in this desktop.
    [[nodiscard]] const Environment &environment() const { return m_environment; }
    /// Makes this process one of its programs. To be called before there is a QApplication.
    void enter();

    /// Starts a program in it. Its output goes to `<home>/<name of the program>.log`.
    [[nodiscard]] OwnedProcess start(const QStringList &command, const Environment &more = {}) const;
    /// Starts the real Ruzidizo, to be used only as a person would: by keys, clicks, files and the clipboard.
    [[nodiscard]] OwnedProcess startRuzidizo(const QStringList &arguments = {}, const Environment &more = {}) const;

    /// SIGSTOP makes it hang, until SIGCONT.
    void signalWindowManager(int number) const;

    [[nodiscard]] DesktopInput &input() { return *m_input; }
    /// What can be seen and clicked, from bottom to top, of all programs.
    [[nodiscard]] std::vector<DesktopWindow> windows() const;
    /// All screens as a person sees them, without the pointer.
    [[nodiscard]] QImage screenshot() const;

private:
    void makeHome();
    void startServer();
    void startSession();
    void waitFor(const char *what, const std::function<bool()> &ready);

    Options m_options;
    QString m_home;
    QString m_display;
    Environment m_environment;
    OwnedProcess m_cleaner;
    int m_cleanerPipe = -1;
    std::vector<OwnedProcess> m_processes;
    pid_t m_windowManager = -1;
    std::unique_ptr<DesktopInput> m_input;
};

}
