#include "Editor/Window/ScreenshotEditorController.h"

#include "Clipboard/Clipboard.h"
#include "Editor/Window/ScreenshotEditorWindow.h"
#include "Glass/GlassAppearance.h"
#include "Screen/ScreenGrabber.h"
#include "Shell/Log/LogTexts.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Threads/Background.h"
#include "Windows/ProgramWindows.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QLineEdit>
#include <QMessageBox>
#include <QTimer>

#include <chrono>
#include <utility>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

/// A compositing manager shows the editor a moment after it has painted itself. Without the selection's overlay one
/// would see the desktop flash up meanwhile.
constexpr auto timeToCompose = 100ms;

/// Nobody can use the desktop below the overlay, so it doesn't wait for a window manager that hangs.
constexpr auto longestOverlay = 1s;

}

ScreenshotEditorController::ScreenshotEditorController(const Options &options, Clipboard &clipboard,
                                                       HotkeyRegistry &hotkeys)
    : m_clipboard(clipboard)
    , m_screen(options.screen)
    , m_overlay(options.overlay)
    , m_canvas(new ScreenshotEditorContentView(options.canvas, clipboard))
    , m_window(new ScreenshotEditorWindow(qtScreen(options.screen.displayID), m_canvas))
    , m_hotkeys(hotkeys,
                [this](EditorHotkeyAction action) {
                    m_canvas->performEditorHotkey(action, QStringLiteral("registeredHotkey"));
                })
    , m_registry(hotkeys)
{
    RuntimeLogger::log(QStringLiteral("screenshot editor frame requested=%1 actual=%2 visible=%3")
                           .arg(selectionLogText(m_screen.frame),
                                selectionLogText(ScreenSpace::current().fromQt(QRectF(m_window->geometry()))),
                                selectionLogText(m_screen.visibleFrame)));
    ScreenGrabber::neverCapture(m_window); // a new screenshot shows what it covers
    connectCanvas();
    connect(m_window, &ScreenshotEditorWindow::appeared, this, [this] {
        watchKeyboard();
        updateHotkeys();
        const auto delay = GlassAppearance::shared().isComposited() ? timeToCompose : 0ms;
        QTimer::singleShot(delay, this, [this] { m_overlay.reset(); });
    });
    connect(m_window, &ScreenshotEditorWindow::closeRequested, this, &ScreenshotEditorController::cancelled);
    connect(qApp, &QApplication::focusChanged, this, &ScreenshotEditorController::updateHotkeys);
    m_canvas->start(options.initialInteractionMode);
}

ScreenshotEditorController::~ScreenshotEditorController()
{
    hideWindow();
    m_canvas->onSave = m_canvas->onCopy = m_canvas->onPin = m_canvas->onCancel = {};
    m_canvas->onUpdatePreferences = {};
    m_canvas->onTypingChanged = {};
    m_window->deleteLater(); // it may be handling the key that ends it
}

void ScreenshotEditorController::connectCanvas()
{
    m_canvas->onSave = [this] { save(); };
    m_canvas->onCopy = [this] { copy(); };
    m_canvas->onPin = [this] { pin(); };
    m_canvas->onCancel = [this] { Q_EMIT cancelled(); };
    m_canvas->onUpdatePreferences = [this](const PreferencesChange &change) {
        Q_EMIT preferencesChangeRequested(change);
    };
    m_canvas->onTypingChanged = [this](bool isTyping) {
        m_isTyping = isTyping;
        updateHotkeys();
    };
}

void ScreenshotEditorController::showWindow()
{
    if (!std::exchange(m_isShown, true))
        Q_EMIT hotkeyScopeActiveChanged(true);
    updateHotkeys();
    m_window->open();
    QTimer::singleShot(longestOverlay, this, [this] { m_overlay.reset(); });
    logPresentationState(QStringLiteral("screenshot editor showWindow"));
    QTimer::singleShot(0, this, [this] { activate(true); });
}

/// A window manager may still be busy with the window that had the keyboard before, or set to let no program take the
/// keyboard by itself. But here the user has asked for it.
void ScreenshotEditorController::activate(bool mayRetry)
{
    if (!m_isShown || QApplication::activeModalWidget())
        return;
    const bool isActive = m_window->isActiveWindow();
    if (!isActive)
        activateWindow(static_cast<XWindow>(m_window->winId()));
    logPresentationState(mayRetry ? QStringLiteral("screenshot editor presentation settled")
                                  : QStringLiteral("screenshot editor presentation retry settled"));
    if (!isActive && mayRetry)
        QTimer::singleShot(80ms, this, [this] { activate(false); });
}

