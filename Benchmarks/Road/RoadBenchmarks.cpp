#include "Support/OtherProgram.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QCoreApplication>
#include <QDir>
#include <QFile>

#include <benchmark/benchmark.h>
#include <xcb/xcb.h>

#include <algorithm>
#include <chrono>
#include <memory>
#include <thread>
#include <vector>

using namespace duzedi::testing;

namespace {

using Clock = std::chrono::steady_clock;
using namespace std::chrono_literals;

constexpr QPoint corner(60, 1300); // of the desktop, where nothing else is

/// One pixel of the screen, which is read in no time.
std::uint32_t pixelAt(QPoint point)
{
    static xcb_connection_t *const x = xcb_connect(nullptr, nullptr);
    const xcb_window_t root = xcb_setup_roots_iterator(xcb_get_setup(x)).data->root;
    const std::unique_ptr<xcb_get_image_reply_t, decltype(&std::free)> reply(
        xcb_get_image_reply(x,
                            xcb_get_image(x, XCB_IMAGE_FORMAT_Z_PIXMAP, root, static_cast<std::int16_t>(point.x()),
                                          static_cast<std::int16_t>(point.y()), 1, 1, ~0u),
                            nullptr),
        &std::free);
    return *reinterpret_cast<std::uint32_t *>(xcb_get_image_data(reply.get()));
}

QStringList exports()
{
    return QDir(VirtualDesktop::shared().home() + "/Pictures/Ruzidizo").entryList({"*.png"}, QDir::Files);
}

/// How often an editor was ready for its keys.
qsizetype editorsOpened()
{
    QFile log(VirtualDesktop::shared().home() + "/.local/share/Ruzidizo/Logs/latest.log");
    return log.open(QIODevice::ReadOnly) ? log.readAll().count("editor hotkey registered action=save") : 0;
}

bool becomes(const std::function<bool()> &condition)
{
    const auto limit = Clock::now() + 5s;
    while (!condition()) {
        if (Clock::now() > limit)
            return false;
        std::this_thread::sleep_for(200us);
    }
    return true;
}

void shootArea(const char *shortcut, const char *finish)
{
    auto &input = VirtualDesktop::shared().input();
    input.key(shortcut);
    std::this_thread::sleep_for(500ms);
    input.move({600, 500});
    input.press();
    input.move({700, 600});
    input.move({900, 800});
    input.release();
    std::this_thread::sleep_for(1s);
    if (finish)
        input.key(finish);
    std::this_thread::sleep_for(500ms);
}

/// From the press of the shortcut until the screen is in the shade, with different things of ours on it.
void keyToOverlay(benchmark::State &state, const std::function<void()> &prepare)
{
    auto &input = VirtualDesktop::shared().input();
    const std::uint32_t bright = pixelAt(corner);
    std::vector<double> times;
    for (auto _ : state) {
        prepare();
        const auto start = Clock::now();
        input.key("ctrl+alt+4");
        if (!becomes([&] { return pixelAt(corner) != bright; }))
            state.SkipWithError("no overlay");
        times.push_back(std::chrono::duration<double, std::milli>(Clock::now() - start).count());
        state.SetIterationTime(times.back() / 1000);
        input.key("Escape");
        if (!becomes([&] { return pixelAt(corner) == bright; }))
            state.SkipWithError("the overlay stays");
        std::this_thread::sleep_for(100ms);
    }
    std::sort(times.begin(), times.end());
    state.counters["best"] = times.front();
    state.counters["median"] = times[times.size() / 2]; // the mean tells more of what else the machine does
}

void emptyDesktop(benchmark::State &state)
{
    keyToOverlay(state, [] {});
}
BENCHMARK(emptyDesktop)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(20);

void openMenu(benchmark::State &state)
{
    keyToOverlay(state, [] {
        VirtualDesktop::shared().input().key("ctrl+alt+m");
        std::this_thread::sleep_for(400ms);
    });
}
BENCHMARK(openMenu)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(10);

void shownCard(benchmark::State &state)
{
    shootArea("ctrl+alt+7", nullptr);
    keyToOverlay(state, [] { std::this_thread::sleep_for(100ms); });
}
BENCHMARK(shownCard)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(15);

void pinUnderPointer(benchmark::State &state)
{
    shootArea("ctrl+alt+4", "ctrl+p");
    keyToOverlay(state, [step = 0]() mutable {
        VirtualDesktop::shared().input().move({700 + ++step, 600});
        std::this_thread::sleep_for(300ms);
    });
}
BENCHMARK(pinUnderPointer)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(20);

/// From the key that saves a screenshot of the whole screen until its file is there.
void keyToFile(benchmark::State &state)
{
    auto &input = VirtualDesktop::shared().input();
    const std::uint32_t bright = pixelAt(corner);
    for (auto _ : state) {
        const auto before = exports().size();
        const auto editors = editorsOpened();
        input.key("ctrl+alt+4");
        if (!becomes([&] { return pixelAt(corner) != bright; }))
            state.SkipWithError("no overlay");
        std::this_thread::sleep_for(400ms);
        input.key("ctrl+a");
        if (!becomes([&] { return editorsOpened() > editors; }))
            state.SkipWithError("no editor");
        std::this_thread::sleep_for(500ms); // from then on it takes keys that end it
        const auto start = Clock::now();
        input.key("ctrl+s");
        if (!becomes([&] { return exports().size() > before; }))
            state.SkipWithError("no file");
        state.SetIterationTime(std::chrono::duration<double>(Clock::now() - start).count());
        std::this_thread::sleep_for(300ms);
    }
}
BENCHMARK(keyToFile)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(8);

}

/// The real program, used as a person uses it, on a screen of 2560x1440.
/// Set MALLOC_MMAP_THRESHOLD_ and MALLOC_TRIM_THRESHOLD_ to 1000000000 to compare two builds: else it is luck whether
/// the X server gives the memory of a closed window back, and has to get it anew for the next one.
int main(int argc, char **argv)
{
    VirtualDesktop desktop({.screen = {2560, 1440}, .compositing = qEnvironmentVariableIsSet("COMPOSITING")});
    desktop.enter();
    const QCoreApplication application(argc, argv);
    const OtherProgram document({.pixels = {100, 100, 1600, 1000}});
    OwnedProcess program = desktop.startRuzidizo();
    std::this_thread::sleep_for(2s); // it has greeted the user
    desktop.input().key("Escape");
    std::this_thread::sleep_for(300ms);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
