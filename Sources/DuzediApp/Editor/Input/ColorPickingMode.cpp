#include "Editor/Input/ColorPickingMode.h"

#include "Editor/Painting/AnnotatedImage.h"
#include "Editor/Painting/EyedropperMagnifier.h"
#include "Geometry/UpwardSpace.h"
#include "Glass/ColorSafety.h"
#include "Glass/RuzidizoPalette.h"
#include "Selection/MagnifierColorSampler.h"

#include <QApplication>
#include <QKeyEvent>
#include <QPainter>

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

/// `point` is the middle of a pixel of the screen.
std::optional<MagnifierColorSample> sampleAt(const BackgroundEyedropperSession &session, Point point)
{
    const Rect &frame = session.sampleFrameInView;
    const QImage &image = session.sampledImage;
    if (!frame.contains(point) || image.isNull())
        return std::nullopt;
    const auto pixel = [](double part, int size) {
        return std::clamp(static_cast<int>(std::floor(part * size)), 0, size - 1);
    };
    return MagnifierColorSampler::sampleColor(image, pixel((point.x - frame.minX()) / frame.width, image.width()),
                                              pixel((frame.maxY() - point.y) / frame.height, image.height()));
}

/// What a colour can be picked from.
void paintSampledArea(QPainter &painter, const BackgroundEyedropperSession &session, Size viewSize)
{
    if (session.scope == BackgroundEyedropperScope::screen) {
        painter.fillRect(QRectF(0, 0, viewSize.width, viewSize.height), withOpacity(Qt::black, 0.12));
    } else {
        painter.setBrush(Qt::NoBrush);
        painter.setPen(QPen(withOpacity(RuzidizoPalette::selectionBlue, 0.55), 2));
        painter.drawRoundedRect(UpwardSpace{viewSize.height}.down(session.sampleFrameInView), 10, 10);
    }
}

}

ColorPickingMode::ColorPickingMode(CanvasState &state)
    : m_state(state)
{
}

bool ColorPickingMode::start(BackgroundEyedropperScope scope, Point pointer,
                             std::function<void(const QColor &)> onPicked)
{
    BackgroundEyedropperSession session{.scope = scope,
                                        .sampledImage = m_state.fullSnapshotImage,
                                        .sampleFrameInView = m_state.snapshotFrame(),
                                        .currentPointInView = {},
                                        .currentSample = {}};
    if (scope == BackgroundEyedropperScope::screenshot) {
        session.sampledImage = renderFinishedImage(m_state).value_or(QImage());
        session.sampleFrameInView = m_state.pictureFrame();
    }
    if (session.sampledImage.isNull())
        return false;
    m_session = std::move(session);
    m_onPicked = std::move(onPicked);
    m_state.interactionMode = EditorInteractionMode::colorPicking;
    hover(pointer);
    return true;
}

CanvasMode::Outcome ColorPickingMode::press(const CanvasPress &press)
{
    hover(press.point);
    if (press.button != Qt::LeftButton) {
        end();
    } else if (const auto sample = m_session.currentSample) {
        end();
        m_onPicked(sample->color());
    } else {
        QApplication::beep();
    }
    return Outcome::done;
}

void ColorPickingMode::hover(Point point)
{
    repaintLoupe();
    m_session.currentPointInView = point;
    m_session.currentSample = sampleAt(m_session, middleOfPixel(point, m_state.pixelScale));
    repaintLoupe();
}

bool ColorPickingMode::pressKey(const QKeyEvent &event)
{
    if (event.key() == Qt::Key_Escape)
        end();
    return true;
}

void ColorPickingMode::end()
{
    m_state.interactionMode = EditorInteractionMode::annotation;
}

void ColorPickingMode::leave()
{
    m_session = {};
    m_onPicked = {};
}

Qt::CursorShape ColorPickingMode::cursor(Point) const
{
    return Qt::CrossCursor;
}

void ColorPickingMode::paint(QPainter &painter) const
{
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    paintSampledArea(painter, m_session, m_state.viewSize);
    painter.restore();
    EyedropperMagnifier{m_state.viewSize, m_state.pixelScale}.paint(painter, m_session);
}

void ColorPickingMode::repaintLoupe()
{
    const EyedropperMagnifier loupe{m_state.viewSize, m_state.pixelScale};
    constexpr double softEdge = 2;
    const Rect frame = loupe.frame(m_session.currentPointInView).insetBy(-softEdge, -softEdge);
    repaint(UpwardSpace{m_state.viewSize.height}.down(frame).toAlignedRect());
}

}
