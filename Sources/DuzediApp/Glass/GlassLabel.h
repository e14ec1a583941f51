#pragma once

#include <QFont>
#include <QPalette>
#include <QString>

class QLabel;

namespace duzedi {

enum class GlassTextLevel { primary, secondary, tertiary };

/// For `QWidget::setForegroundRole`.
[[nodiscard]] QPalette::ColorRole glassTextRole(GlassTextLevel level);

/// A text in one of the theme's three text colours. It shows its text as it stands, never as markup.
[[nodiscard]] QLabel *glassLabel(const QString &text, double size, QFont::Weight weight = QFont::Normal,
                                 GlassTextLevel level = GlassTextLevel::primary);

/// Makes a label's text as small as needed, down to two thirds of `size`, to fit into a width.
void fitGlassLabel(QLabel &label, double size, int width);

}
