#include "Editor/TextMode/TextMode.h"

#include "Clipboard/Clipboard.h"
#include "Editor/Input/ActiveText.h"
#include "Editor/Painting/AnnotatedImage.h"
#include "Editor/TextMode/TextPanel.h"
#include "Imaging/PngEncoder.h"
#include "Recognition/TextRecognition.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Storage/Files.h"
#include "Threads/Jobs.h"

#include <QFile>
#include <QKeyEvent>
#include <QPainter>
#include <QStandardPaths>

#include <algorithm>
#include <iterator>

namespace duzedi {

namespace {

const QColor selectionBlue(0, 122, 255);

std::vector<AnnotationItem> redactionsIn(const CanvasState &state)
{
    std::vector<AnnotationItem> redactions;
    std::copy_if(state.annotations.begin(), state.annotations.end(), std::back_inserter(redactions),
                 [](const AnnotationItem &item) { return item.as<RedactionAnnotation>(); });
    return redactions;
}

/// The screenshot without what was hidden in it. Takes its time.
QImage readablePicture(CanvasState state)
{
    state.annotations = redactionsIn(state);
    QImage picture = renderAnnotatedImage(state).value_or(QImage());
    if (!state.isExistingImage) // nobody knows the screen that such a one comes from
        picture.setDevicePixelRatio(state.pictureScale);
    return picture;
}

QString diagnosisFolder()
{
    return QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation) + QStringLiteral("/Ruzidizo");
}

QString diagnosisFile()
{
    return diagnosisFolder() + QStringLiteral("/ruzidizo-ocr-input.png");
}

/// The picture that is read, to find out why something in it isn't. In a folder that is the user's alone, and only as
/// long as the editor is open: what it shows may be hidden later, here or in another editor.
void keepForDiagnosis(const QImage &picture)
{
    const QString file = diagnosisFile();
    const auto kept =
        makePrivateFolder(diagnosisFolder()).and_then([&] { return replaceFile(file, encodedPng(picture)); });
    RuntimeLogger::log(kept ? QStringLiteral("editor debugDumpOCRImage path=") + file
                            : QStringLiteral("editor debugDumpOCRImage write failed error=") + kept.error().text());
}

}

TextMode::TextMode(CanvasState &state, Clipboard &clipboard, TextPanel &panel)
    : m_state(state)
    , m_clipboard(clipboard)
    , m_panel(panel)
{
}

TextMode::~TextMode()
{
    m_reading.request_stop();
    QFile::remove(diagnosisFile());
}

void TextMode::begin()
{
    commitActiveText(m_state);
    m_panel.hide();
    m_state.selectedTool.reset();
    m_state.selectedAnnotationID.reset();
    m_state.interaction = {};
    m_phaseBefore = std::exchange(m_state.phase, EditorPhase::annotating);
    m_state.interactionMode = EditorInteractionMode::classicOCR;
    readText();
}

void TextMode::end()
{
    m_state.interactionMode = EditorInteractionMode::annotation;
}

void TextMode::followRedactions()
{
    auto redactions = redactionsIn(m_state);
    if (redactions == m_redactions)
        return;
    m_redactions = std::move(redactions);
    QFile::remove(diagnosisFile());
    if (m_state.interactionMode == EditorInteractionMode::classicOCR)
        readText();
    else
        m_panel.hide();
}

void TextMode::leave()
{
    m_reading.request_stop();
    m_text = {};
    m_pressed.reset();
    m_hovered = {};
    m_progress = Progress::idle;
    m_translatesWhenRead = false;
    m_copiesWhenRead = false;
    m_state.phase = m_phaseBefore;
    m_panel.hide();
}

void TextMode::readText()
{
    m_reading.request_stop();
    m_text = {};
    m_progress = Progress::recognizing;
    showInPanel();
    const auto read = [state = m_state](const std::stop_token &stop) {
        const QImage picture = readablePicture(state);
        keepForDiagnosis(picture);
        if (stop.stop_requested()) // nobody else removes it then
            QFile::remove(diagnosisFile());
        return recognizeText(picture, stop);
    };
    m_reading = startJob(&m_receiver, read,
                         [this](const auto &lines) { finishReading(lines ? std::optional(*lines) : std::nullopt); });
}

void TextMode::finishReading(std::optional<std::vector<RecognizedTextLine>> lines)
{
    RuntimeLogger::log(lines ? QStringLiteral("editor text recognized lines=%1").arg(lines->size())
                             : QStringLiteral("editor text recognition failed"));
    m_progress = !lines ? Progress::failed : lines->empty() ? Progress::empty : Progress::ready;
    m_text = SelectableText(std::move(lines).value_or(std::vector<RecognizedTextLine>()), m_state.baseImageSize());
    if (std::exchange(m_copiesWhenRead, false))
        copy();
    const bool translates = std::exchange(m_translatesWhenRead, false) && m_panel.isVisible();
    if (translates && m_progress == Progress::ready)
        translate();
    else
        showInPanel();
}

