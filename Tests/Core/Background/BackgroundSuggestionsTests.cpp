#include "Background/BackgroundSuggestions.h"
#include "Background/BackgroundTemplate.h"
#include "Background/WindowPresentation.h"
#include "Preferences/AppPreferences.h"

#include <gtest/gtest.h>

using namespace duzedi;

namespace {

using Shape = CanvasAspectPreset::Shape;
using Source = BackgroundSource;

BackgroundComposition on(const BackgroundSource &source)
{
    BackgroundComposition composition;
    composition.source = source;
    return composition;
}

}

TEST(BackgroundSuggestions, SuitTheScreenshotAndItsBackground)
{
    struct Case {
        BackgroundSubject subject;
        BackgroundSource source;
        Shape shape;
        double padding;
        double shadow;
        double corner;
    };
    const BackgroundSource preset{Source::Preset{"ocean-glass"}};
    const Case cases[] = {
        {{{1440, 900}, CaptureContext::window}, preset, Shape::landscape, 108, 88, 28},
        {{{1200, 800}, CaptureContext::region}, preset, Shape::landscape, 68, 66, 22},
        {{{390, 844}, CaptureContext::region}, {Source::CustomImage{"a.png"}}, Shape::story, 44, 96, 38},
        {{{3000, 2000}, CaptureContext::window}, {Source::Transparent{}}, Shape::landscape, 192, 18, 0},
        {{{200, 100}, CaptureContext::region}, {StoredColor::white}, Shape::landscape, 24, 44, 12},
        {{{0, 0}, CaptureContext::region}, preset, Shape::square, 24, 66, 20},
    };
    for (const Case &each : cases) {
        const BackgroundComposition suited = balancedComposition(on(each.source), each.subject);
        EXPECT_EQ(suited.aspectPreset.shape, each.shape);
        EXPECT_EQ(suited.padding, each.padding);
        EXPECT_EQ(suited.shadowStrength, each.shadow);
        EXPECT_EQ(suited.cornerRadius, each.corner);
    }
    EXPECT_EQ(recommendedAspectPreset({128, 100}).shape, Shape::landscape);
    EXPECT_EQ(recommendedAspectPreset({90, 100}).shape, Shape::portrait);
    EXPECT_EQ(recommendedAspectPreset({62, 100}).shape, Shape::story);
}

TEST(BackgroundSuggestions, ABackgroundBeginsWithTheUsersDefault)
{
    const BackgroundSubject subject{{1200, 800}};
    AppPreferences preferences;
    EXPECT_EQ(initialBackground(preferences, subject).composition, balancedComposition({}, subject));

    preferences.lastBackgroundComposition = on({StoredColor::slate});
    preferences.savedBackgroundPresets = {{"a", "A", on({StoredColor::white})}};
    preferences.defaultBackgroundPresetID = "gone";
    EXPECT_EQ(initialBackground(preferences, subject), (InitialBackground{on({StoredColor::slate}), {}}));
    preferences.defaultBackgroundPresetID = "a";
    EXPECT_EQ(initialBackground(preferences, subject), (InitialBackground{on({StoredColor::white}), "a"}));
}

TEST(BackgroundSuggestions, TemplatesKeepTheBackgroundAndQuietenItsPicture)
{
    const BackgroundComposition cover =
        applied(BackgroundTemplatePreset::xiaohongshuCover, on({Source::DesktopWallpaper{}}));
    EXPECT_EQ(cover.source, BackgroundSource{Source::DesktopWallpaper{}});
    EXPECT_EQ(cover.aspectPreset, CanvasAspectPreset::custom(1080, 1440));
    EXPECT_EQ(cover.imageAdjustment, (BackgroundImageAdjustment{0.86, 10, 1.04}));
    EXPECT_EQ(cover.contentOffset, (Size{0, -96}));

    const BackgroundComposition post = applied(BackgroundTemplatePreset::xPost, cover);
    EXPECT_EQ(post.appliedTemplateID, BackgroundTemplatePreset::xPost);
    EXPECT_EQ(post.windowShadowMode, WindowShadowMode::keep) << "it has a frame";
    EXPECT_EQ(post.contentOffset, Size());
    EXPECT_EQ(post.imageAdjustment, cover.imageAdjustment);
}

TEST(BackgroundSuggestions, WindowModesAreRecognisedInWhatTheyMake)
{
    for (const Size size : {Size{600, 400}, Size{1400, 1000}, Size{3000, 2000}}) {
        for (const BackgroundSource &source :
             {BackgroundSource{Source::Preset{"ocean-glass"}}, BackgroundSource{Source::DesktopWallpaper{}}}) {
            for (const auto mode : allCases<BackgroundWindowQuickMode>()) {
                const BackgroundComposition made = applied(mode, on(source), size);
                EXPECT_EQ(inferredWindowQuickMode(made), mode) << rawName(mode) << size.width;
            }
        }
    }
    for (const auto mode : allCases<WindowPresentationMode>())
        EXPECT_EQ(windowPresentationMode(applied(mode, {})), mode);
    EXPECT_EQ(inferredWindowQuickMode({}), std::nullopt);
}
