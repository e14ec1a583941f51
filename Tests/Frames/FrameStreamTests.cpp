#include "Frames/FrameStream.h"

#include "Support/OtherProgram.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QPainter>
#include <QWidget>

#include <gtest/gtest.h>

#include <mutex>
#include <thread>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

/// What a receiver keeps that wants whole pictures.
class Recording {
public:
    explicit Recording(FrameRequest request)
        : m_whole(request.region.size(), QImage::Format_RGB32)
        , m_stream(request,
                   {.frame = [this](const Frame &frame) { take(frame); },
                    .failed =
                        [this](GrabError) {
                            const std::lock_guard lock(m_mutex);
                            ++m_failures;
                        }})
    {
    }

    [[nodiscard]] QImage picture()
    {
        const std::lock_guard lock(m_mutex);
        return m_whole.copy();
    }
    [[nodiscard]] std::size_t frames()
    {
        const std::lock_guard lock(m_mutex);
        return m_places.size();
    }
    [[nodiscard]] QRect lastPlace()
    {
        const std::lock_guard lock(m_mutex);
        return m_places.empty() ? QRect() : m_places.back();
    }
    [[nodiscard]] int failures()
    {
        const std::lock_guard lock(m_mutex);
        return m_failures;
    }

private:
    void take(const Frame &frame)
    {
        const std::lock_guard lock(m_mutex);
        QPainter(&m_whole).drawImage(frame.corner, frame.picture);
        m_places.emplace_back(frame.corner, frame.picture.size());
    }

    std::mutex m_mutex;
    QImage m_whole;
    std::vector<QRect> m_places;
    int m_failures = 0;
    FrameStream m_stream;
};

/// Covers whole pixels of the root window at every scale.
class OwnWindow : public QWidget {
public:
    explicit OwnWindow(const QRect &points)
        : QWidget(nullptr, Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint | Qt::BypassWindowManagerHint)
    {
        setStyleSheet("background: red");
        setGeometry(points);
    }
};

}

TEST(FrameStream, DeliversTheRegionAndThenOnlyWhatChanges)
{
    OtherProgram program({.pixels = {100, 100, 400, 300}, .tint = 7});
    Recording recording({.region = program.pixels(), .rate = 100});
    EXPECT_TRUE(waitUntil([&] { return recording.picture() == program.content(); }));

    const std::size_t before = recording.frames();
    const OtherProgram menu({.pixels = {250, 200, 100, 80}, .tint = 2, .unmanaged = true});
    QImage expected = program.content();
    QPainter(&expected).drawImage(menu.pixels().topLeft() - program.pixels().topLeft(), menu.content());
    EXPECT_TRUE(waitUntil([&] { return recording.picture() == expected; }));
    EXPECT_GT(recording.frames(), before);
    EXPECT_EQ(recording.lastPlace(), menu.pixels().translated(-program.pixels().topLeft()));
}

TEST(FrameStream, ReadsNothingBetweenTwoDistantChanges)
{
    OtherProgram program({.pixels = {0, 0, 1400, 800}, .tint = 4});
    Recording recording({.region = program.pixels(), .rate = 2}); // so that both come together
    ASSERT_TRUE(waitUntil([&] { return recording.picture() == program.content(); }));
    const std::size_t before = recording.frames();
    const OtherProgram clock({.pixels = {10, 10, 40, 20}, .tint = 2, .unmanaged = true});
    const OtherProgram text({.pixels = {1300, 700, 40, 20}, .tint = 3, .unmanaged = true});
    ASSERT_TRUE(waitUntil([&] { return recording.frames() >= before + 2; }));
    const QRect last = recording.lastPlace();
    EXPECT_LT(last.width(), 100) << "two small pictures instead of a large one";
    EXPECT_LT(last.height(), 100);
}

TEST(FrameStream, LeavesOutWhatIsNeverCaptured)
{
    OtherProgram program({.pixels = {100, 100, 400, 300}, .tint = 9});
    OwnWindow overlay(QRect(150, 150, 100, 50));
    ScreenGrabber::neverCapture(&overlay);
    Recording recording({.region = program.pixels(), .rate = 100});
    ASSERT_TRUE(waitUntil([&] { return recording.picture() == program.content(); }));
    const std::size_t before = recording.frames();
    overlay.show();
    ASSERT_TRUE(waitUntil([&] { return recording.frames() > before; }));
    EXPECT_EQ(recording.picture(), program.content());
}

TEST(FrameStream, DrawsThePointerWhereItIs)
{
    OtherProgram program({.pixels = {100, 100, 400, 300}, .tint = 3});
    DesktopInput &input = VirtualDesktop::shared().input();
    input.move({250, 200});
    Recording recording({.region = program.pixels(), .rate = 100, .showsPointer = true});
    const auto marked = [&] {
        QRegion region;
        const QImage picture = recording.picture();
        for (int y = 0; y < picture.height(); ++y) {
            for (int x = 0; x < picture.width(); ++x) {
                if (picture.pixel(x, y) != program.content().pixel(x, y))
                    region += QRect(x, y, 1, 1);
            }
        }
        return region.boundingRect();
    };
    const auto isAt = [&](QPoint place) {
        const QRect found = marked();
        return !found.isEmpty() && found.width() < 60 && found.adjusted(-2, -2, 2, 2).contains(place);
    };
    EXPECT_TRUE(waitUntil([&] { return isAt({150, 100}); }));
    input.move({350, 300});
    EXPECT_TRUE(waitUntil([&] { return isAt({250, 200}); })) << "and no trace of it stays behind";
}

TEST(FrameStream, NeverHoldsMoreFramesThanAllowedAndLosesNoChange)
{
    OtherProgram program({.pixels = {100, 100, 400, 300}, .tint = 5});
    std::mutex busy;
    std::atomic<int> calls = 0;
    QImage whole(program.pixels().size(), QImage::Format_RGB32);
    std::unique_lock holdUp(busy);
    auto stream =
        std::make_unique<FrameStream>(FrameRequest{.region = program.pixels(), .rate = 200, .queueLimit = 2},
                                      FrameStream::Receiver{[&](const Frame &frame) {
                                                                ++calls;
                                                                const std::lock_guard wait(busy);
                                                                QPainter(&whole).drawImage(frame.corner, frame.picture);
                                                            },
                                                            {}});
    ASSERT_TRUE(waitUntil([&] { return calls == 1; }));
    std::vector<std::unique_ptr<OtherProgram>> menus;
    for (int i = 0; i < 6; ++i) {
        menus.push_back(std::make_unique<OtherProgram>(OtherProgram::Options{
            .pixels = {120 + 40 * i, 150, 30, 30}, .tint = std::uint8_t(20 + i), .unmanaged = true}));
    }
    holdUp.unlock();
    QImage expected = program.content();
    for (const auto &menu : menus)
        QPainter(&expected).drawImage(menu->pixels().topLeft() - program.pixels().topLeft(), menu->content());
    EXPECT_TRUE(waitUntil([&] {
        const std::lock_guard lock(busy);
        return whole == expected;
    }));
    EXPECT_LE(calls, 5) << "the first, one that waited, and the rest together";
}

TEST(FrameStream, TellsOnceThatTheRegionIsNotOnTheScreen)
{
    Recording recording({.region = {100000, 0, 50, 50}});
    EXPECT_TRUE(waitUntil([&] { return recording.failures() == 1; }));
    EXPECT_EQ(recording.frames(), 0U);
}
