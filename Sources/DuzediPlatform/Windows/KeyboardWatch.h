#pragma once

#include "X11/XEventWatch.h"

#include <QObject>

namespace duzedi {

/// Tells whether the keyboard is with a window of this program.
class KeyboardWatch : public QObject {
    Q_OBJECT

public:
    explicit KeyboardWatch(QObject *parent = nullptr);

    [[nodiscard]] bool isHere() const { return m_isHere; }

Q_SIGNALS:
    void changed();

private:
    void update();

    XEventWatch m_events;
    bool m_isHere = false;
};

}
