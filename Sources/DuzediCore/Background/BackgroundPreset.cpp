#include "Background/BackgroundPreset.h"

#include <QStringList>

#include <algorithm>
#include <array>
#include <cmath>

namespace duzedi {

namespace {

const QString generatedPrefix = QStringLiteral("generated-gradient");

/// A fixed sequence of numbers for a seed, the same on every machine.
class Sequence {
public:
    explicit Sequence(std::uint64_t seed)
        : m_state(seed == 0 ? 3236661110929538048ULL : next(seed))
    {
    }

    double draw(double from, double to)
    {
        const double part = static_cast<double>(m_state >> 11) * 0x1p-53;
        m_state = next(m_state);
        return from + (to - from) * part;
    }

private:
    static std::uint64_t next(std::uint64_t state) { return state * 6364136223846793005ULL + 1442695040888963407ULL; }

    std::uint64_t m_state;
};

/// In the three decimals that the id of a generated gradient keeps.
StoredColor colorFromHSB(double hue, double saturation, double brightness)
{
    const auto component = [&](double shift) {
        const double sector = std::fmod(shift + hue * 6, 6);
        const double value = brightness * (1 - saturation * std::clamp(std::min(sector, 4 - sector), 0.0, 1.0));
        return std::round(value * 1000) / 1000;
    };
    return {component(5), component(3), component(1), 1};
}

QString encoded(const StoredColor &color)
{
    QStringList components;
    for (const double component : {color.red, color.green, color.blue, color.alpha})
        components << QString::number(std::clamp(component, 0.0, 1.0), 'f', 3);
    return components.join(QLatin1Char(','));
}

std::optional<StoredColor> decoded(const QString &text)
{
    std::vector<double> components;
    for (const QString &component : text.split(QLatin1Char(','), Qt::SkipEmptyParts)) {
        bool isNumber = false;
        const double value = component.toDouble(&isNumber);
        if (isNumber && !std::isnan(value))
            components.push_back(std::clamp(value, 0.0, 1.0));
    }
    if (components.size() != 4)
        return std::nullopt;
    return StoredColor{components[0], components[1], components[2], components[3]};
}

std::optional<BackgroundPreset> generatedPreset(const QString &id)
{
    const QStringList pieces = id.split(QLatin1Char(':'));
    if (pieces.size() != 3 || pieces[0] != generatedPrefix)
        return std::nullopt;
    const auto start = decoded(pieces[1]);
    const auto end = decoded(pieces[2]);
    if (!start || !end)
        return std::nullopt;
    return BackgroundPreset{id, QStringLiteral("Random Gradient"), {*start, *end}};
}

BackgroundPreset blend(const char *id, const char *name, StoredColor start, StoredColor end)
{
    return {QString::fromLatin1(id), QString::fromLatin1(name), {start, end}};
}

BackgroundPreset plain(const char *id, const char *name, StoredColor color)
{
    return blend(id, name, color, color);
}

}

BackgroundGradient BackgroundGradient::generate(std::uint64_t seed)
{
    struct Range {
        double from;
        double to;
    };
    // How far apart the two hues are: neighbours, opposites, a third of the way, or neighbours the other way round.
    constexpr std::array<Range, 4> families{{{0.08, 0.16}, {0.42, 0.52}, {0.24, 0.34}, {-0.18, -0.08}}};

    Sequence numbers(seed);
    const double hue = numbers.draw(0, 1);
    const Range family = families[static_cast<std::size_t>(numbers.draw(0, 4))];
    const double otherHue = std::fmod(hue + numbers.draw(family.from, family.to) + 1, 1);
    const double saturation = numbers.draw(0.54, 0.78);
    const double brightness = numbers.draw(0.72, 0.94);
    const double otherSaturation = numbers.draw(0.5, 0.82);
    const double otherBrightness = numbers.draw(0.62, 0.9);
    return {colorFromHSB(hue, saturation, brightness), colorFromHSB(otherHue, otherSaturation, otherBrightness)};
}

const std::vector<BackgroundPreset> &BackgroundPreset::all()
{
    static const std::vector presets{
        plain("clean-canvas", "Clean", {0.965, 0.976, 0.988}),
        blend("social-warmth", "Social", {1.0, 0.879, 0.816}, {0.949, 0.608, 0.776}),
        blend("product-ocean", "Product", {0.407, 0.872, 0.98}, {0.231, 0.407, 0.968}),
        blend("dark-moon", "Dark", {0.105, 0.112, 0.133}, {0.223, 0.235, 0.268}),
        blend("ocean-glass", "Ocean Glass", {0.035, 0.137, 0.392}, {0.122, 0.294, 0.682}),
        blend("mist-lilac", "Mist Lilac", {0.976, 0.946, 0.892}, {0.827, 0.788, 0.976}),
        blend("violet-coral", "Violet Coral", {0.494, 0.408, 0.959}, {0.967, 0.349, 0.62}),
        blend("emerald-lagoon", "Emerald Lagoon", {0.114, 0.568, 0.616}, {0.441, 0.842, 0.522}),
        blend("peach-glow", "Peach Glow", {0.995, 0.858, 0.737}, {0.981, 0.454, 0.444}),
        blend("sunset-bloom", "Sunset Bloom", {0.996, 0.541, 0.408}, {0.949, 0.271, 0.529}),
        blend("indigo-mist", "Indigo Mist", {0.188, 0.239, 0.643}, {0.525, 0.349, 0.945}),
        blend("mint-fade", "Mint Fade", {0.286, 0.831, 0.741}, {0.173, 0.408, 0.584}),
        blend("peach-haze", "Peach Haze", {1.0, 0.773, 0.592}, {0.992, 0.561, 0.612}),
        blend("midnight-ink", "Midnight Ink", {0.067, 0.098, 0.173}, {0.137, 0.208, 0.38}),
        blend("skyline", "Skyline", {0.318, 0.678, 0.957}, {0.125, 0.333, 0.894}),
        plain("olive-paper", "Olive Paper", {0.78, 0.82, 0.635}),
        plain("graphite", "Graphite", {0.165, 0.176, 0.204}),
        plain("cream-note", "Cream Note", {0.976, 0.941, 0.863}),
        blend("berry-night", "Berry Night", {0.42, 0.161, 0.412}, {0.125, 0.114, 0.298})};
    return presets;
}

std::optional<BackgroundPreset> BackgroundPreset::preset(const QString &id)
{
    if (auto generated = generatedPreset(id))
        return generated;
    const auto found = std::find_if(all().begin(), all().end(), [&](const auto &preset) { return preset.id == id; });
    return found == all().end() ? std::nullopt : std::optional(*found);
}

QString BackgroundPreset::generatedGradientID(const BackgroundGradient &gradient)
{
    return QStringList{generatedPrefix, encoded(gradient.start), encoded(gradient.end)}.join(QLatin1Char(':'));
}

}
