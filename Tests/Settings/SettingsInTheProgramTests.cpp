#include "Controller/AppController.h"
#include "Glass/GlassSegmentButton.h"
#include "Glass/GlassSwitch.h"
#include "Preferences/AppPreferencesJson.h"
#include "Settings/Controls/SettingsPicker.h"
#include "Settings/Controls/SettingsSegments.h"
#include "Settings/Controls/SettingsSlider.h"
#include "Settings/SettingsWindow.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Storage/JsonWriter.h"
#include "Storage/UserDefaults.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QApplication>
#include <QJsonDocument>
#include <QJsonObject>
#include <QPointer>
#include <QScrollArea>

#include <gtest/gtest.h>

#include <algorithm>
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

DesktopInput &input()
{
    return VirtualDesktop::shared().input();
}

void click(QWidget *widget, QPoint place)
{
    input().click(widget->mapToGlobal(place));
}

/// False while the cards still take their places.
bool scrollTo(QScrollArea &scroller, QWidget &control)
{
    scroller.ensureWidgetVisible(&control);
    return scroller.viewport()->rect().contains(control.mapTo(scroller.viewport(), control.rect().center()));
}

/// Has a person choose something else; false for what isn't a control.
bool use(QWidget *widget)
{
    const QPoint center = widget->rect().center();
    if (qobject_cast<GlassSwitch *>(widget)) {
        click(widget, center);
    } else if (const auto *segments = qobject_cast<SettingsSegments *>(widget)) {
        const auto buttons = segments->findChildren<GlassSegmentButton *>();
        QWidget *other = buttons.last()->isChecked() ? buttons.first() : buttons.last();
        click(other, other->rect().center());
    } else if (qobject_cast<SettingsSlider *>(widget)) {
        click(widget, {widget->width() - 4, center.y()});
    } else if (qobject_cast<SettingsPicker *>(widget)) {
        click(widget, center);
        EXPECT_TRUE(waitUntil([] { return QApplication::activePopupWidget() != nullptr; }));
        input().key("Down");
        input().key("Return");
        EXPECT_TRUE(waitUntil([] { return !QApplication::activePopupWidget(); }));
    } else {
        return false;
    }
    return true;
}

SettingsWindow *openSettings(AppController &controller)
{
    controller.openSettings();
    for (QWidget *window : QApplication::topLevelWidgets()) {
        auto *settings = qobject_cast<SettingsWindow *>(window);
        if (settings && waitUntil([&] { return settings->isActiveWindow(); }))
            return settings;
    }
    return nullptr;
}

TEST(Settings, EveryControlChangesOnePreferenceOfItsOwnAndKeepsItOverARestart)
{
    UserDefaults::standard().set("ruzidizo.didShowWelcomeWindow", true); // it would come in between
    AppPreferences chosen;
    {
        AppController controller;
        SettingsWindow *window = openSettings(controller);
        ASSERT_TRUE(window);
        auto *scroller = window->findChild<QScrollArea *>();
        std::set<QString> changed;
        for (const auto card : {SettingsCardKind::language, SettingsCardKind::gif, SettingsCardKind::pinnedMouse,
                                SettingsCardKind::logs}) { // one of each category
            window->open(card);
            QCoreApplication::processEvents();
            auto widgets = scroller->widget()->findChildren<QWidget *>();
            // Some switches take other controls out of use.
            std::stable_partition(widgets.begin(), widgets.end(),
                                  [](QWidget *widget) { return !qobject_cast<GlassSwitch *>(widget); });
            for (const QPointer<QWidget> &control : QList<QPointer<QWidget>>(widgets.begin(), widgets.end())) {
                if (!control || !control->isVisible()) // a menu that was open before
                    continue;
                ASSERT_TRUE(waitUntil([&] { return scrollTo(*scroller, *control); }));
                const AppPreferences before = controller.preferences();
                const bool hidesIcons = control->property("text") == text(L10nKey::settingsHideDesktopIconsManually);
                if (hidesIcons || !use(control)) // this desktop has none
                    continue;
                ASSERT_TRUE(waitUntil([&] { return controller.preferences() != before; }))
                    << control->metaObject()->className();
                const QStringList fields = differences(before, controller.preferences());
                EXPECT_EQ(fields.size(), 1) << fields.join(' ').toStdString();
                for (const QString &field : fields)
                    EXPECT_TRUE(changed.insert(field).second) << field.toStdString() << " has two controls";
            }
        }
        EXPECT_GT(changed.size(), 40U);
        chosen = controller.preferences();
        controller.tearDown();
    }
    AppController restarted;
    EXPECT_TRUE(restarted.preferences() == chosen)
        << differences(chosen, restarted.preferences()).join(' ').toStdString();
    restarted.updatePreferences([](AppPreferences &preferences) { preferences = {}; });
}

TEST(Settings, MakeWayForASelectionAndComeBackWhenNothingGoesOnAnyMore)
{
    AppController controller;
    const SettingsWindow *window = openSettings(controller);
    ASSERT_TRUE(window);
    const QPoint place = window->pos();
    Activity activity = controller.activities().begin(AppViewState::selectingScreenshotRegion);
    EXPECT_FALSE(window->isVisible());
    activity = controller.activities().begin(AppViewState::editingScreenshot);
    EXPECT_FALSE(window->isVisible());
    activity.reset();
    EXPECT_TRUE(window->isVisible());
    EXPECT_TRUE(waitUntil([&] { return window->pos() == place; }));
}

}
