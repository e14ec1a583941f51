#pragma once

#include "Background/BackgroundChoices.h"

#include <QString>

#include <cstdint>
#include <optional>
#include <vector>

namespace duzedi {

/// From the top left corner to the bottom right one.
struct BackgroundGradient {
    StoredColor start;
    StoredColor end;

    /// A pleasant pair of colours, always the same one for the same seed.
    [[nodiscard]] static BackgroundGradient generate(std::uint64_t seed);

    bool operator==(const BackgroundGradient &) const = default;
};

/// What the id of a preset stands for.
struct BackgroundPreset {
    QString id;
    QString name;
    BackgroundGradient gradient; // between two equal colours for a plain one

    [[nodiscard]] bool isPlain() const { return gradient.start == gradient.end; }

    static const std::vector<BackgroundPreset> &all();
    /// A built-in preset, or a gradient whose colours are written in its id.
    [[nodiscard]] static std::optional<BackgroundPreset> preset(const QString &id);
    [[nodiscard]] static QString generatedGradientID(const BackgroundGradient &gradient);

    bool operator==(const BackgroundPreset &) const = default;
};

}
