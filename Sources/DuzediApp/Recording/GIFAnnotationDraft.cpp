#include "Recording/GIFAnnotationDraft.h"

namespace duzedi {

namespace {

bool isStroke(GIFPrototypeTool tool)
{
    return tool == GIFPrototypeTool::brush || tool == GIFPrototypeTool::highlighter;
}

}

GIFAnnotationDraft::GIFAnnotationDraft(GIFPrototypeTool tool, const GIFPrototypeColor &color, Point start)
    : m_tool(tool)
    , m_color(color)
    , m_points{start}
{
    if (!isStroke(tool))
        m_points.push_back(start);
}

void GIFAnnotationDraft::dragTo(Point point)
{
    constexpr double closest = 0.8; // of points that make a difference
    if (!isStroke(m_tool))
        m_points.back() = point;
    else if (distance(m_points.back(), point) >= closest)
        m_points.push_back(point);
}

GIFPrototypeAnnotationPayload GIFAnnotationDraft::payload() const
{
    const Point start = m_points.front();
    const Point end = m_points.back();
    switch (m_tool) {
    case GIFPrototypeTool::rectangle:
        return GIFPrototypeRectangleAnnotation{.rect = Rect::between(start, end), .color = m_color};
    case GIFPrototypeTool::ellipse:
        return GIFPrototypeEllipseAnnotation{.rect = Rect::between(start, end), .color = m_color};
    case GIFPrototypeTool::line:
        return GIFPrototypeLineAnnotation{.start = start, .end = end, .color = m_color};
    case GIFPrototypeTool::brush:
        return GIFPrototypeStrokeAnnotation{.points = m_points, .color = m_color};
    case GIFPrototypeTool::highlighter:
        return GIFPrototypeStrokeAnnotation{
            .points = m_points, .color = m_color, .lineWidth = 12, .isHighlighter = true};
    case GIFPrototypeTool::redaction:
        return GIFPrototypeRedactionAnnotation{.rect = Rect::between(start, end)};
    case GIFPrototypeTool::arrow:
    case GIFPrototypeTool::text: // these two aren't dragged
    case GIFPrototypeTool::number:
        break;
    }
    return GIFPrototypeArrowAnnotation{.start = start, .end = end, .color = m_color};
}

std::optional<GIFPrototypeAnnotationPayload> GIFAnnotationDraft::finished() const
{
    const Rect rect = Rect::between(m_points.front(), m_points.back());
    const auto isAtLeast = [&](double side) { return rect.width >= side && rect.height >= side; };
    constexpr double shortest = 6;
    bool isMeant = distance(m_points.front(), m_points.back()) >= shortest;
    if (isStroke(m_tool))
        isMeant = m_points.size() >= 2;
    else if (m_tool == GIFPrototypeTool::redaction)
        isMeant = isAtLeast(8);
    else if (m_tool == GIFPrototypeTool::rectangle || m_tool == GIFPrototypeTool::ellipse)
        isMeant = isAtLeast(shortest);
    if (!isMeant)
        return std::nullopt;
    return payload();
}

}
