#include "Frames/FrameStream.h"
#include "Media/MovieWriter.h"
#include "Support/VirtualDesktop.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QPaintEvent>
#include <QPainter>
#include <QProcess>
#include <QTemporaryDir>
#include <QTimer>
#include <QWidget>

#include <benchmark/benchmark.h>

#include <thread>

#include <sys/resource.h>

using namespace duzedi;

namespace {

constexpr QSize screenSize(1920, 1080);
constexpr int rate = 60;
constexpr int duration = 10; // seconds

/// Another program whose text scrolls sixty times a second, or in which somebody types.
class Page : public QWidget {
public:
    explicit Page(bool scrolls)
        : m_scrolls(scrolls)
        , m_text(screenSize.width(), 2 * screenSize.height(), QImage::Format_RGB32)
    {
        m_text.fill(Qt::white);
        QPainter painter(&m_text);
        for (int y = 20; y < m_text.height(); y += 20)
            painter.drawText(20, y, QStringLiteral("Line %1: what is read while it scrolls. ").arg(y).repeated(7));
        painter.end();
        setWindowFlags(Qt::BypassWindowManagerHint);
        resize(screenSize);
        m_timer.setTimerType(Qt::PreciseTimer);
        m_timer.setSingleShot(true);
        connect(&m_timer, &QTimer::timeout, this, [this] {
            ++m_step;
            if (m_scrolls)
                update();
            else
                update(20 + m_step * 9 % 1800, 400, 9, 20);
            waitForNext();
        });
        m_clock.start();
        waitForNext();
    }

protected:
    void paintEvent(QPaintEvent *event) override
    {
        QPainter painter(this);
        painter.setClipRegion(event->region());
        painter.drawImage(0, m_scrolls ? -(m_step * 4 % screenSize.height()) : -(m_step % 20), m_text);
    }

private:
    /// Timers count whole milliseconds, which would make more than sixty a second.
    void waitForNext()
    {
        const qint64 due = (m_step + 1) * 1000LL / (m_scrolls ? rate : 10);
        m_timer.start(static_cast<int>(std::max<qint64>(due - m_clock.elapsed(), 0)));
    }

    bool m_scrolls;
    QImage m_text;
    QTimer m_timer;
    QElapsedTimer m_clock;
    int m_step = 0;
};

double processorTime(int who)
{
    rusage usage{};
    getrusage(who, &usage);
    const auto seconds = [](const timeval &time) {
        return static_cast<double>(time.tv_sec) + 1e-6 * static_cast<double>(time.tv_usec);
    };
    return seconds(usage.ru_utime) + seconds(usage.ru_stime);
}

testing::VirtualDesktop *desktop = nullptr;

testing::OwnedProcess openPage(const char *kind)
{
    auto page = desktop->start({QCoreApplication::applicationFilePath(), kind});
    std::this_thread::sleep_for(std::chrono::seconds(1)); // it paints from here on
    return page;
}

void ours(benchmark::State &state, const char *kind)
{
    const auto page = openPage(kind);
    const QTemporaryDir folder;
    for (auto _ : state) {
        const double before = processorTime(RUSAGE_SELF);
        int pictures = 0;
        MovieWriter writer(folder.filePath("ours.mp4"), {.source = screenSize, .size = screenSize, .rate = rate});
        const auto begin = std::chrono::steady_clock::now();
        {
            const FrameStream stream(
                {.region = {{0, 0}, screenSize}, .rate = rate, .showsPointer = true, .onlyColors = true},
                {[&](const Frame &frame) {
                     writer.update(frame.picture, frame.corner);
                     if (!frame.isLast)
                         return;
                     writer.writePicture(std::chrono::duration<double>(frame.time - begin).count());
                     ++pictures;
                 },
                 {}});
            std::this_thread::sleep_until(begin + std::chrono::seconds(duration));
        }
        if (!writer.finish(duration))
            state.SkipWithError("not written");
        state.counters["processor"] = processorTime(RUSAGE_SELF) - before;
        state.counters["pictures"] = pictures;
    }
}

void screenGrabbing(benchmark::State &state, const char *kind)
{
    const auto page = openPage(kind);
    const QTemporaryDir folder;
    for (auto _ : state) {
        const double before = processorTime(RUSAGE_CHILDREN);
        const QStringList arguments{"-v",
                                    "error",
                                    "-f",
                                    "x11grab",
                                    "-framerate",
                                    QString::number(rate),
                                    "-video_size",
                                    "1920x1080",
                                    "-i",
                                    qEnvironmentVariable("DISPLAY"),
                                    "-t",
                                    QString::number(duration),
                                    "-c:v",
                                    "libx264",
                                    "-preset",
                                    "veryfast",
                                    "-crf",
                                    "20",
                                    "-rc-lookahead",
                                    "3",
                                    "-subq",
                                    "1",
                                    "-bf",
                                    "0",
                                    "-threads",
                                    "4",
                                    "-pix_fmt",
                                    "yuv420p",
                                    folder.filePath("theirs.mp4")};
        if (QProcess::execute(QStringLiteral("ffmpeg"), arguments) != 0)
            state.SkipWithError("needs ffmpeg");
        state.counters["processor"] = processorTime(RUSAGE_CHILDREN) - before;
    }
}

// To compare: ours takes at most 0.6 times the processor time.
BENCHMARK_CAPTURE(ours, scrolling, "scrolling")->Iterations(1);
BENCHMARK_CAPTURE(screenGrabbing, scrolling, "scrolling")->Iterations(1);
BENCHMARK_CAPTURE(ours, typing, "typing")->Iterations(1);
BENCHMARK_CAPTURE(screenGrabbing, typing, "typing")->Iterations(1);

}

int main(int argc, char **argv)
{
    const QString kind = argc > 1 ? QString::fromLocal8Bit(argv[1]) : QString();
    if (kind == QStringLiteral("scrolling") || kind == QStringLiteral("typing")) {
        const QApplication application(argc, argv);
        Page page(kind == QStringLiteral("scrolling"));
        page.show();
        return QApplication::exec();
    }
    testing::VirtualDesktop virtualDesktop({.screen = screenSize});
    desktop = &virtualDesktop;
    virtualDesktop.enter();
    const QApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
