#include "Glass/GlassMenuPlacement.h"

#include "Glass/GlassMenuPainter.h"

#include <QMenu>
#include <QScreen>

#include <algorithm>

namespace duzedi {

void openMenuAt(QMenu &menu, QPoint corner)
{
    menu.popup(corner);
    // Qt keeps the shadow on the screen, too, and so has moved the panel away from the corner.
    const int shadow = GlassMenuPainter::shadowWidth();
    const QRect room = menu.screen()->availableGeometry();
    const auto inside = [shadow](int wanted, int least, int end, int size) {
        return std::max(least, std::min(wanted, end - (size - 2 * shadow))) - shadow;
    };
    menu.move(inside(corner.x(), room.left(), room.right() + 1, menu.width()),
              inside(corner.y(), room.top(), room.bottom() + 1, menu.height()));
}

}
