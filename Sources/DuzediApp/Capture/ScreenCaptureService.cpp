#include "Capture/ScreenCaptureService.h"

#include "Capture/HiddenWindows.h"
#include "Capture/ScreenPicture.h"
#include "Glass/WindowShadow.h"
#include "Screen/ScreenGrabber.h"
#include "Shell/Log/LogTexts.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Threads/Background.h"

#include <QWidget>

namespace duzedi {

namespace {

using Picture = ScreenCaptureService::Picture;

bool isCapturable(const Rect &rect, const ScreenCaptureContext &context)
{
    return rect.width > 1 && rect.height > 1 && rect.intersects(context.screen.frame);
}

/// Cuts a rectangle out of a picture of the whole screen.
Picture cut(const QImage &picture, const Rect &rect, const ScreenCaptureContext &context)
{
    const QString where = logText(rect.integral());
    const auto part = context.crop(rect, picture.size());
    if (!part)
        return tl::unexpected(part.error());
    if (*part == picture.rect()) {
        RuntimeLogger::log(QStringLiteral("capture using full-screen image directly rect=") + where);
        return picture;
    }
    const QImage result = picture.copy(*part);
    if (result.isNull())
        return tl::unexpected(ScreenCaptureError::captureFailed);
    RuntimeLogger::log(QStringLiteral("capture cropped rect=") + where + QStringLiteral(" from screen=")
                       + logText(context.screen.frame.integral()));
    return result;
}

tl::expected<QImage, GrabError> grabWithout(const LeftOut &leftOut, const ScreenCaptureContext &context)
{
    auto picture = ScreenGrabber::grab(context.screen.pixels, leftOut);
    RuntimeLogger::log(picture ? QStringLiteral("captureDisplayImage succeeded displayID=%1 excludedWindows=%2 "
                                                "excludedApplications=%3 screenFrame=%4 pointPixelScale=%5 "
                                                "actualPixels=%6x%7")
                                     .arg(context.screen.displayID)
                                     .arg(leftOut.windows.size())
                                     .arg(leftOut.ownWindows ? 1 : 0)
                                     .arg(logText(context.screen.frame))
                                     .arg(context.screen.scale)
                                     .arg(picture->width())
                                     .arg(picture->height())
                               : QStringLiteral("captureDisplayImage failed error=%1 displayID=%2")
                                     .arg(rawValue(picture.error()))
                                     .arg(context.screen.displayID));
    return picture;
}

}

tl::expected<ScreenCaptureContext, ScreenCaptureError> ScreenCaptureService::makeContext(const ScreenInfo &screen)
{
    const ScreenSpace space = ScreenSpace::current();
    const ScreenInfo *present = space.screenWithID(screen.displayID);
    if (!present)
        return tl::unexpected(ScreenCaptureError::missingScreen);
    QRect desktopPixels;
    for (const ScreenInfo &other : space.screens())
        desktopPixels |= other.pixels;
    return ScreenCaptureContext{*present, space.desktopFrame(), desktopPixels};
}

Picture ScreenCaptureService::capture(const Rect &rect, const ScreenInfo &screen, const QList<QWidget *> &hiding) const
{
    const auto context = makeContext(screen);
    if (!context)
        return tl::unexpected(context.error());
    if (!isCapturable(rect, *context))
        return tl::unexpected(ScreenCaptureError::invalidCrop);

    LeftOut leftOut{.needsWallpaper = true};
    for (const QWidget *window : hiding) {
        if (window->isVisible())
            leftOut.windows.push_back(static_cast<std::uint32_t>(window->window()->winId()));
    }
    if (!leftOut.windows.empty()) {
        if (const auto picture = grabWithout(leftOut, *context))
            return cut(*picture, rect, *context);
    }
    const HiddenWindows hidden(hiding);
    return capture(rect, *context);
}

Picture ScreenCaptureService::capture(const Rect &rect, const ScreenCaptureContext &context)
{
    if (!isCapturable(rect, context))
        return tl::unexpected(ScreenCaptureError::invalidCrop);
    return takeScreenPicture(context.screen.frame, context).and_then([&](const QImage &picture) {
        return cut(picture, rect, context);
    });
}

Picture ScreenCaptureService::capture(const Rect &rect, const ScreenCaptureContext &context, const WindowIDs &excluding)
{
    if (excluding.empty())
        return capture(rect, context);
    const auto part = context.crop(rect, context.screen.pixels.size());
    if (!part)
        return tl::unexpected(part.error());
    // Never a picture with the windows in it: a failure here is one of the whole capture.
    auto picture = ScreenGrabber::grab(part->translated(context.screen.pixels.topLeft()),
                                       {.ownWindows = true, .windows = excluding});
    if (!picture) {
        RuntimeLogger::log(QStringLiteral("captureDisplayImage excluded windows failed error=%1 displayID=%2")
                               .arg(rawValue(picture.error()))
                               .arg(context.screen.displayID));
        return tl::unexpected(ScreenCaptureError::captureFailed);
    }
    RuntimeLogger::log(QStringLiteral("captureDisplayImage excluded windows succeeded displayID=%1 requested=%2")
                           .arg(context.screen.displayID)
                           .arg(excluding.size()));
    return *picture;
}

void ScreenCaptureService::captureDisplayImage(const ScreenCaptureContext &context, const WindowIDs &excluding,
                                               QObject *receiver, std::function<void(std::optional<QImage>)> done)
{
    const auto take = [context, excluding]() -> std::optional<QImage> {
        const auto picture = grabWithout({.ownWindows = true, .windows = excluding, .needsWallpaper = true}, context);
        return picture ? std::optional(*picture) : std::nullopt;
    };
    inBackground(receiver, take, std::move(done));
}

Picture ScreenCaptureService::captureForGIF(const Rect &rect, const ScreenCaptureContext &context)
{
    if (!isCapturable(rect, context))
        return tl::unexpected(ScreenCaptureError::invalidCrop);
    auto picture = takeScreenPicture(rect, context);
    if (picture) {
        RuntimeLogger::log(QStringLiteral("captureForGIF direct rect=%1 screen=%2 size=%3x%4")
                               .arg(logText(rect.integral()), logText(context.screen.frame.integral()))
                               .arg(picture->width())
                               .arg(picture->height()));
    }
    return picture;
}

Picture ScreenCaptureService::captureWindow(std::int64_t windowID, bool includeShadow)
{
    const auto picture = ScreenGrabber::grabWindow(static_cast<XWindow>(windowID));
    RuntimeLogger::log(
        QStringLiteral("captureWindow %1 windowID=%2 includeShadow=%3")
            .arg(picture ? QStringLiteral("succeeded") : QStringLiteral("failed error=") + rawValue(picture.error()))
            .arg(windowID)
            .arg(logText(includeShadow)));
    if (!picture)
        return tl::unexpected(ScreenCaptureError::captureFailed);
    if (!includeShadow)
        return picture->image.copy(picture->body);
    const bool drawsOwnShadow = picture->body != picture->image.rect();
    return drawsOwnShadow ? picture->image : withSoftShadow(picture->image);
}

}
