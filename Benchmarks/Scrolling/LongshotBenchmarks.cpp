#include "Scrolling/LongshotPage.h"
#include "Scrolling/LongshotPreview.h"

#include <benchmark/benchmark.h>

#include <QFile>

#include <random>

using namespace duzedi;

namespace {

constexpr int width = 1000;
constexpr int frameHeight = 1600;
constexpr int step = 1040; // the fastest speed

/// Lines of letters, each with its own ink.
std::vector<std::uint32_t> pageOfText(int height)
{
    std::mt19937 random(3);
    std::vector<std::uint32_t> page(std::size_t(width) * std::size_t(height), 0xffffffff);
    for (int line = 0; line + 24 <= height; line += 24) {
        for (int letter = 40; letter + 8 < 960; letter += 9) {
            const std::uint32_t ink = random();
            for (int y = 0; y < 14; ++y) {
                for (int x = 0; x < 7; ++x) {
                    if (ink >> (x + y) % 32 & 1)
                        page[std::size_t(line + y) * width + std::size_t(letter + x)] = 0xff202020;
                }
            }
        }
    }
    return page;
}

qint64 residentMemory()
{
    QFile file(QStringLiteral("/proc/self/statm"));
    return file.open(QIODevice::ReadOnly) ? file.readAll().split(' ').value(1).toLongLong() * 4096 : 0;
}

}

/// All that a frame costs: finding its place, joining it and reducing it for the preview.
static void addFrame(benchmark::State &state)
{
    constexpr int frames = 100;
    const std::vector<std::uint32_t> page = pageOfText(frameHeight + frames * step);
    const auto frameAt = [&](int index) {
        return PixelRows{page.data() + std::ptrdiff_t(index) * step * width, width, frameHeight, width};
    };
    LongshotPage result;
    LongshotPreview preview(220);
    int index = frames;
    const qint64 before = residentMemory();
    double memory = 0;
    for (auto _ : state) {
        if (index == frames) {
            state.PauseTiming();
            result = LongshotPage();
            (void)result.begin(frameAt(0), LongshotSample(frameAt(0)));
            index = 0;
            state.ResumeTiming();
        }
        ++index;
        const auto added =
            result.add(frameAt(index), LongshotSample(frameAt(index)), {.isStep = true, .expectedShift = step});
        if (!added.hasChanged)
            state.SkipWithError("a frame didn't join");
        preview.update(result.picture().rows(), result.changedFrom());
        if (index == frames)
            memory = double(residentMemory() - before) / (4.0 * width * result.picture().height());
    }
    state.counters["memory/picture"] = memory;
}
BENCHMARK(addFrame)->Unit(benchmark::kMillisecond)->Iterations(200);
