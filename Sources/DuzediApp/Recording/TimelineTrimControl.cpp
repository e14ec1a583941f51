#include "Recording/TimelineTrimControl.h"

#include "Glass/GlassAppearance.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassPanelSurface.h"
#include "Glass/GlassShape.h"
#include "Glass/RuzidizoPalette.h"
#include "Recording/RecordingTime.h"

#include <QMouseEvent>
#include <QPainter>
#include <QPainterPath>

#include <algorithm>

namespace duzedi {

namespace {

constexpr int controlHeight = 100;
constexpr double stripTop = 50; // the playhead's knob and the bubble lie above
constexpr double stripHeight = 44;
constexpr double sideMargin = 12; // half a handle fits in
constexpr double handleReach = 12; // to either side
constexpr double knobReach = 11;
const QColor selectionColor{255, 59, 48};
const QColor activeColor{255, 204, 0};

QColor faded(QColor color, double alpha)
{
    color.setAlphaF(static_cast<float>(alpha));
    return color;
}

}

TimelineTrimControl::TimelineTrimControl(GIFPostProcessingModel &model)
    : m_model(model)
{
    setFixedHeight(controlHeight);
    setMouseTracking(true);
    setFocusPolicy(Qt::StrongFocus);
    connect(&model, &GIFPostProcessingModel::selectionChanged, this, qOverload<>(&QWidget::update));
    connect(&model, &GIFPostProcessingModel::playheadChanged, this, qOverload<>(&QWidget::update));
}

QRectF TimelineTrimControl::strip() const
{
    return {sideMargin, stripTop, std::max(width() - 2 * sideMargin, 1.0), stripHeight};
}

double TimelineTrimControl::xOf(double time) const
{
    return strip().left() + strip().width() * std::clamp(time / m_model.duration(), 0.0, 1.0);
}

double TimelineTrimControl::timeAt(double x) const
{
    return m_model.duration() * std::clamp((x - strip().left()) / strip().width(), 0.0, 1.0);
}

TimelineTrimControl::Region TimelineTrimControl::regionAt(QPointF place) const
{
    const double start = xOf(m_model.startTime());
    const double end = xOf(m_model.endTime());
    if (place.y() < stripTop)
        return qAbs(place.x() - xOf(m_model.playheadTime())) <= knobReach ? Region::playhead : Region::track;
    const bool isAtStart = qAbs(place.x() - start) <= handleReach;
    const bool isAtEnd = qAbs(place.x() - end) <= handleReach;
    if (isAtStart && isAtEnd) // a short selection: the nearer one
        return place.x() >= (start + end) / 2 ? Region::endHandle : Region::startHandle;
    if (isAtStart || isAtEnd)
        return isAtStart ? Region::startHandle : Region::endHandle;
    return place.x() > start && place.x() < end ? Region::selection : Region::track;
}

bool TimelineTrimControl::isHighlighted(Region region) const
{
    return m_press ? m_press->region == region : m_hovered == region;
}

void TimelineTrimControl::mousePressEvent(QMouseEvent *event)
{
    if (event->button() != Qt::LeftButton)
        return;
    m_model.stopPlayback();
    m_press = Press{regionAt(event->position()), event->position().x(), m_model.startTime(), m_model.endTime()};
    if (m_press->region == Region::track || m_press->region == Region::playhead)
        drag(event->position().x());
    showCursor();
    update();
}

void TimelineTrimControl::mouseMoveEvent(QMouseEvent *event)
{
    if (m_press)
        drag(event->position().x());
    else
        m_hovered = regionAt(event->position());
    showCursor();
    update();
}

void TimelineTrimControl::mouseReleaseEvent(QMouseEvent *event)
{
    // A click on the selection looks at that moment.
    if (m_press && m_press->region == Region::selection && m_press->x == event->position().x())
        m_model.setPlayheadTime(timeAt(m_press->x));
    m_press.reset();
    m_hovered = regionAt(event->position());
    showCursor();
    update();
}

void TimelineTrimControl::leaveEvent(QEvent *)
{
    m_hovered.reset();
    update();
}

void TimelineTrimControl::keyPressEvent(QKeyEvent *event)
{
    constexpr double step = 0.1; // seconds
    if (event->key() == Qt::Key_Space)
        m_model.togglePlayback();
    else if (event->key() == Qt::Key_Left || event->key() == Qt::Key_Right)
        m_model.setPlayheadTime(m_model.playheadTime() + (event->key() == Qt::Key_Left ? -step : step));
    else
        QWidget::keyPressEvent(event);
}

/// The picture follows the handle, so that the user sees where the GIF will begin or end.
void TimelineTrimControl::drag(double x)
{
    const double time = timeAt(x);
    switch (m_press->region) {
    case Region::startHandle:
        m_model.setSelection(time, m_model.endTime());
        m_model.setPlayheadTime(m_model.startTime());
        break;
    case Region::endHandle:
        m_model.setSelection(m_model.startTime(), time);
        m_model.setPlayheadTime(m_model.endTime());
        break;
    case Region::selection: {
        const double length = m_press->end - m_press->start;
        const double moved = m_press->start + (x - m_press->x) / strip().width() * m_model.duration();
        const double start = std::clamp(moved, 0.0, m_model.duration() - length);
        m_model.setSelection(start, start + length);
        break;
    }
    case Region::playhead:
    case Region::track:
        m_model.setPlayheadTime(time);
    }
}

void TimelineTrimControl::showCursor()
{
    const auto region = m_press ? std::optional(m_press->region) : m_hovered;
    if (region == Region::startHandle || region == Region::endHandle)
        setCursor(Qt::SizeHorCursor);
    else if (region == Region::selection)
        setCursor(m_press ? Qt::ClosedHandCursor : Qt::OpenHandCursor);
    else
        setCursor(Qt::PointingHandCursor);
}

void TimelineTrimControl::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    paintStrip(painter);
    paintSelection(painter);
    paintPlayhead(painter);
    if (m_press && (m_press->region == Region::playhead || m_press->region == Region::track))
        paintBubble(painter);
}

