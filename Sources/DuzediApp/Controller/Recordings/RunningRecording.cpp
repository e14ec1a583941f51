#include "Controller/Recordings/RunningRecording.h"

#include "Controller/FlowHost.h"
#include "Controller/RegionRequests.h"
#include "Screen/ScreenSpace.h"

#include <QGuiApplication>
#include <QScreen>

namespace duzedi {

RunningRecording::RunningRecording(FlowHost &host)
    : m_host(host)
{
}

void RunningRecording::showPanels(const SelectedRegion &region, bool canPause, QWidget *tools)
{
    const Rect &rect = region.selection.rect;
    m_panels.reset(new Panels{region.hiddenIcons, FocusBorderWindowController(rect),
                              GIFControlBarView(rect, region.selection.screen, canPause, tools)});
    m_panels->bar.show();
    connect(&m_panels->bar, &GIFControlBarView::stopChosen, this, &RunningRecording::stopWanted);
    connect(&m_panels->bar, &GIFControlBarView::cancelChosen, this, &RunningRecording::cancelWanted);
    // Unplugged, it shows neither what is recorded nor the bar.
    connect(qGuiApp, &QGuiApplication::screenRemoved, &m_panels->bar,
            [this, recorded = qtScreen(region.selection.screen.displayID)](const QScreen *removed) {
                if (removed == recorded)
                    Q_EMIT stopWanted();
            });
}

void RunningRecording::hidePanels()
{
    if (!m_panels)
        return;
    m_panels.reset();
    m_activity.reset();
    m_host.setLastMessage({});
}

void RunningRecording::setState(AppViewState state)
{
    m_activity = m_host.activities().begin(state, [this] { Q_EMIT stopWanted(); });
}

}
