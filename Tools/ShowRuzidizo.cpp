#include "ShowcaseDesktop.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QApplication>
#include <QDir>
#include <QElapsedTimer>

#include <algorithm>
#include <cstdio>
#include <stdexcept>

using namespace duzedi::testing;

namespace {

constexpr QSize screen(1200, 750);

/// Somebody who takes a screenshot with the real program, and pictures of the screen on the way.
class Demonstration {
public:
    Demonstration(VirtualDesktop &desktop, const QString &folder)
        : m_desktop(desktop)
        , m_folder(folder)
    {
    }

    void run()
    {
        dismissWelcome();
        keep({520, 190, 426, 288}); // for the menu to have more than one capture
        keep({250, 335, 355, 240});
        select();
        annotate();
        putOnBackground();
        save();
        closeCard();
        record();
        openLibrary();
    }

private:
    void dismissWelcome()
    {
        expect("starts", [&] { return !windows().empty(); });
        expect("closes its welcome", [&] {
            m_input.key("Escape");
            return windows().empty();
        });
        m_input.click({600, 150}); // into the page
    }

    void keep(QRect part)
    {
        startScreenshot();
        m_input.drag(part.topLeft(), part.bottomRight());
        waitForStillScreen();
        saveScreenshot();
        closeCard();
    }

    void closeCard()
    {
        waitForStillScreen();
        const QRect card = windows().front().frame;
        m_input.move(card.center()); // it then has a button to close it
        waitForStillScreen();
        m_input.click(card.topRight() + QPoint(-50, 42));
        expect("closes a card", [&] { return windows().empty(); });
    }

    void startScreenshot()
    {
        m_input.key("ctrl+alt+4");
        expect("lets a part of the screen be selected", [&] { return showsWholeScreen(); });
        waitForStillScreen();
    }

    void saveScreenshot()
    {
        m_input.key("ctrl+s");
        expect("shows the saved screenshot as a card", [&] { return !windows().empty() && !showsWholeScreen(); });
    }

    void select()
    {
        startScreenshot();
        m_input.move(m_part.topLeft());
        m_input.press();
        m_input.move(m_part.center());
        m_input.move(m_part.bottomRight());
        m_input.release();
    }

    void annotate()
    {
        const QPoint tools(m_part.center().x() - 319,
                           m_part.bottom() + 37); // the first, with the dark wallpaper behind
        expect("opens its editor",
               [&] { return m_desktop.screenshot().pixelColor(tools - QPoint(14, 0)).lightness() > 200; });
        waitForStillScreen();
        const auto choose = [&](int tool) { m_input.click(tools + QPoint(tool * 40, 0)); };
        choose(3); // hide
        m_input.drag({381, 523}, {476, 547});
        choose(6); // write
        m_input.click({430, 225});
        m_input.type("Best day so far!");
        choose(1); // an arrow
        m_input.drag({636, 210}, {758, 242});
        takePicture("editor");
    }

    void putOnBackground()
    {
        m_input.click({684, 617});
        takePicture("background");
    }

    void save()
    {
        saveScreenshot();
        const QDir exports(m_desktop.home() + "/Pictures/Ruzidizo");
        const QString name = exports.entryList({"*.png"}, QDir::Files, QDir::Time).value(0);
        const QString kept = m_folder + u'/' + name;
        if (!QFile::copy(exports.filePath(name), kept))
            throw std::runtime_error(kept.toStdString() + " can't be written.");
        std::printf("There is no screen here, so Ruzidizo took a screenshot on a virtual one: %s\n"
                    "Beside it lie pictures of how it did so.\n",
                    qPrintable(kept));
    }

    void record()
    {
        m_input.key("ctrl+alt+2");
        expect("lets a part of the screen be selected", [&] { return showsWholeScreen(); });
        waitForStillScreen();
        m_input.drag(m_part.topLeft(), m_part.bottomRight());
        expect("offers how to record", [&] { return !showsWholeScreen(); });
        waitForStillScreen();
        m_input.key("Return");
        waitForStillScreen();
        m_input.click({484, 615}); // ellipses
        waitForStillScreen();
        m_input.drag({752, 192}, {832, 240});
        takePicture("recording");
        m_input.click({897, 615});
        expect("drops the recording", [&] { return windows().empty(); });
    }

    void openLibrary()
    {
        m_input.key("ctrl+alt+l");
        expect("opens its library", [&] { return !windows().empty(); });
        takePicture("library");
    }

    void takePicture(const char *name)
    {
        waitForStillScreen();
        const QString path = m_folder + u'/' + name + ".png";
        if (!m_desktop.screenshot().save(path))
            throw std::runtime_error(path.toStdString() + " can't be written.");
    }

    void expect(const char *what, const std::function<bool()> &condition) const
    {
        if (waitUntil(condition))
            return;
        QFile log(m_desktop.home() + "/ruzidizo.log");
        (void)log.open(QIODevice::ReadOnly);
        throw std::runtime_error(std::string("Ruzidizo never ") + what + ".\n" + log.readAll().toStdString());
    }

    [[nodiscard]] std::vector<DesktopWindow> windows() const
    {
        auto windows = m_desktop.windows();
        std::erase_if(windows, [](const DesktopWindow &window) { return window.program != "ruzidizo"; });
        return windows;
    }

    [[nodiscard]] bool showsWholeScreen() const
    {
        const auto shown = windows();
        return std::any_of(shown.begin(), shown.end(),
                           [](const DesktopWindow &window) { return window.frame.size() == screen; });
    }

    /// Until nothing moves any more but a blinking caret.
    void waitForStillScreen() const
    {
        QImage last;
        QElapsedTimer unchanged;
        expect("comes to rest", [&] {
            const QImage now = m_desktop.screenshot();
            if (now != last)
                unchanged.start();
            last = now;
            return unchanged.hasExpired(400);
        });
    }

    VirtualDesktop &m_desktop;
    DesktopInput &m_input = m_desktop.input();
    QString m_folder;
    QRect m_part{245, 100, 710, 480};
};

/// At the top, where it leaves the corner of the cards free.
OwnedProcess startPanel(const VirtualDesktop &desktop)
{
    QFile settings(desktop.home() + "/.config/tint2/tint2rc");
    if (settings.open(QIODevice::Append))
        settings.write("panel_position = top center horizontal\n");
    settings.close();
    return desktop.start({"tint2"});
}

}

/// Takes a screenshot with Ruzidizo on a virtual desktop, for a machine without a screen.
int main(int argc, char **argv)
{
    if (argc != 2) {
        std::fprintf(stderr, "usage: show-ruzidizo FOLDER\n");
        return 2;
    }
    const QDir folder(QFile::decodeName(argv[1]));
    folder.mkpath(".");
    try {
        VirtualDesktop desktop({.screen = screen, .compositing = true});
        const OwnedProcess panel = startPanel(desktop);
        desktop.enter();
        char program[] = "Browser"; // a screenshot remembers where it comes from
        char *arguments[] = {program, nullptr};
        int count = 1;
        const QApplication application(count, arguments);
        const ShowcaseDesktop showcase(screen);
        OwnedProcess ruzidizo = desktop.startRuzidizo();
        Demonstration(desktop, folder.absolutePath()).run();
    } catch (const std::exception &error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    return 0;
}
