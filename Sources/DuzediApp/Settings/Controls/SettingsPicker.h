#pragma once

#include "Glass/GlassPopUpButton.h"

#include <functional>
#include <vector>

namespace duzedi {

/// The titles of several choices, as they are called in the language of the moment.
using ChoiceTitles = std::vector<std::function<QString()>>;

/// Offers choices in a menu.
class SettingsPicker : public GlassPopUpButton {
    Q_OBJECT

public:
    explicit SettingsPicker(const ChoiceTitles &titles);

    /// -1 shows none.
    void showChoice(int index) { setCurrentIndex(index); }

Q_SIGNALS:
    void chosen(int index);
};

}
