#include "Background/Panel/PanelMiniatures.h"

#include "Background/BackgroundFill.h"
#include "Background/BackgroundPicture.h"
#include "Background/BackgroundScene.h"

#include <QPainter>

#include <algorithm>

namespace duzedi::PanelMiniatures {

namespace {

/// Something with a few lines of text in it.
void paintWindow(QPainter &painter, const BackgroundScene &scene)
{
    const QRectF content = scene.content();
    painter.fillPath(scene.contentShape(), QColor(0xFC, 0xFC, 0xFD));
    const double line = content.height() / 11;
    double y = content.top() + 2.2 * line;
    for (const double length : {0.45, 0.8, 0.7, 0.75}) {
        painter.fillRect(QRectF(content.left() + content.width() * 0.1, y, content.width() * length, line),
                         QColor(0xD3, 0xD8, 0xE2));
        y += 2 * line;
    }
    paintContentOutline(painter, scene);
}

/// In place of the user's own wallpaper.
std::shared_ptr<const BackgroundPicture> anyWallpaper()
{
    static const auto wallpaper = [] {
        QImage image(64, 40, QImage::Format_RGB32);
        QPainter painter(&image);
        renderPresetBackground(painter, image.rect(), QStringLiteral("sunset-bloom"));
        painter.end();
        return std::make_shared<const BackgroundPicture>(image);
    }();
    return wallpaper;
}

}

PanelTile::Picture preset(const QString &id)
{
    return [id](QPainter &painter, const QRectF &tile) { renderPresetBackground(painter, tile, id); };
}

PanelTile::Picture color(const StoredColor &color)
{
    return [color](QPainter &painter, const QRectF &tile) { painter.fillRect(tile, toColor(color)); };
}

PanelTile::Picture picture(const QImage &picture)
{
    return [shown = std::make_shared<const BackgroundPicture>(picture)](QPainter &painter, const QRectF &tile) {
        drawAspectFill(painter, tile, *shown, {});
    };
}

PanelTile::Picture composition(const BackgroundComposition &composition, Size window, bool isWindow)
{
    const BackgroundScene scene{.composition = composition,
                                .layout = BackgroundLayout::make(window, composition),
                                .picture = anyWallpaper(),
                                .windowScale = isWindow ? std::optional(1.0) : std::nullopt};
    return [scene](QPainter &painter, const QRectF &tile) {
        const QRectF canvas = scene.canvas();
        const double scale = std::min(tile.width() / canvas.width(), tile.height() / canvas.height());
        painter.fillRect(tile, QColor(128, 128, 128, 40)); // beside canvases of other shapes
        painter.save();
        painter.translate(tile.center());
        painter.scale(scale, scale);
        painter.translate(-canvas.center());
        paintBackdrop(painter, scene, TransparentCanvas::checkered);
        paintWindow(painter, scene);
        painter.restore();
    };
}

}
