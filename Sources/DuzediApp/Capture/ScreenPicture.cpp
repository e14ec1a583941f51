#include "Capture/ScreenPicture.h"

#include "Capture/DebugCaptureHelper.h"
#include "Screen/ScreenGrabber.h"
#include "Screen/ScreenshotPortal.h"
#include "Shell/Log/LogTexts.h"
#include "Shell/Log/RuntimeLogger.h"

#include <algorithm>

namespace duzedi {

namespace {

constexpr std::chrono::seconds portalLimit{8};

/// Points from the upper left corner of the desktop, y downwards.
QRect toolRect(const Rect &rect, const Rect &desktop)
{
    const Rect whole =
        Rect{rect.minX() - desktop.minX(), desktop.maxY() - rect.maxY(), rect.width, rect.height}.integral();
    return {int(whole.x), int(whole.y), int(whole.width), int(whole.height)};
}

bool isBlack(const QImage &image)
{
    for (int y = 0; y < image.height(); ++y) {
        const auto *line = reinterpret_cast<const QRgb *>(image.constScanLine(y));
        if (std::any_of(line, line + image.width(), [](QRgb pixel) { return (pixel & 0xffffff) != 0; }))
            return false;
    }
    return true;
}

QImage fromPortal(const QRect &pixels, const QRect &desktop, const QString &where)
{
    const auto picture = ScreenshotPortal::capture(portalLimit);
    if (!picture) {
        RuntimeLogger::log(QStringLiteral("capturePortal failed error=") + picture.error() + where);
        return {};
    }
    // The desktop may give its own pixels, of which one is not one of X11.
    const double scaleX = double(picture->width()) / std::max(desktop.width(), 1);
    const double scaleY = double(picture->height()) / std::max(desktop.height(), 1);
    const QPoint corner = pixels.topLeft() - desktop.topLeft();
    const QRect part =
        QRectF(corner.x() * scaleX, corner.y() * scaleY, pixels.width() * scaleX, pixels.height() * scaleY).toRect();
    const QImage image = picture->convertToFormat(QImage::Format_RGB32);
    // Some desktops answer with a black picture where they should refuse.
    if (isBlack(image)) {
        RuntimeLogger::log(QStringLiteral("capturePortal failed error=black picture") + where);
        return {};
    }
    RuntimeLogger::log(QStringLiteral("capturePortal succeeded") + where);
    QImage cut = image.copy(part);
    cut.setDevicePixelRatio(1);
    return cut;
}

}

ScreenCaptureService::Picture takeScreenPicture(const Rect &rect, const ScreenCaptureContext &context)
{
    const Rect visible = rect.intersection(context.screen.frame);
    const auto inScreen = context.crop(visible, context.screen.pixels.size());
    if (!inScreen)
        return tl::unexpected(inScreen.error());
    const QRect pixels = inScreen->translated(context.screen.pixels.topLeft());
    const QString where = QStringLiteral(" rect=") + logText(visible.integral());

    const QImage fromHelper = DebugCaptureHelper::shared().capture(toolRect(visible, context.virtualDesktopFrame));
    if (!fromHelper.isNull()) {
        RuntimeLogger::log(QStringLiteral("captureWithDebugHelper succeeded") + where);
        return fromHelper.convertToFormat(QImage::Format_ARGB32_Premultiplied);
    }

    auto direct = ScreenGrabber::grab(pixels);
    if (direct) {
        RuntimeLogger::log(QStringLiteral("captureDirect succeeded") + where);
        return *direct;
    }
    RuntimeLogger::log(QStringLiteral("captureDirect failed error=") + rawValue(direct.error()) + where);
    // Where X11 does show the screen, the desktop's service would only add windows that must not be seen.
    if (direct.error() != GrabError::noScreen)
        return tl::unexpected(ScreenCaptureError::captureFailed);

    const QImage image = fromPortal(pixels, context.desktopPixels, where);
    if (image.isNull())
        return tl::unexpected(ScreenCaptureError::captureFailed);
    return image;
}

}
