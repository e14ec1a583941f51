#include "Background/BackgroundJson.h"

#include <gtest/gtest.h>

#include <limits>

using namespace duzedi;

namespace {

template <typename T>
std::optional<T> read(const char *text)
{
    const auto value = decodeJson<T>(QByteArray(text));
    return value ? std::optional(*value) : std::nullopt;
}

}

TEST(Background, storedFormOfACompositionIsStable)
{
    const QByteArray text =
        R"({"alignment":"center","aspectPreset":{"portrait":{}},"contentOffset":[0,0],)"
        R"("cornerRadius":24,"frameStyle":"none","imageAdjustment":)"
        R"({"blurRadius":0,"brightness":1,"offsetX":0,"offsetY":0,"scale":1},"padding":72,)"
        R"("shadowStrength":72,"source":{"preset":{"id":"ocean-glass"}},"windowShadowMode":"trim"})";
    EXPECT_EQ(encodeJson(BackgroundComposition()), text);
    EXPECT_EQ(decodeJson<BackgroundComposition>(text), BackgroundComposition());
}

TEST(Background, choicesWithPayloadNeedExactlyOneKnownKey)
{
    using Source = BackgroundSource;
    EXPECT_EQ(read<Source>(R"({"transparent": {}, "note": 1})"), Source{});
    EXPECT_EQ(read<CanvasAspectPreset>(R"({"square": {"note": 1}})"),
              CanvasAspectPreset{CanvasAspectPreset::Shape::square});
    for (const char *text : {"{}", R"({"note": 1})", R"({"preset": {"id": "a"}, "transparent": {}})",
                             R"({"transparent": true})", R"({"transparent": null})", R"({"preset": {}})",
                             R"({"solidColor": {"_0": {"red": 1, "green": 1, "blue": 1}}})"})
        EXPECT_FALSE(read<Source>(text)) << text;
    for (const char *text : {R"({"square": true})", R"({"square": {}, "story": {}})", R"({"custom": {"width": 3}})"})
        EXPECT_FALSE(read<CanvasAspectPreset>(text)) << text;

    const std::vector<Source> sources{{Source::Transparent{}},
                                      {Source::Preset{"a"}},
                                      {Source::DesktopWallpaper{}},
                                      {Source::CustomImage{"/b c.png"}},
                                      {StoredColor{2, 0.5, 0, 1}}};
    EXPECT_EQ(encodeJson(sources),
              QByteArray(R"([{"transparent":{}},{"preset":{"id":"a"}},{"desktopWallpaper":{}},)"
                         R"({"customImage":{"path":"/b c.png"}},)"
                         R"({"solidColor":{"_0":{"alpha":1,"blue":0,"green":0.5,"red":2}}}])"));
    EXPECT_EQ(encodeJson(sources).and_then([](const auto &text) { return decodeJson<std::vector<Source>>(text); }),
              sources);

    const std::vector custom{CanvasAspectPreset::custom(1200, 628)};
    EXPECT_EQ(encodeJson(custom), QByteArray(R"([{"custom":{"height":628,"width":1200}}])"));
    EXPECT_EQ(read<std::vector<CanvasAspectPreset>>(R"([{"custom": {"width": 1200, "height": 628}}])"), custom);
}

TEST(Background, olderCompositionsHoldAShadowSwitch)
{
    const auto strength = [](const QByteArray &shadow) -> std::optional<double> {
        const auto composition = decodeJson<BackgroundComposition>(
            R"({"source": {"transparent": {}}, "aspectPreset": {"square": {}}, "padding": 1, "alignment": "top", )"
            + shadow + R"("frameStyle": null, "cornerRadius": 2})");
        return composition ? std::optional(composition->shadowStrength) : std::nullopt;
    };
    EXPECT_EQ(strength(""), 72);
    EXPECT_EQ(strength(R"("showsShadow": false, )"), 0);
    EXPECT_EQ(strength(R"("showsShadow": true, "shadowStrength": null, )"), 72);
    EXPECT_EQ(strength(R"("showsShadow": false, "shadowStrength": 30, )"), 30);
    EXPECT_EQ(strength(R"("showsShadow": "no", )"), std::nullopt);
    EXPECT_EQ(strength(R"("contentOffset": {"width": 12, "height": -8}, )"), std::nullopt);
}

TEST(Background, switchingTheShadowOnKeepsAStrongerOne)
{
    BackgroundComposition composition;
    composition.shadowStrength = 90;
    composition.setShowsShadow(true);
    EXPECT_EQ(composition.shadowStrength, 90);
    composition.setShowsShadow(false);
    EXPECT_FALSE(composition.showsShadow());
    composition.setShowsShadow(true);
    EXPECT_EQ(composition.shadowStrength, 72);
}

TEST(Background, customShapesAreNamedByTheirWholeNumbers)
{
    EXPECT_EQ(CanvasAspectPreset::custom(1200.7, 628.2).displayName(), "1200:628");
    EXPECT_EQ(CanvasAspectPreset::custom(0.6, -0.9).displayName(), "0:0");
    EXPECT_EQ(CanvasAspectPreset::custom(std::numeric_limits<double>::infinity(), 2).displayName(), "?:2");
}
