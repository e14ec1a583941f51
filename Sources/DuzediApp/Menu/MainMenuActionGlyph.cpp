#include "Menu/MainMenuActionGlyph.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassShape.h"
#include "Menu/MainMenuPanelLinePalette.h"

#include <QPainter>
#include <QPainterPath>

#include <cmath>
#include <initializer_list>

namespace duzedi {

namespace {

constexpr double boxSize = 28; // points
constexpr double unit = boxSize / 25; // the drawings are made on a grid of 25

struct LineEnds {
    Qt::PenCapStyle cap = Qt::RoundCap;
    Qt::PenJoinStyle join = Qt::RoundJoin;
};

/// Places are in units of the grid; widths, corner radii and dashes in points.
class GlyphPainter {
public:
    GlyphPainter(QPainter &painter, const QRectF &rect, const MainMenuGlyphColors &colors)
        : primary(MainMenuPanelLinePalette::primaryLineColor(colors.scheme))
        , secondary(MainMenuPanelLinePalette::secondaryLineColor(colors.scheme))
        , accent(withOpacity(colors.accent, 0.96))
        , emphasis(colors.scheme == ColorScheme::dark ? primary : accent)
        , background(withOpacity(colors.background, 0.98))
        , m_painter(painter)
        , m_origin(rect.center() - QPointF(boxSize, boxSize) / 2)
    {
    }

    [[nodiscard]] QPointF at(double x, double y) const { return m_origin + QPointF(x, y) * unit; }
    [[nodiscard]] QRectF box(double x, double y, double width, double height) const
    {
        return {at(x, y), QSizeF(width, height) * unit};
    }

    void stroke(const QPainterPath &path, const QColor &color, double width, LineEnds ends = {},
                const QList<qreal> &dashes = {}) const
    {
        QPen pen(color, width, Qt::SolidLine, ends.cap, ends.join);
        pen.setMiterLimit(10);
        if (!dashes.isEmpty()) {
            QList<qreal> inWidths = dashes;
            for (qreal &dash : inWidths)
                dash /= width;
            pen.setDashPattern(inWidths);
        }
        m_painter.strokePath(path, pen);
    }
    void fill(const QPainterPath &path, const QColor &color) const { m_painter.fillPath(path, color); }

    void addLine(QPainterPath &path, std::initializer_list<QPointF> points) const
    {
        const QPointF *point = points.begin();
        path.moveTo(at(point->x(), point->y()));
        while (++point != points.end())
            path.lineTo(at(point->x(), point->y()));
    }
    [[nodiscard]] QPainterPath line(std::initializer_list<QPointF> points) const
    {
        QPainterPath path;
        addLine(path, points);
        return path;
    }
    [[nodiscard]] static QPainterPath circle(const QRectF &square)
    {
        QPainterPath path;
        path.addEllipse(square);
        return path;
    }

