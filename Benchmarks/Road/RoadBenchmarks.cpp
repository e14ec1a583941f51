#include "Support/OtherProgram.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QCoreApplication>
#include <QDir>
#include <QFile>

#include <benchmark/benchmark.h>
#include <xcb/xcb.h>

#include <chrono>
#include <memory>
#include <thread>

using namespace duzedi::testing;

namespace {

using Clock = std::chrono::steady_clock;
using namespace std::chrono_literals;

constexpr QPoint corner(2400, 1300); // of the desktop, where nothing else is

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

/// From the press of the shortcut until the screen is in the shade.
void keyToOverlay(benchmark::State &state)
{
    auto &input = VirtualDesktop::shared().input();
    const std::uint32_t bright = pixelAt(corner);
    for (auto _ : state) {
        const auto start = Clock::now();
        input.key("ctrl+alt+4");
        if (!becomes([&] { return pixelAt(corner) != bright; }))
            state.SkipWithError("no overlay");
        state.SetIterationTime(std::chrono::duration<double>(Clock::now() - start).count());
        input.key("Escape");
        if (!becomes([&] { return pixelAt(corner) == bright; }))
            state.SkipWithError("the overlay stays");
        std::this_thread::sleep_for(100ms);
    }
}
BENCHMARK(keyToOverlay)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(20);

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
