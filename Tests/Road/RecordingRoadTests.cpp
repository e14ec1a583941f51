#include "Road.h"

#include "Media/MovieReader.h"
#include "Windows/ProgramWindows.h"

#include <QClipboard>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDirIterator>
#include <QElapsedTimer>
#include <QGuiApplication>
#include <QImageReader>

#include <algorithm>
#include <csignal>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

constexpr QRect part(260, 160, 400, 250); // of the document

struct RecordingRoad : Road {
    /// Until something is recorded.
    void record()
    {
        select("ctrl+alt+2", part);
        const int screen = VirtualDesktop::shared().screenshot().width();
        ASSERT_TRUE(waitUntil([&] { // the bar and the border, when the frozen screen has gone
            const auto shown = windows();
            return shown.size() >= 2 && std::none_of(shown.begin(), shown.end(), [&](const DesktopWindow &window) {
                       return window.frame.width() == screen;
                   });
        }));
        input.key("Return");
        ASSERT_TRUE(waitUntil([&] { return logged("state=recordingGif") > 0; }));
        // The first picture is in the file.
        QElapsedTimer sinceBegun;
        sinceBegun.start();
        ASSERT_TRUE(waitUntil([&] { return sinceBegun.hasExpired(1000); }));
    }

    /// The windows in which recordings are finished, the one in front last.
    [[nodiscard]] std::vector<QRect> finished() const
    {
        std::vector<QRect> found;
        for (const DesktopWindow &shown : windows()) {
            if (shown.frame.width() >= 900)
                found.push_back(shown.frame);
        }
        return found;
    }

    /// In the window that opens for what was recorded.
    void chooseExport()
    {
        ASSERT_TRUE(waitUntil([&] { return !finished().empty(); }));
        const QPoint button = finished().back().bottomLeft() + QPoint(270, -32);
        ASSERT_TRUE(waitUntil([&] { return VirtualDesktop::shared().screenshot().pixelColor(button).blue() > 180; }));
        input.click(button);
    }

    /// As a panel tells of it.
    void clickIcon() const
    {
        QDBusConnection::sessionBus().send(
            QDBusMessage::createMethodCall(QString("org.kde.StatusNotifierItem-%1-1").arg(ruzidizo.pid()),
                                           "/StatusNotifierItem", "org.kde.StatusNotifierItem", "Activate")
            << 0 << 0);
    }

    [[nodiscard]] QString kept(const QString &kind) const { return home.filePath(".local/share/Ruzidizo/" + kind); }
};

TEST_F(RecordingRoad, ARecordingOutlivesTheProgramAndBecomesAGIF)
{
    record();
    end(SIGKILL);
    launch();
    ASSERT_TRUE(waitUntil([&] { return !finished().empty(); }));
    ASSERT_TRUE(waitUntil([&] { // by its title bar: nobody has decided about the recording
        const auto open = finished();
        if (!open.empty())
            input.click(open.back().topRight() + QPoint(-11, -12));
        return open.empty();
    }));
    clickIcon();
    chooseExport();
    waitForExport();
    ASSERT_FALSE(exports().isEmpty());

    QImageReader gif(exports().front());
    EXPECT_EQ(gif.format(), "gif");
    EXPECT_EQ(gif.size(), part.size());
    const QColor shown = gif.read().pixelColor(50, 50); // one of 255, where the document has them all
    const QColor meant = document(part).pixelColor(50, 50);
    EXPECT_LT(qAbs(shown.red() - meant.red()) + qAbs(shown.green() - meant.green()), 60);
    EXPECT_TRUE(waitUntil([&] { return QDir(kept("Recordings")).isEmpty(); }));
    EXPECT_TRUE(waitUntil([&] { return recentExports().size() == 1; }));
}

TEST_F(RecordingRoad, OfTwoVideosOneIsExportedAndOneIsDropped)
{
    restartWith(R"({"exportAfterCopy": true, "recordingOptions": {"outputFormat": "mov", "quality": "high",
                    "audioMode": "none", "showsCursor": false, "showsClickEffects": false}})");
    record();
    ASSERT_TRUE(waitUntil([&] {
        QDirIterator movies(kept("Movies"), {"*.mov"}, QDir::Files, QDirIterator::Subdirectories);
        return movies.hasNext() && movies.nextFileInfo().size() > 0;
    }));
    end(SIGKILL);
    launch();
    ASSERT_TRUE(waitUntil([&] { return finished().size() == 1; }));
    const auto begun = logged("state=recordingGif");
    record();
    ASSERT_TRUE(waitUntil([&] { return logged("state=recordingGif") > begun; }));
    clickIcon(); // stops it, and doesn't bring up the other one's window
    ASSERT_TRUE(waitUntil([&] { return finished().size() == 2; }));
    EXPECT_EQ(QDir(kept("Movies")).count(), 2 + 2); // with the two that every folder has
    const QPoint cancel = finished().back().bottomLeft() + QPoint(50, -32);
    ASSERT_TRUE(waitUntil([&] {
        input.click(cancel);
        return finished().size() == 1;
    }));

    chooseExport();
    waitForExport();
    ASSERT_EQ(exports().size(), 1);
    EXPECT_TRUE(exports().front().endsWith(".mov"));
    const auto picture = firstMoviePicture(exports().front());
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->size(), part.size());
    const QColor shown = picture->pixelColor(50, 50);
    const QColor meant = document(part).pixelColor(50, 50);
    EXPECT_LT(qAbs(shown.red() - meant.red()) + qAbs(shown.green() - meant.green()), 60);
    EXPECT_TRUE(waitUntil([&] { return QGuiApplication::clipboard()->text().endsWith(".mov"); }));
    EXPECT_TRUE(waitUntil([&] { return QDir(kept("Movies")).isEmpty() && recentExports().size() == 1; }));
}

TEST_F(RecordingRoad, AGIFIsRecordedOnWhileAScreenshotIsTaken)
{
    record();
    openEditor({300, 200, 200, 150});
    input.key("Escape");
    ASSERT_TRUE(waitUntil([&] { return logged("screenshot editor cancel") == 1; }));
    clickIcon(); // it belongs to the recording
    EXPECT_TRUE(waitUntil([&] { return !finished().empty(); }));
}

TEST_F(RecordingRoad, TheChosenWindowGetsTheKeyboard)
{
    const OtherProgram front({.pixels = {850, 100, 300, 300}, .title = "In front"});
    input.click({1000, 250});
    ASSERT_TRUE(waitUntil([&] { return activeWindow() == front.window(); }));
    input.key("ctrl+alt+3");
    ASSERT_TRUE(waitUntil([&] { return windows().size() == 1; }));
    const QPoint second = windows().front().frame.topLeft() + QPoint(260, 192);
    const auto look = [&] { return VirtualDesktop::shared().screenshot().pixelColor(second + QPoint(100, 0)); };
    ASSERT_TRUE(waitUntil([&] { return look().lightness() > 230; }));
    const QColor before = look();
    input.click(second);
    ASSERT_TRUE(waitUntil([&] { return look() != before; })); // chosen
    input.key("Return");
    ASSERT_TRUE(waitUntil([&] { return logged("state=recordingGif") > 0; }));
    EXPECT_EQ(activeWindow(), program.window());
}

}