void TextMode::showInPanel()
{
    if (m_translatesWhenRead) {
        m_panel.show(TranslationPanel::Translating());
        return;
    }
    const bool isSelected = !m_text.selectedText().isEmpty();
    TranslationPanel::Source source;
    switch (m_progress) {
    case Progress::idle:
    case Progress::recognizing:
        source = {{}, text(L10nKey::errorOCRRecognizing), text(L10nKey::editorOCRRecognizingMessage)};
        break;
    case Progress::ready:
        source = {m_text.textToRead(),
                  {},
                  text(isSelected ? L10nKey::editorSelectionRecognized : L10nKey::editorAllTextRecognized)};
        break;
    case Progress::empty:
        source = {{}, text(L10nKey::editorNoSelectableText), text(L10nKey::editorNoRecognizableTextMessage)};
        break;
    case Progress::failed:
        source = {{}, text(L10nKey::errorOCRFailed), text(L10nKey::editorOCRFailedStatus)};
        break;
    }
    m_panel.show(source);
}

/// A panel that was closed stays so: it may have lain over the text.
void TextMode::showSelection()
{
    repaintWords();
    if (m_panel.isVisible() && !m_panel.isTranslating())
        showInPanel();
}

void TextMode::translate()
{
    if (m_progress == Progress::ready) {
        m_panel.translate(m_text.linesToTranslate());
    } else if (m_progress == Progress::recognizing) {
        m_translatesWhenRead = true;
        showInPanel();
    } else {
        m_panel.translate([state = m_state] { return readablePicture(state); });
    }
}

CanvasMode::Outcome TextMode::press(const CanvasPress &press)
{
    if (press.button != Qt::LeftButton)
        return Outcome::done;
    m_pressed = press.point;
    const RecognizedTextItem *word = wordAt(press.point);
    if (!word)
        m_text.clearSelection();
    else if (press.clickCount > 1)
        m_text.selectLineOf(*word);
    else
        m_text.select(*word);
    if (press.clickCount > 1)
        m_pressed.reset(); // the hand isn't always still
    showSelection();
    return Outcome::done;
}

void TextMode::drag(Point point)
{
    constexpr double stillness = 5; // a click beside the text selects nothing, though the hand moves a little
    if (!m_pressed || m_text.words().empty() || distance(*m_pressed, point) < stillness)
        return;
    const auto nearest = [this](Point place) { return m_text.wordNearestTo(viewToImage(m_state, place))->id; };
    m_text.selectBetween(nearest(*m_pressed), nearest(point));
    showSelection();
}

void TextMode::release()
{
    m_pressed.reset();
}

void TextMode::hover(Point point)
{
    const RecognizedTextItem *word = wordAt(point);
    if (std::exchange(m_hovered, word ? word->id : QUuid()) != m_hovered)
        repaintWords();
}

bool TextMode::pressKey(const QKeyEvent &event)
{
    if (event.key() != Qt::Key_Escape)
        return false;
    end();
    return true;
}

bool TextMode::takeHotkey(EditorHotkeyAction action, const QString &source)
{
    if (action != EditorHotkeyAction::copy)
        return false;
    RuntimeLogger::log(QStringLiteral("editor text copy source=") + source);
    m_copiesWhenRead = m_progress == Progress::recognizing;
    copy();
    return true; // the editor stays open
}

/// What is selected, else what the panel shows: the translation or all text.
void TextMode::copy()
{
    const bool isSelected = !m_text.selectedText().isEmpty();
    if (!isSelected && m_panel.copyTranslation())
        return;
    if (const QString text = m_text.textToRead(); !text.isEmpty())
        m_clipboard.copyText(text);
}

Qt::CursorShape TextMode::cursor(Point point) const
{
    return wordAt(point) ? Qt::IBeamCursor : Qt::ArrowCursor;
}

void TextMode::paint(QPainter &painter) const
{
    constexpr double cornerRadius = 4;
    painter.setRenderHint(QPainter::Antialiasing);
    for (const RecognizedTextItem &word : m_text.words()) {
        const bool isSelected = m_text.isSelected(word);
        if (!isSelected && word.id != m_hovered)
            continue;
        QColor fill = selectionBlue;
        fill.setAlphaF(isSelected ? 0.22F : 0.12F);
        QColor border = selectionBlue;
        border.setAlphaF(isSelected ? 0.82F : 0.35F);
        painter.setBrush(fill);
        painter.setPen(QPen(border, 1.5));
        painter.drawRoundedRect(UpwardSpace{m_state.viewSize.height}.down(frameOf(word)), cornerRadius, cornerRadius);
    }
}

const RecognizedTextItem *TextMode::wordAt(Point point) const
{
    return m_state.displayedImageRect.contains(point) ? m_text.wordAt(viewToImage(m_state, point)) : nullptr;
}

Rect TextMode::frameOf(const RecognizedTextItem &word) const
{
    return imageRectToViewRect(m_state, m_text.boundsOf(word)).insetBy(-2, -2);
}

void TextMode::repaintWords()
{
    const QRectF picture = UpwardSpace{m_state.viewSize.height}.down(m_state.displayedImageRect.insetBy(-4, -4));
    repaint(picture.toAlignedRect());
}

}
