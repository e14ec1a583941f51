#pragma once

class QMimeData;

namespace duzedi {

/// Gives the data of a drag also to programs that ask for it without telling the time of the drop, as all with GTK 4
/// do. Qt 6.4 leaves those with nothing. To be called before the drag starts.
void offerToEveryProgram(QMimeData &dragged);

}
