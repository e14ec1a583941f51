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

namespace duzedi {

namespace {

const QColor shade(0, 0, 0, 71);
const QColor crosshairLight(255, 255, 255, 110);
const QColor crosshairDark(0, 0, 0, 46); // beside the light line, which can't be seen on white

namespace Metrics {
constexpr double frameWidth = 2;
constexpr int frameReach = 6; // of the frame and its handles around the selection's edge
constexpr QPointF prompt{12, 12};
constexpr QMarginsF promptPadding{12, 7, 12, 8};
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

/// A band along the inside and the outside of the rectangle's edge.
QRegion band(const QRect &rect, int reach)
{
    return QRegion(rect.adjusted(-reach, -reach, reach, reach)) - rect.adjusted(reach, reach, -reach, -reach);
}

QRegion changed(const QRegion &before, const QRegion &after)
{
    return before == after ? QRegion() : before + after;
}

}

SelectionOverlayPainter::SelectionOverlayPainter(Look look)
    : m_look(std::move(look))
    , m_space{m_look.bounds.height}
{
}

void SelectionOverlayPainter::paint(QPainter &painter, const QRegion &dirty, const SelectionScene &scene) const
{
    paintScreen(painter, dirty, scene);
    painter.setRenderHint(QPainter::Antialiasing);
    if (dirty.intersects(selectionFrame(scene)))
        paintSelectionFrame(painter, scene.selection);
    if (dirty.intersects(offerFrame(scene)))
        paintOffer(painter, *scene.offered);
    if (dirty.intersects(crosshair(scene)))
        paintCrosshair(painter, *scene.pointer);
    if (dirty.intersects(promptRect(scene)))
        paintPrompt(painter, scene);
    if (m_look.magnifier && scene.pointer && dirty.intersects(m_look.magnifier->paintedRect(*scene.pointer)))
        m_look.magnifier->paint(painter, *scene.pointer, scene.colorFormat);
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
    difference += changed(promptRect(before), promptRect(after));
    if (m_look.magnifier && (before.pointer != after.pointer || before.colorFormat != after.colorFormat)) {
        for (const SelectionScene &scene : {before, after})
            difference += scene.pointer ? m_look.magnifier->paintedRect(*scene.pointer) : QRect();
    }
    return difference;
}

/// Parts of a pixel count as whole ones, as in the picture that the selection becomes.
QRect SelectionOverlayPainter::devicePixels(const QRectF &rect) const
{
    return QRectF(rect.topLeft() * m_look.scale, rect.size() * m_look.scale).toAlignedRect();
}

/// Works in device pixels, so that the screen's own stay sharp at any scale.
void SelectionOverlayPainter::paintScreen(QPainter &painter, const QRegion &dirty, const SelectionScene &scene) const
{
    QRegion pixels;
    for (const QRect &rect : dirty)
        pixels += devicePixels(rect);
    const Rect clear = scene.offered ? scene.offered->rect : scene.selection;

    painter.save();
    painter.scale(1 / m_look.scale, 1 / m_look.scale);
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    for (const QRect &rect : pixels) {
        if (m_look.picture.isNull())
            painter.fillRect(rect, Qt::transparent);
        else
            painter.drawImage(rect.topLeft(), m_look.picture, rect);
    }
    painter.setCompositionMode(QPainter::CompositionMode_SourceOver);
    for (const QRect &rect : pixels - devicePixels(m_space.down(clear)))
        painter.fillRect(rect, shade);
    painter.restore();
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
    painter.setBrush(Qt::NoBrush);
    painter.setPen(QPen(blue, Metrics::frameWidth, Qt::SolidLine, Qt::SquareCap, Qt::MiterJoin));
    painter.drawRect(m_space.down(selection.snappedToPixels(m_look.scale)));

    painter.setBrush(Qt::white);
    painter.setPen(QPen(blue, 1));
    for (const SelectionHandles::Handle handle : SelectionHandles::all)
        painter.drawEllipse(m_space.down(SelectionHandles::frame(handle, selection, m_look.scale)));
}

QRegion SelectionOverlayPainter::offerFrame(const SelectionScene &scene) const
{
    if (!scene.offered)
        return {};
    return band(m_space.down(scene.offered->rect).toAlignedRect(), 2) + badge(*scene.offered).rect.toAlignedRect();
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

/// Inside the upper left corner of what it names, and always on the screen.
SelectionOverlayPainter::Badge SelectionOverlayPainter::badge(const SelectionSnapCandidate &offered) const
{
    using namespace Metrics;
    const QString label =
        text(offered.source.isWindow() ? L10nKey::overlayPreviewWindowBadge : L10nKey::overlayPreviewRegionBadge);
    const double width = QFontMetricsF(badgeFont()).horizontalAdvance(label) + 2 * badgePadding;
    const double x = std::min(std::max(offered.rect.minX() + 10, 12.0), m_look.bounds.maxX() - width - 12);
    const double y = std::min(std::max(offered.rect.maxY() - 30, 12.0), m_look.bounds.maxY() - 28);
    return {m_space.down(Rect{std::round(x), y, std::ceil(width), badgeHeight}), label};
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
    const int thickness = std::max(1, static_cast<int>(m_look.scale));
    const QSize size = devicePixels(m_space.down(m_look.bounds)).size();

    painter.save();
    painter.scale(1 / m_look.scale, 1 / m_look.scale);
    painter.setRenderHint(QPainter::Antialiasing, false);
    const auto cross = [&](int offset, const QColor &color) {
        const QRegion lines =
            QRegion(0, y + offset, size.width(), thickness) + QRegion(x + offset, 0, thickness, size.height());
        for (const QRect &line : lines)
            painter.fillRect(line, color);
    };
    cross(thickness, crosshairDark);
    cross(0, crosshairLight);
    painter.restore();
}

QRect SelectionOverlayPainter::promptRect(const SelectionScene &scene) const
{
    if (m_look.prompt.isEmpty())
        return {};
    const QFontMetricsF prompt(promptFont());
    QSizeF size(prompt.horizontalAdvance(m_look.prompt), prompt.height());
    if (scene.selection.isEmpty() && !m_look.fullScreenHint.isEmpty()) {
        const QFontMetricsF hint(hintFont());
        size = {std::max(size.width(), hint.horizontalAdvance(m_look.fullScreenHint)), size.height() + hint.height()};
    }
    return QRectF(Metrics::prompt, size.grownBy(Metrics::promptPadding)).toAlignedRect();
}

/// On a plate of its own: the screen behind may have any colour.
void SelectionOverlayPainter::paintPrompt(QPainter &painter, const SelectionScene &scene) const
{
    const QRectF plate = promptRect(scene);
    painter.fillPath(glassRoundedRect(plate, 10), QColor(0, 0, 0, 150));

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
