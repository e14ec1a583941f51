#include "Media/GifWriter.h"

#include <QGuiApplication>
#include <QImageReader>
#include <QPainter>
#include <QProcess>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

#include <sys/resource.h>

using namespace duzedi;

namespace {

constexpr QSize size(1280, 720);
constexpr int rate = 15;

/// Ten seconds of a program in use: words are typed, a list scrolls, a bar in many colours fills.
const std::vector<QImage> &recording()
{
    static const std::vector<QImage> pictures = [] {
        static int argc = 1;
        static char name[] = "bench";
        static char *argv[] = {name, nullptr};
        qputenv("QT_QPA_PLATFORM", "offscreen");
        static const QGuiApplication application(argc, argv);
        std::vector<QImage> made;
        for (int step = 0; step < 10 * rate; ++step) {
            QImage image(size, QImage::Format_RGB32);
            image.fill(QColor(250, 250, 252));
            QPainter painter(&image);
            painter.fillRect(0, 0, 260, size.height(), QColor(235, 237, 242));
            painter.setPen(QColor(30, 32, 38));
            for (int line = 0; line < 40; ++line)
                painter.drawText(20, 20 + line * 24 - step % 24,
                                 QStringLiteral("Entry number %1").arg(line + step / 24));
            const QString text =
                QStringLiteral("What is typed here grows letter by letter, line after line. ").repeated(9);
            painter.drawText(QRect(300, 40, 900, 300), Qt::TextWordWrap, text.left(step * 3));
            QLinearGradient colors(300, 0, 1200, 0);
            colors.setColorAt(0, QColor(80, 120, 255));
            colors.setColorAt(1, QColor(255, 90, 140));
            painter.fillRect(300, 600, 6 * step, 40, colors);
            painter.end();
            made.push_back(image);
        }
        return made;
    }();
    return pictures;
}

double processorTime(int who)
{
    rusage usage{};
    getrusage(who, &usage);
    const auto seconds = [](const timeval &time) {
        return static_cast<double>(time.tv_sec) + 1e-6 * static_cast<double>(time.tv_usec);
    };
    return seconds(usage.ru_utime) + seconds(usage.ru_stime);
}

double meanError(const QString &path)
{
    QImageReader reader(path);
    double sum = 0;
    double count = 0;
    int time = 0; // hundredths of a second
    while (reader.canRead()) {
        const QImage shown = reader.read().convertToFormat(QImage::Format_RGB32);
        const std::size_t place = std::min(recording().size() - 1, static_cast<std::size_t>((time + 3) * rate / 100));
        const QImage &meant = recording()[place];
        for (int y = 0; y < shown.height(); y += 3) {
            const auto *a = reinterpret_cast<const QRgb *>(shown.constScanLine(y));
            const auto *b = reinterpret_cast<const QRgb *>(meant.constScanLine(y));
            for (int x = 0; x < shown.width(); ++x)
                sum += std::abs(qRed(a[x]) - qRed(b[x])) + std::abs(qGreen(a[x]) - qGreen(b[x]))
                    + std::abs(qBlue(a[x]) - qBlue(b[x]));
            count += 3.0 * shown.width();
        }
        time += reader.nextImageDelay() / 10;
    }
    return sum / count;
}

void report(benchmark::State &state, const QString &path, double processor)
{
    state.counters["processor"] = processor / static_cast<double>(state.iterations());
    state.counters["bytes"] = static_cast<double>(QFileInfo(path).size());
    state.counters["error"] = meanError(path);
}

void ours(benchmark::State &state)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("ours.gif");
    const auto &pictures = recording();
    const double begin = processorTime(RUSAGE_SELF);
    for (auto _ : state) {
        GifWriter writer(path, size);
        int time = 0;
        for (std::size_t i = 0; i < pictures.size(); ++i) {
            const int next = static_cast<int>((i + 1) * 100 / rate);
            writer.add(pictures[i], next - std::exchange(time, next));
        }
        if (!writer.finish())
            state.SkipWithError("not written");
    }
    report(state, path, processorTime(RUSAGE_SELF) - begin);
}

void paletteFilters(benchmark::State &state)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("theirs.gif");
    QFile raw(folder.filePath("frames.raw"));
    if (!raw.open(QIODevice::WriteOnly))
        return;
    for (const QImage &picture : recording())
        raw.write(reinterpret_cast<const char *>(picture.constBits()), picture.sizeInBytes());
    raw.close();
    const double begin = processorTime(RUSAGE_CHILDREN);
    for (auto _ : state) {
        const QStringList arguments{"-v",
                                    "error",
                                    "-y",
                                    "-f",
                                    "rawvideo",
                                    "-pix_fmt",
                                    "bgr0",
                                    "-s",
                                    "1280x720",
                                    "-r",
                                    QString::number(rate),
                                    "-i",
                                    raw.fileName(),
                                    "-filter_complex",
                                    "split[a][b];[a]palettegen=stats_mode=diff[p];[b][p]paletteuse=diff_mode=rectangle",
                                    path};
        if (QProcess::execute(QStringLiteral("ffmpeg"), arguments) != 0)
            state.SkipWithError("needs ffmpeg");
    }
    report(state, path, processorTime(RUSAGE_CHILDREN) - begin);
}

}

// To compare: ours takes under a quarter of the processor time, at no larger error and at most 10 % more bytes.
BENCHMARK(ours)->Unit(benchmark::kMillisecond)->Iterations(3);
BENCHMARK(paletteFilters)->Unit(benchmark::kMillisecond)->Iterations(1);
