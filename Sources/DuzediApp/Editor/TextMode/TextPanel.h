#pragma once

#include "Preferences/AppPreferences.h"
#include "Text/ScreenshotTranslationService.h"
#include "Text/TranslationPanelState.h"

#include <QObject>

#include <functional>

namespace duzedi {

class Clipboard;
class ScreenshotTranslationPanelView;

/// The panel beside the screenshot, and the translations that it shows.
class TextPanel : public QObject {
public:
    TextPanel(const AppPreferences &preferences, Clipboard &clipboard, QWidget *canvas);

    /// It came, went, or shows something else.
    std::function<void()> onChanged;
    std::function<void()> onTranslate;
    std::function<void(TranslationTargetLanguage)> onChooseLanguage;

    [[nodiscard]] ScreenshotTranslationPanelView *view() const { return m_view; }
    [[nodiscard]] bool isVisible() const { return !std::holds_alternative<TranslationPanel::Hidden>(m_state); }
    [[nodiscard]] bool isTranslating() const { return std::holds_alternative<TranslationPanel::Translating>(m_state); }
    /// What is selected in the panel itself while it has the keyboard. Returns whether there was something.
    bool copySelectedText();
    /// Returns whether it shows one.
    bool copyTranslation();

    void show(const TranslationPanelState &state);
    /// Ends what is being translated, too.
    void hide();
    void translate(const QString &text);
    void translate(const std::vector<RecognizedTextLine> &lines);
    /// Reads the picture first.
    void translate(const std::function<QImage()> &picture);

private:
    /// Shows the outcome; `source` stays with a failure.
    [[nodiscard]] ScreenshotTranslationService::Answer answerFor(const QString &source);
    /// What is in the chosen language already
    void showUntranslated(const QString &text);
    void chooseLanguage(TranslationTargetLanguage language);
    void copySourceText();
    [[nodiscard]] TranslationTargetLanguage target() const;

    const AppPreferences &m_preferences;
    Clipboard &m_clipboard;
    ScreenshotTranslationPanelView *m_view;
    ScreenshotTranslationService m_translations;
    TranslationPanelState m_state;
};

}
