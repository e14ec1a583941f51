#pragma once

#include "Background/BackgroundLayout.h"

#include <QImage>
#include <QPainterPath>

#include <tl/expected.hpp>

#include <memory>
#include <optional>

class QPainter;

namespace duzedi {

class BackgroundPicture;

/// A screenshot's place and surroundings on its background, in pixels of the finished picture. The same painters serve
/// the screen, on a scaled painter, and the file.
struct BackgroundScene {
    BackgroundComposition composition;
    BackgroundLayout layout;
    std::shared_ptr<const BackgroundPicture> picture; // for a source that is one; null when it can't be had
    std::optional<double> windowScale; // for the picture of a window: its pixels a point

    [[nodiscard]] QRectF canvas() const { return {0, 0, layout.canvasSize.width, layout.canvasSize.height}; }
    [[nodiscard]] QRectF content() const;
    /// What shows of the screenshot and of everything on it.
    [[nodiscard]] QPainterPath contentShape() const;
};

enum class TransparentCanvas { empty, checkered };

/// Everything below the screenshot: background, shadow and frame.
void paintBackdrop(QPainter &painter, const BackgroundScene &scene, TransparentCanvas transparent);
/// What lies over the screenshot: the thin line around a window or a light device's screen.
void paintContentOutline(QPainter &painter, const BackgroundScene &scene);

enum class BackgroundError { canvasTooLarge };
/// The finished picture. It takes its time: not for the main thread.
[[nodiscard]] tl::expected<QImage, BackgroundError> composeBackgroundImage(const QImage &content,
                                                                           const BackgroundScene &scene);

}