void TimelineTrimControl::paintStrip(QPainter &painter) const
{
    painter.save();
    painter.setClipPath(glassRoundedRect(strip(), 10));
    painter.fillRect(strip(), QColor(0, 0, 0, 128));
    const auto &thumbnails = m_model.timelineThumbnails();
    const double width = strip().width() / std::max<double>(1, static_cast<double>(thumbnails.size()));
    for (std::size_t i = 0; i < thumbnails.size(); ++i) {
        const QRectF place(strip().left() + width * static_cast<double>(i), stripTop, width - 1, stripHeight);
        QSizeF size = QSizeF(thumbnails[i].size()).scaled(place.size(), Qt::KeepAspectRatioByExpanding);
        const QRectF whole(place.center() - QPointF(size.width(), size.height()) / 2, size);
        painter.save();
        painter.setClipRect(place, Qt::IntersectClip);
        painter.drawImage(whole, thumbnails[i]);
        painter.restore();
    }
    painter.restore();
}

/// What is cut away is dimmed.
void TimelineTrimControl::paintSelection(QPainter &painter) const
{
    const double start = xOf(m_model.startTime());
    const double end = xOf(m_model.endTime());
    QPainterPath removed = glassRoundedRect(strip(), 10);
    QPainterPath kept;
    kept.addRect(start, stripTop, end - start, stripHeight);
    painter.fillPath(removed - kept, QColor(0, 0, 0, 130));

    const bool isHighlightedBody = isHighlighted(Region::selection);
    const QPainterPath frame = glassRoundedRect(QRectF(start, stripTop, end - start, stripHeight), 7);
    painter.fillPath(frame, faded(selectionColor, isHighlightedBody ? 0.2 : 0.08));
    painter.strokePath(frame, QPen(selectionColor, isHighlightedBody ? 3 : 2));
    paintHandle(painter, start, isHighlighted(Region::startHandle));
    paintHandle(painter, end, isHighlighted(Region::endHandle));
}

void TimelineTrimControl::paintHandle(QPainter &painter, double x, bool isActive) const
{
    const QSizeF size = isActive ? QSizeF(13, 38) : QSizeF(10, 34);
    const QRectF frame(QPointF(x, strip().center().y()) - QPointF(size.width(), size.height()) / 2, size);
    painter.fillPath(glassRoundedRect(frame, 4), isActive ? activeColor : selectionColor);
    painter.strokePath(glassRoundedRect(frame, 4), QPen(faded(Qt::white, 0.95), isActive ? 1.6 : 1));
    painter.fillRect(QRectF(x - 1, frame.center().y() - 8, 2, 16), QColor(0, 0, 0, 82));
}

void TimelineTrimControl::paintPlayhead(QPainter &painter) const
{
    const bool isActive = isHighlighted(Region::playhead);
    const QColor color = isActive ? QColor(90, 200, 250) : RuzidizoPalette::selectionBlue;
    const double x = xOf(m_model.playheadTime());
    painter.fillRect(QRectF(x - 1, stripTop - 8, 2, stripHeight + 10), color);
    const QSizeF knob = isActive ? QSizeF(22, 18) : QSizeF(18, 16);
    const QPainterPath shape =
        glassRoundedRect(QRectF(QPointF(x - knob.width() / 2, stripTop - 7 - knob.height()), knob), 5);
    painter.fillPath(shape, color);
    painter.strokePath(shape, QPen(faded(Qt::white, 0.95), 1.5));
}

/// The moment beside the playhead, as long as that is moved.
void TimelineTrimControl::paintBubble(QPainter &painter) const
{
    constexpr QSizeF pictureSize(92, 52);
    constexpr double padding = 5;
    constexpr double textHeight = 18;
    constexpr double distance = 16;
    const auto &theme = glassTheme(*this);
    const QSizeF size(pictureSize.width() + 2 * padding, pictureSize.height() + textHeight + 2 * padding);
    const double x = xOf(m_model.playheadTime());
    const double left = x + distance + size.width() <= width() ? x + distance : x - distance - size.width();
    const QRectF frame(QPointF(left, 2), size);
    painter.fillPath(glassRoundedRect(frame, 9), glassPillOpaqueFill(theme));
    painter.strokePath(glassRoundedRect(frame, 9), QPen(theme.hairline, 1));

    const QRectF well(frame.topLeft() + QPointF(padding, padding), pictureSize);
    const QImage picture = m_model.playheadPicture().scaled((pictureSize * devicePixelRatioF()).toSize(),
                                                            Qt::KeepAspectRatio, Qt::SmoothTransformation);
    const QSizeF shown = QSizeF(picture.size()) / devicePixelRatioF();
    painter.fillPath(glassRoundedRect(well, 7), QColor(0, 0, 0, 46));
    painter.drawImage(QRectF(well.center() - QPointF(shown.width(), shown.height()) / 2, shown), picture);
    painter.setFont(glassMonospacedFont(11, QFont::DemiBold));
    painter.setPen(theme.primaryText);
    painter.drawText(QRectF(well.bottomLeft(), QSizeF(well.width(), textHeight + padding)), Qt::AlignCenter,
                     recordingTime(m_model.playheadTime()));
}

}
