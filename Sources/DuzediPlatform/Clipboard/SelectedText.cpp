#include "Clipboard/SelectedText.h"

#include "Clipboard/SelectionReader.h"
#include "Windows/ProgramWindows.h"
#include "Windows/TopLevelWindows.h"

#include <chrono>

namespace duzedi {

QString selectedTextOfActiveWindow()
{
    using namespace std::chrono_literals;
    const XWindow window = activeWindow();
    SelectionReader reader(QDeadlineTimer(2s), "PRIMARY");
    if (isOwnWindow(window) || !reader.isOwnedByProgramOf(window))
        return {};
    return QString::fromUtf8(reader.read("UTF8_STRING").value_or(QByteArray()));
}

}
