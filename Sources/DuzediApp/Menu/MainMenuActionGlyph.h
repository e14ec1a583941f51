#pragma once

#include "Glass/ColorScheme.h"

#include <QColor>

class QPainter;
class QRectF;

namespace duzedi {

enum class MainMenuActionGlyph { screenshot, gifRegion, longshot, gifWindow };

struct MainMenuGlyphColors {
    ColorScheme scheme;
    QColor accent;
    QColor background; // of controls
};

/// Draws the picture of a capture action, always 28 points wide, in the middle of `rect`.
void paintMainMenuActionGlyph(QPainter &painter, const QRectF &rect, MainMenuActionGlyph glyph,
                              const MainMenuGlyphColors &colors);

}
