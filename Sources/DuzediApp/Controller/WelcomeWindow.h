#pragma once

#include <QDialog>

namespace duzedi {

/// Says on the first start where the program is and how to use it.
class WelcomeWindow : public QDialog {
    Q_OBJECT

public:
    /// `screenshotShortcut` as people read it.
    explicit WelcomeWindow(const QString &screenshotShortcut);

Q_SIGNALS:
    void quitChosen();
};

}
