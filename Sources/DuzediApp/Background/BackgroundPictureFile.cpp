#include "Background/BackgroundPictureFile.h"

#include "Background/BackgroundPicture.h"
#include "Desktop/DesktopWallpaper.h"
#include "Imaging/PictureFile.h"
#include "Screen/RootPixmap.h"

namespace duzedi {

namespace {

QImage desktopWallpaper(const ScreenInfo &screen)
{
    const QImage named = readPicture(desktopWallpaperFile(screen));
    return named.isNull() ? rootPicture(screen.pixels) : named;
}

}

std::shared_ptr<const BackgroundPicture> readBackgroundPicture(const BackgroundSource &source, const ScreenInfo &screen)
{
    QImage picture;
    if (const auto *image = source.as<BackgroundSource::CustomImage>())
        picture = readPicture(image->path);
    else if (source.as<BackgroundSource::DesktopWallpaper>())
        picture = desktopWallpaper(screen);
    return picture.isNull() ? nullptr : std::make_shared<const BackgroundPicture>(picture);
}

}
