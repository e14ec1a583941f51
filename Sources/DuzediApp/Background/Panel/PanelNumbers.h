#pragma once

#include "Background/Panel/PanelBinding.h"
#include "Shell/Texts/L10nKey.h"

class QLineEdit;
class QWidget;

namespace duzedi {

/// A number of the composition that one changes with a slider or by typing.
struct PanelNumber {
    L10nKey title;
    const char *symbol;
    int least;
    int most;
    const char *unit;
    std::function<double(const BackgroundComposition &)> value;
    std::function<void(BackgroundComposition &, double)> setValue;
    bool belongsToSource = false; // not to the arrangement
};

[[nodiscard]] QWidget *numberRow(PanelBinding &binding, const PanelNumber &number);

/// For whole numbers. It reports what was typed once it is complete, and takes nothing but numbers.
[[nodiscard]] QLineEdit *numberField(int width, std::function<void(double)> onTyped, std::function<void()> onRefused);
void showNumber(QLineEdit &field, double number);

}
