#include "Recording/GIFAnnotationCanvasView.h"

#include "Appearance/CompositorWatch.h"
#include "Appearance/WindowSurfaceHints.h"
#include "Recording/GIFAnnotationFrameRenderer.h"
#include "Recording/GIFAnnotationTextField.h"
#include "Screen/ScreenGrabber.h"
#include "Screen/ScreenSpace.h"
#include "Windows/ProgramWindows.h"

#include <QBitmap>
#include <QKeyEvent>
#include <QPainter>
#include <QWindow>

#include <algorithm>

namespace duzedi {

namespace {

/// Of the pixels that are drawn. Without a compositing manager gaps let the screen be seen through a highlighter.
QRegion shapeOf(QImage picture, bool isComposited)
{
    if (!isComposited)
        return QBitmap::fromImage(picture.createAlphaMask(Qt::OrderedAlphaDither));
    for (int y = 0; y < picture.height(); ++y) {
        auto *row = reinterpret_cast<QRgb *>(picture.scanLine(y));
        std::transform(row, row + picture.width(), row, [](QRgb pixel) { return pixel == 0 ? 0 : 0xFF000000; });
    }
    return QBitmap::fromImage(picture.createAlphaMask());
}

}

GIFAnnotationCanvasView::GIFAnnotationCanvasView(const Rect &region, GIFAnnotationPrototypeSession &session)
    : m_region(region)
    , m_session(session)
{
    setWindowFlags(Qt::Tool | Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint | Qt::BypassWindowManagerHint
                   | Qt::WindowTransparentForInput | Qt::NoDropShadowWindowHint);
    setAttribute(Qt::WA_ShowWithoutActivating);
    setAttribute(Qt::WA_X11NetWmWindowTypeNotification);
    setAttribute(Qt::WA_TranslucentBackground);
    setAttribute(Qt::WA_QuitOnClose, false);
    setFocusPolicy(Qt::StrongFocus);
    ScreenGrabber::neverCapture(this);
    const ScreenSpace space = ScreenSpace::current();
    setGeometry(space.toQt(region).toRect());
    winId();
    setOwnShadowMargins(*windowHandle(), {});
    avoidAnimations(*windowHandle());

    m_mouse.setPixels(space.toPixels(region).toAlignedRect());
    connect(&m_mouse, &InputArea::pressed, this, [this](Point place, Qt::MouseButton button) {
        if (button == Qt::LeftButton)
            press(place);
    });
    connect(&m_mouse, &InputArea::dragged, this, &GIFAnnotationCanvasView::drag);
    connect(&m_mouse, &InputArea::released, this, &GIFAnnotationCanvasView::release);
    connect(&m_session, &GIFAnnotationPrototypeSession::annotationsChanged, this,
            &GIFAnnotationCanvasView::showAnnotations);
    connect(&m_session, &GIFAnnotationPrototypeSession::toolChanged, this,
            &GIFAnnotationCanvasView::applyAnnotationMode);
    showAnnotations();
}

GIFAnnotationCanvasView::~GIFAnnotationCanvasView()
{
    if (m_isAnnotating)
        duzedi::activateWindow(m_windowBefore);
}

void GIFAnnotationCanvasView::finish()
{
    commitText(m_textBegan); // from now on nothing would be seen of it
}

void GIFAnnotationCanvasView::applyAnnotationMode()
{
    if (m_text)
        m_text->setColor(m_session.selectedColor());
    const bool isAnnotating = m_session.isAnnotationModeLocked();
    const bool hasBegun = isAnnotating && !m_isAnnotating;
    const bool hasEnded = !isAnnotating && m_isAnnotating;
    m_isAnnotating = isAnnotating;
    windowHandle()->setFlag(Qt::WindowTransparentForInput, !isAnnotating); // else it gets no keys either
    if (hasBegun) {
        // For undoing by keys. The program that is recorded gets the keyboard back.
        m_windowBefore = duzedi::activeWindow();
        m_mouse.show();
        activateWindow();
    } else if (hasEnded) {
        m_draft.reset();
        commitText();
        m_mouse.hide();
        duzedi::activateWindow(m_windowBefore);
        showAnnotations();
    }
    if (isAnnotating)
        m_mouse.setCursor(m_session.selectedTool() == GIFPrototypeTool::text ? "text" : "crosshair");
}

void GIFAnnotationCanvasView::press(Point global)
{
    const Point place = inRegion(global);
    commitText();
    switch (m_session.selectedTool()) {
    case GIFPrototypeTool::text:
        typeAt(place);
        break;
    case GIFPrototypeTool::number:
        placeNumber(place);
        break;
    default:
        m_draft.emplace(m_session.selectedTool(), fromQColor(m_session.selectedColor()), place);
    }
}

void GIFAnnotationCanvasView::drag(Point global)
{
    if (!m_draft)
        return;
    m_draft->dragTo(inRegion(global));
    showAnnotations();
}

void GIFAnnotationCanvasView::release()
{
    if (!m_draft)
        return;
    const auto finished = m_draft->finished();
    m_draft.reset();
    if (finished)
        m_session.commit(*finished);
    else
        showAnnotations();
}

void GIFAnnotationCanvasView::typeAt(Point place)
{
    constexpr double margin = 8;
    constexpr double height = 28;
    const double width = std::clamp(m_region.width - place.x - 10, 120.0, 220.0);
    const Rect frame =
        Rect{place.x, place.y - 12, width, height}.movedInside(Rect::at({}, m_region.size()).insetBy(margin, margin));
    m_textOrigin = frame.origin() + Point{4, 0};
    m_textBegan = m_session.time();
    m_text =
        std::make_unique<GIFAnnotationTextField>(frame.offsetBy(m_region.x, m_region.y), m_session.selectedColor());
    connect(
        m_text.get(), &GIFAnnotationTextField::committed, this, [this] { commitText(); }, Qt::QueuedConnection);
    connect(
        m_text.get(), &GIFAnnotationTextField::cancelled, this,
        [this] {
            const auto ended = std::move(m_text);
            activateWindow();
        },
        Qt::QueuedConnection);
    m_text->open();
}

void GIFAnnotationCanvasView::commitText(std::optional<double> since)
{
    if (!m_text)
        return;
    // It goes last: a window manager gives the keyboard that a vanished window had to another program.
    const std::unique_ptr<GIFAnnotationTextField> ended = std::move(m_text);
    const QString text = ended->text().trimmed();
    if (m_isAnnotating)
        activateWindow();
    if (!text.isEmpty()) {
        m_session.commit(GIFPrototypeTextAnnotation{.origin = m_textOrigin,
                                                    .text = text,
                                                    .color = fromQColor(m_session.selectedColor()),
                                                    .fontSize = GIFAnnotationTextField::fontSize},
                         since);
    }
}

void GIFAnnotationCanvasView::placeNumber(Point center)
{
    const auto &shown = m_session.activeAnnotations();
    const auto count = std::count_if(shown.begin(), shown.end(), [](const GIFPrototypeAnnotation &annotation) {
        return std::holds_alternative<GIFPrototypeNumberAnnotation>(annotation.payload);
    });
    m_session.commit(GIFPrototypeNumberAnnotation{
        .center = center, .value = count + 1, .color = fromQColor(m_session.selectedColor())});
}

/// Painted first, since the window's shape follows from it.
void GIFAnnotationCanvasView::showAnnotations()
{
    const double scale = devicePixelRatioF();
    m_picture = QImage((QSizeF(size()) * scale).toSize(), QImage::Format_ARGB32_Premultiplied);
    m_picture.fill(Qt::transparent);
    QPainter painter(&m_picture);
    const GIFAnnotationFrameRenderer renderer(painter, m_picture.size(), m_region.size());
    for (const GIFPrototypeAnnotation &annotation : m_session.activeAnnotations())
        renderer.draw(annotation);
    if (m_draft)
        renderer.draw({.payload = m_draft->payload()});
    painter.end();
    m_picture.setDevicePixelRatio(scale);

    const bool isComposited = isCompositingManagerRunning();
    const QRegion shape =
        shapeOf(m_picture.scaled(size(), Qt::IgnoreAspectRatio, Qt::FastTransformation), isComposited);
    if (!isComposited) { // half a colour would be mixed with black
        m_picture.convertTo(QImage::Format_ARGB32);
        m_picture.reinterpretAsFormat(QImage::Format_RGB32);
    }
    setMask(shape.isEmpty() ? QRegion(-2, -2, 1, 1) : shape); // an empty one would be none
    update();
}

void GIFAnnotationCanvasView::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    painter.drawImage(0, 0, m_picture);
}

void GIFAnnotationCanvasView::keyPressEvent(QKeyEvent *event)
{
    if (event->matches(QKeySequence::Redo))
        m_session.redo();
    else if (event->matches(QKeySequence::Undo))
        m_session.undo();
    else
        event->ignore();
}

Point GIFAnnotationCanvasView::inRegion(Point global) const
{
    return {std::clamp(global.x - m_region.x, 0.0, m_region.width),
            std::clamp(global.y - m_region.y, 0.0, m_region.height)};
}

}
