#include "Editor/Window/ScreenshotEditorContentView.h"

#include "Editor/Background/BackgroundInspector.h"
#include "Editor/Canvas/CanvasAnnotations.h"
#include "Editor/Canvas/FloatingPanelPlacement.h"
#include "Editor/Input/ActiveText.h"
#include "Editor/Input/CanvasLog.h"
#include "Editor/Input/ClosingGuard.h"
#include "Editor/Input/SelectionAdjusting.h"
#include "Editor/Painting/RepaintedRegion.h"
#include "Editor/TextMode/TextPanel.h"
#include "Editor/Window/EditorBars.h"
#include "Hotkeys/HotkeyKeyMap.h"
#include "Shell/Hotkeys/HotkeyFields.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Text/ScreenshotTranslationPanelView.h"
#include "Windows/WindowPresence.h"

#include <QApplication>
#include <QMouseEvent>
#include <QPainter>
#include <QStyleHints>

namespace duzedi {

namespace {

std::optional<EditorHotkeyAction> editorHotkey(const AppPreferences &preferences, const HotkeyConfiguration &pressed)
{
    for (const auto action : allCases<EditorHotkeyAction>()) {
        if (pressed.isSameShortcut(preferences.*hotkeyField(action)))
            return action;
    }
    return std::nullopt;
}

ScreenInfo screenOf(const ScreenshotEditorOptions &options)
{
    const ScreenSpace space = ScreenSpace::current();
    const ScreenInfo *screen = space.screenFor(options.content.screenFrame);
    return screen ? *screen : ScreenInfo();
}

/// Cut out of the screen, unless the picture to annotate is there already.
CanvasState openingState(const ScreenshotEditorOptions &options)
{
    CanvasState state = initialCanvasState(options.content, options.preferences);
    if (!options.content.selectionImage && !state.isExistingImage)
        cutBaseImage(state);
    return state;
}

}

ScreenshotEditorContentView::ScreenshotEditorContentView(const ScreenshotEditorOptions &options, Clipboard &clipboard,
                                                         QWidget *parent)
    : UpwardView(parent)
    , m_preferences(options.preferences)
    , m_container(toolbarContainerRect(options.visibleFrame, options.content.screenFrame))
    , m_state(openingState(options))
    , m_shown(m_state)
    , m_text(m_state, clipboard, this, [this] { refresh(); })
    , m_annotating(m_state, m_text)
    , m_colorPicking(m_state)
    , m_textPanel(new TextPanel(m_preferences, clipboard, this))
    , m_textMode(m_state, clipboard, *m_textPanel)
    , m_style(m_state, [this](const PreferencesChange &change) { remember(change); })
    , m_bars(new EditorBars(options.toolbarImplementation, m_state, m_style, this))
    , m_background(new BackgroundInspector(
          m_state, m_preferences, screenOf(options), [this](const PreferencesChange &change) { remember(change); },
          this))
{
    m_presentationStartedAt.start();
    setAttribute(Qt::WA_OpaquePaintEvent);
    setAttribute(Qt::WA_InputMethodEnabled, false);
    setFocusPolicy(Qt::StrongFocus);
    setMouseTracking(true);
    resize(qRound(m_state.viewSize.width), qRound(m_state.viewSize.height));
    connectBars();
    connectBackground();
    showBars();
    logOpening(options.content, m_state);
    m_background->begin(!m_state.isExistingImage);
}

void ScreenshotEditorContentView::connectBars()
{
    m_bars->onChanged = [this] { refresh(); };
    m_bars->onUndo = [this] { undo(); };
    m_bars->onCancel = [this] { requestCancel(); };
    m_bars->onFinish = [this](EditorHotkeyAction action) { request(action, QStringLiteral("toolbar")); };
    m_bars->onStartEyedropper = [this](BackgroundEyedropperScope scope) {
        startPicking(scope, [this](const QColor &color) {
            m_style.previewColor(color);
            m_bars->showPickedColor();
        });
    };
    m_bars->onToggleLiveText = [this] { toggleTextMode(); };
    m_bars->onTranslate = [this] { translate(); };
    m_textPanel->onChanged = [this] { refresh(); };
    m_textPanel->onTranslate = [this] { translate(); };
    m_textPanel->onChooseLanguage = [this](TranslationTargetLanguage language) {
        remember([language](AppPreferences &preferences) { preferences.translationTargetLanguage = language; });
    };
}

void ScreenshotEditorContentView::connectBackground()
{
    m_background->onChanged = [this] { refresh(); };
    m_background->onPickColor = [this](BackgroundEyedropperScope scope, auto onPicked) {
        startPicking(scope, onPicked);
    };
    m_bars->onToggleBackground = [this] { toggleBackground(); };
}

const CanvasState &ScreenshotEditorContentView::finishEditing()
{
    mode().release(); // a shortcut may come in the middle of a stroke
    if (focusWidget() && focusWidget() != this)
        setFocus(); // what is typed in a field counts, too
    m_bars->closeColorPicker();
    commitActiveText(m_state);
    m_background->rememberComposition();
    refresh();
    return m_state;
}

void ScreenshotEditorContentView::performEditorHotkey(EditorHotkeyAction action, const QString &source)
{
    if ((action == EditorHotkeyAction::copy && m_textPanel->copySelectedText()) || mode().takeHotkey(action, source)) {
        refresh();
        return;
    }
    RuntimeLogger::log(QStringLiteral("editor hotkey action=%1 source=%2 phase=%3 activeMouseGesture=%4")
                           .arg(rawValue(action), source, rawValue(m_state.phase),
                                logText(ClosingGuard::hasActiveMouseGesture(m_state))));
    request(action, source);
}

void ScreenshotEditorContentView::updateFullSnapshotImage(const QImage &image)
{
    m_state.fullSnapshotImage = image;
    if (m_state.phase == EditorPhase::adjustingSelection && !m_state.isWindowCapture)
        cutBaseImage(m_state);
    refresh();
}

bool ScreenshotEditorContentView::event(QEvent *event)
{
    // Every key is the canvas's own: Tab must not wander to the bars.
    if (event->type() == QEvent::KeyPress) {
        keyPressEvent(static_cast<QKeyEvent *>(event));
        return true;
    }
    // Input methods forget what they put together here when the keyboard goes elsewhere.
    if (event->type() == QEvent::FocusAboutToChange) {
        endComposition(m_state);
        refresh();
    }
    return UpwardView::event(event);
}

void ScreenshotEditorContentView::paintEvent(QPaintEvent *event)
{
    QPainter painter(this);
    if (m_state.fullSnapshotImage.isNull()) // it can come later
        painter.fillRect(rect(), Qt::darkGray);
    m_painter.paint(painter, m_state, event->region());
    mode().paint(painter);
}

void ScreenshotEditorContentView::resizeEvent(QResizeEvent *)
{
    m_state.resizeView(viewBounds().size());
    refresh();
}

CanvasMode &ScreenshotEditorContentView::mode(EditorInteractionMode mode)
{
    switch (mode) {
    case EditorInteractionMode::annotation:
        break;
    case EditorInteractionMode::colorPicking:
        return m_colorPicking;
    case EditorInteractionMode::classicOCR:
        return m_textMode;
    }
    return m_annotating;
}

void ScreenshotEditorContentView::mousePressEvent(QMouseEvent *event)
{
    const CanvasPress press{viewPoint(event), m_clicks.count(*event), event->modifiers().testFlag(Qt::ShiftModifier),
                            event->button()};
    const bool isLeft = press.button == Qt::LeftButton;
    if (!isLeft && press.button != Qt::RightButton)
        return;
    if (isLeft && m_bars->takePressBeside()) {
        refresh();
        return;
    }
    logPress(m_state, press);
    if (isLeft)
        setFocus();
    const CanvasMode::Outcome outcome = mode().press(press);
    refresh();
    if (outcome == CanvasMode::Outcome::doubleClickedPicture && !ClosingGuard::isYoung(age()))
        performDoubleClickAction(press.button);
}

void ScreenshotEditorContentView::mouseMoveEvent(QMouseEvent *event)
{
    const Point point = viewPoint(event);
    if (event->buttons().testFlag(Qt::LeftButton)) {
        mode().drag(point);
        refresh();
    } else {
        mode().hover(point);
        setCursor(mode().cursor(point));
        repaint(mode().takeRepainted());
    }
}

void ScreenshotEditorContentView::mouseReleaseEvent(QMouseEvent *event)
{
    if (event->button() != Qt::LeftButton)
        return;
    mode().release();
    refresh();
}

void ScreenshotEditorContentView::keyPressEvent(QKeyEvent *event)
{
    if (focusWidget() && focusWidget() != this)
        leaveField(event);
    else if (mode().pressKey(*event))
        refresh();
    else
        pressKey(event);
}

/// Keys that a field on the canvas has no use for come here. They weren't meant for the picture, but shortcuts are for
/// the editor wherever the user has just typed.
void ScreenshotEditorContentView::leaveField(QKeyEvent *event)
{
    const auto pressed = HotkeyKeyMap::hotkey(*event);
    const auto hotkey = pressed ? editorHotkey(m_preferences, *pressed) : std::nullopt;
    const bool isEscape = event->key() == Qt::Key_Escape;
    if (!hotkey && !isEscape && event->key() != Qt::Key_Return && event->key() != Qt::Key_Enter)
        return;
    if (isEscape)
        m_bars->closeColorPicker();
    setFocus();
    refresh();
    if (hotkey)
        performEditorHotkey(*hotkey, QStringLiteral("hotkey"));
}

void ScreenshotEditorContentView::pressKey(QKeyEvent *event)
{
    const auto pressed = HotkeyKeyMap::hotkey(*event);
    const auto hotkey = pressed ? editorHotkey(m_preferences, *pressed) : std::nullopt;
    if (hotkey) {
        performEditorHotkey(*hotkey, QStringLiteral("hotkey"));
    } else if (event->key() == Qt::Key_Escape) {
        if (m_bars->closeColorPicker())
            refresh();
        else
            requestCancel();
    } else if (event->key() == Qt::Key_Z && event->modifiers() == Qt::ControlModifier) {
        undo();
    } else if (event->key() == Qt::Key_Return && event->modifiers().testFlag(Qt::ControlModifier)) {
        request(EditorHotkeyAction::save, QStringLiteral("keyDown"));
    } else if (event->key() == Qt::Key_Backspace || event->key() == Qt::Key_Delete) {
        m_bars->closeColorPicker();
        deleteSelectedAnnotation(m_state);
        refresh();
    } else {
        event->ignore();
    }
}

void ScreenshotEditorContentView::inputMethodEvent(QInputMethodEvent *event)
{
    if (!m_state.activeText)
        return;
    // Some hear of the next window before Qt does.
    const bool forgets = event->preeditString().isEmpty() && event->commitString().isEmpty();
    if (forgets && !hasKeyboard(*window()->windowHandle()))
        event->setCommitString(m_state.activeText->composition.text);
    m_text.compose(*event);
    refresh();
}

QVariant ScreenshotEditorContentView::inputMethodQuery(Qt::InputMethodQuery query) const
{
    return m_state.activeText ? m_text.inputMethodValue(query) : UpwardView::inputMethodQuery(query);
}

void ScreenshotEditorContentView::undo()
{
    m_bars->closeColors(); // a colour tried out is the last step then
    commitActiveText(m_state);
    undoLastCommand(m_state);
    refresh();
}

void ScreenshotEditorContentView::start(ScreenshotEditorInitialInteractionMode mode)
{
    if (mode == ScreenshotEditorInitialInteractionMode::normal)
        return;
    m_background->closePanel();
    m_textMode.begin();
    if (mode == ScreenshotEditorInitialInteractionMode::translate)
        m_textMode.translate();
    refresh();
}

void ScreenshotEditorContentView::toggleTextMode()
{
    if (m_state.interactionMode == EditorInteractionMode::classicOCR) {
        m_textMode.end();
    } else {
        m_background->closePanel();
        m_textMode.begin();
    }
    setFocus();
    refresh();
}

void ScreenshotEditorContentView::translate()
{
    m_background->closePanel();
    m_textMode.translate();
    refresh();
}

/// As wide as a column of text is read with ease, and no higher than the canvas.
void ScreenshotEditorContentView::placeTextPanel()
{
    if (!m_textPanel->isVisible())
        return;
    const Size canvas = m_state.viewSize;
    const Size panel{std::clamp(0.34 * canvas.width, 360.0, 440.0), std::min(canvas.height - 40, 520.0)};
    const auto &[toolbar, options, colors, colorPicker] = m_bars->frames();
    const std::array bars{toolbar, options, colors, colorPicker};
    setChildFrame(m_textPanel->view(), floatingPanelFrame({Rect::at({}, canvas), m_state.pictureFrame(), panel, bars}));
}

void ScreenshotEditorContentView::toggleBackground()
{
    if (m_state.interactionMode == EditorInteractionMode::classicOCR) {
        m_textMode.end();
        refresh();
    }
    m_textPanel->hide();
    m_background->toggle();
}

void ScreenshotEditorContentView::startPicking(BackgroundEyedropperScope scope,
                                               const std::function<void(const QColor &)> &onPicked)
{
    if (!m_colorPicking.start(scope, pointerInView(), onPicked))
        QApplication::beep();
    setFocus();
    refresh();
}

void ScreenshotEditorContentView::performDoubleClickAction(Qt::MouseButton button)
{
    const bool isLeft = button == Qt::LeftButton;
    const PinnedMouseDoubleClickAction action =
        isLeft ? m_preferences.pinnedLeftDoubleClickAction : m_preferences.pinnedRightDoubleClickAction;
    RuntimeLogger::log(QStringLiteral("editor doubleClick action=%1 button=%2")
                           .arg(rawValue(action), isLeft ? QStringLiteral("left") : QStringLiteral("right")));
    // Neither two quick strokes with a tool nor a stray double click are a wish to throw away what was drawn.
    const bool isDrawing = m_state.selectedTool && isLeft;
    if (action == PinnedMouseDoubleClickAction::close && !isDrawing && !m_state.isEdited())
        requestCancel();
    else if (action == PinnedMouseDoubleClickAction::copyAndClose)
        request(EditorHotkeyAction::copy, QStringLiteral("doubleClick"));
}

void ScreenshotEditorContentView::request(EditorHotkeyAction action, const QString &source)
{
    if (action == EditorHotkeyAction::ocr)
        return toggleTextMode();
    if (action == EditorHotkeyAction::translate)
        return translate();
    // Copies, since the owner may delete the canvas.
    const std::function<void()> follow = action == EditorHotkeyAction::pin ? onPin
        : action == EditorHotkeyAction::copy                               ? onCopy
                                                                           : onSave;
    if (follow && ClosingGuard::allowsClosingActionFromUserInput(m_state, source, age()))
        follow();
}

void ScreenshotEditorContentView::requestCancel()
{
    if (const std::function<void()> follow = onCancel)
        follow();
}

void ScreenshotEditorContentView::remember(const PreferencesChange &change)
{
    change(m_preferences);
    if (onUpdatePreferences)
        onUpdatePreferences(change);
}

std::chrono::milliseconds ScreenshotEditorContentView::age() const
{
    return std::chrono::milliseconds(m_presentationStartedAt.elapsed());
}

void ScreenshotEditorContentView::refresh()
{
    if (m_shown.interactionMode != m_state.interactionMode)
        mode(m_shown.interactionMode).leave();
    m_bars->setCanTranslate(!m_textPanel->isTranslating());
    showBars();
    placeTextPanel();
    showTyping();
    setCursor(mode().cursor(pointerInView()));
    const QRegion changed = repaintedRegion(m_shown, m_state) + mode().takeRepainted();
    m_shown = m_state;
    repaint(changed);
    m_textMode.followRedactions();
}

void ScreenshotEditorContentView::showBars()
{
    const Rect container = m_container.intersection(Rect::at({}, m_state.viewSize));
    const RoomForBars room = m_background->update(container, m_bars->toolbarWidth());
    m_bars->update(m_preferences, room, m_background->isOpen());
}

void ScreenshotEditorContentView::showTyping()
{
    const auto typedText = [](const CanvasState &state) {
        return state.activeText ? state.activeText->item.id : QUuid();
    };
    const bool isTyping = m_state.activeText.has_value();
    if (typedText(m_state) != typedText(m_shown)) {
        m_text.begin();
        setAttribute(Qt::WA_InputMethodEnabled, isTyping);
        QGuiApplication::inputMethod()->update(Qt::ImEnabled);
        if (onTypingChanged)
            onTypingChanged(isTyping);
    }
    if (isTyping) {
        m_state.activeText->isCaretVisible = true;
        m_caretTimer.start(QGuiApplication::styleHints()->cursorFlashTime() / 2, this);
        QGuiApplication::inputMethod()->update(Qt::ImQueryInput);
    } else {
        m_caretTimer.stop();
    }
}

void ScreenshotEditorContentView::timerEvent(QTimerEvent *event)
{
    if (event->timerId() != m_caretTimer.timerId() || !m_state.activeText)
        return;
    m_state.activeText->isCaretVisible = !m_state.activeText->isCaretVisible;
    update(repaintedRegion(m_shown, m_state));
    m_shown = m_state;
}

}
