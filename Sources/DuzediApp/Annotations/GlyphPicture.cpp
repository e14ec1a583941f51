#include "Annotations/GlyphPicture.h"

#include <QPainter>
#include <QRawFont>

#include <algorithm>
#include <array>

namespace duzedi {

namespace {

bool hasColoredGlyphs(const QRawFont &font)
{
    constexpr std::array tables{"CBDT", "COLR", "sbix"};
    return std::any_of(tables.begin(), tables.end(),
                       [&](const char *table) { return !font.fontTable(table).isEmpty(); });
}

}

void GlyphPicture::add(const QList<QGlyphRun> &runs, QPointF origin)
{
    m_outline.setFillRule(Qt::WindingFill); // strokes of one glyph may overlap
    for (const QGlyphRun &run : runs) {
        const QRawFont font = run.rawFont();
        if (hasColoredGlyphs(font)) {
            m_colored.push_back({run, origin});
            continue;
        }
        const QList<quint32> glyphs = run.glyphIndexes();
        const QList<QPointF> positions = run.positions();
        for (qsizetype i = 0; i < glyphs.size(); ++i)
            m_outline.addPath(font.pathForGlyph(glyphs[i]).translated(origin + positions[i]));
    }
}

void GlyphPicture::paint(QPainter &painter, const QColor &color) const
{
    painter.fillPath(m_outline, color);
    painter.setPen(color);
    for (const ColoredRun &colored : m_colored)
        painter.drawGlyphRun(colored.origin, colored.run);
}

}
