#include "Scrolling/LongshotPage.h"
#include "Scrolling/LongshotPreview.h"
#include "Scrolling/LongshotPreviewLayout.h"

#include <gtest/gtest.h>

#include <functional>
#include <random>

using namespace duzedi;

namespace {

using Kind = LongshotOverlapMatch::Kind;

constexpr int width = 320;
constexpr int frameHeight = 400;

struct Picture {
    std::vector<std::uint32_t> pixels;

    explicit Picture(int height)
        : pixels(std::size_t(width * height), 0xffffffff)
    {
    }
    [[nodiscard]] int height() const { return int(pixels.size()) / width; }
    [[nodiscard]] PixelRows rows(int from, int count) const
    {
        return {pixels.data() + std::ptrdiff_t(from) * width, width, count, width};
    }
    void fill(int top, int bottom, const std::function<std::uint32_t(int x)> &color)
    {
        for (int y = top; y < bottom; ++y) {
            for (int x = 0; x < width; ++x)
                pixels[std::size_t(y * width + x)] = color(x);
        }
    }
};

/// Lines as of text: each 12 rows high, 8 apart, with dark and light places of its own.
Picture pageOfText(int height)
{
    std::mt19937 random(7);
    Picture page(height);
    for (int line = 0; line + 20 <= height; line += 20) {
        std::vector<bool> ink(width / 5);
        for (std::size_t i = 0; i < ink.size(); ++i)
            ink[i] = random() % 2 == 0;
        page.fill(line, line + 12, [&](int x) { return ink[std::size_t(x / 5)] ? 0xff101010 : 0xffffffff; });
    }
    return page;
}

struct Bars {
    int header = 0;
    int footer = 0;
};

/// What the screen shows of the page, under bars that don't scroll.
Picture frameAt(const Picture &page, int top, Bars bars = {})
{
    Picture frame(frameHeight);
    const PixelRows shown = page.rows(top, frameHeight);
    std::copy_n(shown.first, width * frameHeight, frame.pixels.begin());
    frame.fill(0, bars.header, [](int x) { return x % 9 ? 0xff204060 : 0xffe0e0e0; });
    frame.fill(frameHeight - bars.footer, frameHeight, [](int x) { return x % 7 ? 0xffc0c0c0 : 0xff000000; });
    return frame;
}

LongshotPage::Added add(LongshotPage &result, const Picture &frame, std::optional<double> expected = {},
                        bool isStep = true)
{
    const PixelRows rows = frame.rows(0, frameHeight);
    return result.add(rows, LongshotSample(rows), {.isStep = isStep, .expectedShift = expected});
}

LongshotPage begun(const Picture &frame)
{
    LongshotPage result;
    const PixelRows rows = frame.rows(0, frameHeight);
    EXPECT_TRUE(result.begin(rows, LongshotSample(rows)));
    return result;
}

std::vector<std::uint32_t> pixelsOf(const PixelRows &rows)
{
    return {rows.first, rows.first + std::ptrdiff_t(rows.width) * rows.height};
}

}

TEST(LongshotPage, JoinsFramesWithoutMissingOrDoublingARow)
{
    const Picture page = pageOfText(4000);
    for (const Bars bars : {Bars{}, Bars{40, 30}}) {
        LongshotPage result = begun(frameAt(page, 0, bars));
        int top = 0;
        for (const int shift : {53, 212, 1, 180, 212, 77}) {
            top += shift;
            const auto added = add(result, frameAt(page, top, bars));
            EXPECT_EQ(added.overlap.kind, Kind::moved);
            EXPECT_EQ(added.overlap.shift, shift);
        }
        Picture expected = page;
        expected.pixels.resize(std::size_t(width * (top + frameHeight)));
        const Picture first = frameAt(page, 0, bars);
        const Picture last = frameAt(page, top, bars);
        EXPECT_EQ(add(result, frameAt(page, top, bars)).overlap.kind, Kind::still);
        std::copy_n(first.pixels.begin(), width * bars.header, expected.pixels.begin());
        std::copy_n(last.pixels.end() - width * bars.footer, width * bars.footer,
                    expected.pixels.end() - width * bars.footer);
        EXPECT_TRUE(pixelsOf(result.picture().rows()) == expected.pixels) << "with a header of " << bars.header;
    }
}

TEST(LongshotPage, FollowsAHandUpAndDownAndKeepsFewFrames)
{
    const Picture page = pageOfText(4000);
    LongshotPage result = begun(frameAt(page, 0));
    for (const int top : {30, 90, 150, 60, 0, 40, 200, 260, 500, 480, 700})
        add(result, frameAt(page, top), {}, false);
    EXPECT_EQ(result.picture().height(), 700 + frameHeight);
    EXPECT_TRUE(pixelsOf(result.picture().rows()) == pixelsOf(page.rows(0, 700 + frameHeight)));
    EXPECT_LE(result.frameCount(), 5);

    EXPECT_EQ(add(result, frameAt(page, 1900), {}, false).overlap.kind, Kind::unknown) << "too far away";
    EXPECT_EQ(result.picture().height(), 700 + frameHeight);
}

TEST(LongshotPage, LeavesOutWhatIsMarkedUnderThePointer)
{
    const Picture page = pageOfText(4000);
    constexpr int pointer = 150;
    LongshotPage result = begun(frameAt(page, 0));
    for (int top = 0; top <= 1200; top += 60) {
        for (const bool isAtRest : {false, true}) {
            Picture frame = frameAt(page, top);
            // While a page moves, its mark may move along.
            const int marked = isAtRest ? pointer : pointer - 60;
            frame.fill(marked - 10, marked + 15, [](int) { return 0xffffff00; });
            const PixelRows rows = frame.rows(0, frameHeight);
            (void)result.add(rows, LongshotSample(rows), {.isAtRest = isAtRest, .pointerRow = pointer});
        }
    }
    EXPECT_TRUE(pixelsOf(result.picture().rows()) == pixelsOf(page.rows(0, 1200 + frameHeight)));
}

