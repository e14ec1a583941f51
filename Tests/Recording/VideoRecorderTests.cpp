#include "Recording/VideoRecorder.h"

#include "Media/MovieReader.h"
#include "Recording/VideoRecordingFolder.h"
#include "Screen/ScreenSpace.h"
#include "Support/DesktopInput.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QDir>
#include <QFile>
#include <QProcess>
#include <QWidget>

#include <gtest/gtest.h>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

class VideoRecording : public ::testing::Test {
protected:
    VideoRecording()
    {
        surface.setWindowFlags(Qt::FramelessWindowHint | Qt::BypassWindowManagerHint | Qt::WindowStaysOnTopHint);
        surface.setGeometry(100, 100, 401, 201);
        paint(Qt::red);
        surface.show();
        VirtualDesktop::shared().input().move({5, 5});
    }
    ~VideoRecording() override { folder.erase(); }

    void paint(const QColor &color)
    {
        QPalette palette;
        palette.setColor(QPalette::Window, color);
        surface.setPalette(palette);
    }

    /// As a player shows it at that second.
    [[nodiscard]] QImage picture(double time) const
    {
        const QString file = folder.moviePath() + ".png";
        QFile::remove(file);
        QProcess::execute(
            "ffmpeg", {"-v", "error", "-ss", QString::number(time), "-i", folder.moviePath(), "-frames:v", "1", file});
        return QImage(file);
    }

    std::optional<VideoRecordingEnd> finish(VideoRecorder &recorder)
    {
        std::optional<VideoRecordingEnd> result;
        QObject::connect(&recorder, &VideoRecorder::ended, &recorder, [&](const auto &end) {
            EXPECT_FALSE(result) << "told twice";
            result = end;
        });
        recorder.stop();
        recorder.stop();
        EXPECT_TRUE(waitUntil([&] { return result.has_value(); }));
        return result;
    }

    VideoRecordingFolder folder =
        *VideoRecordingFolder::create(RecordingOutputFormat::mp4, {.source = {.appName = "Writer"}});
    QWidget surface;
    VideoRecorder::Session session{.rect = ScreenSpace::current().fromQt(QRectF(100, 100, 401, 201)),
                                   .options = {.outputFormat = RecordingOutputFormat::mp4,
                                               .quality = RecordingQuality::high,
                                               .audioMode = RecordingAudioMode::none,
                                               .showsCursor = false,
                                               .showsClickEffects = true}};
};

double colorDistance(const QColor &a, const QColor &b)
{
    return std::abs(a.red() - b.red()) + std::abs(a.green() - b.green()) + std::abs(a.blue() - b.blue());
}

}

TEST_F(VideoRecording, ShowsWhatHappensAndLastsAsLong)
{
    VideoRecorder recorder(session, folder.moviePath());
    double elapsed = 0;
    QObject::connect(&recorder, &VideoRecorder::ticked, &recorder, [&](double time) { elapsed = time; });
    ASSERT_TRUE(waitUntil([&] { return elapsed > 0.5; }));
    paint(Qt::blue);
    const double changed = recorder.recordingElapsedTime();
    ASSERT_TRUE(waitUntil([&] { return elapsed > changed + 0.5; }));
    const double stopped = recorder.recordingElapsedTime();
    const auto end = finish(recorder);
    ASSERT_TRUE(end);
    EXPECT_TRUE(end->hasMovie);
    EXPECT_FALSE(end->error);

    EXPECT_EQ(picture(0).size(), QSize(400, 200));
    EXPECT_LT(colorDistance(picture(changed - 0.2).pixelColor(300, 150), Qt::red), 24);
    EXPECT_LT(colorDistance(picture(changed + 0.3).pixelColor(300, 150), Qt::blue), 24);
    QProcess probe;
    probe.start("ffprobe", {"-v", "error", "-of", "csv=p=0", "-show_entries", "format=duration", folder.moviePath()});
    probe.waitForFinished();
    EXPECT_NEAR(probe.readAllStandardOutput().trimmed().toDouble(), stopped, 0.2);
}

