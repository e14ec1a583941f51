#include "Capture/WindowPickerController.h"

#include "Capture/WindowPickerRow.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QDialog>
#include <QWindow>

#include <gmock/gmock.h>

using namespace duzedi;
using namespace duzedi::testing;
using ::testing::ElementsAre;

namespace {

TEST(WindowPicker, ReportsTheWindowChosenByKeysOrMouseAndCancelling)
{
    std::vector<std::int64_t> chosen;
    int cancelled = 0;
    WindowPickerController picker(
        {{1, "Inbox", "Mail"}, {2, "Notes", "Editor"}},
        [&](const CapturedWindowInfo &window) { chosen.push_back(window.id); }, [&] { ++cancelled; });
    picker.showWindow();
    QDialog &window = picker.window();
    auto &input = VirtualDesktop::shared().input();
    const auto rows = window.findChildren<WindowPickerRow *>();
    const auto click = [&](int row) {
        const double scale = window.devicePixelRatio();
        const QPoint center = rows[row]->mapToGlobal(rows[row]->rect().center());
        input.click((QPointF(center) * scale).toPoint());
        return waitUntil([&] { return rows[row]->isChecked(); });
    };
    ASSERT_TRUE(waitUntil([&] { return window.isVisible() && window.windowHandle()->isExposed(); }));
    window.activateWindow(); // there may be no window manager that does it
    input.key("Return");
    for (const auto &[key, row] : {std::pair("Down", 0), {"Down", 1}, {"Up", 0}}) {
        input.key(key);
        ASSERT_TRUE(waitUntil([&] { return rows[row]->isChecked(); })) << key << row;
    }
    ASSERT_TRUE(click(1));
    EXPECT_FALSE(rows[0]->isChecked());
    input.key("Return");
    ASSERT_TRUE(waitUntil([&] { return !chosen.empty(); }));
    input.key("Escape");
    ASSERT_TRUE(waitUntil([&] { return cancelled == 1; }));
    EXPECT_TRUE(window.isVisible());

    window.close();
    EXPECT_FALSE(window.isVisible());
    EXPECT_THAT(chosen, ElementsAre(2));
    EXPECT_EQ(cancelled, 2);
}

}
