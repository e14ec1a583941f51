#include "Scrolling/LongshotRecorder.h"

#include "Screen/ScreenSpace.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QPainter>
#include <QWheelEvent>
#include <QWidget>

#include <gtest/gtest.h>

#include <algorithm>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

/// A program with a long page, a header that stays, and a mark on the line under the pointer.
class Page : public QWidget {
public:
    explicit Page(int notch)
        : m_notch(notch)
    {
        setWindowFlags(Qt::BypassWindowManagerHint);
        setGeometry(200, 100, 500, 500);
        setMouseTracking(true);
        setAttribute(Qt::WA_Hover);
        show();
    }

    [[nodiscard]] QRect pixels() const
    {
        return ScreenSpace::current().toPixels(ScreenSpace::current().fromQt(QRectF(geometry()))).toRect();
    }
    /// As one piece, without the pointer.
    [[nodiscard]] QImage whole() const
    {
        QImage image((QSizeF(width(), lines * lineHeight) * devicePixelRatio()).toSize(), QImage::Format_RGB32);
        image.setDevicePixelRatio(devicePixelRatio());
        QPainter painter(&image);
        paint(painter, 0, lines * lineHeight, {});
        image.setDevicePixelRatio(1);
        return image;
    }

protected:
    void paintEvent(QPaintEvent *) override
    {
        QPainter painter(this);
        paint(painter, m_top, height(), underMouse() ? std::optional(mapFromGlobal(QCursor::pos()).y()) : std::nullopt);
    }
    void wheelEvent(QWheelEvent *event) override
    {
        m_top = std::clamp(m_top - event->angleDelta().y() / 120 * m_notch, 0, lines * lineHeight - height());
        update();
    }

private:
    static constexpr int lines = 90;
    static constexpr int lineHeight = 24;

    void paint(QPainter &painter, int top, int height, std::optional<int> pointer) const
    {
        painter.fillRect(0, 0, width(), height, Qt::white);
        for (int line = top / lineHeight; line < lines && line * lineHeight < top + height; ++line) {
            const QRect place(0, line * lineHeight - top, width(), lineHeight);
            if (pointer && place.contains(5, *pointer))
                painter.fillRect(place, Qt::yellow);
            painter.drawText(place.adjusted(10, 0, 0, 0), Qt::AlignVCenter,
                             QStringLiteral("Line %1 of a page, with %2 in it").arg(line).arg(line * 7919 % 1000));
        }
        painter.fillRect(0, 0, width(), 30, Qt::darkBlue);
    }

    int m_notch;
    int m_top = 0;
};

struct Capture {
    bool hasEnded = false;
    std::vector<LongshotStatus> statuses;
    int pixelHeight = 0;
    LongshotRecorder recorder;

    Capture(const Page &page, bool isAutomatic, LongshotConfig config = {})
        : recorder({.region = page.pixels(), .config = config}, isAutomatic)
    {
        QObject::connect(&recorder, &LongshotRecorder::ended, [this] { hasEnded = true; });
        QObject::connect(&recorder, &LongshotRecorder::statusChanged,
                         [this](LongshotStatus status) { statuses.push_back(status); });
        QObject::connect(&recorder, &LongshotRecorder::previewChanged,
                         [this](const LongshotPreviewSnapshot &snapshot) { pixelHeight = snapshot.pixelHeight; });
    }
};

}

TEST(LongshotRecorder, CapturesAPageToItsEndByItself)
{
    Page page(54);
    ASSERT_TRUE(waitUntil([&] { return page.isVisible(); }));
    Capture capture(page, true, {.speed = LongshotSpeed::fast});
    ASSERT_TRUE(waitUntil([&] { return capture.hasEnded; }));
    const LongshotResult result = capture.recorder.stop();
    EXPECT_FALSE(result.isCutShort);
    EXPECT_EQ(imageOf(result.picture), page.whole());
}

TEST(LongshotRecorder, FollowsTheHandAndStopsWhereItStopped)
{
    Page page(54);
    DesktopInput &input = VirtualDesktop::shared().input();
    input.move({10, 10}); // the page shows no mark
    ASSERT_TRUE(waitUntil([&] { return page.isVisible(); }));
    Capture capture(page, false);
    ASSERT_TRUE(waitUntil([&] { return capture.pixelHeight == page.pixels().height(); }));
    input.move(page.pixels().bottomRight() - QPoint(2, 2));
    for (int i = 1; i <= 12; ++i) {
        input.wheel({0, -1});
        const int expected = int((500 + 54 * i) * page.devicePixelRatio());
        ASSERT_TRUE(waitUntil([&] { return capture.pixelHeight == expected; })) << capture.pixelHeight;
    }
    EXPECT_EQ(capture.recorder.stop().picture->height(), int((500 + 54 * 12) * page.devicePixelRatio()));
}

TEST(LongshotRecorder, ScrollsNothingWhileThePointerIsElsewhereOrAKeyIsHeld)
{
    Page page(54);
    ASSERT_TRUE(waitUntil([&] { return page.isVisible(); }));
    Capture capture(page, true);
    DesktopInput &input = VirtualDesktop::shared().input();
    const auto waits = [&] {
        return !capture.statuses.empty() && capture.statuses.back() == LongshotStatus::pointerAway;
    };
    ASSERT_TRUE(waitUntil([&] { return !capture.statuses.empty(); }));
    input.move({10, 10});
    EXPECT_TRUE(waitUntil(waits));
    input.keyDown("Control_L");
    input.move(page.pixels().center());
    EXPECT_TRUE(waits());
    input.keyUp("Control_L");
    EXPECT_TRUE(waitUntil([&] { return !waits(); }));
}

TEST(LongshotRecorder, SaysThatNothingScrollsAndThatALimitEndedIt)
{
    Page still(0);
    ASSERT_TRUE(waitUntil([&] { return still.isVisible(); }));
    Capture idle(still, true);
    EXPECT_TRUE(
        waitUntil([&] { return !idle.statuses.empty() && idle.statuses.back() == LongshotStatus::nothingScrolls; }));
    (void)idle.recorder.stop();
    still.hide();

    Page page(54);
    ASSERT_TRUE(waitUntil([&] { return page.isVisible(); }));
    Capture capture(page, true, {.maxFrames = 3});
    ASSERT_TRUE(waitUntil([&] { return capture.hasEnded; }));
    EXPECT_TRUE(capture.recorder.stop().isCutShort);
}
