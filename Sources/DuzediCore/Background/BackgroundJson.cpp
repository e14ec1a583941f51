#include "Background/BackgroundJson.h"

namespace duzedi {

namespace {

/// The stored names of what a source can hold, in the order of its variant.
DUZEDI_TEXT_ENUM(SourceKind, transparent, preset, desktopWallpaper, customImage, solidColor)

/// What older data holds in place of the shadow's strength.
struct OlderShadow {
    bool showsShadow = true;
};

constexpr QLatin1String idKey("id");
constexpr QLatin1String pathKey("path");
constexpr QLatin1String colorKey("_0");
constexpr QLatin1String widthKey("width");
constexpr QLatin1String heightKey("height");

}

bool readJson(JsonReader &reader, const QJsonValue &json, CanvasAspectPreset &preset)
{
    const auto found = readJsonCase<CanvasAspectPreset::Shape>(reader, json);
    if (!found)
        return false;
    preset = {found->kind};
    return preset.shape != CanvasAspectPreset::Shape::custom
        || (readJson(reader, found->payload[widthKey], preset.width)
            && readJson(reader, found->payload[heightKey], preset.height));
}

QJsonValue writeJson(JsonWriter &writer, const CanvasAspectPreset &preset)
{
    QJsonObject payload;
    if (preset.shape == CanvasAspectPreset::Shape::custom)
        payload = {{widthKey, writeJson(writer, preset.width)}, {heightKey, writeJson(writer, preset.height)}};
    return QJsonObject{{rawValue(preset.shape), payload}};
}

bool readJson(JsonReader &reader, const QJsonValue &json, BackgroundSource &source)
{
    const auto found = readJsonCase<SourceKind>(reader, json);
    if (!found)
        return false;
    switch (found->kind) {
    case SourceKind::transparent:
        source.value = BackgroundSource::Transparent{};
        return true;
    case SourceKind::preset:
        return readJson(reader, found->payload[idKey], source.value.emplace<BackgroundSource::Preset>().id);
    case SourceKind::desktopWallpaper:
        source.value = BackgroundSource::DesktopWallpaper{};
        return true;
    case SourceKind::customImage:
        return readJson(reader, found->payload[pathKey], source.value.emplace<BackgroundSource::CustomImage>().path);
    case SourceKind::solidColor:
        return readJson(reader, found->payload[colorKey], source.value.emplace<StoredColor>());
    }
    return false;
}

QJsonValue writeJson(JsonWriter &writer, const BackgroundSource &source)
{
    QJsonObject payload;
    if (const auto *preset = source.as<BackgroundSource::Preset>())
        payload = {{idKey, preset->id}};
    else if (const auto *image = source.as<BackgroundSource::CustomImage>())
        payload = {{pathKey, image->path}};
    else if (const auto *color = source.as<StoredColor>())
        payload = {{colorKey, writeJson(writer, *color)}};
    return QJsonObject{{rawValue(static_cast<SourceKind>(source.value.index())), payload}};
}

bool readJson(JsonReader &reader, const QJsonValue &json, BackgroundComposition &composition)
{
    const QJsonObject object = json.toObject();
    if (!object.value(QStringLiteral("shadowStrength")).isDouble()) {
        OlderShadow shadow;
        if (!readJsonField(reader, object, optional("showsShadow", &OlderShadow::showsShadow), shadow))
            return false;
        composition.setShowsShadow(shadow.showsShadow);
    }
    return readJsonFields(reader, json, composition);
}

}
