#include "Glass/GlassAppearance.h"
#include "Glass/GlassFloatingPanel.h"
#include "Glass/GlassIconButton.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QHBoxLayout>
#include <QMouseEvent>

#include <gtest/gtest.h>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

class Floor : public QWidget {
public:
    int presses = 0;

protected:
    void mousePressEvent(QMouseEvent *) override { ++presses; }
};

}

TEST(GlassFloatingPanel, KeepsItsPlaceWhenCompositingStartsAndEnds)
{
    auto &desktop = VirtualDesktop::shared();
    auto &appearance = GlassAppearance::shared();
    ASSERT_FALSE(appearance.isComposited());

    Floor floor;
    floor.setGeometry(100, 100, 500, 400);
    floor.show();
    GlassFloatingPanel panel;
    auto *layout = new QHBoxLayout(&panel);
    layout->setContentsMargins({});
    layout->addWidget(new GlassIconButton("pin", L10nKey::toolbarPin));
    panel.movePanel({200, 200});
    panel.show();
    const QRect frame(QPoint(200, 200), panel.size());
    ASSERT_TRUE(waitUntil([&] { return panel.isVisible() && floor.isVisible(); }));
    EXPECT_EQ(panel.geometry(), frame) << "without a compositing manager there is no shadow";

    {
        const OwnedProcess compositor = desktop.start({"picom", "--config", "/dev/null", "--backend", "xrender"});
        ASSERT_TRUE(waitUntil([&] { return appearance.isComposited(); }));
        EXPECT_TRUE(panel.geometry().contains(frame.adjusted(-5, -5, 5, 5)));

        // A click on the shadow reaches the window below.
        EXPECT_TRUE(waitUntil([&] {
            desktop.input().click({frame.center().x(), frame.bottom() + 8});
            return floor.presses > 0;
        }));
        EXPECT_EQ(panel.panelFrame(), frame);
    }
    ASSERT_TRUE(waitUntil([&] { return !appearance.isComposited(); }));
    EXPECT_TRUE(waitUntil([&] { return panel.geometry() == frame; }));
}

TEST(GlassFloatingPanel, LetsClicksThroughItsShadow)
{
    auto &desktop = VirtualDesktop::shared();
    const OwnedProcess compositor = desktop.start({"picom", "--config", "/dev/null", "--backend", "xrender"});
    ASSERT_TRUE(waitUntil([&] { return GlassAppearance::shared().isComposited(); }));
    Floor floor;
    floor.setGeometry(100, 100, 500, 400);
    floor.show();
    GlassFloatingPanel panel;
    panel.setPanelFrame({200, 200, 100, 40});
    panel.show();
    EXPECT_TRUE(waitUntil([&] {
        desktop.input().click({250, 248});
        return floor.presses > 0;
    }));
}
