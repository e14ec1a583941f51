#pragma once

#include "Controller/ProgramActions.h"
#include "Controller/RegionRequests.h"
#include "Scrolling/LongshotSession.h"

namespace duzedi {

class ExportResults;
class ScreenshotEditing;
class ThumbnailCards;

/// Captures a page that is longer than the screen: the user selects where it scrolls, and gets one picture.
class LongshotFlow : public QObject {
public:
    struct Services {
        RegionRequests &regions;
        ScreenshotEditing &editing;
        ExportResults &results;
        ThumbnailCards &cards;
    };
    LongshotFlow(FlowHost &host, const Services &services);
    ~LongshotFlow() override;

    [[nodiscard]] ProgramActions actions();
    /// Saves what a running capture has got so far.
    void tearDown() { stop(); }

private:
    struct Capture;

    void handleHotkey();
    void start();
    void begin(const SelectedRegion &region);
    void stop();
    void cancel();
    void save(const LongshotResult &result, const SelectedRegion &region);

    FlowHost &m_host;
    Services m_services;
    std::unique_ptr<Capture> m_capture;
};

}
