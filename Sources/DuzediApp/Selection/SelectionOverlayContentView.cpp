#include "Selection/SelectionOverlayContentView.h"

#include "Clipboard/Clipboard.h"
#include "Geometry/OverlayAccessoryLayout.h"
#include "Glass/GlassAppearance.h"
#include "Glass/RuzidizoGlassThemeResolver.h"
#include "Selection/SelectionActionBarView.h"
#include "Shell/Log/LogTexts.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QApplication>
#include <QMouseEvent>
#include <QPainter>

#include <algorithm>
#include <utility>

namespace duzedi {

namespace {

Rect boundsOf(const ScreenInfo &screen)
{
    return Rect::at({}, screen.frame.size());
}

QPointF cornerWithoutPanels(const ScreenInfo &screen)
{
    return {screen.visibleFrame.x - screen.frame.x, screen.frame.maxY() - screen.visibleFrame.maxY()};
}

Rect rememberedOn(const ScreenInfo &screen, const std::optional<RememberedSelectionArea> &remembered)
{
    if (!remembered || remembered->screenDisplayID != screen.displayID)
        return {};
    return remembered->globalRect.offsetBy(-screen.frame.x, -screen.frame.y);
}

std::optional<Magnifier> makeMagnifier(const SelectionOverlayConfiguration &configuration, const ScreenInfo &screen,
                                       const QImage &picture)
{
    if (!configuration.showsMagnifier)
        return std::nullopt;
    const ColorScheme scheme =
        RuzidizoGlassThemeResolver::theme(configuration.appearanceMode, GlassAppearance::shared().desktopScheme())
            .colorScheme;
    return Magnifier(picture, boundsOf(screen), screen.scale, MagnifierVisualTheme::of(scheme));
}

QString fullScreenHint(const std::optional<HotkeyConfiguration> &hotkey)
{
    if (!hotkey || hotkey->normalizedKey().isEmpty())
        return {};
    return LocalizationStore::shared().format(L10nKey::overlayFullScreenShortcutHint, {hotkey->displayValue()});
}

}

SelectionOverlayContentView::SelectionOverlayContentView(const SelectionOverlayConfiguration &configuration,
                                                         const ScreenInfo &screen, const QImage &picture,
                                                         Clipboard &clipboard)
    : OverlayWindow(screen)
    , m_clipboard(clipboard)
    , m_confirmsOnRelease(configuration.autoConfirmOnMouseUp)
    , m_fullScreenShortcut(configuration.fullScreenSelectionHotkey
                               ? configuration.fullScreenSelectionHotkey->displayValue()
                               : QStringLiteral("none"))
    , m_selection({.bounds = boundsOf(screen),
                   .scale = screen.scale,
                   .confirmsOnRelease = configuration.autoConfirmOnMouseUp,
                   .cornersSelectScreen = configuration.fullScreenSelectionHotkey.has_value(),
                   .remembered = rememberedOn(screen, configuration.rememberedSelection)})
    , m_magnifier(makeMagnifier(configuration, screen, picture))
    , m_painter({.bounds = boundsOf(screen),
                 .scale = screen.scale,
                 .picture = picture,
                 .corner = cornerWithoutPanels(screen),
                 .prompt = configuration.prompt,
                 .fullScreenHint = fullScreenHint(configuration.fullScreenSelectionHotkey),
                 .showsCrosshair = configuration.showsCrosshair,
                 .magnifier = m_magnifier})
{
    setAttribute(Qt::WA_TranslucentBackground, picture.isNull());
    setAccessibleName(configuration.prompt);
    if (configuration.showsActionButtons) {
        m_actionBar = new SelectionActionBarView(configuration, this);
        m_actionBar->hide();
        m_actionBar->installEventFilter(this);
        connect(m_actionBar, &SelectionActionBarView::confirmed, this, &SelectionOverlayContentView::confirm);
        connect(m_actionBar, &SelectionActionBarView::cancelled, this, &SelectionOverlayContentView::cancelled);
    }
    const Point pointer = pointerInView();
    pointerMoved(viewBounds().contains(pointer) ? std::optional(pointer) : std::nullopt);
}

void SelectionOverlayContentView::setWindowCandidates(std::vector<SelectionSnapCandidate> candidates)
{
    m_selection.candidates.windows = std::move(candidates);
    refresh();
}

void SelectionOverlayContentView::setRectangleCandidates(std::vector<SelectionSnapCandidate> candidates)
{
    m_selection.candidates.rectangles = std::move(candidates);
    refresh();
}

void SelectionOverlayContentView::selectFullScreenAndConfirm(const QString &source)
{
    RuntimeLogger::log(QStringLiteral("selection full screen source=%1 shortcut=%2").arg(source, m_fullScreenShortcut));
    m_selection.selectScreen();
    confirm();
}

void SelectionOverlayContentView::confirm()
{
    if (m_selection.isValid())
        Q_EMIT confirmed();
}

void SelectionOverlayContentView::hideVisualAids()
{
    pointerMoved(std::nullopt);
    if (m_actionBar)
        m_actionBar->hide();
}

void SelectionOverlayContentView::paintEvent(QPaintEvent *event)
{
    QPainter painter(this);
    m_painter.paint(painter, event->region(), m_scene);
    if (!std::exchange(m_hasAppeared, true))
        QMetaObject::invokeMethod(this, &SelectionOverlayContentView::appeared, Qt::QueuedConnection);
}

void SelectionOverlayContentView::mousePressEvent(QMouseEvent *event)
{
    if (event->button() != Qt::LeftButton)
        return;
    m_selection.press(selectionPoint(event));
    pointerMoved(viewPoint(event));
}

void SelectionOverlayContentView::mouseMoveEvent(QMouseEvent *event)
{
    if (event->buttons().testFlag(Qt::LeftButton))
        m_selection.drag(selectionPoint(event));
    pointerMoved(viewPoint(event));
}

void SelectionOverlayContentView::mouseReleaseEvent(QMouseEvent *event)
{
    if (event->button() != Qt::LeftButton)
        return;
    using Outcome = RegionSelection::Outcome;
    const Outcome outcome = m_selection.release(selectionPoint(event));
    pointerMoved(viewPoint(event));
    if (outcome == Outcome::candidateConfirmed)
        logConfirmedCandidate();
    if (outcome == Outcome::screenChosen)
        selectFullScreenAndConfirm(QStringLiteral("corner"));
    else if (outcome != Outcome::goesOn)
        confirm();
}

void SelectionOverlayContentView::logConfirmedCandidate() const
{
    const Rect rect = m_selection.rect();
    const auto windowID = m_selection.source().windowID;
    RuntimeLogger::log(
        QStringLiteral("selection snap confirmed source=%1 rect=%2 screenAreaRatio=%3")
            .arg(windowID ? QStringLiteral("window(%1)").arg(*windowID) : QStringLiteral("detectedRectangle"),
                 selectionLogText(rect))
            .arg(rect.area() / viewBounds().area(), 0, 'f', 3));
}

void SelectionOverlayContentView::enterEvent(QEnterEvent *event)
{
    pointerMoved(viewPoint(event));
}

void SelectionOverlayContentView::leaveEvent(QEvent *)
{
    pointerMoved(std::nullopt);
}

/// The view isn't told where the pointer is over the bar, and nothing there is to be measured.
bool SelectionOverlayContentView::eventFilter(QObject *watched, QEvent *event)
{
    if (watched == m_actionBar && event->type() == QEvent::Enter)
        pointerMoved(std::nullopt);
    return OverlayWindow::eventFilter(watched, event);
}

void SelectionOverlayContentView::keyPressEvent(QKeyEvent *event)
{
    const bool withCommand = event->modifiers() & (Qt::ControlModifier | Qt::MetaModifier);
    if (event->key() == Qt::Key_Escape) {
        Q_EMIT cancelled();
    } else if ((event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter) && !m_confirmsOnRelease) {
        confirm();
    } else if (event->key() == Qt::Key_C && withCommand) {
        copyColor();
    } else if (event->key() == Qt::Key_Shift && !event->isAutoRepeat()) {
        m_colorFormat =
            m_colorFormat == MagnifierColorFormat::hex ? MagnifierColorFormat::rgb : MagnifierColorFormat::hex;
        refresh();
    }
}

void SelectionOverlayContentView::copyColor()
{
    const auto sample = m_magnifier && m_pointer ? m_magnifier->sample(*m_pointer) : std::nullopt;
    if (sample)
        m_clipboard.copyText(m_colorFormat == MagnifierColorFormat::hex ? sample->hexString() : sample->rgbString());
    else
        QApplication::beep();
}

/// What the screen's pixels cover of the view, which may end a little before or after the last of them.
Rect SelectionOverlayContentView::pixelBounds() const
{
    return screenInfo().exactFrame().offsetBy(-screenInfo().frame.x, -screenInfo().frame.y);
}

/// The pointer never gets beyond the last pixel of a row, but a selection has to reach the edge of the screen.
Point SelectionOverlayContentView::selectionPoint(const QMouseEvent *event) const
{
    const double lastPixel = 1.5 / devicePixelRatio(); // its far side, and half a pixel for rounding
    const Rect pixels = pixelBounds();
    Point point = viewPoint(event);
    if (point.x > pixels.maxX() - lastPixel)
        point.x = viewBounds().maxX();
    if (point.y < pixels.minY() + lastPixel)
        point.y = 0;
    return point;
}

void SelectionOverlayContentView::pointerMoved(std::optional<Point> pointer)
{
    const double pixel = 1 / devicePixelRatio();
    const Rect pixels = pixelBounds();
    if (pointer)
        pointer = Point{std::clamp(pointer->x, 0.0, pixels.maxX() - pixel),
                        std::clamp(pointer->y, pixels.minY() + pixel, pixels.maxY())};
    m_pointer = pointer;
    refresh();
    if (pointer)
        setCursor(m_selection.cursor(*pointer));
}

/// Paints what changed before the next event is read, so that a drag doesn't trail behind the pointer.
void SelectionOverlayContentView::refresh()
{
    const SelectionScene scene{m_selection.rect(), m_selection.offered(m_pointer), m_pointer, m_colorFormat};
    const QRegion difference = m_painter.difference(m_scene, scene);
    if (scene.offered && scene.offered != m_scene.offered && scene.offered->source.isWindow()
        && scene.offered->source.inFullView.isEmpty())
        Q_EMIT coveredWindowOffered(*scene.offered->source.windowID);
    m_scene = scene;
    placeActionBar();
    repaint(difference);
}

void SelectionOverlayContentView::placeActionBar()
{
    if (!m_actionBar)
        return;
    m_actionBar->setVisible(m_selection.isValid() && !m_selection.isRemembered());
    setChildFrame(m_actionBar,
                  OverlayAccessoryLayout::frame(m_selection.rect(), viewBounds(), sizeOf(m_actionBar->size())));
}

}
