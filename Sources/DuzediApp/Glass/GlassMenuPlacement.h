#pragma once

class QMenu;
class QPoint;

namespace duzedi {

/// Opens a menu whose panel, not its shadow, begins at this corner, in Qt's global coordinates. Where it would
/// reach beyond the screen it begins further inside.
void openMenuAt(QMenu &menu, QPoint corner);

}
