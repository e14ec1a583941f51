#include "Settings.h"

#include "Glass/GlassSegmentButton.h"
#include "Glass/GlassSwitch.h"
#include "Settings/Controls/SettingsPicker.h"
#include "Settings/Controls/SettingsSegments.h"
#include "Settings/Controls/SettingsSlider.h"
#include "Settings/SettingsHeader.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QLabel>
#include <QLineEdit>
#include <QScrollArea>
#include <QScrollBar>

#include <gtest/gtest.h>

#include <algorithm>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

TEST(SettingsWindow, ShowsWhatIsStoredWithoutChangingIt)
{
    Settings settings;
    settings.preferences.gifFPS = 60;
    settings.preferences.floatingThumbnailDismissDelay = 7;
    const AppPreferences stored = settings.preferences;
    settings.window.open(SettingsCardKind::floatingThumbnail);
    settings.window.refresh();
    EXPECT_EQ(settings.saves, 0);
    EXPECT_TRUE(settings.preferences == stored);

    const auto segments = settings.window.findChildren<SettingsSegments *>();
    const auto delay = std::find_if(segments.begin(), segments.end(), [](const SettingsSegments *group) {
        return group->findChildren<GlassSegmentButton *>().last()->text() == "20s";
    });
    ASSERT_TRUE(delay != segments.end());
    for (const auto *segment : (*delay)->findChildren<GlassSegmentButton *>())
        EXPECT_FALSE(segment->isChecked()) << segment->text().toStdString();
}

TEST(SettingsWindow, SaysThatNothingIsFoundOnlyWhereThereIsNothing)
{
    Settings settings;
    settings.window.open();
    const auto labels = settings.window.findChildren<QLabel *>();
    const auto notice = std::find_if(labels.begin(), labels.end(),
                                     [](const QLabel *label) { return label->text() == "No settings found"; });
    ASSERT_NE(notice, labels.end());
    for (auto *category : settings.window.findChild<SettingsHeader *>()->findChildren<GlassSegmentButton *>()) {
        category->click();
        EXPECT_FALSE((*notice)->isVisible()) << category->text().toStdString();
    }
    settings.window.findChild<QLineEdit *>()->setText("no such thing");
    EXPECT_TRUE((*notice)->isVisible());
}

TEST(SettingsWindow, AControlGoesBackWhenItsChangeCannotBeSaved)
{
    Settings settings;
    settings.canSave = false;
    settings.window.open(SettingsCardKind::selection);
    auto *toggle = settings.window.findChild<GlassSwitch *>();
    const bool before = toggle->isChecked();
    toggle->click();
    EXPECT_EQ(toggle->isChecked(), before);
}

TEST(SettingsWindow, TheWheelScrollsTheCardsAndChangesNothing)
{
    Settings settings;
    DesktopInput &input = VirtualDesktop::shared().input();
    const auto turnOver = [&](QWidget *control) {
        const QScrollBar *bar = settings.window.findChild<QScrollArea *>()->verticalScrollBar();
        ASSERT_TRUE(waitUntil([&] { return settings.window.isActiveWindow() && bar->value() > 0; }));
        const int before = bar->value();
        input.move(control->mapToGlobal(control->rect().center()));
        input.wheel({0, 1});
        EXPECT_TRUE(waitUntil([&] { return bar->value() < before; }));
        EXPECT_EQ(settings.saves, 0);
    };
    settings.window.open(SettingsCardKind::gif);
    turnOver(settings.window.findChild<SettingsSlider *>());
    settings.window.open(SettingsCardKind::logs);
    turnOver(settings.window.findChildren<SettingsPicker *>().last());
}

}
