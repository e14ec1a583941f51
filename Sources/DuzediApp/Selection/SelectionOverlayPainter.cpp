#include "Selection/SelectionOverlayPainter.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassShape.h"
#include "Glass/RuzidizoPalette.h"
#include "Selection/SelectionHandles.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QFontMetricsF>
#include <QPainter>
#include <QPainterPath>

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace duzedi {

namespace {

constexpr int shadeAlpha = 71; // of 255, black
const QColor crosshairLight(255, 255, 255, 110);
const QColor crosshairDark(0, 0, 0, 46); // beside the light line, which can't be seen on white

namespace Metrics {
constexpr double frameWidth = 2;
constexpr int frameReach = 6; // of the frame and its handles around the selection's edge
constexpr QPointF promptInset{12, 12};
constexpr QMarginsF promptPadding{12, 7, 12, 8};
constexpr int promptGap = 6;
constexpr double badgeHeight = 22;
constexpr double badgePadding = 8;
}

QFont promptFont()
{
    return glassFont(16, QFont::Medium);
}

QFont hintFont()
{
    return glassFont(13, QFont::DemiBold);
}

QFont badgeFont()
{
    return glassFont(11, QFont::DemiBold);
}

/// On a scaled screen, soft edges reach into pixels that belong to the next point.
QRect withSoftEdges(const QRect &rect)
{
    return rect.isEmpty() ? rect : rect.adjusted(-1, -1, 1, 1);
}

/// A band along the inside and the outside of the rectangle's edge.
QRegion band(const QRect &rect, int reach)
{
    return QRegion(rect.adjusted(-reach, -reach, reach, reach)) - rect.adjusted(reach, reach, -reach, -reach);
}

/// Once for the whole screen, so that a repaint only copies: that is quick, and Qt doesn't spread it over threads.
QImage shaded(const QImage &picture)
{
    constexpr std::uint32_t brightness = 256 * (255 - shadeAlpha) / 255;
    QImage result(picture.size(), QImage::Format_RGB32);
    for (int y = 0; y < picture.height(); ++y) {
        const auto *from = reinterpret_cast<const QRgb *>(picture.constScanLine(y));
        std::transform(from, from + picture.width(), reinterpret_cast<QRgb *>(result.scanLine(y)), [](QRgb pixel) {
            const QRgb redAndBlue = (pixel & 0xff00ff) * brightness >> 8 & 0xff00ff;
            const QRgb green = (pixel & 0x00ff00) * brightness >> 8 & 0x00ff00;
            return 0xff000000 | redAndBlue | green;
        });
    }
    return result;
}

QImage filled(QSize size, const QColor &color)
{
    QImage image(size, QImage::Format_ARGB32_Premultiplied);
    image.fill(color);
    return image;
}

/// Makes the painter work in device pixels for as long as it lives, so that the screen's own stay sharp at any scale.
class InDevicePixels {
public:
    InDevicePixels(QPainter &painter, double scale)
        : m_painter(painter)
    {
        painter.save();
        painter.scale(1 / scale, 1 / scale);
    }
    ~InDevicePixels() { m_painter.restore(); }
    Q_DISABLE_COPY_MOVE(InDevicePixels)

private:
    QPainter &m_painter;
};

QRegion changed(const QRegion &before, const QRegion &after)
{
    return before == after ? QRegion() : before + after;
}

}

SelectionOverlayPainter::SelectionOverlayPainter(Look look)
    : m_look(std::move(look))
    , m_space{m_look.bounds.height}
{
    const QSize size = devicePixels(m_space.down(m_look.bounds)).size();
    if (m_look.picture.isNull()) {
        m_look.picture = filled(size, Qt::transparent);
        m_shadedPicture = filled(size, QColor(0, 0, 0, shadeAlpha));
    } else {
        m_look.picture.convertTo(QImage::Format_RGB32);
        m_shadedPicture = shaded(m_look.picture);
    }
    const int lineWidth = std::max(1, static_cast<int>(m_look.scale));
    m_lightLine = filled({lineWidth, size.height()}, crosshairLight);
    m_darkLine = filled({lineWidth, size.height()}, crosshairDark);

    const QFontMetricsF prompt(promptFont());
    const QFontMetricsF hint(hintFont());
    const QPointF promptPlace = m_look.corner + Metrics::promptInset;
    const auto plate = [&promptPlace](double width, double height) {
        return QRectF(promptPlace, QSizeF(width, height).grownBy(Metrics::promptPadding)).toAlignedRect();
    };
    const double width = prompt.horizontalAdvance(m_look.prompt);
    if (!m_look.prompt.isEmpty())
        m_promptWithHint = m_prompt = plate(width, prompt.height());
    if (!m_look.fullScreenHint.isEmpty())
        m_promptWithHint =
            plate(std::max(width, hint.horizontalAdvance(m_look.fullScreenHint)), prompt.height() + hint.height());
}

void SelectionOverlayPainter::paint(QPainter &painter, const QRegion &dirty, const SelectionScene &scene) const
{
    const bool needsMagnifier = dirty.intersects(withSoftEdges(magnifierRect(scene)));
    const QImage magnifier = needsMagnifier ? m_look.magnifier->image(*scene.pointer, scene.colorFormat) : QImage();
    // Qt copies pictures much faster into one rectangle than into a region of several.
    for (const QRect &part : dirty) {
        painter.setClipRect(part);
        paintPart(painter, part, scene, magnifier);
    }
}

void SelectionOverlayPainter::paintPart(QPainter &painter, const QRect &part, const SelectionScene &scene,
                                        const QImage &magnifier) const
{
    const QRegion region(part);
    paintScreen(painter, part, scene);
    painter.setRenderHint(QPainter::Antialiasing);
    if (region.intersects(selectionFrame(scene)))
        paintSelectionFrame(painter, scene.selection);
    if (region.intersects(offerFrame(scene)))
        paintOffer(painter, *scene.offered);
    if (region.intersects(crosshair(scene)))
        paintCrosshair(painter, *scene.pointer);
    if (region.intersects(withSoftEdges(promptRect(scene))))
        paintPrompt(painter, scene);
    if (const QRect rect = magnifierRect(scene); region.intersects(withSoftEdges(rect))) {
        const InDevicePixels pixels(painter, m_look.scale);
        painter.drawImage(devicePixels(rect).topLeft(), magnifier);
    }
}

QRegion SelectionOverlayPainter::difference(const SelectionScene &before, const SelectionScene &after) const
{
    const auto clear = [this](const SelectionScene &scene) -> QRegion {
        const Rect rect = scene.offered ? scene.offered->rect : scene.selection;
        return m_space.down(rect).toAlignedRect();
    };
    QRegion difference = clear(before) ^ clear(after);
    difference += changed(selectionFrame(before), selectionFrame(after));
    difference += changed(offerFrame(before), offerFrame(after));
    difference += changed(crosshair(before), crosshair(after));
    difference += changed(withSoftEdges(promptRect(before)), withSoftEdges(promptRect(after)));
    if (before.pointer != after.pointer || before.colorFormat != after.colorFormat)
        difference += QRegion(withSoftEdges(magnifierRect(before))) + withSoftEdges(magnifierRect(after));
    return difference;
}

/// Parts of a pixel count as whole ones, as in the picture that the selection becomes.
QRect SelectionOverlayPainter::devicePixels(const QRectF &rect) const
{
    return QRectF(rect.topLeft() * m_look.scale, rect.size() * m_look.scale).toAlignedRect();
}

void SelectionOverlayPainter::paintScreen(QPainter &painter, const QRect &part, const SelectionScene &scene) const
{
    const QRect pixels = devicePixels(part);
    const QRect clear = devicePixels(m_space.down(scene.offered ? scene.offered->rect : scene.selection)) & pixels;
    const InDevicePixels inPixels(painter, m_look.scale);
    if (m_look.picture.hasAlphaChannel())
        painter.setCompositionMode(QPainter::CompositionMode_Source);
    for (const QRect &rect : QRegion(pixels) - clear)
        painter.drawImage(rect.topLeft(), m_shadedPicture, rect);
    if (!clear.isEmpty())
        painter.drawImage(clear.topLeft(), m_look.picture, clear);
}

QRegion SelectionOverlayPainter::selectionFrame(const SelectionScene &scene) const
{
    if (scene.selection.isEmpty())
        return {};
    return band(m_space.down(scene.selection).toAlignedRect(), Metrics::frameReach);
}

void SelectionOverlayPainter::paintSelectionFrame(QPainter &painter, const Rect &selection) const
{
    const QColor &blue = RuzidizoPalette::selectionBlue;
    {
        const InDevicePixels inPixels(painter, m_look.scale);
        const int width = static_cast<int>(std::lround(Metrics::frameWidth * m_look.scale));
        const int outside = (width + 1) / 2;
        const QRect outer = devicePixels(m_space.down(selection)).adjusted(-outside, -outside, outside, outside);
        for (const QRect &side : QRegion(outer) - outer.adjusted(width, width, -width, -width))
            painter.fillRect(side, blue);
    }
    painter.setBrush(Qt::white);
    painter.setPen(QPen(blue, 1));
    for (const SelectionHandles::Handle handle : SelectionHandles::all)
        painter.drawEllipse(m_space.down(SelectionHandles::frame(handle, selection, m_look.scale)));
}

QRegion SelectionOverlayPainter::offerFrame(const SelectionScene &scene) const
{
    if (!scene.offered)
        return {};
    return band(m_space.down(scene.offered->rect).toAlignedRect(), 3)
        + withSoftEdges(badge(*scene.offered).rect.toAlignedRect());
}

void SelectionOverlayPainter::paintOffer(QPainter &painter, const SelectionSnapCandidate &offered) const
{
    const QColor color = withOpacity(RuzidizoPalette::selectionBlue, 0.95);
    QPen pen(color, Metrics::frameWidth, Qt::SolidLine, Qt::FlatCap, Qt::MiterJoin);
    if (!offered.source.isWindow())
        pen.setDashPattern({4, 3}); // in widths of the line
    painter.setBrush(Qt::NoBrush);
    painter.setPen(pen);
    painter.drawRect(m_space.down(offered.rect.snappedToPixels(m_look.scale)));

    const auto [rect, text] = badge(offered);
    painter.fillPath(glassRoundedRect(rect, rect.height() / 2), withOpacity(color, 0.92));
    painter.setPen(Qt::white);
    painter.setFont(badgeFont());
    painter.drawText(rect, Qt::AlignCenter, text);
}

/// Inside the upper left corner of what it names, always on the screen, and below the prompt where that is in the way.
SelectionOverlayPainter::Badge SelectionOverlayPainter::badge(const SelectionSnapCandidate &offered) const
{
    using namespace Metrics;
    const QString label =
        text(offered.source.isWindow() ? L10nKey::overlayPreviewWindowBadge : L10nKey::overlayPreviewRegionBadge);
    const double width = QFontMetricsF(badgeFont()).horizontalAdvance(label) + 2 * badgePadding;
    const double x = std::min(std::max(offered.rect.minX() + 10, 12.0), m_look.bounds.maxX() - width - 12);
    const double y = std::min(std::max(offered.rect.maxY() - 30, 12.0), m_look.bounds.maxY() - 28);
    QRectF rect = m_space.down(Rect{std::round(x), y, std::ceil(width), badgeHeight});
    if (rect.intersects(m_promptWithHint))
        rect.moveTop(m_promptWithHint.bottom() + 1 + promptGap);
    return {rect, label};
}

QRegion SelectionOverlayPainter::crosshair(const SelectionScene &scene) const
{
    if (!m_look.showsCrosshair || !scene.pointer)
        return {};
    const QPoint center = m_space.down(*scene.pointer).toPoint();
    const QSize size = m_space.down(m_look.bounds).toAlignedRect().size();
    return QRegion(0, center.y() - 1, size.width(), 4) + QRegion(center.x() - 1, 0, 4, size.height());
}

void SelectionOverlayPainter::paintCrosshair(QPainter &painter, Point pointer) const
{
    const QPointF center = m_space.down(pointer) * m_look.scale;
    const int x = static_cast<int>(std::floor(center.x()));
    const int y = static_cast<int>(std::floor(center.y()));
    const int lineWidth = m_lightLine.width();
    const int length = m_look.picture.width();

    const InDevicePixels inPixels(painter, m_look.scale);
    painter.setRenderHint(QPainter::Antialiasing, false);
    painter.fillRect(0, y, length, lineWidth, crosshairLight);
    painter.fillRect(0, y + lineWidth, length, lineWidth, crosshairDark);
    painter.drawImage(x, 0, m_lightLine);
    painter.drawImage(x + lineWidth, 0, m_darkLine);
}

/// Empty where it would cover what the user selects.
QRect SelectionOverlayPainter::promptRect(const SelectionScene &scene) const
{
    if (scene.selection.isEmpty())
        return m_promptWithHint;
    return m_space.down(scene.selection).intersects(m_prompt) ? QRect() : m_prompt;
}

QRect SelectionOverlayPainter::magnifierRect(const SelectionScene &scene) const
{
    return m_look.magnifier && scene.pointer ? m_look.magnifier->paintedRect(*scene.pointer) : QRect();
}

/// On a plate of its own: the screen behind may have any colour.
void SelectionOverlayPainter::paintPrompt(QPainter &painter, const SelectionScene &scene) const
{
    const QRectF plate = promptRect(scene);
    painter.fillPath(glassRoundedRect(plate, 10), QColor(0, 0, 0, 200));

    const QRectF lines = plate.marginsRemoved(Metrics::promptPadding);
    painter.setPen(Qt::white);
    painter.setFont(promptFont());
    painter.drawText(lines, Qt::AlignTop | Qt::AlignLeft, m_look.prompt);
    if (scene.selection.isEmpty()) {
        painter.setFont(hintFont());
        painter.drawText(lines, Qt::AlignBottom | Qt::AlignLeft, m_look.fullScreenHint);
    }
}

}