TEST(LongshotPage, TakesOverWhatThePageHasLoadedMeanwhile)
{
    const Picture page = pageOfText(4000);
    Picture early = frameAt(page, 0);
    early.fill(360, frameHeight, [](int) { return 0xffdddddd; });
    LongshotPage result = begun(early);
    EXPECT_EQ(add(result, frameAt(page, 100)).overlap.shift, 100);
    Picture last = frameAt(page, 200);
    last.fill(340, 380, [](int) { return 0xffdddddd; });
    add(result, last);
    add(result, frameAt(page, 200));
    EXPECT_TRUE(pixelsOf(result.picture().rows()) == pixelsOf(page.rows(0, 200 + frameHeight)));
}

TEST(LongshotPage, BeginsWhereSomethingAppears)
{
    Picture page = pageOfText(4000);
    page.fill(0, 1000, [](int) { return 0xffffffff; });
    for (const Bars bars : {Bars{}, Bars{40, 30}}) {
        LongshotPage result = begun(frameAt(page, 0, bars));
        for (const int top : {50, 650, 800})
            add(result, frameAt(page, top, bars));
        EXPECT_EQ(result.picture().height(), 150 + frameHeight);
        const auto pixels = pixelsOf(result.picture().rows());
        EXPECT_TRUE(std::equal(pixels.begin() + 40 * width, pixels.end() - 30 * width, page.rows(690, 1).first));
    }
}

TEST(LongshotPage, KnowsThatThePageStandsStillBesideAnAnimation)
{
    const Picture page = pageOfText(4000);
    LongshotPage result = begun(frameAt(page, 0));
    Picture changed = frameAt(page, 0);
    for (int y = 160; y < 200; ++y)
        std::fill_n(changed.pixels.begin() + y * width, width / 3, 0xffff0000);
    const auto added = add(result, changed, 220);
    EXPECT_EQ(added.overlap.kind, Kind::still);
    EXPECT_EQ(result.picture().height(), frameHeight);
}

TEST(LongshotPage, TakesTheExpectedPlaceOnlyAmongEquals)
{
    Picture page = pageOfText(4000);
    for (int line = 400; line < 2000; line += 20) // one line again and again
        std::copy_n(page.pixels.begin() + 400 * width, width * 20, page.pixels.begin() + line * width);
    LongshotPage result = begun(frameAt(page, 800));
    EXPECT_EQ(add(result, frameAt(page, 1010)).overlap.kind, Kind::unknown) << "ten places fit";
    const auto guessed = add(result, frameAt(page, 1010), 210);
    EXPECT_EQ(guessed.overlap.shift, 210);
    EXPECT_TRUE(guessed.overlap.isGuess);

    EXPECT_TRUE(result.finish()) << "something may have been lost";
    EXPECT_EQ(result.picture().height(), frameHeight);

    LongshotPage clear = begun(frameAt(page, 2100));
    EXPECT_EQ(add(clear, frameAt(page, 2260), 200).overlap.shift, 160);
}

TEST(LongshotPage, CrossesABlankStretchByExpectationUntilSomethingConfirmsIt)
{
    Picture page = pageOfText(4000);
    page.fill(420, 1500, [](int) { return 0xffffffff; });
    LongshotPage result = begun(frameAt(page, 0));
    EXPECT_LT(result.largestStep(), 400);
    int top = 0;
    while (top < 1600) {
        top += 200;
        EXPECT_EQ(add(result, frameAt(page, top), 200).overlap.shift, 200) << top;
    }
    EXPECT_FALSE(result.finish());
    EXPECT_TRUE(pixelsOf(result.picture().rows()) == pixelsOf(page.rows(0, top + frameHeight)));
}

TEST(LongshotPreview, IsReducedOnlyWhereThePictureChanged)
{
    const Picture page = pageOfText(2000);
    LongshotPreview whole(80);
    whole.update(page.rows(0, 2000), 0);
    LongshotPreview grown(80);
    grown.update(page.rows(0, 703), 0);
    grown.update(page.rows(0, 2000), 703);
    EXPECT_EQ(whole.rows().width, 80);
    EXPECT_EQ(whole.rows().height, 500);
    EXPECT_TRUE(pixelsOf(whole.rows()) == pixelsOf(grown.rows()));
}

TEST(LongshotPreviewLayout, StaysClearOfTheSelectionAndTheBar)
{
    constexpr Rect bounds{0, 0, 1440, 900};
    constexpr Size size{246, 390};
    const auto place = [&](const Rect &selection, const Rect &bar) {
        return LongshotPreviewLayout::frame(selection, bounds, size, bar);
    };
    EXPECT_EQ(place({400, 200, 500, 400}, {460, 132, 380, 56}), (Rect{912, 205, 246, 390})) << "right";
    EXPECT_EQ(place({900, 200, 540, 400}, {}), (Rect{642, 205, 246, 390})) << "left, at the screen's edge";
    EXPECT_EQ(place({0, 0, 1440, 480}, {530, 0, 380, 56}), (Rect{597, 492, 246, 390})) << "above";
    EXPECT_EQ(place(bounds, {}), std::nullopt);
}
