#include "Clipboard/Clipboard.h"
#include "Controller/ScreenshotSelection.h"
#include "Hotkeys/HotkeyRegistry.h"
#include "Selection/SelectionOverlayCoordinator.h"
#include "Shell/IdleHost.h"
#include "Storage/UserDefaults.h"
#include "Support/KeyHolder.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QApplication>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

/// Does something right after a mouse button went up, before the program goes on with what that began.
class AfterRelease : public QObject {
public:
    explicit AfterRelease(std::function<void()> act)
        : m_act(std::move(act))
    {
        qApp->installEventFilter(this);
    }
    bool eventFilter(QObject *, QEvent *event) override
    {
        if (event->type() == QEvent::MouseButtonRelease && m_act)
            QMetaObject::invokeMethod(this, std::exchange(m_act, nullptr), Qt::QueuedConnection);
        return false;
    }

private:
    std::function<void()> m_act;
};

}

TEST(ScreenshotSelection, CanBeCancelledUntilItsPictureIsTaken)
{
    IdleHost host;
    HotkeyRegistry hotkeys;
    Clipboard clipboard;
    SelectionOverlayCoordinator overlay(hotkeys, clipboard);
    DesktopVisibilityController desktop(DesktopVisibilitySystem::ofThisDesktop(UserDefaults::standard()),
                                        UserDefaults::standard());
    RegionRequests regions(host, overlay, desktop);
    ScreenshotSelection selection(host, regions);
    int captures = 0;
    int cancels = 0;
    const ScreenshotSelection::Outcome outcome{[&](const auto &) { ++captures; }, [&] { ++cancels; }};
    auto &input = VirtualDesktop::shared().input();
    KeyHolder other;
    const auto select = [&] {
        selection.begin(outcome);
        ASSERT_TRUE(waitUntil([&] { return !other.canTakeKeyboard(); }));
        input.drag({200, 200}, {400, 300});
    };

    const AfterRelease cancel([&] { selection.cancel(); });
    select();
    ASSERT_TRUE(waitUntil([&] { return cancels == 1; }));
    select();
    EXPECT_TRUE(waitUntil([&] { return captures == 1; }));
    EXPECT_EQ(cancels, 1);
}
