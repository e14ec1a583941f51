#include "Selection/SelectionOverlayCoordinator.h"

#include "Capture/PointerTraces.h"
#include "Capture/ScreenCaptureService.h"
#include "Capture/WindowEnumerator.h"
#include "Hotkeys/HotkeyRegistry.h"
#include "Screen/ScreenGrabber.h"
#include "Selection/SelectionOverlayContentView.h"
#include "Selection/SelectionSnapDetector.h"
#include "Selection/SelectionTargetScreen.h"
#include "Shell/Log/LogTexts.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Threads/Background.h"
#include "Threads/Jobs.h"

#include <QCoreApplication>
#include <QPointer>
#include <QThreadPool>
#include <QTimer>

#include <chrono>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

constexpr auto timeToStart = 500ms; // of the program, which has better to do until then
constexpr auto timeToVanish = 120ms; // of the overlay, with the effects of a compositing manager

/// One from elsewhere than the X server may have another size than the screen.
QImage inScreenPixels(const QImage &picture, const ScreenInfo &screen)
{
    if (picture.isNull() || picture.size() == screen.pixels.size())
        return picture;
    return picture.scaled(screen.pixels.size(), Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
}

/// The view may be handling an event right now.
void close(SelectionOverlayContentView *view)
{
    RuntimeLogger::log(QStringLiteral("Selection overlay closing; clearing cursor rects"));
    view->hide();
    view->deleteLater();
}

}

struct SelectionOverlayCoordinator::Selection {
    OnSelect onSelect;
    OnCancel onCancel;
    std::optional<ScreenCaptureContext> context;
    QImage picture; // of the screen before the overlay
    bool needsPicture = false;
    QPointer<SelectionOverlayContentView> view;
    HotkeyHandle fullScreenHotkey;
};

SelectionOverlayCoordinator::SelectionOverlayCoordinator(HotkeyRegistry &hotkeys, Clipboard &clipboard, QObject *parent)
    : QObject(parent)
    , m_hotkeys(hotkeys)
    , m_clipboard(clipboard)
{
    QTimer::singleShot(timeToStart, this, &SelectionOverlayCoordinator::warmUp);
}

SelectionOverlayCoordinator::~SelectionOverlayCoordinator()
{
    if (m_selection)
        delete m_selection->view;
}

/// The first picture and the first use of the fonts take several times longer than all later ones.
void SelectionOverlayCoordinator::warmUp()
{
    const ScreenSpace space = ScreenSpace::current();
    if (m_selection || !space.primary() || !ScreenGrabber::seesScreen())
        return;
    const QImage picture = ScreenGrabber::grab(space.primary()->pixels).value_or(QImage());
    const SelectionOverlayConfiguration configuration{.prompt = QStringLiteral(" "), .showsMagnifier = true};
    SelectionOverlayContentView view(configuration, *space.primary(), picture, m_clipboard);
    (void)view.grab(QRect(0, 0, 400, 400));
}

void SelectionOverlayCoordinator::beginSelection(const SelectionOverlayConfiguration &configuration, OnSelect onSelect,
                                                 OnCancel onCancel)
{
    if (m_selection) {
        RuntimeLogger::log(QStringLiteral("selection begin ignored reason=activeOverlay"));
        return;
    }
    const ScreenSpace space = ScreenSpace::current();
    std::size_t windowCount = 0;
    const ScreenInfo *screen = selectionTargetScreen(configuration, space, globalPointer(), [&] {
        auto windows = WindowEnumerator(space).capturableWindows(QCoreApplication::applicationPid());
        windowCount = windows.size();
        return windows;
    });
    if (!screen) {
        onCancel();
        return;
    }
    const QString &preferredApp = configuration.preferredScreenAppName;
    RuntimeLogger::log(
        QStringLiteral("selection target screen frame=%1 preferredApp=%2 frontmostWindows=%3")
            .arg(selectionLogText(screen->frame), preferredApp.isEmpty() ? QStringLiteral("nil") : preferredApp)
            .arg(windowCount));

    m_selection = std::make_unique<Selection>();
    m_selection->onSelect = std::move(onSelect);
    m_selection->onCancel = std::move(onCancel);
    m_selection->needsPicture = configuration.waitForCleanSnapshotBeforeConfirm;
    clearPointerTraces();
    if (const auto context = ScreenCaptureService::makeContext(*screen)) {
        m_selection->context = *context;
        m_selection->picture = ScreenCaptureService::capture(screen->frame, *context).value_or(QImage());
        RuntimeLogger::log(QStringLiteral("selection pre-overlay snapshot required=true succeeded=%1")
                               .arg(logText(!m_selection->picture.isNull())));
    }

    auto *view = new SelectionOverlayContentView(configuration, *screen, inScreenPixels(m_selection->picture, *screen),
                                                 m_clipboard);
    m_selection->view = view;
    connect(view, &SelectionOverlayContentView::confirmed, this, &SelectionOverlayCoordinator::confirm);
    connect(view, &SelectionOverlayContentView::cancelled, this, &SelectionOverlayCoordinator::cancel);
    connect(view, &SelectionOverlayContentView::screenChanged, this, &SelectionOverlayCoordinator::cancel);
    if (configuration.smartSnapEnabled)
        connect(view, &SelectionOverlayContentView::appeared, this, [this, space] { detectCandidates(space); });
    connect(view, &SelectionOverlayContentView::coveredWindowOffered, view, [](std::int64_t window) {
        QThreadPool::globalInstance()->start([window] { ScreenGrabber::prepareWindow(static_cast<XWindow>(window)); });
    });
    ScreenGrabber::neverCapture(view);
    view->open();
    RuntimeLogger::log(QStringLiteral("selection overlay frame requested=%1 actual=%2 visible=%3")
                           .arg(selectionLogText(screen->frame), selectionLogText(space.fromQt(view->geometry())),
                                selectionLogText(screen->visibleFrame)));
    registerFullScreenHotkey(configuration.fullScreenSelectionHotkey);
}

