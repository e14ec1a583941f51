#pragma once

class QMenu;
class QPoint;

namespace duzedi {

/// Opens a menu whose panel, not its shadow, begins at this corner, in Qt's global coordinates. Near the lower edge of
/// the screen it begins higher.
void openMenuAt(QMenu &menu, QPoint corner);

}