    const QColor primary;
    const QColor secondary;
    const QColor accent;
    const QColor emphasis;
    const QColor background;

private:
    QPainter &m_painter;
    QPointF m_origin;
};

void paintPlayTriangle(const GlyphPainter &glyph, const QRectF &button)
{
    QPainterPath triangle;
    triangle.moveTo(button.left() + 3.75, button.top() + 2.25);
    triangle.lineTo(button.left() + 8.25, button.center().y());
    triangle.lineTo(button.left() + 3.75, button.bottom() - 2.25);
    triangle.closeSubpath();
    glyph.fill(triangle, glyph.accent);
}

/// A viewfinder with a sparkle.
void paintScreenshot(const GlyphPainter &glyph)
{
    QPainterPath brackets;
    const auto addBracket = [&](QPointF start, QPointF bend, QPointF corner, QPointF afterBend, QPointF end) {
        brackets.moveTo(glyph.at(start.x(), start.y()));
        brackets.lineTo(glyph.at(bend.x(), bend.y()));
        brackets.quadTo(glyph.at(corner.x(), corner.y()), glyph.at(afterBend.x(), afterBend.y()));
        brackets.lineTo(glyph.at(end.x(), end.y()));
    };
    addBracket({7.8, 4.1}, {5.35, 4.1}, {4.1, 4.1}, {4.1, 5.35}, {4.1, 7.8});
    addBracket({17.2, 4.1}, {19.65, 4.1}, {20.9, 4.1}, {20.9, 5.35}, {20.9, 7.8});
    addBracket({4.1, 17.2}, {4.1, 19.65}, {4.1, 20.9}, {5.35, 20.9}, {7.8, 20.9});
    addBracket({20.9, 17.2}, {20.9, 19.65}, {20.9, 20.9}, {19.65, 20.9}, {17.2, 20.9});
    glyph.stroke(brackets, glyph.primary, 1.18);

    QPainterPath marks;
    glyph.addLine(marks, {{9, 8.1}, {7.4, 8.1}, {7.4, 9.8}});
    glyph.addLine(marks, {{16, 8.1}, {17.6, 8.1}, {17.6, 9.8}});
    glyph.addLine(marks, {{7.4, 15.2}, {7.4, 16.9}, {9, 16.9}});
    glyph.addLine(marks, {{17.6, 15.2}, {17.6, 16.9}, {16, 16.9}});
    glyph.stroke(marks, glyph.accent, 0.82);

    struct Curve {
        QPointF end, control1, control2;
    };
    QPainterPath sparkle(glyph.at(12.5, 8.9));
    for (const auto &[end, control1, control2] : {Curve{{13.8, 11.2}, {12.85, 10.1}, {13.2, 10.8}},
                                                  {{16.1, 12.5}, {14.2, 11.8}, {14.9, 12.15}},
                                                  {{13.8, 13.8}, {14.9, 12.85}, {14.2, 13.2}},
                                                  {{12.5, 16.1}, {13.2, 14.2}, {12.85, 14.9}},
                                                  {{11.2, 13.8}, {12.15, 14.9}, {11.8, 14.2}},
                                                  {{8.9, 12.5}, {10.8, 13.2}, {10.1, 12.85}},
                                                  {{11.2, 11.2}, {10.1, 12.15}, {10.8, 11.8}},
                                                  {{12.5, 8.9}, {11.8, 10.8}, {12.15, 10.1}}})
        sparkle.cubicTo(glyph.at(control1.x(), control1.y()), glyph.at(control2.x(), control2.y()),
                        glyph.at(end.x(), end.y()));
    glyph.fill(sparkle, glyph.emphasis);
}

/// Two cards below one another with an arrow that scrolls from one to the other.
void paintLongshot(const GlyphPainter &glyph)
{
    glyph.stroke(glassRoundedRect(glyph.box(4.9, 3.7, 11.7, 7.7), 2.1), glyph.primary, 1);
    glyph.stroke(glassRoundedRect(glyph.box(4.9, 13.6, 11.7, 7.7), 2.1), withOpacity(glyph.primary, 0.88), 1);
    for (const QRectF &bar : {glyph.box(7, 6, 7.5, 1.25), glyph.box(7, 8.1, 6, 1.25), glyph.box(7, 15.9, 7.5, 1.25),
                              glyph.box(7, 18, 5.8, 1.25)})
        glyph.fill(glassRoundedRect(bar, 0.45), glyph.secondary);
    glyph.stroke(glyph.line({{10.7, 11.6}, {10.7, 13.4}}), glyph.accent, 1, {}, {1.4, 2});
    glyph.stroke(glyph.line({{19, 4.9}, {19, 18.1}}), glyph.accent, 1.05);
    glyph.stroke(glyph.line({{16.8, 16.1}, {19, 18.7}, {21.2, 16.1}}), glyph.accent, 1.05);
}

/// A selection with handles and a record button.
void paintGifRegion(const GlyphPainter &glyph)
{
    QPainterPath highlighted;
    glyph.addLine(highlighted, {{4.9, 5.4}, {19.6, 5.4}});
    glyph.addLine(highlighted, {{4.9, 5.4}, {4.9, 19.6}});
    QPainterPath frame = highlighted;
    glyph.addLine(frame, {{19.6, 5.4}, {19.6, 13}});
    glyph.addLine(frame, {{4.9, 19.6}, {13.3, 19.6}});
    glyph.stroke(frame, withOpacity(glyph.primary, 0.86), 0.82);
    glyph.stroke(highlighted, glyph.accent, 0.78, {Qt::RoundCap, Qt::MiterJoin});

    for (const QPointF &center : {QPointF(4.9, 5.4), QPointF(19.6, 5.4), QPointF(4.9, 19.6)}) {
        QRectF square = glyph.box(center.x() - 2.1, center.y() - 2.1, 4.2, 4.2);
        square.moveTo(std::round(square.x()), std::round(square.y()));
        glyph.fill(GlyphPainter::circle(square), glyph.accent);
        glyph.stroke(GlyphPainter::circle(square), glyph.primary, 0.55, {Qt::FlatCap, Qt::MiterJoin});
    }

    const QRectF button = glyph.box(15.4, 14.2, 9.7, 9.7);
    glyph.stroke(GlyphPainter::circle(button), glyph.primary, 0.95, {Qt::FlatCap, Qt::MiterJoin});
    paintPlayTriangle(glyph, button);
}

/// A window with a record button.
void paintGifWindow(const GlyphPainter &glyph)
{
    glyph.stroke(glassRoundedRect(glyph.box(3, 4.8, 18.2, 13.6), 2.6), glyph.primary, 1.05);
    glyph.stroke(glyph.line({{3.9, 8.9}, {13.8, 8.9}}), glyph.secondary, 0.75, {Qt::RoundCap, Qt::MiterJoin});
    for (const auto &[x, opacity] : {std::pair(5.4, 1.0), {7.9, 0.82}, {10.4, 0.68}})
        glyph.fill(GlyphPainter::circle(glyph.box(x, 6.8, 1.3, 1.3)), withOpacity(glyph.primary, opacity));

    const QRectF button = glyph.box(14.2, 12.5, 9.9, 9.9);
    glyph.fill(GlyphPainter::circle(button), glyph.background);
    glyph.stroke(GlyphPainter::circle(button), glyph.accent, 0.95, {Qt::FlatCap, Qt::MiterJoin});
    paintPlayTriangle(glyph, button);
}

}

void paintMainMenuActionGlyph(QPainter &painter, const QRectF &rect, MainMenuActionGlyph glyph,
                              const MainMenuGlyphColors &colors)
{
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    const GlyphPainter drawing(painter, rect, colors);
    switch (glyph) {
    case MainMenuActionGlyph::screenshot:
        paintScreenshot(drawing);
        break;
    case MainMenuActionGlyph::gifRegion:
        paintGifRegion(drawing);
        break;
    case MainMenuActionGlyph::longshot:
        paintLongshot(drawing);
        break;
    case MainMenuActionGlyph::gifWindow:
        paintGifWindow(drawing);
        break;
    }
    painter.restore();
}

}
