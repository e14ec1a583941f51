#include "Background/Panel/SelectionBadge.h"

#include "Background/BackgroundFill.h"
#include "Background/BackgroundPreset.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassLabel.h"
#include "Glass/GlassShape.h"
#include "Glass/RuzidizoPalette.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QHBoxLayout>
#include <QLabel>
#include <QPainter>

namespace duzedi {

namespace {

constexpr int dotSize = 12;
constexpr int dotLeft = 10;

struct Selection {
    QString name;
    QColor color;
};

Selection sourceSelection(const BackgroundSource &source)
{
    using Source = BackgroundSource;
    if (const auto *preset = source.as<Source::Preset>()) {
        const auto known = BackgroundPreset::preset(preset->id);
        return known ? Selection{known->name, toColor(known->gradient.start)}
                     : Selection{preset->id, RuzidizoPalette::selectionBlue};
    }
    if (const auto *color = source.as<StoredColor>())
        return {text(L10nKey::backgroundPanelCurrentSelectionSolid), toColor(*color)};
    if (source.as<Source::DesktopWallpaper>())
        return {text(L10nKey::backgroundPanelCurrentSelectionWallpaper), QColor(48, 176, 199)};
    if (source.as<Source::CustomImage>())
        return {text(L10nKey::backgroundPanelCurrentSelectionImage), QColor(52, 199, 89)};
    return {text(L10nKey::backgroundPanelCurrentSelectionTransparent), Qt::transparent};
}

}

SelectionBadge::SelectionBadge()
    : m_label(glassLabel({}, 12, QFont::DemiBold))
{
    auto *row = new QHBoxLayout(this);
    row->setContentsMargins(dotLeft + dotSize + 8, 0, 10, 0);
    row->addWidget(m_label);
    m_label->setMinimumWidth(0);
    m_label->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
    setFixedHeight(30);
}

void SelectionBadge::showState(const BackgroundPanelState &state)
{
    if (!state.isApplied) {
        m_label->setText(text(L10nKey::backgroundPanelCurrentSelectionDisabled));
        m_dot = Qt::transparent;
    } else {
        const SavedBackgroundPreset *saved = state.selectedPreset();
        const Selection selection =
            saved ? Selection{saved->name, RuzidizoPalette::selectionBlue} : sourceSelection(state.composition.source);
        m_label->setText(QStringLiteral("Current: ") + selection.name);
        m_dot = selection.color;
    }
    m_label->setForegroundRole(glassTextRole(state.isApplied ? GlassTextLevel::primary : GlassTextLevel::secondary));
    setToolTip(m_label->text());
    update();
}

void SelectionBadge::paintEvent(QPaintEvent *)
{
    const RuzidizoGlassTheme &theme = glassTheme(*this);
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(theme.hairline, 1));
    painter.setBrush(theme.controlFill);
    painter.drawPath(glassRoundedRect(QRectF(rect()).adjusted(0.5, 0.5, -0.5, -0.5), 11));
    painter.setPen(QPen(theme.secondaryText, 0.8));
    painter.setBrush(m_dot);
    painter.drawEllipse(QRectF(dotLeft, (height() - dotSize) / 2.0, dotSize, dotSize).adjusted(0.5, 0.5, -0.5, -0.5));
}

}
