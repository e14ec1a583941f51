#pragma once

#include "Background/BackgroundComposition.h"
#include "Storage/JsonReader.h"
#include "Storage/JsonWriter.h"

namespace duzedi {

constexpr auto jsonFields(const StoredColor *)
{
    return std::tuple{required("red", &StoredColor::red), required("green", &StoredColor::green),
                      required("blue", &StoredColor::blue), required("alpha", &StoredColor::alpha)};
}

constexpr auto jsonFields(const BackgroundImageAdjustment *)
{
    using Adjustment = BackgroundImageAdjustment;
    return std::tuple{required("brightness", &Adjustment::brightness), required("blurRadius", &Adjustment::blurRadius),
                      required("scale", &Adjustment::scale), required("offsetX", &Adjustment::offsetX),
                      required("offsetY", &Adjustment::offsetY)};
}

// {"portrait": {}}, {"custom": {"width": 1200, "height": 628}}
bool readJson(JsonReader &reader, const QJsonValue &json, CanvasAspectPreset &preset);
QJsonValue writeJson(JsonWriter &writer, const CanvasAspectPreset &preset);

// {"transparent": {}}, {"preset": {"id": "ocean-glass"}}, {"solidColor": {"_0": {…}}}
bool readJson(JsonReader &reader, const QJsonValue &json, BackgroundSource &source);
QJsonValue writeJson(JsonWriter &writer, const BackgroundSource &source);

constexpr auto jsonFields(const BackgroundComposition *)
{
    using Composition = BackgroundComposition;
    return std::tuple{required("source", &Composition::source),
                      required("aspectPreset", &Composition::aspectPreset),
                      required("padding", &Composition::padding),
                      required("alignment", &Composition::alignment),
                      optional("contentOffset", &Composition::contentOffset),
                      optional("shadowStrength", &Composition::shadowStrength),
                      required("cornerRadius", &Composition::cornerRadius),
                      optional("imageAdjustment", &Composition::imageAdjustment),
                      optional("frameStyle", &Composition::frameStyle),
                      optional("appliedTemplateID", &Composition::appliedTemplateID),
                      optional("windowShadowMode", &Composition::windowShadowMode)};
}
bool readJson(JsonReader &reader, const QJsonValue &json, BackgroundComposition &composition);

constexpr auto jsonFields(const SavedBackgroundPreset *)
{
    using Preset = SavedBackgroundPreset;
    return std::tuple{required("id", &Preset::id), required("name", &Preset::name),
                      required("composition", &Preset::composition)};
}

}
