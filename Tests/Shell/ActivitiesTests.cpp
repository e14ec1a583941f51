#include "Controller/Activities.h"

#include <vector>

#include <gtest/gtest.h>

using namespace duzedi;

TEST(Activities, ShowTheNewestThatStillLasts)
{
    Activities activities;
    std::vector<AppViewState> shown;
    activities.setChanged([&] { shown.push_back(activities.state()); });

    Activity saving = activities.begin(AppViewState::exportingScreenshot);
    const Activity selecting = activities.begin(AppViewState::selectingScreenshotRegion);
    saving.reset();
    activities.rest(AppViewState::exportSuccess);
    EXPECT_EQ(activities.state(), AppViewState::selectingScreenshotRegion);
    EXPECT_EQ(shown.back(), AppViewState::selectingScreenshotRegion);
}

TEST(Activities, TheIconBelongsToARecordingUntilItEnds)
{
    Activities activities;
    Activity recording;
    recording = activities.begin(AppViewState::recordingGif, [&] { recording.reset(); });
    const Activity editing = activities.begin(AppViewState::editingScreenshot);
    EXPECT_EQ(activities.iconState(), AppViewState::recordingGif);
    EXPECT_EQ(activities.state(), AppViewState::editingScreenshot);

    activities.stopRecording();
    EXPECT_EQ(activities.iconState(), AppViewState::editingScreenshot);
    activities.stopRecording(); // there is none
}

TEST(Activities, MayOutliveTheirOwner)
{
    Activity last;
    {
        Activities activities;
        last = activities.begin(AppViewState::takingScreenshot);
    }
    last.reset();
}
