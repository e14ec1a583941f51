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
    const int lowest = room.bottom() + 1 - (menu.height() - 2 * shadow);
    menu.move(corner.x() - shadow, std::max(room.top(), std::min(corner.y(), lowest)) - shadow);
}

}
