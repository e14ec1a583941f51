#pragma once

#include "X11/XEventWatch.h"

#include <QObject>

namespace duzedi {

/// Tells whether the user types in a window of another program.
class KeyboardWatch : public QObject {
    Q_OBJECT

public:
    explicit KeyboardWatch(QObject *parent = nullptr);

    /// False while no window at all has the keyboard.
    [[nodiscard]] bool isElsewhere() const { return m_isElsewhere; }

Q_SIGNALS:
    void changed();

private:
    void update();

    XEventWatch m_events;
    bool m_isElsewhere = false;
};

}
