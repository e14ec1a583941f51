#include "Support/VirtualDesktop.h"

#include "Support/WaitUntil.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QProcessEnvironment>

#include <array>
#include <csignal>
#include <fcntl.h>
#include <stdexcept>
#include <unistd.h>

namespace duzedi::testing {

namespace {

VirtualDesktop *sharedDesktop = nullptr;

/// Outlives us by a moment: when the pipe on its input closes, for whatever reason, it ends every program
/// that was started in the desktop, also by other programs there, and removes the home folder.
constexpr auto cleanUp = R"(read -r line
sleep 0.05
for signal in TERM KILL; do
    left=
    for process in $(grep -lsz "^VIRTUAL_DESKTOP=$1\$" /proc/[0-9]*/environ | cut -d/ -f3); do
        [ "$process" = $$ ] || kill -s $signal "$process" 2>/dev/null && left=1
    done
    [ "$left" ] || break
    sleep 0.2
done
rm -rf "$1"
)";

/// Windows behave as usual, but no key is taken away from the program that is tested.
constexpr auto windowManagerSettings = R"(<?xml version="1.0" encoding="UTF-8"?>
<openbox_config xmlns="http://openbox.org/3.4/rc">
  <focus><focusNew>yes</focusNew></focus>
  <theme><name>Clearlooks</name><titleLayout>LIMC</titleLayout></theme>
  <desktops><number>1</number></desktops>
  <keyboard/>
  <mouse>
    <context name="Titlebar">
      <mousebind button="Left" action="Press"><action name="Focus"/><action name="Raise"/></mousebind>
      <mousebind button="Left" action="Drag"><action name="Move"/></mousebind>
      <mousebind button="Left" action="DoubleClick"><action name="ToggleMaximize"/></mousebind>
    </context>
    <context name="Client">
      <mousebind button="Left" action="Press"><action name="Focus"/><action name="Raise"/></mousebind>
      <mousebind button="Right" action="Press"><action name="Focus"/><action name="Raise"/></mousebind>
    </context>
    <context name="Close"><mousebind button="Left" action="Click"><action name="Close"/></mousebind></context>
    <context name="Iconify"><mousebind button="Left" action="Click"><action name="Iconify"/></mousebind></context>
    <context name="Maximize">
      <mousebind button="Left" action="Click"><action name="ToggleMaximize"/></mousebind>
    </context>
    <context name="BRCorner"><mousebind button="Left" action="Drag"><action name="Resize"/></mousebind></context>
  </mouse>
</openbox_config>
)";

/// The open windows on the left, the tray on the right. No clock: pictures stay the same.
constexpr auto panelSettings = R"(panel_items = TS
panel_size = 100% 32
panel_padding = 6 2 6
panel_monitor = primary
taskbar_name = 0
task_text = 1
task_icon = 1
task_maximum_size = 220 32
task_padding = 8 2 8
task_font = Sans 9
task_font_color = #ffffff 100
systray_padding = 4 4 6
systray_icon_size = 22
systray_sort = left2right
strut_policy = follow_size
rounded = 0
border_width = 0
background_color = #20282e 100
panel_background_id = 1
)";

struct Pipe {
    int read = -1;
    int write = -1;

    Pipe()
    {
        std::array<int, 2> ends{};
        if (pipe2(ends.data(), O_CLOEXEC) != 0)
            throw std::runtime_error("no pipe can be made");
        read = ends[0];
        write = ends[1];
    }

    /// What the other side writes until its first line ends, or nothing.
    QString firstLine()
    {
        close(std::exchange(write, -1));
        QByteArray line;
        char character = 0;
        while (::read(read, &character, 1) == 1 && character != '\n')
            line.append(character);
        close(read);
        return QString::fromLatin1(line);
    }
};

void writeFile(const QString &path, const char *text)
{
    QDir().mkpath(QFileInfo(path).path());
    QFile file(path);
    if (!file.open(QIODevice::WriteOnly) || file.write(text) < 0)
        throw std::runtime_error("can't write " + path.toStdString());
}

}

VirtualDesktop::VirtualDesktop(Options options)
    : m_options(std::move(options))
{
    makeHome();
    startServer();
    startSession();
    m_input = std::make_unique<DesktopInput>(m_display);
}