void SelectionOverlayCoordinator::registerFullScreenHotkey(const std::optional<HotkeyConfiguration> &hotkey)
{
    if (!hotkey || hotkey->normalizedKey().isEmpty())
        return;
    auto handle = m_hotkeys.add(*hotkey, [view = m_selection->view] {
        if (view)
            view->selectFullScreenAndConfirm(QStringLiteral("registeredHotkey"));
    });
    RuntimeLogger::log(
        handle ? QStringLiteral("selection full screen hotkey registered key=%1").arg(hotkey->displayValue())
               : QStringLiteral("selection full screen hotkey register failed key=%1 status=%2")
                     .arg(hotkey->displayValue(), rawValue(handle.error())));
    if (handle)
        m_selection->fullScreenHotkey = std::move(*handle);
}

/// Neither list holds up the overlay: the pointer snaps as soon as they are there.
void SelectionOverlayCoordinator::detectCandidates(const ScreenSpace &space)
{
    SelectionOverlayContentView *view = m_selection->view;
    const ScreenInfo screen = view->screenInfo();
    const auto findWindows = [enumerator = WindowEnumerator(space), frame = screen.frame,
                              self = QCoreApplication::applicationPid()] {
        return SelectionSnapDetector::windowCandidates(enumerator.capturableWindows(self), frame);
    };
    const auto findRectangles = [picture = m_selection->picture, screen](const std::stop_token &) {
        return SelectionSnapDetector::rectangleCandidates(picture, screen);
    };
    inBackground(view, findWindows, [view](const auto &found) { view->setWindowCandidates(found); });
    startJob(view, findRectangles, [view](const auto &found) { view->setRectangleCandidates(found); });
}

void SelectionOverlayCoordinator::confirm()
{
    const std::unique_ptr<Selection> ended = std::move(m_selection);
    SelectionOverlayContentView *view = ended->view;
    view->disconnect(this);
    view->hideVisualAids();
    view->stopInput();
    RuntimeLogger::log(QStringLiteral("selection overlay visual aids hidden before confirm"));

    const ScreenInfo &screen = view->screenInfo();
    const RegionSelection &selection = view->selection();
    ScreenSelectionResult result{selection.rect().offsetBy(screen.frame.x, screen.frame.y), screen, ended->picture,
                                 selection.source()};
    const bool capturesAgain = result.screenSnapshotImage.isNull() && ended->needsPicture && ended->context;
    RuntimeLogger::log(QStringLiteral("selection confirm action=%1 waitForClean=%2 hasPreOverlaySnapshot=%3")
                           .arg(capturesAgain ? QStringLiteral("startCaptureAndWait")
                                    : result.screenSnapshotImage.isNull()
                                    ? QStringLiteral("completeNow")
                                    : QStringLiteral("completeWithAvailableSnapshot"),
                                logText(ended->needsPicture), logText(!result.screenSnapshotImage.isNull())));

    if (capturesAgain) {
        close(view);
        const auto capture = [context = *ended->context] {
            return ScreenCaptureService::capture(context.screen.frame, context);
        };
        const auto deliver = [onSelect = ended->onSelect, result](const auto &picture) {
            RuntimeLogger::log(QStringLiteral("selection confirm postDismissSnapshot refreshed=")
                               + logText(picture.has_value()));
            ScreenSelectionResult complete = result;
            complete.screenSnapshotImage = picture.value_or(QImage());
            onSelect(complete);
        };
        QTimer::singleShot(timeToVanish, this, [=, this] { inBackground(this, capture, deliver); });
        return;
    }
    result.overlay = std::shared_ptr<void>(view, [guard = QPointer(view)](void *) {
        if (guard)
            close(guard);
    });
    // Later, as the caller may run an event loop of its own, which must not be inside an event of the view.
    QTimer::singleShot(0, this, [onSelect = ended->onSelect, result] { onSelect(result); });
}

void SelectionOverlayCoordinator::cancel()
{
    const std::unique_ptr<Selection> ended = std::move(m_selection);
    ended->view->disconnect(this);
    ended->view->stopInput();
    close(ended->view);
    ended->onCancel();
}

void SelectionOverlayCoordinator::closeActiveSelection(const QString &reason)
{
    if (!m_selection)
        return;
    RuntimeLogger::log(reason);
    m_selection->onCancel = [] {};
    cancel();
}

}
