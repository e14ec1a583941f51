#pragma once

#include "Editor/Canvas/CanvasState.h"
#include "Editor/Input/CanvasMode.h"
#include "Editor/TextMode/SelectableText.h"

#include <QObject>

#include <stop_token>

namespace duzedi {

class Clipboard;
class TextPanel;

/// Reads the text of the screenshot, which can then be selected and copied like any other.
class TextMode : public CanvasMode {
public:
    TextMode(CanvasState &state, Clipboard &clipboard, TextPanel &panel);
    ~TextMode() override;

    /// Turns the canvas to this mode and starts to read.
    void begin();
    /// Back to annotating.
    void end();
    /// Forgets the text when something else is hidden than before.
    void followRedactions();
    /// What is selected, else all text of the picture. Works in every mode.
    void translate();

    Outcome press(const CanvasPress &press) override;
    void drag(Point point) override;
    void release() override;
    void hover(Point point) override;
    /// Escape ends reading, not the screenshot.
    bool pressKey(const QKeyEvent &event) override;
    bool takeHotkey(EditorHotkeyAction action, const QString &source) override;
    void leave() override;
    [[nodiscard]] Qt::CursorShape cursor(Point point) const override;
    void paint(QPainter &painter) const override;

private:
    enum class Progress { idle, recognizing, ready, empty, failed };

    void readText();
    void copy();
    void finishReading(std::optional<std::vector<RecognizedTextLine>> lines);
    void showInPanel();
    void showSelection();
    [[nodiscard]] const RecognizedTextItem *wordAt(Point point) const;
    [[nodiscard]] Rect frameOf(const RecognizedTextItem &word) const;
    void repaintWords();

    CanvasState &m_state;
    Clipboard &m_clipboard;
    TextPanel &m_panel;
    QObject m_receiver; // of what is read in the background
    std::stop_source m_reading{std::nostopstate};
    Progress m_progress = Progress::idle;
    bool m_translatesWhenRead = false;
    bool m_copiesWhenRead = false;
    EditorPhase m_phaseBefore = EditorPhase::annotating;
    SelectableText m_text;
    std::vector<AnnotationItem> m_redactions; // as they were when the text was read
    std::optional<Point> m_pressed; // where the selection begins
    QUuid m_hovered;
};

}
