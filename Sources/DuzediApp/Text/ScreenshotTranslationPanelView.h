#pragma once

#include "Glass/GlassContainer.h"
#include "Shell/Texts/L10nKey.h"
#include "Text/TranslationPanelState.h"

class QLabel;
class QPlainTextEdit;
class QPushButton;

namespace duzedi {

class GlassIconButton;
class GlassPopUpButton;

/// Shows a screenshot's text and its translation. It changes nothing by itself.
class ScreenshotTranslationPanelView : public GlassContainer {
    Q_OBJECT

public:
    explicit ScreenshotTranslationPanelView(QWidget *parent = nullptr);

    std::function<void()> onClose;
    std::function<void()> onCopySourceText;
    std::function<void()> onTranslateSourceText;
    std::function<void()> onCopyTranslation;
    std::function<void(TranslationTargetLanguage)> onTargetLanguageChanged;

    void showState(const TranslationPanelState &state, TranslationTargetLanguage target);
    /// Of its text, while that has the keyboard.
    [[nodiscard]] QString selectedText() const;

private:
    /// The words of one state. Buttons without a place in it are hidden.
    struct Content {
        L10nKey title = L10nKey::translationPanelTitle;
        QString text;
        QString status;
        bool isFailure = false;
        bool hasSource = false;
        bool hasTranslation = false;
    };
    [[nodiscard]] Content contentOf(const TranslationPanelState &state) const;
    void buildLayout();
    void connectControls();
    void showTexts();

    TranslationPanelState m_state;
    TranslationTargetLanguage m_target = TranslationTargetLanguage::automatic;
    QLabel *m_title;
    GlassPopUpButton *m_languages;
    GlassIconButton *m_close;
    QPlainTextEdit *m_text;
    QLabel *m_status;
    QPushButton *m_copySource;
    QPushButton *m_translate;
    QPushButton *m_copyTranslation;
};

}
