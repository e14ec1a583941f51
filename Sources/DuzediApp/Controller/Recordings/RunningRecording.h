#pragma once

#include "Controller/Activities.h"
#include "Overlays/FocusBorderWindowController.h"
#include "Overlays/GIFControlBarView.h"
#include "Shell/Texts/L10nKey.h"

#include <tl/expected.hpp>

namespace duzedi {

class FlowHost;
struct SelectedRegion;

/// A recording with the border and the bar beside its region. One that is destroyed while it runs is there again at the
/// next start.
class RunningRecording : public QObject {
    Q_OBJECT

public:
    /// Else what the user reads.
    using Begun = tl::expected<std::unique_ptr<RunningRecording>, L10nKey>;

    /// What was recorded opens in its window, maybe a moment later.
    virtual void stop() = 0;
    /// Nothing of it is kept.
    virtual void cancel() = 0;

Q_SIGNALS:
    // By the user, or since it can't go on
    void stopWanted();
    void cancelWanted();
    /// There is nothing left to wait for.
    void ended();

protected:
    explicit RunningRecording(FlowHost &host);

    /// `tools` stand in the bar.
    void showPanels(const SelectedRegion &region, bool canPause, QWidget *tools = nullptr);
    void hidePanels();
    [[nodiscard]] GIFControlBarView &bar() { return m_panels->bar; }
    void setState(AppViewState state);

    FlowHost &m_host;

private:
    struct Panels {
        std::shared_ptr<const void> hiddenIcons;
        FocusBorderWindowController border;
        GIFControlBarView bar;
    };
    std::unique_ptr<Panels> m_panels;
    Activity m_activity;
};

}
