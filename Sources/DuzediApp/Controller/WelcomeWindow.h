#pragma once

#include <QDialog>

namespace duzedi {

struct AppPreferences;

/// Says on the first start where the program is and how to use it.
class WelcomeWindow : public QDialog {
    Q_OBJECT

public:
    /// Some desktops show no icons of programs: there only the shortcuts lead to this one.
    WelcomeWindow(const AppPreferences &preferences, bool hasIcon);

Q_SIGNALS:
    void settingsChosen();
    void quitChosen();
};

}
