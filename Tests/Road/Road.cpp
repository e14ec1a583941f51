#include "Road.h"

#include <QClipboard>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusReply>
#include <QDBusVariant>
#include <QElapsedTimer>
#include <QGuiApplication>

#include <algorithm>
#include <csignal>

namespace duzedi::testing {

using namespace std::chrono_literals;

namespace {

QStringList filesIn(const QString &folder)
{
    QStringList files;
    for (const QFileInfo &file : QDir(folder).entryInfoList(QDir::Files | QDir::Hidden, QDir::Name))
        files.append(file.filePath());
    return files;
}

}

bool isSame(const QImage &a, const QImage &b)
{
    return !a.isNull() && a.convertToFormat(QImage::Format_RGB32) == b.convertToFormat(QImage::Format_RGB32);
}

Road::Road()
{
    start();
}

Road::~Road()
{
    ruzidizo.stop();
}

void Road::launch()
{
    const auto starts = logged("applicationDidFinishLaunching complete");
    ruzidizo = VirtualDesktop::shared().startRuzidizo({},
                                                      {{"HOME", home.path()},
                                                       {"XDG_CONFIG_HOME", home.path() + "/.config"},
                                                       {"XDG_CACHE_HOME", home.path() + "/.cache"},
                                                       {"XDG_DATA_HOME", home.path() + "/.local/share"}});
    EXPECT_TRUE(waitUntil([&] { return logged("applicationDidFinishLaunching complete") > starts; }));
}

void Road::start()
{
    launch();
    EXPECT_TRUE(waitUntil([&] { return !windows().empty(); }));
    EXPECT_TRUE(waitUntil([&] {
        if (const auto shown = windows(); !shown.empty()) // the menu leaves the keyboard alone until it is clicked
            input.click(shown.front().frame.topLeft() + QPoint(9, 9));
        input.key("Escape");
        return windows().empty();
    }));
}

std::optional<int> Road::end(int signal)
{
    ruzidizo.signal(signal);
    EXPECT_TRUE(waitUntil([&] { return !ruzidizo.isRunning(); }));
    return ruzidizo.result();
}

void Road::restartWith(const QByteArray &preferences)
{
    end(SIGTERM);
    UserDefaults(home.path() + "/.config/Ruzidizo/defaults.json").set("ruzidizo.preferences", preferences);
    start();
}

void Road::choose(const QString &entry) const
{
    const auto menu = [this](const char *method) {
        return QDBusMessage::createMethodCall(QString("org.kde.StatusNotifierItem-%1-1").arg(ruzidizo.pid()),
                                              "/StatusNotifierItem/Menu", "com.canonical.dbusmenu", method);
    };
    const auto bus = QDBusConnection::sessionBus();
    bus.call(menu("AboutToShow") << 0);
    for (int id = 1; id < 20; ++id) {
        const QDBusReply<QDBusVariant> label = bus.call(menu("GetProperty") << id << "label");
        if (label.value().variant() == entry)
            bus.send(menu("Event") << id << "clicked" << QVariant::fromValue(QDBusVariant(0)) << 0u);
    }
}

void Road::clickIcon() const
{
    QDBusConnection::sessionBus().send(
        QDBusMessage::createMethodCall(QString("org.kde.StatusNotifierItem-%1-1").arg(ruzidizo.pid()),
                                       "/StatusNotifierItem", "org.kde.StatusNotifierItem", "Activate")
        << 0 << 0);
}

void Road::waitForSelection()
{
    const QSize screen = VirtualDesktop::shared().screenshot().size();
    ASSERT_TRUE(waitUntil([&] {
        const auto shown = windows();
        return std::any_of(shown.begin(), shown.end(),
                           [&](const auto &window) { return window.frame.size() == screen; });
    }));
}

void Road::select(const QString &shortcut, const QRect &pixels)
{
    input.key(shortcut);
    waitForSelection();
    input.drag(pixels.topLeft(), pixels.topLeft() + QPoint(pixels.width(), pixels.height()));
}

void Road::openEditor(const QRect &pixels)
{
    select("ctrl+alt+4", pixels);
    waitForEditor();
}

void Road::waitForEditor()
{
    ++editors;
    ASSERT_TRUE(waitUntil([&] {
        const QByteArray lines = log();
        const auto opening = lines.lastIndexOf("screenshot editor initialized");
        return lines.count("screenshot editor initialized") == editors
            && lines.indexOf("editor hotkey registered action=save", opening) > opening;
    }));
    // A key that was meant for the selection doesn't end the editor.
    QElapsedTimer sinceShown;
    sinceShown.start();
    ASSERT_TRUE(waitUntil([&] { return sinceShown.hasExpired(350); }));
}

void Road::drawArrow(const QRect &selection, QPoint from, QPoint to)
{
    const QPoint tool(selection.center().x() - 234, selection.bottom() + 36); // in both looks
    const QPoint besideIcon = tool - QPoint(0, 13);
    const auto look = [&] { return VirtualDesktop::shared().screenshot().pixelColor(besideIcon); };
    const QColor before = look();
    input.click(tool);
    EXPECT_TRUE(waitUntil([&] { return look() != before; })) << before.name().toStdString();
    input.drag(from, to);
}

QImage Road::document(const QRect &pixels) const
{
    return program.content().copy(pixels.translated(-program.pixels().topLeft()));
}

std::vector<DesktopWindow> Road::windows() const
{
    auto windows = VirtualDesktop::shared().windows();
    std::erase_if(windows, [](const DesktopWindow &window) { return window.program != "ruzidizo"; });
    return windows;
}

QRect Road::waitForCard()
{
    QRect card;
    const QRect corner(1100, 600, 340, 300);
    EXPECT_TRUE(waitUntil([&] {
        for (const DesktopWindow &window : windows()) {
            if (corner.contains(window.frame.center()))
                card = window.frame;
        }
        return !card.isNull();
    }));
    return card;
}

void Road::clickCard(int button)
{
    const QRect card = waitForCard();
    input.move(card.center()); // its buttons appear
    input.click({card.center().x() + (button - 2) * 31, card.bottom() - 29});
}

QStringList Road::exports() const
{
    QStringList files = filesIn(home.path() + "/Pictures/Ruzidizo");
    files.removeIf([](const QString &path) { return QFileInfo(path).size() == 0; }); // one that was just begun
    return files;
}

void Road::waitForExport()
{
    ASSERT_TRUE(waitUntil([&] {
        const QStringList files = exports();
        return files.size() == 1 && !QFileInfo(files.front()).isHidden();
    }));
}

QStringList Road::temporaryFiles() const
{
    return filesIn(home.path() + "/.cache/Ruzidizo/FloatingThumbnails");
}

std::vector<ExportedAsset> Road::recentExports() const
{
    UserDefaults defaults(home.path() + "/.config/Ruzidizo/defaults.json");
    return RecentExportStore(defaults).load();
}

QList<VisualMemoryItem> Road::library() const
{
    return VisualMemoryStore(home.path() + "/.local/share/Ruzidizo/VisualMemory").load().items;
}

QImage Road::clipboardImage()
{
    return QGuiApplication::clipboard()->image();
}

QByteArray Road::log() const
{
    QByteArray lines;
    for (const QString &path : filesIn(home.path() + "/.local/share/Ruzidizo/Logs")) {
        QFile file(path);
        if (path.contains("session-") && file.open(QIODevice::ReadOnly))
            lines += file.readAll();
    }
    return lines;
}

qsizetype Road::logged(const QByteArray &message) const
{
    return log().count(message);
}

}