VirtualDesktop::~VirtualDesktop()
{
    if (sharedDesktop == this)
        sharedDesktop = nullptr;
    m_input.reset();
    while (!m_processes.empty())
        m_processes.pop_back();
    close(m_cleanerPipe);
    (void)waitUntil([this] { return !m_cleaner.isRunning(); });
}

VirtualDesktop &VirtualDesktop::shared()
{
    if (!sharedDesktop)
        throw std::logic_error("this test program has no shared desktop: link duzedi_desktop_main");
    return *sharedDesktop;
}

void VirtualDesktop::makeHome()
{
    QByteArray path = "/tmp/desktop-XXXXXX"; // short: paths of sockets are limited
    if (!mkdtemp(path.data()))
        throw std::runtime_error("no home folder can be made in /tmp");
    m_home = QFile::decodeName(path);

    const QProcessEnvironment ours = QProcessEnvironment::systemEnvironment();
    for (const QString &name : ours.keys())
        m_environment[name] = ours.value(name);
    for (const char *name : {"WAYLAND_DISPLAY", "XAUTHORITY", "SESSION_MANAGER", "DESKTOP_STARTUP_ID", "LANGUAGE",
                             "XDG_CURRENT_DESKTOP", "XDG_SESSION_TYPE", "QT_QPA_PLATFORMTHEME", "QT_STYLE_OVERRIDE",
                             "QT_SCALE_FACTOR", "QT_SCREEN_SCALE_FACTORS", "DISPLAY", "DBUS_SESSION_BUS_ADDRESS"})
        m_environment.erase(name);
    const Environment own{
        {"VIRTUAL_DESKTOP", m_home},
        {"HOME", m_home},
        {"XDG_CONFIG_HOME", m_home + "/.config"},
        {"XDG_DATA_HOME", m_home + "/.local/share"},
        {"XDG_CACHE_HOME", m_home + "/.cache"},
        {"XDG_STATE_HOME", m_home + "/.local/state"},
        {"XDG_RUNTIME_DIR", m_home + "/.run"},
        {"QT_QPA_PLATFORM", "xcb"},
        {"QT_SCALE_FACTOR", QString::number(m_options.scale)},
        {"LC_ALL", "C.UTF-8"},
        {"LANG", "C.UTF-8"},
    };
    for (const Environment &part : {own, m_options.environment})
        for (const auto &[name, value] : part)
            m_environment[name] = value;
    for (const char *folder : {".config", ".local/share", ".cache", ".local/state", ".run"})
        QDir(m_home).mkpath(folder);
    QFile::setPermissions(m_home + "/.run", QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    writeFile(m_home + "/.config/openbox/rc.xml", windowManagerSettings);
    writeFile(m_home + "/.config/tint2/tint2rc", panelSettings);

    Pipe pipe;
    m_cleaner = OwnedProcess({.command = {"sh", "-c", cleanUp, "sh", m_home},
                              .environment = {{"PATH", qEnvironmentVariable("PATH")}},
                              .standardInput = pipe.read,
                              .endsWithUs = false});
    close(pipe.read);
    m_cleanerPipe = pipe.write;
}

void VirtualDesktop::startServer()
{
    const QSize size(m_options.screen.width() * m_options.screens, m_options.screen.height());
    const QString mode = QString("%1x%2x24").arg(size.width()).arg(size.height());
    Pipe pipe;
    m_processes.emplace_back(OwnedProcess::Start{
        .command = {"Xvfb", "-displayfd", QString::number(pipe.write), "-screen", "0", mode, "-dpi", "96", "-noreset",
                    "-nolisten", "tcp", "+extension", "Composite", "+extension", "RANDR", "+extension", "XTEST"},
        .environment = m_environment,
        .outputFile = m_home + "/Xvfb.log",
        .inheritedFile = pipe.write});
    const QString number = pipe.firstLine();
    if (number.isEmpty())
        waitFor("Xvfb", [] { return false; });
    m_display = u':' + number;
    m_environment["DISPLAY"] = m_display;

    DesktopServer(m_display).paintBackground(0x4a6378);

    for (int index = 0; m_options.screens > 1 && index < m_options.screens; ++index) {
        const QString geometry = QString("%1/%2x%3/%4+%5+0")
                                     .arg(m_options.screen.width())
                                     .arg(m_options.screen.width() * 254 / 960)
                                     .arg(m_options.screen.height())
                                     .arg(m_options.screen.height() * 254 / 960)
                                     .arg(m_options.screen.width() * index);
        // The first one takes over the server's only output, which otherwise stays a screen of its own.
        OwnedProcess xrandr = start(
            {"xrandr", "--setmonitor", QString("Virtual-%1").arg(index + 1), geometry, index == 0 ? "screen" : "none"});
        waitFor("xrandr", [&] { return xrandr.result() == 0; });
    }
}

void VirtualDesktop::startSession()
{
    // The usual one would start the services of every desktop that is installed here.
    const QString busSettings = m_home + "/dbus-daemon.conf";
    writeFile(busSettings, R"(<!DOCTYPE busconfig PUBLIC "-//freedesktop//DTD D-Bus Bus Configuration 1.0//EN"
 "http://www.freedesktop.org/standards/dbus/1.0/busconfig.dtd">
<busconfig>
  <type>session</type>
  <listen>unix:tmpdir=/tmp</listen>
  <policy context="default">
    <allow send_destination="*" eavesdrop="true"/>
    <allow eavesdrop="true"/>
    <allow own="*"/>
  </policy>
</busconfig>
)");
    Pipe pipe;
    m_processes.emplace_back(
        OwnedProcess::Start{.command = {"dbus-daemon", "--config-file=" + busSettings, "--nofork", "--nopidfile",
                                        QString("--print-address=%1").arg(pipe.write)},
                            .environment = m_environment,
                            .outputFile = m_home + "/dbus-daemon.log",
                            .inheritedFile = pipe.write});
    m_environment["DBUS_SESSION_BUS_ADDRESS"] = pipe.firstLine();

    const DesktopServer server(m_display);
    if (m_options.windowManager) {
        m_processes.push_back(start({"openbox", "--sm-disable"}));
        m_windowManager = m_processes.back().pid();
        waitFor("openbox", [&] { return server.hasWindowManager(); });
    }
    if (m_options.compositing) {
        m_processes.push_back(start({"picom", "--config", "/dev/null", "--backend", "xrender"}));
        waitFor("picom", [&] { return server.isOwned("_NET_WM_CM_S0"); });
    }
    if (m_options.panel) {
        m_processes.push_back(start({"tint2"}));
        waitFor("tint2", [&] { return server.isOwned("_NET_SYSTEM_TRAY_S0"); });
    }
}

void VirtualDesktop::waitFor(const char *what, const std::function<bool()> &ready)
{
    if (waitUntil(ready))
        return;
    QFile log(m_home + u'/' + what + ".log");
    (void)log.open(QIODevice::ReadOnly);
    throw std::runtime_error(std::string(what) + " doesn't start: " + log.readAll().right(2000).toStdString());
}

void VirtualDesktop::enter()
{
    for (const QString &name : QProcessEnvironment::systemEnvironment().keys())
        if (!m_environment.contains(name))
            qunsetenv(name.toLocal8Bit().constData());
    for (const auto &[name, value] : m_environment)
        qputenv(name.toLocal8Bit().constData(), QFile::encodeName(value));
    sharedDesktop = this;
}

OwnedProcess VirtualDesktop::start(const QStringList &command, const Environment &more) const
{
    Environment environment = more;
    environment.insert(m_environment.begin(), m_environment.end());
    return OwnedProcess({.command = command,
                         .environment = environment,
                         .outputFile = m_home + u'/' + QFileInfo(command.front()).fileName() + ".log"});
}

OwnedProcess VirtualDesktop::startRuzidizo(const QStringList &arguments, const Environment &more) const
{
    return start(QStringList{RUZIDIZO_EXECUTABLE} + arguments, more);
}

void VirtualDesktop::signalWindowManager(int number) const
{
    if (m_windowManager <= 0 || kill(m_windowManager, number) != 0)
        throw std::logic_error("this desktop has no window manager");
}

std::vector<DesktopWindow> VirtualDesktop::windows() const
{
    return DesktopServer(m_display).windows();
}

QImage VirtualDesktop::screenshot() const
{
    return DesktopServer(m_display).screenshot();
}

}
