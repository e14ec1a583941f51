#include "Recording/GIFAnnotationTimeline.h"
#include "Recording/GIFFrameTiming.h"
#include "Recording/GIFRecordingJson.h"

#include <gtest/gtest.h>

using namespace duzedi;

TEST(GIFPerformancePolicy, LowersTheRateOfLongExports)
{
    struct Row {
        int fps;
        double duration;
        int expected;
    };
    for (const Row &row : {Row{30, 9.6, 30},
                           {30, 10, 28},
                           {20, 16, 20},
                           {20, 17, 18},
                           {30, 60, 5},
                           {30, 300, 1},
                           {15, 0, 15},
                           {0, 5, 1}})
        EXPECT_EQ(GIFPerformancePolicy::effectiveExportFPS(row.fps, row.duration), row.expected)
            << row.fps << " for " << row.duration;
}

TEST(GIFPerformancePolicy, KeepsTheShapeOfLargePictures)
{
    using GIFPerformancePolicy::constrainedPixelSize;
    using Size = GIFPerformancePolicy::PixelSize;
    EXPECT_EQ(constrainedPixelSize(3000, 1000, 960), (Size{960, 320}));
    EXPECT_EQ(constrainedPixelSize(959, 100, 960), (Size{959, 100}));
    EXPECT_EQ(constrainedPixelSize(0, 9000, 960), (Size{1, 960}));
}

TEST(GIFFrameTiming, ShowsEachMomentAsItWas)
{
    const GIFFrameTiming timing = GIFFrameTiming::forExport({0.3, 0.5, 1.0}, 10, 1.0);
    EXPECT_EQ(timing.delay, 10);
    ASSERT_EQ(timing.slots.size(), 10U);
    EXPECT_EQ(timing.slots[0], (GIFExportSlot{0, 0.0})); // before the first frame came
    EXPECT_EQ(timing.slots[4], (GIFExportSlot{0, 0.4}));
    EXPECT_EQ(timing.slots[9], (GIFExportSlot{1, 0.9}));
    EXPECT_TRUE(GIFFrameTiming::forExport({}, 10, 1.0).slots.empty());
}

TEST(GIFFrameTiming, KeepsTheChosenSpansInTheirOrder)
{
    const std::vector<double> timestamps{0, 60};
    const auto times = [&](const std::vector<GIFTrimSegment> &segments) {
        const GIFFrameTiming timing = GIFFrameTiming::forExport(timestamps, 10, 120, segments);
        return std::tuple(timing.delay, timing.slots.size(), timing.slots.front().time, timing.slots.back().time);
    };
    // Five seconds of two minutes keep the full rate.
    EXPECT_EQ(times({{.start = 14, .end = 10}, {.start = 4, .end = 5}}), std::tuple(10, 52U, 4.0, 14.0));
    // Between two slots: what was to be seen there.
    EXPECT_EQ(times({{.start = 70.02, .end = 70.08}}), std::tuple(10, 1U, 70.02, 70.02));
}

TEST(GIFAnnotationTimeline, ShowsWhatWasVisibleAtATime)
{
    using Kind = GIFAnnotationEvent::Kind;
    const GIFPrototypeAnnotation a{.payload = GIFPrototypeLineAnnotation()};
    const GIFPrototypeAnnotation b{.payload = GIFPrototypeTextAnnotation()};
    const GIFAnnotationTimeline timeline{{{Kind::reactivate, 0, b},
                                          {Kind::add, 1, a},
                                          {Kind::add, 2, b},
                                          {Kind::deactivate, 3, a},
                                          {Kind::reactivate, 4, a}}};
    using List = std::vector<GIFPrototypeAnnotation>;
    EXPECT_EQ(timeline.activeAnnotations(0.99), List{});
    EXPECT_EQ(timeline.activeAnnotations(1), List{a});
    EXPECT_EQ(timeline.activeAnnotations(2.5), (List{a, b}));
    EXPECT_EQ(timeline.activeAnnotations(3), List{b});
    EXPECT_EQ(timeline.activeAnnotations(9), (List{a, b}));
}

TEST(GIFRecordingDraft, SurvivesTheDisk)
{
    const std::vector<GIFPrototypeAnnotationPayload> payloads{
        GIFPrototypeArrowAnnotation{.end = {3, 4}, .color = {0.5, 1, 0, 1}},
        GIFPrototypeEllipseAnnotation{.rect = {1, 2, 30, 40}, .filled = true},
        GIFPrototypeStrokeAnnotation{.points = {{1, 1}, {2, 5}}, .isHighlighter = true},
        GIFPrototypeRedactionAnnotation{.rect = {5, 6, 7, 8}, .mode = GIFPrototypeRedactionMode::mosaic},
        GIFPrototypeTextAnnotation{.text = QStringLiteral("你好"), .fontSize = 20},
        GIFPrototypeNumberAnnotation{.value = 7},
    };
    GIFRecordingDraft draft{.recordingDuration = 3.5, .annotationExportPlan = GIFAnnotationExportPlan{{}, {800, 600}}};
    for (const auto &payload : payloads)
        draft.annotationExportPlan->timeline.events.push_back({GIFAnnotationEventKind::add, 1.5, {.payload = payload}});
    draft.source.appName = QStringLiteral("Browser");

    const auto read = decodeJson<GIFRecordingDraft>(*encodeJson(draft));
    ASSERT_TRUE(read) << read.error().message.toStdString();
    EXPECT_EQ(read->annotationExportPlan->timeline, draft.annotationExportPlan->timeline);
    EXPECT_EQ(read->annotationExportPlan->canvasSize, draft.annotationExportPlan->canvasSize);
    EXPECT_EQ(read->recordingDuration, 3.5);
    EXPECT_EQ(read->source, draft.source);
}
