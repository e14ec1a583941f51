#include "Scrolling/LongshotControlBarView.h"

#include "Geometry/OverlayAccessoryLayout.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassIconButton.h"
#include "Glass/GlassLabel.h"
#include "Glass/GlassSymbolView.h"
#include "Glass/RuzidizoGlassThemeResolver.h"
#include "Overlays/ProgressSpinner.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QHBoxLayout>
#include <QLabel>

namespace duzedi {

namespace {

constexpr Size barSize{380, 56};
constexpr int symbolSize = 18;

L10nKey textFor(LongshotStatus status)
{
    switch (status) {
    case LongshotStatus::scrolling:
        return L10nKey::longshotAutoCaptureStatus;
    case LongshotStatus::byHand:
        return L10nKey::longshotByHandStatus;
    case LongshotStatus::pointerAway:
        return L10nKey::longshotPointerAwayStatus;
    case LongshotStatus::nothingScrolls:
        return L10nKey::longshotNothingScrollsStatus;
    case LongshotStatus::lost:
        return L10nKey::longshotLostStatus;
    }
    return L10nKey::longshotAutoCaptureStatus;
}

}

LongshotControlBarView::LongshotControlBarView(const Rect &selection, const ScreenInfo &screen)
    : OverlayControlPanel(18)
    , m_spinner(new ProgressSpinner(symbolSize))
    , m_pausedSymbol(new GlassSymbolView(QStringLiteral("pause.circle.fill"), symbolSize, GlassTextLevel::secondary))
    , m_text(glassLabel({}, 12, QFont::DemiBold))
{
    fixGlassTheme(*this, RuzidizoGlassThemeResolver::theme(ColorScheme::light));
    m_text->setWordWrap(true);

    auto *items = new QHBoxLayout(this);
    items->setContentsMargins(14, 10, 14, 10);
    items->setSpacing(10);
    items->addWidget(m_spinner);
    items->addWidget(m_pausedSymbol);
    items->addWidget(m_text, 1);
    auto *buttons = new QHBoxLayout;
    buttons->setSpacing(2);
    items->addLayout(buttons);
    const auto add = [&](const QString &symbol, L10nKey title, auto chosen) {
        auto *button = new GlassIconButton(symbol, title);
        button->setSymbolSize(15);
        connect(button, &GlassIconButton::clicked, this, chosen);
        buttons->addWidget(button);
        return button;
    };
    m_pause =
        add(QStringLiteral("pause.fill"), L10nKey::controlPauseAutoScroll, [this] { Q_EMIT automaticChosen(false); });
    m_continue =
        add(QStringLiteral("play.fill"), L10nKey::controlStartAutoScroll, [this] { Q_EMIT automaticChosen(true); });
    add(QStringLiteral("stop.fill"), L10nKey::controlStop, &LongshotControlBarView::stopChosen);
    add(QStringLiteral("xmark"), L10nKey::controlCancel, &LongshotControlBarView::cancelChosen);

    followLanguage(this, [this] { showText(); });
    setStatus(m_status);
    place(OverlayAccessoryLayout::frame(selection, screen.visibleFrame, barSize));
}

void LongshotControlBarView::setStatus(LongshotStatus status)
{
    m_status = status;
    const bool isAutomatic = status == LongshotStatus::scrolling || status == LongshotStatus::pointerAway;
    m_spinner->setVisible(status == LongshotStatus::scrolling);
    m_pausedSymbol->setVisible(status != LongshotStatus::scrolling);
    m_pause->setVisible(isAutomatic);
    m_continue->setVisible(!isAutomatic);
    showText();
}

void LongshotControlBarView::showText()
{
    m_text->setText(text(textFor(m_status)));
}

}
