#include "Editor/Model/Annotation.h"

namespace duzedi {

namespace {

void moveBy(RectangleAnnotation &shape, Point offset)
{
    shape.rect = shape.rect.offsetBy(offset.x, offset.y);
}

void moveBy(RedactionAnnotation &redaction, Point offset)
{
    redaction.rect = redaction.rect.offsetBy(offset.x, offset.y);
}

void moveBy(ArrowAnnotation &arrow, Point offset)
{
    arrow.start = arrow.start + offset;
    arrow.end = arrow.end + offset;
}

void moveBy(LineAnnotation &line, Point offset)
{
    line.start = line.start + offset;
    line.end = line.end + offset;
}

void moveBy(StrokeAnnotation &stroke, Point offset)
{
    for (Point &point : stroke.points)
        point = point + offset;
}

void moveBy(TextAnnotation &text, Point offset)
{
    text.origin = text.origin + offset;
}

void moveBy(NumberAnnotation &number, Point offset)
{
    number.center = number.center + offset;
}

}

QUuid AnnotationItem::id() const
{
    return std::visit([](const auto &kind) { return kind.id; }, payload);
}

AnnotationItem AnnotationItem::offsetBy(double dx, double dy) const
{
    AnnotationItem moved = *this;
    std::visit([&](auto &kind) { moveBy(kind, {dx, dy}); }, moved.payload);
    return moved;
}

bool AnnotationItem::isEffectivelyEqual(const AnnotationItem &other) const
{
    AnnotationItem sameID = other;
    std::visit([this](auto &kind) { kind.id = id(); }, sameID.payload);
    return *this == sameID;
}

}
