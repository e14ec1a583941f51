#pragma once

#include <QList>
#include <QPointer>
#include <QWidget>

namespace duzedi {

/// Takes windows off the screen for as long as it lives. The last resort for a picture without
/// them: it can be seen, and takes a moment.
class HiddenWindows {
public:
    explicit HiddenWindows(const QList<QWidget *> &windows);
    ~HiddenWindows();
    HiddenWindows(const HiddenWindows &) = delete;
    HiddenWindows &operator=(const HiddenWindows &) = delete;

private:
    QList<QPointer<QWidget>> m_windows;
};

}
