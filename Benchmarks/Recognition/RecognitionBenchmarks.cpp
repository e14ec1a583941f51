#include "InterfacePictures.h"

#include "Recognition/TextRecognition.h"
#include "Text/RecognizedText.h"

#include <QFile>
#include <QGuiApplication>
#include <QPainter>

#include <algorithm>
#include <chrono>
#include <thread>

#include <benchmark/benchmark.h>

using namespace duzedi;

namespace {

void startApplication()
{
    static int argc = 1;
    static char name[] = "bench";
    static char *argv[] = {name, nullptr};
    qputenv("QT_QPA_PLATFORM", "offscreen");
    static const QGuiApplication application(argc, argv);
}

/// A screen with two or three windows.
QImage screen(QSize size, double scale)
{
    startApplication();
    QImage image(size, QImage::Format_RGB32);
    image.fill(QColor(70, 90, 120));
    QPainter painter(&image);
    QPoint place;
    for (const InterfacePicture &picture : interfacePictures()) {
        if (picture.image.devicePixelRatio() != scale)
            continue;
        QImage pixels = picture.image;
        pixels.setDevicePixelRatio(1);
        painter.drawImage(place, pixels);
        place.rx() += pixels.width();
        if (place.x() >= size.width())
            place = {0, place.y() + pixels.height()};
        if (place.y() >= size.height())
            break;
    }
    painter.end();
    image.setDevicePixelRatio(scale);
    return image;
}

/// Insertions, deletions and replacements that make one text of the other.
int errorsBetween(const QString &shown, const QString &read)
{
    std::vector<int> row(static_cast<std::size_t>(read.size()) + 1);
    for (std::size_t column = 0; column < row.size(); ++column)
        row[column] = static_cast<int>(column);
    for (const QChar character : shown) {
        int diagonal = row[0]++;
        for (std::size_t column = 1; column < row.size(); ++column) {
            const int replaced = diagonal + (character != read[static_cast<qsizetype>(column) - 1]);
            diagonal = row[column];
            row[column] = std::min({row[column] + 1, row[column - 1] + 1, replaced});
        }
    }
    return row.back();
}

/// What was read at the place of a line, without spaces.
QString textAt(const QRectF &place, const std::vector<RecognizedTextLine> &lines, QSize picture)
{
    const double scale =
        recognitionScale({static_cast<double>(picture.width()), static_cast<double>(picture.height())});
    QString text;
    for (const RecognizedTextLine &line : lines) {
        for (const RecognizedTextItem &word : line.words) {
            const Point center = word.bounds.center();
            if (place.contains(QPointF(center.x / scale, picture.height() - center.y / scale)))
                text += word.text;
        }
    }
    return text;
}

/// From now on, in megabytes: what was there before doesn't count.
class PeakMemory {
public:
    PeakMemory()
    {
        QFile peak(QStringLiteral("/proc/self/clear_refs"));
        if (peak.open(QIODevice::WriteOnly))
            peak.write("5");
        m_before = megabytes("VmRSS:");
    }
    [[nodiscard]] double growth() const { return megabytes("VmHWM:") - m_before; }

private:
    static double megabytes(const QByteArray &name)
    {
        QFile status(QStringLiteral("/proc/self/status"));
        if (!status.open(QIODevice::ReadOnly))
            return 0;
        const QByteArray text = status.readAll();
        return text.mid(text.indexOf(name) + name.size()).simplified().split(' ').front().toDouble() / 1024;
    }

    double m_before = 0;
};

void readScreen(benchmark::State &state, QSize size, double scale)
{
    const QImage picture = screen(size, scale);
    std::size_t lineCount = 0;
    const PeakMemory memory;
    for (auto _ : state)
        lineCount = recognizeText(picture).value().size();
    state.counters["lines"] = static_cast<double>(lineCount);
    state.counters["memory MB"] = memory.growth();
}

}

/// The share of characters that are wrong in windows of all kinds
static void readInterfaces(benchmark::State &state)
{
    startApplication();
    const std::vector<InterfacePicture> pictures = interfacePictures();
    double errors = 0;
    double characters = 0;
    for (auto _ : state) {
        for (const InterfacePicture &picture : pictures) {
            const auto lines = recognizeText(picture.image);
            for (const ShownLine &shown : picture.lines) {
                const QString text = QString(shown.text).remove(u' ');
                if (text.size() < 3) // such short lines count as noise
                    continue;
                errors += errorsBetween(text, textAt(shown.box, lines.value(), picture.image.size()));
                characters += static_cast<double>(text.size());
            }
        }
    }
    state.counters["pictures"] = static_cast<double>(pictures.size());
    state.counters["wrong %"] = 100 * errors / characters;
}
BENCHMARK(readInterfaces)->Unit(benchmark::kSecond)->Iterations(1)->UseRealTime();

static void readLaptopScreen(benchmark::State &state)
{
    readScreen(state, {1600, 900}, 1);
}
BENCHMARK(readLaptopScreen)->Unit(benchmark::kMillisecond)->UseRealTime();

static void readLargeScreen(benchmark::State &state)
{
    readScreen(state, {3840, 2160}, 2);
}
BENCHMARK(readLargeScreen)->Unit(benchmark::kMillisecond)->UseRealTime();

/// How late a frame comes that takes 5 ms to paint while a text is read
static void paintWhileReading(benchmark::State &state)
{
    using Clock = std::chrono::steady_clock;
    using Milliseconds = std::chrono::duration<double, std::milli>;
    const QImage picture = screen({1600, 900}, 1);
    std::vector<double> frames;
    for (auto _ : state) {
        std::jthread reader([&](const std::stop_token &stop) {
            while (!stop.stop_requested())
                (void)recognizeText(picture, stop);
        });
        for (int frame = 0; frame < 200; ++frame) {
            std::this_thread::sleep_for(std::chrono::milliseconds(11));
            const auto begin = Clock::now();
            std::uint64_t work = 1;
            for (int i = 0; i < 2'000'000; ++i)
                benchmark::DoNotOptimize(work = work * 6364136223846793005ULL + 1);
            frames.push_back(Milliseconds(Clock::now() - begin).count());
        }
    }
    std::sort(frames.begin(), frames.end());
    state.counters["median ms"] = frames[frames.size() / 2];
    state.counters["99 % ms"] = frames[frames.size() * 99 / 100];
}
BENCHMARK(paintWhileReading)->Unit(benchmark::kMillisecond)->Iterations(1)->UseRealTime();
