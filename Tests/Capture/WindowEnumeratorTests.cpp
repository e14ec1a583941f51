#include "Capture/WindowEnumerator.h"

#include "Capture/FrozenWindow.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Support/OtherProgram.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QStandardPaths>
#include <QWidget>

#include <gmock/gmock.h>

using namespace duzedi;
using duzedi::testing::OtherProgram;
using duzedi::testing::waitUntil;
using ::testing::ElementsAre;

namespace {

std::vector<QString> titles()
{
    std::vector<QString> found;
    for (const auto &window : WindowEnumerator().capturableWindows(QCoreApplication::applicationPid()))
        found.push_back(window.title);
    return found;
}

TEST(WindowEnumerator, ListsWhatAPersonWouldCallAWindowFromFrontToBack)
{
    const QString unknown = text(L10nKey::windowPickerUnknownApp);
    // 180 pixels are 120 points at the largest scale of these desktops.
    const double scale = ScreenSpace::current().primary()->scale;
    const int least = static_cast<int>(120 * scale);
    OtherProgram back({.pixels = {10, 10, least, least}, .title = "Smallest"});
    const OtherProgram small({.pixels = {10, 10, 400, least - 2}, .title = "Too low"});
    const OtherProgram clear({.title = "Invisible", .opacity = 0x0c000000});
    const OtherProgram panel({.title = "Panel", .type = "DOCK"});
    const OtherProgram menu({.title = "Menu", .unmanaged = true});
    const OtherProgram nameless({.title = "  \n", .name = "Gimp"});
    const OtherProgram stranger({.title = "", .pid = std::nullopt});
    QWidget own;
    own.setWindowTitle("Own");
    own.resize(400, 300);
    own.show();
    ASSERT_TRUE(waitUntil([&] { return own.isVisible() && titles().size() == 3; }));
    EXPECT_THAT(titles(), ElementsAre(unknown, "Gimp", "Smallest"));

    back.raise();
    EXPECT_TRUE(waitUntil([&] { return titles() == std::vector<QString>{"Smallest", unknown, "Gimp"}; }));
    back.close(); // while it is in the list of a moment ago
    EXPECT_TRUE(waitUntil([&] { return titles() == std::vector<QString>{unknown, "Gimp"}; }));
}

TEST(WindowEnumerator, KnowsWhichWindowsTheScreenShowsWhole)
{
    const OtherProgram left({.pixels = {10, 10, 300, 300}, .title = "Left"});
    const OtherProgram right({.pixels = {320, 10, 300, 300}, .title = "Right"});
    const auto inFullView = [&] {
        std::vector<QRect> places;
        for (const auto &window : WindowEnumerator().capturableWindows(0))
            places.push_back(window.inFullView);
        return places;
    };
    EXPECT_TRUE(waitUntil([&] { return inFullView() == std::vector{right.pixels(), left.pixels()}; }));
    const OtherProgram menu({.pixels = {600, 100, 200, 100}, .unmanaged = true});
    EXPECT_TRUE(waitUntil([&] { return inFullView() == std::vector{QRect(), left.pixels()}; }));
}

TEST(FrozenWindow, HasTheFrozenColoursAndItsOwnRoundCorners)
{
    QImage frozen(2, 1, QImage::Format_RGB32);
    frozen.fill(Qt::blue);
    QImage now(2, 1, QImage::Format_ARGB32_Premultiplied);
    now.fill(Qt::red);
    now.setPixel(0, 0, 0);
    const QImage window = frozenWindow(frozen, now);
    EXPECT_EQ(window.pixel(0, 0), 0u);
    EXPECT_EQ(window.pixelColor(1, 0), QColor(Qt::blue));
    EXPECT_EQ(frozenWindow(frozen, now.copy(0, 0, 1, 1)), frozen) << "it has another size by now";
}

TEST(WindowEnumerator, CallsProgramsByTheirNamesOnTheDesktop)
{
    const QDir programs(QStandardPaths::writableLocation(QStandardPaths::ApplicationsLocation));
    ASSERT_TRUE(programs.mkpath("."));
    QFile entry(programs.filePath("org.example.Viewer.desktop"));
    ASSERT_TRUE(entry.open(QFile::WriteOnly));
    entry.write("[Desktop Entry]\nType=Application\nName=Pictures\n");
    entry.close();
    const OtherProgram listed({.title = "", .name = "org.example.Viewer"});
    OtherProgram unlisted({.title = "", .name = "org.example.Other"});
    EXPECT_TRUE(waitUntil([&] { return titles() == std::vector<QString>{"org.example.Other", "Pictures"}; }));
    unlisted.setText("_KDE_NET_WM_DESKTOP_FILE", "org.example.Viewer");
    EXPECT_TRUE(waitUntil([&] { return titles() == std::vector<QString>{"Pictures", "Pictures"}; }));
}

TEST(WindowEnumerator, GivesBoundsInGlobalPointsWithTheFrameAndWithoutTheShadow)
{
    const ScreenSpace space = ScreenSpace::current();
    const double scale = space.primary()->scale;
    OtherProgram program({.pixels = {150, 90, 600, 450}, .title = "Shadowed"});
    const auto bounds = [&] {
        const auto windows = WindowEnumerator().capturableWindows(0);
        return windows.empty() ? Rect() : windows.front().bounds;
    };
    const QRect pixels = program.pixels();
    const double top = space.primary()->frame.maxY();
    const Rect whole{pixels.x() / scale, top - (pixels.y() + 450) / scale, 600 / scale, 450 / scale};
    EXPECT_TRUE(waitUntil([&] { return bounds() == whole; }));
    program.setCardinals("_GTK_FRAME_EXTENTS", {30, 30, 15, 45});
    const Rect body{(pixels.x() + 30) / scale, top - (pixels.y() + 405) / scale, 540 / scale, 390 / scale};
    EXPECT_TRUE(waitUntil([&] { return distance(bounds().origin(), body.origin()) < 1e-9; }));
    EXPECT_NEAR(bounds().width, body.width, 1e-9);

    const WindowEnumerator windows;
    const Point corner = bounds().origin();
    EXPECT_EQ(windows.frontmostWindow(corner, 0)->title, "Shadowed");
    EXPECT_FALSE(windows.frontmostWindow({bounds().maxX(), corner.y}, 0));
}

TEST(WindowEnumerator, FindsTheScreenAndThePartOfAWindowOnIt)
{
    const ScreenInfo left{.displayID = 1, .frame = {0, 0, 1440, 900}, .pixels = {0, 0, 1440, 900}};
    const ScreenInfo right{.displayID = 2, .frame = {1440, 100, 800, 600}, .pixels = {1440, 200, 800, 600}};
    const WindowEnumerator windows(ScreenSpace({left, right}));
    EXPECT_EQ(windows.bestScreen({1300, 200, 400, 300})->displayID, 2);
    EXPECT_EQ(WindowEnumerator::captureRect({1300.5, 200, 400, 300}, left.frame), Rect(1300, 200, 140, 300));
    EXPECT_TRUE(WindowEnumerator::captureRect({1500, 200, 400, 300}, left.frame).isEmpty());
}

}
