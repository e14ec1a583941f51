#include "Editor/TextMode/TextPanel.h"

#include "Clipboard/Clipboard.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Shell/Texts/TranslationTargetLanguageResolver.h"
#include "Text/ScreenshotTranslationPanelView.h"
#include "Text/UnwrappedLines.h"

#include <QDir>

namespace duzedi {

namespace {

QString missingModelsMessage(const QStringList &models)
{
    QStringList folders;
    for (const QString &model : models) {
        const QString folder = translationModelFolder() + u'/' + model;
        folders << (folder.startsWith(QDir::homePath()) ? u'~' + folder.mid(QDir::homePath().size()) : folder);
    }
    return LocalizationStore::shared().format(L10nKey::errorTranslationResourcesNeedDownload,
                                              {folders.join(QStringLiteral(", "))});
}

QString messageOf(const ScreenshotTranslationError &error)
{
    using Kind = ScreenshotTranslationError::Kind;
    switch (error.kind) {
    case Kind::emptyText:
        return text(L10nKey::editorAutoNoTranslatableText);
    case Kind::unsupportedLanguagePairing:
        return text(L10nKey::errorTranslationUnsupported);
    case Kind::translationResourcesNeedDownload:
        return missingModelsMessage(error.missingModels);
    case Kind::cancelled:
    case Kind::alreadyInTargetLanguage: // no failure
    case Kind::internalFailure:
        break;
    }
    return text(L10nKey::errorTranslationInternalFailure);
}

}

TextPanel::TextPanel(const AppPreferences &preferences, Clipboard &clipboard, QWidget *canvas)
    : QObject(canvas)
    , m_preferences(preferences)
    , m_clipboard(clipboard)
    , m_view(new ScreenshotTranslationPanelView(canvas))
{
    m_view->onClose = [this] { hide(); };
    m_view->onCopySourceText = [this] { copySourceText(); };
    m_view->onTranslateSourceText = [this] { onTranslate(); };
    m_view->onCopyTranslation = [this] { copyTranslation(); };
    m_view->onTargetLanguageChanged = [this](TranslationTargetLanguage language) { chooseLanguage(language); };
}

bool TextPanel::copySelectedText()
{
    const QString selected = m_view->selectedText();
    if (selected.isEmpty())
        return false;
    m_clipboard.copyText(selected);
    return true;
}

void TextPanel::show(const TranslationPanelState &state)
{
    m_state = state;
    m_view->showState(state, m_preferences.translationTargetLanguage);
    onChanged();
}

void TextPanel::hide()
{
    m_translations.cancel();
    if (isVisible())
        show(TranslationPanel::Hidden());
}

void TextPanel::translate(const QString &text)
{
    show(TranslationPanel::Translating{text});
    m_translations.translate(text, target(), answerFor(text));
}

void TextPanel::translate(const std::vector<RecognizedTextLine> &lines)
{
    const QString text = unwrappedLines(lines).join(u'\n');
    show(TranslationPanel::Translating{text});
    m_translations.translate(lines, target(), answerFor(text));
}

void TextPanel::translate(const std::function<QImage()> &picture)
{
    show(TranslationPanel::Translating());
    m_translations.translate(picture, target(), answerFor({}));
}

ScreenshotTranslationService::Answer TextPanel::answerFor(const QString &source)
{
    return [this, source](const ScreenshotTranslator::Outcome &outcome) {
        if (outcome)
            show(TranslationPanel::Success{*outcome});
        else if (outcome.error().kind == ScreenshotTranslationError::Kind::alreadyInTargetLanguage)
            showUntranslated(outcome.error().sourceText);
        else
            show(TranslationPanel::Failed{source, messageOf(outcome.error())});
    };
}

void TextPanel::showUntranslated(const QString &text)
{
    const LocalizationStore &texts = LocalizationStore::shared();
    const QString language = texts.translationLanguageDisplayName(target());
    show(TranslationPanel::Source{text, {}, texts.format(L10nKey::translationPanelAlreadyIn, {language})});
}

void TextPanel::chooseLanguage(TranslationTargetLanguage language)
{
    onChooseLanguage(language);
    const QString source = sourceTextOf(m_state).trimmed();
    const bool isTranslation = !std::holds_alternative<TranslationPanel::Source>(m_state);
    if (source.isEmpty() && !isTranslation)
        show(m_state);
    else if (source.isEmpty() || !isTranslation)
        onTranslate(); // from the lines, which the panel may show joined
    else
        translate(source);
}

void TextPanel::copySourceText()
{
    if (const QString source = sourceTextOf(m_state).trimmed(); !source.isEmpty())
        m_clipboard.copyText(source);
}

bool TextPanel::copyTranslation()
{
    const auto *success = std::get_if<TranslationPanel::Success>(&m_state);
    if (success)
        m_clipboard.copyText(success->result.translatedText);
    return success;
}

TranslationTargetLanguage TextPanel::target() const
{
    return TranslationTargetLanguageResolver::resolvedPreference(m_preferences.translationTargetLanguage,
                                                                 LocalizationStore::shared().resolvedAppLanguage());
}

}
