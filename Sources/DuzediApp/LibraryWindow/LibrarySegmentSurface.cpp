#include "LibraryWindow/LibrarySegmentSurface.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassShape.h"
#include "Glass/RuzidizoGlassTheme.h"
#include "Glass/SoftShadow.h"

#include <QLinearGradient>
#include <QPainter>

#include <initializer_list>

namespace duzedi {

namespace {

struct Tone {
    double light;
    double dark;

    [[nodiscard]] double in(const RuzidizoGlassTheme &theme) const { return theme.isDark() ? dark : light; }
};

/// A thin light or shade along the edge that fades on its way up or down.
struct Edge {
    struct Stop {
        double position; // from the top, as a share of the height
        double visibility;
    };

    Qt::GlobalColor color;
    Tone opacity;
    double width;
    double inset;
    std::initializer_list<Stop> stops;

    void paint(QPainter &painter, const QRectF &rect, double cornerRadius, const RuzidizoGlassTheme &theme) const
    {
        QLinearGradient fade(rect.topLeft(), rect.bottomLeft());
        for (const Stop &stop : stops)
            fade.setColorAt(stop.position, withOpacity(color, opacity.in(theme)*stop.visibility));
        const double middle = inset + width / 2;
        painter.strokePath(glassRoundedRect(rect.adjusted(middle, middle, -middle, -middle), cornerRadius - middle),
                           QPen(fade, width));
    }
};

struct Light {
    Qt::GlobalColor color;
    Tone opacity;
};

/// The light from above that gives the surface its depth.
void paintLight(QPainter &painter, const QPainterPath &shape, const std::initializer_list<Light> &lights,
                const RuzidizoGlassTheme &theme)
{
    const QRectF rect = shape.boundingRect();
    QLinearGradient gradient(rect.topLeft(), rect.bottomLeft());
    double position = 0;
    for (const Light &light : lights) {
        gradient.setColorAt(position, withOpacity(light.color, light.opacity.in(theme)));
        position += 1.0 / static_cast<double>(lights.size() - 1);
    }
    const auto mode = painter.compositionMode();
    painter.setCompositionMode(QPainter::CompositionMode_SoftLight);
    painter.fillPath(shape, gradient);
    painter.setCompositionMode(mode);
}

void paintEdges(QPainter &painter, const QRectF &rect, double cornerRadius, const RuzidizoGlassTheme &theme,
                const std::initializer_list<Edge> &edges)
{
    for (const Edge &edge : edges)
        edge.paint(painter, rect, cornerRadius, theme);
}

void paintRaised(QPainter &painter, const QRectF &rect, double cornerRadius, const RuzidizoGlassTheme &theme)
{
    const QPainterPath shape = glassRoundedRect(rect, cornerRadius);
    painter.fillPath(shape, theme.controlHighlight);
    paintLight(painter, shape, {{Qt::white, {0.22, 0.08}}, {Qt::white, {0.06, 0.02}}, {Qt::black, {0.03, 0.10}}},
               theme);
    paintEdges(painter, rect, cornerRadius, theme,
               {{Qt::white, {0.38, 0.10}, 0.65, 0, {{0, 1}, {0.16, 0}}},
                {Qt::black, {0.10, 0.14}, 0.75, 0, {{0.72, 0}, {1, 1}}},
                {Qt::white, {0.16, 0.03}, 0.4, 0.25, {{0, 1}, {0.12, 0}}}});
    painter.strokePath(glassRoundedRect(rect.adjusted(0.5, 0.5, -0.5, -0.5), cornerRadius - 0.5),
                       QPen(theme.hairline, 1));
}

void paintPressedIn(QPainter &painter, const QRectF &rect, double cornerRadius, const RuzidizoGlassTheme &theme)
{
    const QPainterPath shape = glassRoundedRect(rect, cornerRadius);
    painter.fillPath(shape, theme.controlPressedFill);
    paintLight(painter, shape, {{Qt::black, {0.16, 0.22}}, {Qt::black, {0.04, 0.10}}, {Qt::white, {0.12, 0.04}}},
               theme);
    paintEdges(painter, rect, cornerRadius, theme,
               {{Qt::black, {0.20, 0.26}, 1, 0, {{0, 1}, {0.18, 1}, {0.32, 0}}},
                {Qt::white, {0.54, 0.08}, 1, 0, {{0.42, 0}, {1, 1}}},
                {Qt::black, {0.12, 0.18}, 1, 1.5, {{0, 1}, {0.24, 0}}}});
    painter.strokePath(glassRoundedRect(rect.adjusted(0.5, 0.5, -0.5, -0.5), cornerRadius - 0.5),
                       QPen(withOpacity(theme.separator, 0.04), 1));
}

}

void LibrarySegmentSurface::paint(QPainter &painter, const QRectF &rect, const RuzidizoGlassTheme &theme) const
{
    if (!isPressedIn && raised <= 0)
        return;
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    if (isPressedIn) {
        paintPressedIn(painter, rect, cornerRadius, theme);
    } else {
        painter.setOpacity(painter.opacity() * raised);
        paintRaised(painter, rect, cornerRadius, theme);
    }
    painter.restore();
}

SoftShadow LibrarySegmentSurface::shadow(const RuzidizoGlassTheme &theme) const
{
    if (isPressedIn)
        return {withOpacity(theme.shadow, 0.08), 1.6, 1};
    return raised > 0 ? SoftShadow{withOpacity(theme.shadow, 0.28), 16, 8} : SoftShadow{};
}

}
