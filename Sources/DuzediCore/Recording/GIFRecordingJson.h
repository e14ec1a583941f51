#pragma once

#include "Memory/VisualMemoryJson.h"
#include "Recording/GIFRecordingDraft.h"
#include "Storage/JsonReader.h"
#include "Storage/JsonWriter.h"

namespace duzedi {

constexpr auto jsonFields(const Point *)
{
    return std::tuple{required("x", &Point::x), required("y", &Point::y)};
}

constexpr auto jsonFields(const GIFPrototypeColor *)
{
    using Color = GIFPrototypeColor;
    return std::tuple{required("red", &Color::red), required("green", &Color::green), required("blue", &Color::blue),
                      required("alpha", &Color::alpha)};
}

constexpr auto jsonFields(const GIFPrototypeArrowAnnotation *)
{
    using Arrow = GIFPrototypeArrowAnnotation;
    return std::tuple{required("start", &Arrow::start), required("end", &Arrow::end), required("color", &Arrow::color),
                      required("lineWidth", &Arrow::lineWidth)};
}

constexpr auto jsonFields(const GIFPrototypeRectangleAnnotation *)
{
    using Rectangle = GIFPrototypeRectangleAnnotation;
    return std::tuple{required("rect", &Rectangle::rect), required("color", &Rectangle::color),
                      required("lineWidth", &Rectangle::lineWidth), required("filled", &Rectangle::filled)};
}

constexpr auto jsonFields(const GIFPrototypeEllipseAnnotation *)
{
    using Ellipse = GIFPrototypeEllipseAnnotation;
    return std::tuple{required("rect", &Ellipse::rect), required("color", &Ellipse::color),
                      required("lineWidth", &Ellipse::lineWidth), required("filled", &Ellipse::filled)};
}

constexpr auto jsonFields(const GIFPrototypeLineAnnotation *)
{
    using Line = GIFPrototypeLineAnnotation;
    return std::tuple{required("start", &Line::start), required("end", &Line::end), required("color", &Line::color),
                      required("lineWidth", &Line::lineWidth)};
}

constexpr auto jsonFields(const GIFPrototypeStrokeAnnotation *)
{
    using Stroke = GIFPrototypeStrokeAnnotation;
    return std::tuple{required("points", &Stroke::points), required("color", &Stroke::color),
                      required("lineWidth", &Stroke::lineWidth), required("isHighlighter", &Stroke::isHighlighter)};
}

constexpr auto jsonFields(const GIFPrototypeRedactionAnnotation *)
{
    using Redaction = GIFPrototypeRedactionAnnotation;
    return std::tuple{required("rect", &Redaction::rect), required("mode", &Redaction::mode)};
}

constexpr auto jsonFields(const GIFPrototypeTextAnnotation *)
{
    using Text = GIFPrototypeTextAnnotation;
    return std::tuple{required("origin", &Text::origin), required("text", &Text::text), required("color", &Text::color),
                      required("fontSize", &Text::fontSize)};
}

constexpr auto jsonFields(const GIFPrototypeNumberAnnotation *)
{
    using Number = GIFPrototypeNumberAnnotation;
    return std::tuple{required("center", &Number::center), required("value", &Number::value),
                      required("color", &Number::color), required("diameter", &Number::diameter)};
}

// {"arrow": {…}}
bool readJson(JsonReader &reader, const QJsonValue &json, GIFPrototypeAnnotationPayload &payload);
QJsonValue writeJson(JsonWriter &writer, const GIFPrototypeAnnotationPayload &payload);
bool readJson(JsonReader &reader, const QJsonValue &json, QUuid &id);
QJsonValue writeJson(JsonWriter &writer, const QUuid &id);

constexpr auto jsonFields(const GIFPrototypeAnnotation *)
{
    return std::tuple{required("id", &GIFPrototypeAnnotation::id),
                      required("payload", &GIFPrototypeAnnotation::payload)};
}

constexpr auto jsonFields(const GIFAnnotationEvent *)
{
    using Event = GIFAnnotationEvent;
    return std::tuple{required("kind", &Event::kind), required("time", &Event::time),
                      required("annotation", &Event::annotation)};
}

constexpr auto jsonFields(const GIFAnnotationTimeline *)
{
    return std::tuple{required("events", &GIFAnnotationTimeline::events)};
}

constexpr auto jsonFields(const GIFAnnotationExportPlan *)
{
    using Plan = GIFAnnotationExportPlan;
    return std::tuple{required("timeline", &Plan::timeline), required("canvasSize", &Plan::canvasSize)};
}

constexpr auto jsonFields(const GIFRecordingDraft *)
{
    using Draft = GIFRecordingDraft;
    return std::tuple{required("fps", &Draft::fps),
                      required("recordingDuration", &Draft::recordingDuration),
                      required("autoCopy", &Draft::autoCopy),
                      optional("annotationExportPlan", &Draft::annotationExportPlan),
                      required("source", &Draft::source),
                      optional("displayID", &Draft::displayID),
                      optional("captureFrame", &Draft::captureFrame)};
}

}
