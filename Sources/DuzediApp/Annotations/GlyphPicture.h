#pragma once

#include <QGlyphRun>
#include <QPainterPath>

#include <vector>

class QPainter;

namespace duzedi {

/// Glyphs as outlines, which look the same at every scale and angle. Coloured ones (emoji) have none and stay text.
class GlyphPicture {
public:
    /// Adds glyphs whose base line starts at `origin`, with y growing downwards.
    void add(const QList<QGlyphRun> &runs, QPointF origin);
    void paint(QPainter &painter, const QColor &color) const;

    [[nodiscard]] const QPainterPath &outline() const { return m_outline; }

private:
    struct ColoredRun {
        QGlyphRun run;
        QPointF origin;
    };

    QPainterPath m_outline;
    std::vector<ColoredRun> m_colored;
};

}
