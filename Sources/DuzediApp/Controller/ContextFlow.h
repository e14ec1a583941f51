#pragma once

#include "Controller/Activities.h"
#include "Controller/ProgramActions.h"

#include <QObject>

namespace duzedi {

class FlowHost;
class VisualMemoryLibrary;
struct ContextScreenshot;

/// Captures the front window together with its text and where it came from, and puts all of it into the library.
class ContextFlow : public QObject {
public:
    ContextFlow(FlowHost &host, VisualMemoryLibrary &library);

    [[nodiscard]] ProgramActions actions();

private:
    void captureWindow();
    void finish(const ContextScreenshot &screenshot, const Activity &activity);

    FlowHost &m_host;
    VisualMemoryLibrary &m_library;
};

}
