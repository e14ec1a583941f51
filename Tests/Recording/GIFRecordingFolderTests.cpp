#include "Recording/GIFRecordingFolder.h"

#include "Support/FullDisk.h"

#include <QFileInfo>

#include <gtest/gtest.h>

using namespace duzedi;

TEST(GIFRecordingFolder, ErasesWhatHasNoPictureButNothingThatCannotBeRead)
{
    const QString empty = GIFRecordingFolder::create().value().framesPath(); // nobody uses them any more
    const QString unreadable = GIFRecordingFolder::create().value().framesPath();
    ASSERT_TRUE(QFile::link(unreadable, unreadable)); // a circle, for the superuser can read any file

    EXPECT_TRUE(GIFRecordingFolder::unfinished().empty());
    EXPECT_FALSE(QFileInfo::exists(QFileInfo(empty).path()));
    EXPECT_TRUE(QFileInfo(unreadable).isSymLink());
}

TEST(GIFRecordingFolder, SaysWhenItNoLongerKnowsWhatWasDrawn)
{
    const auto folder = GIFRecordingFolder::create().value();
    GIFRecordingDraft draft{.recordingDuration = 2, .annotationExportPlan = GIFAnnotationExportPlan{}};
    auto &events = draft.annotationExportPlan->timeline.events;
    for (int second = 0; second < 2; ++second) {
        events.push_back({.time = double(second), .annotation = {.payload = GIFPrototypeRedactionAnnotation{}}});
        folder.save(draft);
    }
    const GIFRecordingDraft stored = folder.load();
    EXPECT_EQ(stored.annotationExportPlan.value().timeline, draft.annotationExportPlan->timeline);
    EXPECT_FALSE(stored.hasLostAnnotations);

    QFile description(QFileInfo(folder.framesPath()).path() + "/recording.json");
    ASSERT_TRUE(description.resize(description.size() / 2));
    EXPECT_TRUE(folder.load().hasLostAnnotations);

    folder.save(draft);
    EXPECT_FALSE(folder.load().hasLostAnnotations);
    {
        const duzedi::testing::FullDisk full(0);
        folder.save(draft);
        EXPECT_TRUE(folder.load().hasLostAnnotations); // the older one may lack what was hidden last
    }
    folder.erase();
}
