#pragma once

#include <QElapsedTimer>
#include <QImage>
#include <QObject>
#include <QRect>
#include <QTimer>

namespace duzedi {

/// Tells when something that closes has left the screen as people and pictures see it. Compositing managers repaint a
/// moment after a window is gone, and some let it fade away.
class VanishingWatch : public QObject {
    Q_OBJECT

public:
    /// To be made just before it closes, or as soon as it has. `pixels` of the root window show it, or a part of it.
    VanishingWatch(const QRect &pixels, QObject *parent);

Q_SIGNALS:
    /// Once; then the watch deletes itself.
    void gone();

private:
    void look();
    void finish();

    QRect m_pixels;
    QImage m_last;
    bool m_hasChanged = false;
    int m_stillLooks = 0; // in a row
    QElapsedTimer m_time;
    QTimer m_timer;
};

}
