#include "Glass/GlassLabel.h"

#include "Glass/GlassFont.h"
#include "Glass/GlassPalette.h"

#include <QFontMetricsF>
#include <QLabel>

#include <algorithm>

namespace duzedi {

QPalette::ColorRole glassTextRole(GlassTextLevel level)
{
    switch (level) {
    case GlassTextLevel::secondary:
        return glassSecondaryTextRole;
    case GlassTextLevel::tertiary:
        return QPalette::PlaceholderText;
    case GlassTextLevel::primary:
        break;
    }
    return QPalette::WindowText;
}

QLabel *glassLabel(const QString &text, double size, QFont::Weight weight, GlassTextLevel level)
{
    auto *label = new QLabel;
    label->setTextFormat(Qt::PlainText);
    label->setText(text);
    label->setFont(glassFont(size, weight));
    label->setForegroundRole(glassTextRole(level));
    return label;
}

void fitGlassLabel(QLabel &label, double size, int width)
{
    const auto weight = static_cast<QFont::Weight>(label.font().weight());
    const QFont full = glassFont(size, weight);
    const double needed = QFontMetricsF(full).horizontalAdvance(label.text()) + 1;
    const double share = std::clamp(width / needed, 2.0 / 3, 1.0);
    label.setFont(glassFont(size * share, weight));
}

}
