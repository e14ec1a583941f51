#include "Settings.h"

#include "Glass/GlassSegmentButton.h"
#include "Glass/GlassSwitch.h"
#include "Preferences/AppPreferencesJson.h"
#include "Settings/Controls/SettingsPicker.h"
#include "Settings/Controls/SettingsSegments.h"
#include "Settings/Controls/SettingsSlider.h"
#include "Settings/SettingsCard.h"
#include "Storage/JsonWriter.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QApplication>
#include <QJsonDocument>
#include <QJsonObject>
#include <QScrollArea>
#include <QScrollBar>

#include <gmock/gmock.h>

#include <set>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

void collectDifferences(const QJsonObject &a, const QJsonObject &b, const QString &path, QStringList &found)
{
    const QStringList keys = a.keys() + b.keys();
    for (const QString &key : std::set<QString>(keys.begin(), keys.end())) {
        if (a[key] == b[key])
            continue;
        if (a[key].isObject() && b[key].isObject())
            collectDifferences(a[key].toObject(), b[key].toObject(), path + key + ".", found);
        else
            found += path + key;
    }
}

QStringList differences(const AppPreferences &a, const AppPreferences &b)
{
    const auto object = [](const AppPreferences &preferences) {
        return QJsonDocument::fromJson(encodeJson(preferences).value()).object();
    };
    QStringList found;
    collectDifferences(object(a), object(b), {}, found);
    return found;
}

/// Uses a control as a person would; false for what isn't one.
bool use(QWidget *widget)
{
    if (auto *toggle = qobject_cast<GlassSwitch *>(widget)) {
        toggle->click();
    } else if (auto *segments = qobject_cast<SettingsSegments *>(widget)) {
        const auto buttons = segments->findChildren<GlassSegmentButton *>();
        (buttons.last()->isChecked() ? buttons.first() : buttons.last())->click();
    } else if (auto *slider = qobject_cast<SettingsSlider *>(widget)) {
        slider->triggerAction(QAbstractSlider::SliderSingleStepAdd);
    } else if (auto *picker = qobject_cast<SettingsPicker *>(widget)) {
        const int other = picker->currentIndex() == 0 ? 1 : 0;
        picker->setCurrentIndex(other);
        Q_EMIT picker->activated(other);
    } else {
        return false;
    }
    return true;
}

TEST(SettingsWindow, EveryControlChangesOnePreferenceOfItsOwn)
{
    Settings settings;
    for (const auto card : allCases<SettingsCardKind>())
        settings.window.open(card);

    std::set<QString> changed;
    int controls = 0;
    for (QWidget *control : settings.window.findChildren<QWidget *>()) {
        const AppPreferences before = settings.preferences;
        if (!use(control))
            continue;
        ++controls;
        const QStringList fields = differences(before, settings.preferences);
        if (fields.isEmpty()) // the icons of a desktop that can't hide them
            EXPECT_EQ(control->property("text"), "Hide desktop icons now");
        else
            EXPECT_EQ(fields.size(), 1) << fields.join(' ').toStdString();
        for (const QString &field : fields)
            EXPECT_TRUE(changed.insert(field).second) << field.toStdString() << " has two controls";
    }
    EXPECT_GT(controls, 40);
}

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
