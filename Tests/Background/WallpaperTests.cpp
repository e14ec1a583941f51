#include "Background/SystemWallpaperCatalog.h"
#include "Desktop/DesktopWallpaper.h"

#include <QDir>
#include <QTemporaryDir>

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
    const QString file = add("a.png", {90, 60});
    add("Kde/contents/images/10x10.png", {10, 10});
    const QString large = add("Kde/contents/images/900x900.png", {900, 900});
    QFile slides(folder.filePath("slides.xml"));
    ASSERT_TRUE(slides.open(QIODevice::WriteOnly));
    slides.write("<background><static><file>/gone.png</file></static><static><file>" + file.toUtf8()
                 + "</file></static>");
    slides.close();

    EXPECT_EQ(wallpaperPicture(file), file);
    EXPECT_EQ(wallpaperPicture(folder.filePath("Kde")), large);
    EXPECT_EQ(wallpaperPicture(slides.fileName()), file);
}
