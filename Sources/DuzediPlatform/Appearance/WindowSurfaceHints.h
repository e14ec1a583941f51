#pragma once

#include <QMargins>
#include <QRegion>

class QWindow;

namespace duzedi {

/// Tells the window manager that the outermost `margins` (in points) are the window's own shadow,
/// so that no second one is drawn around it.
void setOwnShadowMargins(const QWindow &window, const QMargins &margins);

/// Has the window come and go at once. What fades away would be in a picture taken next.
void avoidAnimations(const QWindow &window);

/// Lets clicks outside `region` (in points of the window) reach what lies below.
void setInputRegion(const QWindow &window, const QRegion &region);

}