TEST_F(VideoRecording, RingsAClickAndLetsTheRingGo)
{
    surface.hide(); // clicks into our own windows aren't shown
    VideoRecorder recorder(session, folder.moviePath());
    double elapsed = 0;
    QObject::connect(&recorder, &VideoRecorder::ticked, &recorder, [&](double time) { elapsed = time; });
    ASSERT_TRUE(waitUntil([&] { return elapsed > 0.3; }));
    VirtualDesktop::shared().input().click({200, 200});
    const double clicked = recorder.recordingElapsedTime();
    ASSERT_TRUE(waitUntil([&] { return elapsed > clicked + 1.5; }));
    ASSERT_TRUE(finish(recorder));

    const QImage before = picture(0);
    const auto differs = [&](double time, const QRect &part) {
        const QImage now = picture(time);
        double most = 0;
        for (int x = part.left(); x <= part.right(); ++x)
            most = std::max(most, colorDistance(now.pixelColor(x, part.top()), before.pixelColor(x, part.top())));
        return most > 40;
    };
    bool hasRing = false; // a busy computer sees the click late
    for (double time = clicked; time < clicked + 0.8 && !hasRing; time += 0.05) {
        hasRing = differs(time, {100, 100, 40, 1});
        EXPECT_FALSE(differs(time, {200, 100, 100, 1}));
    }
    EXPECT_TRUE(hasRing);
    EXPECT_FALSE(differs(elapsed - 0.5, {100, 100, 40, 1}));
}

TEST_F(VideoRecording, TellsWhyThereIsNoMovie)
{
    VideoRecorder recorder(session, folder.moviePath() + "/missing/movie.mp4");
    std::optional<VideoRecordingEnd> end;
    QObject::connect(&recorder, &VideoRecorder::ended, &recorder, [&](const auto &result) { end = result; });
    ASSERT_TRUE(waitUntil([&] { return end.has_value(); }));
    EXPECT_FALSE(end->hasMovie);
    EXPECT_EQ(end->error, VideoRecorderError::exportFailed);

    qputenv("PULSE_SERVER", "unix:/nowhere");
    session.options.audioMode = RecordingAudioMode::system;
    VideoRecorder silent(session, folder.moviePath());
    end.reset();
    QObject::connect(&silent, &VideoRecorder::ended, &silent, [&](const auto &result) { end = result; });
    ASSERT_TRUE(waitUntil([&] { return end.has_value(); }));
    EXPECT_EQ(end->error, VideoRecorderError::noSound);
}

TEST_F(VideoRecording, KeepsAMovieWhoseRecorderEndsWithTheProgram)
{
    {
        VideoRecorder recorder(session, folder.moviePath());
        bool hasTicked = false;
        QObject::connect(&recorder, &VideoRecorder::ticked, &recorder, [&](double time) { hasTicked |= time > 0.4; });
        ASSERT_TRUE(waitUntil([&] { return hasTicked; }));
    }
    EXPECT_TRUE(waitUntil([&] { return firstMoviePicture(folder.moviePath()).has_value(); }));
    EXPECT_TRUE(VideoRecordingFolder::unfinished().empty()) << "this one is in use";
    const QString moved = QFileInfo(folder.moviePath()).path() + "-left";
    ASSERT_TRUE(QDir().rename(QFileInfo(folder.moviePath()).path(), moved));
    QFile::remove(moved + "/lock"); // as if its process had ended
    const auto left = VideoRecordingFolder::unfinished();
    ASSERT_EQ(left.size(), 1U);
    EXPECT_EQ(left.front().kind(), ExportKind::videoMP4);
    EXPECT_EQ(left.front().origin().source.appName, "Writer");
    EXPECT_TRUE(firstMoviePicture(left.front().moviePath()));
    left.front().erase();
}
