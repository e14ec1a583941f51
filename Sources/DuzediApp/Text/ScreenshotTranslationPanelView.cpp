#include "Text/ScreenshotTranslationPanelView.h"

#include "Glass/GlassFont.h"
#include "Glass/GlassIconButton.h"
#include "Glass/GlassLabel.h"
#include "Glass/GlassPopUpButton.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Shell/Texts/TranslationTargetLanguageResolver.h"

#include <QHBoxLayout>
#include <QLabel>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QTextDocumentFragment>

namespace duzedi {

namespace {

constexpr int margin = 18;
constexpr int actionHeight = 30; // of the lowest row, also without buttons

QPushButton *actionButton()
{
    auto *button = new QPushButton;
    button->setFont(glassFont(12.5, QFont::Medium));
    button->setFocusPolicy(Qt::TabFocus);
    button->setFixedHeight(actionHeight);
    return button;
}

QString displayName(TranslationTargetLanguage target)
{
    const LocalizationStore &texts = LocalizationStore::shared();
    return texts.translationLanguageDisplayName(
        TranslationTargetLanguageResolver::resolvedPreference(target, texts.resolvedAppLanguage()));
}

}

ScreenshotTranslationPanelView::ScreenshotTranslationPanelView(QWidget *parent)
    : GlassContainer(
        [](const RuzidizoGlassTheme &theme) {
            return GlassPanelSurface{.cornerRadius = 14, .fill = glassPillOpaqueFill(theme)}.box(theme);
        },
        parent)
    , m_title(glassLabel({}, 16, QFont::DemiBold))
    , m_languages(new GlassPopUpButton)
    , m_close(new GlassIconButton(QStringLiteral("xmark"), L10nKey::translationPanelClose))
    , m_text(new QPlainTextEdit)
    , m_status(glassLabel({}, 12, QFont::Medium, GlassTextLevel::secondary))
    , m_copySource(actionButton())
    , m_translate(actionButton())
    , m_copyTranslation(actionButton())
{
    setAttribute(Qt::WA_NoMousePropagation);
    setCursor(Qt::ArrowCursor);
    buildLayout();
    connectControls();
    followLanguage(this, [this] { showTexts(); });
    hide();
}

void ScreenshotTranslationPanelView::buildLayout()
{
    m_close->setTileSize(26);
    m_close->setSymbolSize(12);
    m_languages->setFocusPolicy(Qt::TabFocus);
    m_text->setReadOnly(true);
    m_text->setFrameShape(QFrame::NoFrame);
    m_text->setFont(glassFont(14.5));
    m_text->viewport()->setAutoFillBackground(false);
    m_status->setWordWrap(true);
    m_status->setMinimumHeight(actionHeight);

    auto *header = new QHBoxLayout;
    header->setSpacing(10);
    header->addWidget(m_title, 1);
    header->addWidget(m_languages);
    header->addWidget(m_close);
    auto *footer = new QHBoxLayout;
    footer->setSpacing(8);
    footer->addWidget(m_status, 1);
    footer->addWidget(m_copySource);
    footer->addWidget(m_translate);
    footer->addWidget(m_copyTranslation);
    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(margin, 14, margin, 14);
    column->setSpacing(10);
    column->addLayout(header);
    column->addWidget(m_text, 1);
    column->addLayout(footer);
}

void ScreenshotTranslationPanelView::connectControls()
{
    connect(m_close, &GlassIconButton::clicked, this, [this] { onClose(); });
    connect(m_copySource, &QPushButton::clicked, this, [this] { onCopySourceText(); });
    connect(m_translate, &QPushButton::clicked, this, [this] { onTranslateSourceText(); });
    connect(m_copyTranslation, &QPushButton::clicked, this, [this] { onCopyTranslation(); });
    connect(m_languages, &QComboBox::activated, this,
            [this](int index) { onTargetLanguageChanged(static_cast<TranslationTargetLanguage>(index)); });
}

void ScreenshotTranslationPanelView::showState(const TranslationPanelState &state, TranslationTargetLanguage target)
{
    m_state = state;
    m_target = target;
    showTexts();
    setVisible(!std::holds_alternative<TranslationPanel::Hidden>(state));
}

void ScreenshotTranslationPanelView::showTexts()
{
    const Content content = contentOf(m_state);
    m_title->setText(text(content.title));
    if (m_text->toPlainText() != content.text)
        m_text->setPlainText(content.text);
    m_status->setText(content.status);
    QPalette colors = palette();
    if (content.isFailure)
        colors.setColor(m_status->foregroundRole(), QColor(224, 72, 64));
    m_status->setPalette(colors);
    m_copySource->setText(text(L10nKey::toolbarCopy));
    m_translate->setText(text(L10nKey::toolbarTranslate));
    m_copyTranslation->setText(text(L10nKey::translationPanelCopy));
    m_copySource->setVisible(content.hasSource);
    m_translate->setVisible(content.hasSource);
    m_copyTranslation->setVisible(content.hasTranslation);

    m_languages->clear();
    for (const auto language : allCases<TranslationTargetLanguage>())
        m_languages->addItem(LocalizationStore::shared().translationLanguageDisplayName(language));
    m_languages->setCurrentIndex(static_cast<int>(m_target));
}

ScreenshotTranslationPanelView::Content
ScreenshotTranslationPanelView::contentOf(const TranslationPanelState &state) const
{
    const LocalizationStore &texts = LocalizationStore::shared();
    if (const auto *source = std::get_if<TranslationPanel::Source>(&state)) {
        return {.title = L10nKey::actionEditorOCR,
                .text = source->sourceText.isEmpty() ? source->placeholder : source->sourceText,
                .status = source->message,
                .hasSource = !source->sourceText.trimmed().isEmpty()};
    }
    if (std::holds_alternative<TranslationPanel::Translating>(state)) {
        return {.text = texts.text(L10nKey::translationPanelTranslatingText),
                .status = texts.format(L10nKey::translationPanelTranslatingTo, {displayName(m_target)})};
    }
    if (const auto *success = std::get_if<TranslationPanel::Success>(&state)) {
        return {.text = success->result.translatedText,
                .status =
                    texts.format(L10nKey::translationPanelTranslatedTo, {displayName(success->result.targetLanguage)}),
                .hasTranslation = true};
    }
    if (const auto *failed = std::get_if<TranslationPanel::Failed>(&state))
        return {
            .text = failed->message, .status = texts.text(L10nKey::translationPanelFailedStatus), .isFailure = true};
    return {};
}

QString ScreenshotTranslationPanelView::selectedText() const
{
    return m_text->hasFocus() ? m_text->textCursor().selection().toPlainText() : QString();
}

}
