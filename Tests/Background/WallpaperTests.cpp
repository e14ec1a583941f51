#include "Background/SystemWallpaperCatalog.h"
#include "Desktop/DesktopWallpaper.h"

#include <QDir>
#include <QTemporaryDir>
#include <QUrl>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace duzedi;
using testing::ElementsAre;

namespace {

class Wallpapers : public testing::Test {
protected:
    QString add(const QString &name, QSize size)
    {
        const QString path = folder.filePath(name);
        QDir().mkpath(QFileInfo(path).path());
        QImage image(size, QImage::Format_RGB32);
        image.fill(Qt::darkCyan);
        EXPECT_TRUE(image.save(path));
        return path;
    }

    std::vector<QString> names(const QString &current, int limit = 5)
    {
        std::vector<QString> names;
        for (const SystemWallpaper &each : SystemWallpaperCatalog::wallpapers(current, {folder.path()}, limit))
            names.push_back(each.name);
        return names;
    }

    QTemporaryDir folder;
};

}

TEST_F(Wallpapers, ThoseThatFillAScreenComeByShapeAndName)
{
    add("b10.jpg", {1400, 900});
    add("b9.jpg", {1400, 900});
    add("tall.png", {800, 1200});
    add("icon.png", {64, 64});
    add("Next/contents/images/1000x800.png", {1000, 800});
    add("Next/contents/images/1500x800.png", {1500, 800});
    add("Next/contents/screenshot.png", {300, 200});
    EXPECT_THAT(names({}), ElementsAre("b9", "b10", "Next", "tall"));

    const QString current = add("own/small.png", {90, 60});
    EXPECT_THAT(names(current, 3), ElementsAre("small", "b9", "b10"));
}

TEST_F(Wallpapers, SmallOnesAreBetterThanNone)
{
    const QString current = add("only.png", {90, 60});
    EXPECT_THAT(names({}), ElementsAre("only"));
    EXPECT_THAT(names(current), ElementsAre("only"));
}

TEST_F(Wallpapers, DesktopsNameAFileAFolderOrASlideShow)
{
    const QString file = add("a b%20c.png", {90, 60});
    const QString wide = add("Kde/contents/images/160x90.png", {160, 90});
    add("Kde/contents/images/320x180.png", {320, 180});
    add("Kde/contents/images/90x160.png", {90, 160});
    const auto slides = [&](const QString &contents) {
        QFile show(folder.filePath("slides.xml"));
        EXPECT_TRUE(show.open(QIODevice::WriteOnly));
        show.write("<background><static><file>/gone.png</file></static><static><file>" + contents.toUtf8()
                   + "</file></static></background>");
        return show.fileName();
    };

    constexpr QSize screen(120, 70);
    EXPECT_EQ(wallpaperPicture(file, screen), file);
    EXPECT_EQ(wallpaperPicture("file://" + file, screen), file);
    EXPECT_EQ(wallpaperPicture(QUrl::fromLocalFile(file).toString(QUrl::FullyEncoded), screen), file);
    EXPECT_EQ(wallpaperPicture(folder.filePath("Kde"), screen), wide);
    EXPECT_EQ(wallpaperPicture(slides(file), screen), file);
    const QString sizes = "\n <size width='50' height='50'>%1</size>\n <size width='1920' height='1080'>%2</size>\n";
    EXPECT_EQ(wallpaperPicture(slides(sizes.arg(file, wide)), screen), wide);
}

TEST(DesktopWallpaper, XfceHasOneForEachWorkspaceOfEachMonitor)
{
    QVariantMap settings{{"/backdrop/screen0/monitor0/last-image", "/usual.svg"},
                         {"/backdrop/screen0/monitorHDMI-1/workspace0/last-image", "/first.png"},
                         {"/backdrop/screen0/monitorHDMI-1/workspace0/image-style", 5},
                         {"/backdrop/screen0/monitorHDMI-1/workspace1/last-image", "/second.png"}};
    EXPECT_EQ(xfceWallpaper(settings, "HDMI-1", 1), "/first.png") << "the same on all, unless the user says so";
    EXPECT_EQ(xfceWallpaper(settings, "DP-1", 0), "/usual.svg");
    settings["/backdrop/single-workspace-mode"] = false;
    EXPECT_EQ(xfceWallpaper(settings, "HDMI-1", 1), "/second.png");
    settings["/backdrop/screen0/monitorHDMI-1/workspace0/image-style"] = 0;
    EXPECT_EQ(xfceWallpaper(settings, "HDMI-1", 0), "") << "a plain colour";
}

TEST(DesktopWallpaper, KdeHasOneForEachScreen)
{
    const QByteArray screens = R"([{"x":0,"y":0,"plugin":"org.kde.image","image":""},
                                   {"x":1920,"y":0,"plugin":"org.kde.slideshow","image":"file:///b.png"},
                                   {"x":3840,"y":0,"plugin":"org.kde.color","image":""}])";
    EXPECT_EQ(kdeWallpaper(screens, {0, 0}, "/usual"), "/usual");
    EXPECT_EQ(kdeWallpaper(screens, {1920, 0}, "/usual"), "file:///b.png");
    EXPECT_EQ(kdeWallpaper(screens, {3840, 0}, "/usual"), "");
    EXPECT_EQ(kdeWallpaper("", {0, 0}, "/usual"), "/usual") << "it doesn't answer";
}
