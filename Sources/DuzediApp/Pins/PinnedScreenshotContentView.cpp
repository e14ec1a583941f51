#include "Pins/PinnedScreenshotContentView.h"

#include "Clipboard/Clipboard.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassContainer.h"
#include "Glass/GlassIconButton.h"
#include "Glass/RuzidizoGlassThemeResolver.h"
#include "Pins/PinnedScreenshotWindow.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QMenu>
#include <QMouseEvent>
#include <QPainter>
#include <QSlider>

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

constexpr double scaleStep = 0.08;
constexpr double smallestScale = 0.1;
constexpr double largestScale = 3;
constexpr int leastOpacity = 20; // percent: a pin must stay findable

/// Dark on every picture.
GlassBox controlsLook(const RuzidizoGlassTheme &)
{
    return {.cornerRadius = 10, .fill = QColor(28, 30, 36, 232), .stroke = QColor(255, 255, 255, 36)};
}

}

PinnedScreenshotContentView::PinnedScreenshotContentView(const QImage &image,
                                                         PinnedMouseDoubleClickAction leftDoubleClickAction,
                                                         Clipboard &clipboard)
    : m_image(image)
    , m_leftDoubleClickAction(leftDoubleClickAction)
    , m_clipboard(clipboard)
    , m_controls(new GlassContainer(controlsLook, this))
    , m_opacity(new QSlider(Qt::Horizontal, m_controls))
{
    fixGlassTheme(*m_controls, RuzidizoGlassThemeResolver::theme(ColorScheme::dark));
    m_controls->setCursor(Qt::ArrowCursor);
    m_controls->hide();

    m_opacity->setRange(leastOpacity, 100);
    m_opacity->setValue(100);
    m_opacity->setFocusPolicy(Qt::NoFocus);
    m_opacity->installEventFilter(this);
    connect(m_opacity, &QSlider::valueChanged, this, [this](int percent) { pin().setWindowOpacity(percent / 100.0); });

    auto *close = new GlassIconButton(QStringLiteral("xmark"), L10nKey::alertClose, m_controls);
    close->setTileSize(18);
    close->setSymbolSize(10);
    connect(close, &QAbstractButton::clicked, this, [this] { pin().closeOnce(); });
    m_close = close;
}

PinnedScreenshotWindow &PinnedScreenshotContentView::pin() const
{
    return static_cast<PinnedScreenshotWindow &>(*window());
}

void PinnedScreenshotContentView::setImage(const QImage &image)
{
    m_image = image;
    m_baseSize = pin().frame().size();
    m_scale = 1;
    update();
}

void PinnedScreenshotContentView::setShowsOpacityControl(bool shows)
{
    m_showsOpacityControl = shows;
    m_opacity->setVisible(shows);
    layOutControls();
}

void PinnedScreenshotContentView::layOutControls()
{
    const Rect bounds = viewBounds();
    const double width = m_showsOpacityControl ? std::min(std::max(bounds.width - 16, 70.0), 134.0) : 32;
    setChildFrame(m_controls, {std::max(bounds.maxX() - width - 8, 8.0), std::max(bounds.maxY() - 34, 6.0), width, 28});
    m_opacity->setGeometry(QRectF(9, 6, std::max(width - 42, 24.0), 16).toRect());
    m_close->setGeometry(QRectF(width - 26, 5, 18, 18).toRect());
}

void PinnedScreenshotContentView::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    const QTransform &toDevice = painter.deviceTransform();
    const QRectF place = toDevice.mapRect(QRectF(rect()));
    const QPoint topLeft(qRound(place.left()), qRound(place.top()));
    const QPoint bottomRight(qRound(place.right()), qRound(place.bottom()));
    const double scale = devicePixelRatioF();
    const RuzidizoGlassTheme &theme = glassTheme(*this);

    const PinnedPicture picture{.image = m_image,
                                .pixels = QSize(bottomRight.x() - topLeft.x(), bottomRight.y() - topLeft.y()),
                                .cornerRadius = pin().shownCornerRadius() * scale,
                                .edgeWidth = std::max(1.0, std::round(scale)),
                                .background = theme.windowBackgroundTop,
                                .edge = QColor(128, 128, 128, 110)};
    if (m_picture != picture) {
        m_picture = picture;
        m_rendered = picture.render();
        m_rendered.setDevicePixelRatio(scale);
    }
    painter.drawImage(toDevice.inverted().map(QPointF(topLeft)), m_rendered);
}

void PinnedScreenshotContentView::resizeEvent(QResizeEvent *event)
{
    UpwardView::resizeEvent(event);
    layOutControls();
}

void PinnedScreenshotContentView::enterEvent(QEnterEvent *)
{
    m_controls->show();
}

void PinnedScreenshotContentView::leaveEvent(QEvent *)
{
    m_controls->hide();
}

/// The pointer may be elsewhere when the pin comes back.
void PinnedScreenshotContentView::hideEvent(QHideEvent *event)
{
    UpwardView::hideEvent(event);
    m_controls->hide();
}

void PinnedScreenshotContentView::mousePressEvent(QMouseEvent *event)
{
    Q_EMIT selected();
    if (event->button() == Qt::LeftButton)
        pin().beginMove(event->globalPosition());
    else if (event->button() == Qt::RightButton)
        showMenu(event->globalPosition().toPoint());
}

void PinnedScreenshotContentView::mouseMoveEvent(QMouseEvent *event)
{
    pin().continueMove(event->globalPosition());
}

void PinnedScreenshotContentView::mouseReleaseEvent(QMouseEvent *)
{
    pin().endMove();
}

void PinnedScreenshotContentView::mouseDoubleClickEvent(QMouseEvent *event)
{
    if (event->button() != Qt::LeftButton) {
        mousePressEvent(event);
        return;
    }
    Q_EMIT selected();
    if (m_leftDoubleClickAction == PinnedMouseDoubleClickAction::copyAndClose)
        copy();
    if (m_leftDoubleClickAction != PinnedMouseDoubleClickAction::none)
        pin().closeOnce();
}

/// The wheel sizes the picture wherever the pointer is, also over the slider, which moves away under it.
bool PinnedScreenshotContentView::eventFilter(QObject *watched, QEvent *event)
{
    if (watched != m_opacity || event->type() != QEvent::Wheel)
        return UpwardView::eventFilter(watched, event);
    event->ignore(); // it goes on to the slider's parents
    return true;
}

void PinnedScreenshotContentView::zoom(int steps)
{
    const Rect frame = pin().frame();
    if (m_baseSize.isEmpty())
        m_baseSize = frame.size();
    m_scale = std::clamp(m_scale + steps * scaleStep, smallestScale, largestScale);
    const Size size{m_baseSize.width * m_scale, m_baseSize.height * m_scale};
    pin().setFrame(Rect::centeredAt(frame.center(), size).integral());
}

void PinnedScreenshotContentView::showMenu(QPoint global)
{
    auto *menu = new QMenu(this);
    menu->setAttribute(Qt::WA_DeleteOnClose);
    menu->addAction(text(L10nKey::pinnedScreenshotMenuAnnotate), this, &PinnedScreenshotContentView::annotateRequested);
    menu->addAction(text(L10nKey::pinnedScreenshotMenuCopy), this, &PinnedScreenshotContentView::copy);
    menu->addAction(text(L10nKey::pinnedScreenshotMenuDelete), this, &PinnedScreenshotContentView::deleteRequested);
    menu->popup(global);
}

void PinnedScreenshotContentView::copy() const
{
    m_clipboard.copyImage(m_image);
}

}
