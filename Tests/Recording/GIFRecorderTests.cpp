#include "Recording/GIFRecorder.h"

#include "Media/FrameFile.h"
#include "Screen/ScreenSpace.h"
#include "Support/DesktopInput.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QTemporaryDir>
#include <QWidget>

#include <gtest/gtest.h>

#include <algorithm>
#include <optional>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

class Recorder : public ::testing::Test {
protected:
    Recorder()
    {
        surface.setWindowFlags(Qt::FramelessWindowHint | Qt::BypassWindowManagerHint | Qt::WindowStaysOnTopHint);
        surface.setGeometry(100, 100, 400, 200);
        paint(Qt::red);
        surface.show();
        VirtualDesktop::shared().input().move({5, 5});
    }

    void paint(const QColor &color)
    {
        QPalette palette;
        palette.setColor(QPalette::Window, color);
        surface.setPalette(palette);
    }

    /// Of the last picture that is in the file by now.
    [[nodiscard]] QColor lastColor(QPoint place) const
    {
        auto reader = FrameFileReader::open(path);
        return reader ? reader->picture(reader->times().size() - 1).pixelColor(place) : QColor();
    }

    QTemporaryDir folder;
    QString path = folder.filePath("frames");
    QWidget surface;
    GIFRecorder::Session session{.rect = ScreenSpace::current().fromQt(QRectF(100, 100, 400, 200)),
                                 .fps = 30,
                                 .maxDuration = 600,
                                 .mouseOverlayOptions = {},
                                 .maxFramePixelDimension = 200};
};

}

TEST_F(Recorder, KeepsWhatHappensAndThePointerButNoPauses)
{
    GIFRecorder recorder(session, path);
    ASSERT_TRUE(waitUntil([&] { return lastColor({50, 50}) == Qt::red; }));
    recorder.pause();
    const double paused = recorder.recordingElapsedTime();
    paint(Qt::green);
    ASSERT_TRUE(waitUntil([&] { return surface.grab().toImage().pixelColor(5, 5) == Qt::green; }));
    EXPECT_EQ(recorder.recordingElapsedTime(), paused);
    recorder.resume();
    ASSERT_TRUE(waitUntil([&] { return lastColor({50, 50}) == Qt::green; }));
    VirtualDesktop::shared().input().move({200, 200}); // the middle left, in a picture of half the size
    ASSERT_TRUE(waitUntil([&] { return lastColor({50, 50}) == QColor(0, 122, 255); }));
    EXPECT_EQ(lastColor({60, 50}), Qt::green);
    ASSERT_TRUE(recorder.finish());

    const auto reader = FrameFileReader::open(path);
    ASSERT_TRUE(reader);
    EXPECT_EQ(reader->size(), QSize(200, 100));
    EXPECT_TRUE(std::is_sorted(reader->times().begin(), reader->times().end()));
    EXPECT_LE(reader->times().back(), recorder.recordingElapsedTime());
}

TEST_F(Recorder, AsksToBeEndedWhenTheTimeIsUpOrTheFileFails)
{
    session.maxDuration = 0.2;
    std::optional<bool> hasFailed;
    GIFRecorder recorder(session, path);
    QObject::connect(&recorder, &GIFRecorder::mustEnd, &recorder, [&](bool failed) { hasFailed = failed; });
    ASSERT_TRUE(waitUntil([&] { return hasFailed.has_value(); }));
    EXPECT_FALSE(*hasFailed);

    hasFailed.reset();
    session.maxDuration = 600;
    GIFRecorder failing(session, folder.filePath("missing/frames"));
    QObject::connect(&failing, &GIFRecorder::mustEnd, &failing, [&](bool failed) { hasFailed = failed; });
    ASSERT_TRUE(waitUntil([&] { return hasFailed.has_value(); }));
    EXPECT_TRUE(*hasFailed);
    EXPECT_EQ(failing.finish().error(), GIFRecorderError::noFrames);
}