void ScreenshotEditorController::logPresentationState(const QString &event) const
{
    RuntimeLogger::log(QStringLiteral("%1 activatesApp=true appActive=%2 visible=%3 key=%4")
                           .arg(event, logText(QGuiApplication::applicationState() == Qt::ApplicationActive),
                                logText(m_window->isVisible()), logText(m_window->isActiveWindow())));
}

void ScreenshotEditorController::hideWindow()
{
    m_window->hide();
    m_overlay.reset();
    if (std::exchange(m_isShown, false))
        Q_EMIT hotkeyScopeActiveChanged(false);
    updateHotkeys();
}

void ScreenshotEditorController::watchKeyboard()
{
    if (m_keyboard)
        return;
    m_keyboard = std::make_unique<KeyboardWatch>();
    connect(m_keyboard.get(), &KeyboardWatch::changed, this, &ScreenshotEditorController::updateHotkeys);
}

/// Where something is typed, Ctrl+C copies that, and a message is to be read before the editor goes on. The keys belong
/// to another program while the user works there, and to none on another workspace.
void ScreenshotEditorController::updateHotkeys()
{
    updateEscape();
    const bool isUsed = m_isShown && m_window->hasAppeared() && m_keyboard && m_keyboard->isHere();
    if (isUsed && !m_isTyping && !QApplication::activeModalWidget()
        && !qobject_cast<QLineEdit *>(QApplication::focusWidget()))
        m_hotkeys.registerAll(m_canvas->preferences());
    else
        m_hotkeys.unregisterAll();
}

/// Also an editor that the window manager doesn't show can be left.
void ScreenshotEditorController::updateEscape()
{
    if (!m_isShown || m_window->hasAppeared() || QApplication::activeModalWidget())
        m_escape = {};
    else if (!m_escape)
        m_escape = m_registry.add({QStringLiteral("ESC"), {}}, [this] { Q_EMIT cancelled(); }).value_or(HotkeyHandle());
}

void ScreenshotEditorController::updateFullSnapshotImage(const QImage &image)
{
    m_canvas->updateFullSnapshotImage(image);
}

void ScreenshotEditorController::save()
{
    const auto write = [folder = m_canvas->preferences().exportDirectoryPath()](const CanvasState &state) {
        return saveResult(state, folder);
    };
    finish(write, [this](const EditorResult &result) {
        m_clipboard.copyImage(result.image);
        Q_EMIT saved(result.file, result.image);
    });
    hideWindow();
}

void ScreenshotEditorController::copy()
{
    QElapsedTimer timer;
    timer.start();
    finish(&renderResult, [this, timer](const EditorResult &result) {
        const qint64 rendered = timer.elapsed();
        m_clipboard.copyImage(result.image);
        RuntimeLogger::log(
            QStringLiteral("screenshot copy prepared image=%1x%2 renderMs=%3 pasteboardMs=%4 totalMs=%5 persists=%6")
                .arg(result.image.width())
                .arg(result.image.height())
                .arg(rendered)
                .arg(timer.elapsed() - rendered)
                .arg(timer.elapsed())
                .arg(logText(m_canvas->preferences().saveScreenshotToVisualMemory)));
        Q_EMIT copied(result.image);
    });
    hideWindow();
}

void ScreenshotEditorController::pin()
{
    finish(&renderResult, [this](const EditorResult &result) {
        const Rect shown = m_canvas->state().pictureFrame();
        Q_EMIT pinned(result.image, shown.offsetBy(m_screen.frame.x, m_screen.frame.y));
    });
}

void ScreenshotEditorController::finish(const Work &work, Done done)
{
    if (std::exchange(m_isFinishing, true))
        return;
    inBackground(
        this, [work, state = m_canvas->finishEditing()] { return work(state); },
        [this, done = std::move(done)](const tl::expected<EditorResult, EditorFailure> &result) {
            m_isFinishing = false;
            if (result)
                done(*result);
            else
                comeBack(result.error());
        });
}

void ScreenshotEditorController::comeBack(const EditorFailure &failure)
{
    const QString description = text(descriptionKey(failure.error));
    RuntimeLogger::log(
        QStringLiteral("screenshot editor finish outcome=failure error=%1 reason=%2").arg(description, failure.reason));
    showWindow();
    auto *box =
        new QMessageBox(QMessageBox::Warning, QStringLiteral("Ruzidizo"), description, QMessageBox::Ok, m_window);
    box->setAttribute(Qt::WA_DeleteOnClose);
    box->setTextFormat(Qt::PlainText);
    box->setInformativeText(failure.reason);
    connect(box, &QDialog::finished, this, &ScreenshotEditorController::updateHotkeys);
    box->open();
    updateHotkeys();
}

}
