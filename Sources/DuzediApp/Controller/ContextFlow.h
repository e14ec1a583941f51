#pragma once

#include "Controller/ProgramActions.h"
#include "Controller/ScreenshotSelection.h"

#include <QObject>

namespace duzedi {

class VisualMemoryLibrary;
struct ContextScreenshot;

/// Captures the front window, or a part of the screen, together with its text and where it came from, and puts all of
/// it into the library.
class ContextFlow : public QObject {
public:
    ContextFlow(FlowHost &host, RegionRequests &regions, VisualMemoryLibrary &library);

    [[nodiscard]] ProgramActions actions();
    /// Of a part that the user selects. No menu offers it yet.
    void startRegion();

private:
    void captureWindow();
    void captureRegion(const CapturedScreenshot &shot);
    void finish(const ContextScreenshot &screenshot, const Activity &activity);

    FlowHost &m_host;
    ScreenshotSelection m_selection;
    VisualMemoryLibrary &m_library;
};

}
