#pragma once

#include "Background/BackgroundChoices.h"
#include "Geometry/Rect.h"

#include <QString>

#include <optional>
#include <variant>

namespace duzedi {

/// What fills the background.
struct BackgroundSource {
    struct Transparent {
        bool operator==(const Transparent &) const = default;
    };
    struct Preset {
        QString id;
        bool operator==(const Preset &) const = default;
    };
    struct DesktopWallpaper {
        bool operator==(const DesktopWallpaper &) const = default;
    };
    struct CustomImage {
        QString path;
        bool operator==(const CustomImage &) const = default;
    };

    std::variant<Transparent, Preset, DesktopWallpaper, CustomImage, StoredColor> value = Transparent{};

    template <typename Kind>
    [[nodiscard]] const Kind *as() const
    {
        return std::get_if<Kind>(&value);
    }
    bool operator==(const BackgroundSource &) const = default;
};

/// How a screenshot sits on a background.
struct BackgroundComposition {
    static constexpr double standardShadowStrength = 72;

    BackgroundSource source{BackgroundSource::Preset{QStringLiteral("ocean-glass")}};
    CanvasAspectPreset aspectPreset{CanvasAspectPreset::Shape::portrait};
    double padding = 72;
    CanvasAlignment alignment = CanvasAlignment::center;
    Size contentOffset;
    double shadowStrength = standardShadowStrength;
    double cornerRadius = 24;
    BackgroundImageAdjustment imageAdjustment;
    BackgroundFrameStyle frameStyle = BackgroundFrameStyle::none;
    std::optional<BackgroundTemplatePreset> appliedTemplateID;
    WindowShadowMode windowShadowMode = WindowShadowMode::trim;

    [[nodiscard]] bool showsShadow() const { return shadowStrength > 0.001; }
    /// Switching on keeps a shadow that is already stronger than the standard one.
    void setShowsShadow(bool shows);

    bool operator==(const BackgroundComposition &) const = default;
};

/// A composition that the user saved under a name.
struct SavedBackgroundPreset {
    QString id;
    QString name;
    BackgroundComposition composition;

    bool operator==(const SavedBackgroundPreset &) const = default;
};

}
