#pragma once

#include "Settings/Controls/SettingsPicker.h"
#include "Settings/SettingsContext.h"
#include "Shell/Texts/LocalizationStore.h"

#include <algorithm>
#include <vector>

class QLabel;
class QLayout;

namespace duzedi {

class GlassSwitch;

/// Turns a preference on and off. Without a text where the row has one; `title` then is for assistive programs.
[[nodiscard]] GlassSwitch *toggleRow(SettingsContext &context, L10nKey title, const PreferenceField<bool> &isOn);
[[nodiscard]] GlassSwitch *bareToggle(SettingsContext &context, L10nKey title, const PreferenceField<bool> &isOn);

/// Something that isn't a preference by itself.
[[nodiscard]] GlassSwitch *toggleRow(SettingsContext &context, L10nKey title, const std::function<bool()> &isOn,
                                     const std::function<void(bool)> &choose);

/// A title on the left and its control on the right.
[[nodiscard]] QLayout *settingsRow(QWidget *title, QWidget *control);
/// A small title above its control.
[[nodiscard]] QLayout *captionedRow(L10nKey caption, QWidget *control);
[[nodiscard]] QWidget *settingsDivider();

/// Greys a title and its control out while a preference is off. They keep their values.
void enableWhile(SettingsContext &context, const PreferenceField<bool> &isOn, QLabel *title, QWidget *control);

template <typename T>
struct SettingsChoice {
    T value;
    std::function<QString()> title;

    SettingsChoice(T choice, L10nKey key)
        : value(choice)
        , title([key] { return text(key); })
    {
    }
    /// For what is called the same in every language, or differently by something else than the language alone.
    SettingsChoice(T choice, std::function<QString()> findTitle)
        : value(choice)
        , title(std::move(findTitle))
    {
    }
};

/// A `SettingsPicker` or `SettingsSegments` for the values of a preference. One that is none of the choices shows none.
template <typename Control, typename T>
[[nodiscard]] Control *choiceControl(SettingsContext &context, const PreferenceField<T> &field,
                                     const std::vector<SettingsChoice<T>> &choices)
{
    ChoiceTitles titles;
    for (const auto &choice : choices)
        titles.push_back(choice.title);
    auto *control = new Control(titles);
    context.follow(control, [&context, control, field, choices] {
        const T value = context.value(field);
        const auto found = std::find_if(choices.begin(), choices.end(),
                                        [&](const SettingsChoice<T> &choice) { return choice.value == value; });
        control->showChoice(found == choices.end() ? -1 : static_cast<int>(found - choices.begin()));
    });
    QObject::connect(control, &Control::chosen, &context, [&context, field, choices](int index) {
        context.choose(field, choices[static_cast<std::size_t>(index)].value);
    });
    return control;
}

}
