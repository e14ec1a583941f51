#include "Updates/AutomaticUpdateCheckStore.h"
#include "Updates/UpdateInstallationStateStore.h"
#include "Updates/UpdatePromptPreferenceStore.h"

#include <QTemporaryDir>

#include <gtest/gtest.h>

using namespace duzedi;

namespace {

constexpr double hour = 3600;

struct UpdateStores : ::testing::Test {
    QTemporaryDir folder;
    UserDefaults defaults{folder.filePath("defaults.json")};
    const Date now = Date::now();
    [[nodiscard]] Date after(double hours) const { return {now.seconds + hours * hour}; }
};

}

TEST_F(UpdateStores, CheckOnceADayAndSoonerAfterAFailure)
{
    AutomaticUpdateCheckStore checks(defaults);
    EXPECT_TRUE(checks.isDue(now));
    checks.noteAttempt(now);
    EXPECT_FALSE(checks.isDue(after(23.9)));
    EXPECT_TRUE(checks.isDue(after(24)));
    checks.noteFailure(after(24));
    EXPECT_FALSE(checks.isDue(after(24.2)));
    EXPECT_TRUE(checks.isDue(after(24.3)));

    checks.noteAttempt(after(1000)); // then somebody corrects the clock
    EXPECT_FALSE(checks.isDue(now));
    EXPECT_TRUE(checks.isDue(after(24)));
}

TEST_F(UpdateStores, RememberWhatTheUserAnsweredToEachVersion)
{
    UpdatePromptPreferenceStore prompts(defaults);
    prompts.remindLater("2.0", now);
    EXPECT_FALSE(prompts.shouldPresent("2.0", now));
    EXPECT_FALSE(prompts.shouldPresent("2.0", after(23.9)));
    EXPECT_TRUE(prompts.shouldPresent("2.0", after(24)));
    EXPECT_TRUE(prompts.shouldPresent("2.1", now));
    EXPECT_TRUE(prompts.shouldPresent("2.0", after(-100))) << "the clock was set back";

    prompts.skip("2.0");
    EXPECT_FALSE(prompts.shouldPresent("2.0", after(1000)));
    EXPECT_TRUE(prompts.shouldPresent("2.1", now));
    prompts.clearSuppression("2.1");
    EXPECT_FALSE(prompts.shouldPresent("2.0", now));
    prompts.clearSuppression("2.0");
    EXPECT_TRUE(prompts.shouldPresent("2.0", now));
}

TEST_F(UpdateStores, KnowTheInstalledVersionOnce)
{
    UpdateInstallationStateStore installation(defaults);
    EXPECT_FALSE(installation.consumeInstalledVersionIfNeeded({"1.4"}));
    installation.markPendingInstall({"v1.4"});
    EXPECT_FALSE(installation.consumeInstalledVersionIfNeeded({"1.3.9"}));
    EXPECT_TRUE(installation.consumeInstalledVersionIfNeeded({"1.5"}));
    EXPECT_FALSE(installation.consumeInstalledVersionIfNeeded({"1.5"}));
}
