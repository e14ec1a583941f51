#pragma once

#include "Background/BackgroundComposition.h"

#include <QColor>

class QPainter;
class QRectF;

namespace duzedi {

class BackgroundPicture;

/// Where a picture is missing.
inline constexpr QColor emptyBackgroundColor{0xEC, 0xEC, 0xEC};

[[nodiscard]] QColor toColor(const StoredColor &color);

// Each fills the canvas of a background, and paints nothing beyond it.

void renderPresetBackground(QPainter &painter, const QRectF &canvas, const QString &id);
/// Lit softly from above.
void renderSolidColorBackground(QPainter &painter, const QRectF &canvas, const QColor &color);
/// A wide picture on a tall canvas lies as a card on a blurred copy of itself, since hardly anything of it would be
/// left otherwise.
void drawAspectFill(QPainter &painter, const QRectF &canvas, const BackgroundPicture &picture,
                    const BackgroundImageAdjustment &adjustment);
/// The squares that stand for what will be transparent; for the screen only.
void renderTransparentCanvasPreview(QPainter &painter, const QRectF &canvas);

}
