#include "Selection/RegionSelection.h"

#include <algorithm>
#include <utility>

namespace duzedi {

namespace {

constexpr double clickTolerance = 6; // a click becomes a drag beyond it
constexpr double grabMargin = 6; // around a remembered selection
constexpr double cornerWidth = 12;
constexpr double bottomCornerHeight = 12;
constexpr double topCornerHeight = 32;

}

RegionSelection::RegionSelection(const Options &options)
    : m_options(options)
    , m_rect(options.remembered.intersection(options.bounds).integral())
    , m_isRemembered(isValid())
{
    if (!m_isRemembered)
        m_rect = {};
}

void RegionSelection::press(Point point)
{
    const bool takesUpRemembered = m_isRemembered && isOnSelection(point);
    const auto handle = SelectionHandles::at(point, rect(), m_options.scale);
    m_confirmsOnRelease = m_options.confirmsOnRelease && takesUpRemembered;

    if (m_rect.isEmpty() && m_options.cornersSelectScreen && isInScreenCorner(point)) {
        begin(Drag::screenCorner, point);
    } else if (handle) {
        m_handle = *handle;
        begin(Drag::resizing, point);
    } else if (takesUpRemembered) {
        begin(m_options.confirmsOnRelease ? Drag::rememberedClick : Drag::moving, point);
    } else if (m_rect.contains(point)) {
        begin(Drag::moving, point);
    } else if ((m_candidate = candidates.at(point, m_options.bounds))) {
        m_rect = {};
        begin(Drag::candidate, point);
    } else {
        begin(Drag::creating, point);
    }
    m_isRemembered = false;
}

void RegionSelection::begin(Drag drag, Point point)
{
    if (drag == Drag::creating) {
        m_rect = {};
        m_confirmsOnRelease = m_options.confirmsOnRelease;
    }
    m_drag = drag;
    m_pressed = point;
    m_pressedRect = m_rect;
}

void RegionSelection::drag(Point point)
{
    point = inside(point);
    const bool isClick = m_drag == Drag::screenCorner || m_drag == Drag::candidate || m_drag == Drag::rememberedClick;
    if (isClick) {
        if (distance(m_pressed, point) <= clickTolerance)
            return;
        begin(m_drag == Drag::rememberedClick ? Drag::moving : Drag::creating, m_pressed);
    }

    if (m_drag == Drag::creating) {
        m_rect = Rect::between(m_pressed, point);
    } else if (m_drag == Drag::resizing) {
        m_rect = SelectionHandles::resized(m_rect, m_handle, point);
    } else if (m_drag == Drag::moving) {
        const Point moved = m_pressedRect.origin() + point - m_pressed;
        m_rect.x = std::clamp(moved.x, 0.0, m_options.bounds.width - m_rect.width);
        m_rect.y = std::clamp(moved.y, 0.0, m_options.bounds.height - m_rect.height);
    }
}

RegionSelection::Outcome RegionSelection::release(Point point)
{
    const Drag drag = std::exchange(m_drag, Drag::none);
    if (drag == Drag::screenCorner)
        return isInScreenCorner(inside(point)) ? Outcome::screenChosen : Outcome::goesOn;
    if (drag == Drag::candidate) {
        m_rect = m_candidate->rect;
        m_source = m_candidate->source;
        return Outcome::candidateConfirmed;
    }
    const bool confirms = std::exchange(m_confirmsOnRelease, false) && isValid();
    return confirms ? Outcome::confirmed : Outcome::goesOn;
}

void RegionSelection::selectScreen()
{
    m_rect = m_options.bounds;
    m_source = {};
}

Rect RegionSelection::rect() const
{
    if (m_rect.isEmpty())
        return {};
    return Rect::between({roundAway(m_rect.minX()), roundAway(m_rect.minY())},
                         {roundAway(m_rect.maxX()), roundAway(m_rect.maxY())});
}

bool RegionSelection::isValid() const
{
    const auto [shorter, longer] = std::minmax(m_rect.width, m_rect.height);
    return shorter >= 4 && longer >= 24;
}

std::optional<SelectionSnapCandidate> RegionSelection::offered(std::optional<Point> point) const
{
    if (m_drag == Drag::candidate)
        return m_candidate;
    if (!point || m_drag != Drag::none || !m_rect.isEmpty())
        return std::nullopt;
    return candidates.at(*point, m_options.bounds);
}

Qt::CursorShape RegionSelection::cursor(Point point) const
{
    if (m_drag == Drag::moving || m_drag == Drag::rememberedClick)
        return Qt::ClosedHandCursor;
    const auto handle =
        m_drag == Drag::resizing ? std::optional(m_handle) : SelectionHandles::at(point, rect(), m_options.scale);
    if (handle && !handle->isCorner())
        return handle->x == 0.5 ? Qt::SizeVerCursor : Qt::SizeHorCursor;
    if (!handle && m_drag == Drag::none && isOnSelection(point))
        return Qt::OpenHandCursor;
    return Qt::CrossCursor;
}

bool RegionSelection::isInScreenCorner(Point point) const
{
    const Rect &bounds = m_options.bounds;
    const bool atSide = point.x <= bounds.minX() + cornerWidth || point.x >= bounds.maxX() - cornerWidth;
    return atSide && (point.y <= bounds.minY() + bottomCornerHeight || point.y >= bounds.maxY() - topCornerHeight);
}

bool RegionSelection::isOnSelection(Point point) const
{
    const double margin = m_isRemembered ? grabMargin : 0;
    return !m_rect.isEmpty() && m_rect.insetBy(-margin, -margin).contains(point);
}

Point RegionSelection::inside(Point point) const
{
    return {std::clamp(point.x, 0.0, m_options.bounds.width), std::clamp(point.y, 0.0, m_options.bounds.height)};
}

}
