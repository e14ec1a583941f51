#include "Screen/ScreenGrabber.h"
#include "Support/OtherProgram.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QApplication>
#include <QWidget>

#include <benchmark/benchmark.h>
#include <sys/ipc.h>
#include <sys/shm.h>
#include <xcb/shm.h>

using namespace duzedi;

namespace {

const QRect screen(0, 0, 2560, 1440);

/// What the machine allows: the X server copies the screen into shared memory. A grab must stay below twice this.
void bareSharedMemoryRead(benchmark::State &state)
{
    XConnection &x = *XConnection::ofThisThread();
    const int memory =
        shmget(IPC_PRIVATE, std::size_t(screen.width()) * std::size_t(screen.height()) * 4, IPC_CREAT | 0600);
    void *data = shmat(memory, nullptr, 0);
    const std::uint32_t segment = xcb_generate_id(x);
    xcb_shm_attach(x, segment, static_cast<std::uint32_t>(memory), false);
    for (auto _ : state) {
        const auto cookie =
            xcb_shm_get_image(x, x.root(), 0, 0, 2560, 1440, ~0u, XCB_IMAGE_FORMAT_Z_PIXMAP, segment, 0);
        const XReply<xcb_shm_get_image_reply_t> reply(xcb_shm_get_image_reply(x, cookie, nullptr));
        if (!reply)
            state.SkipWithError("no picture");
    }
    xcb_shm_detach(x, segment);
    shmdt(data);
    shmctl(memory, IPC_RMID, nullptr);
}
BENCHMARK(bareSharedMemoryRead)->Unit(benchmark::kMillisecond)->UseRealTime()->MinWarmUpTime(0.2);

void grab(benchmark::State &state, const LeftOut &leftOut)
{
    for (auto _ : state) {
        if (!ScreenGrabber::grab(screen, leftOut))
            state.SkipWithError("no picture");
    }
}
BENCHMARK_CAPTURE(grab, plain, LeftOut())->Unit(benchmark::kMillisecond)->UseRealTime()->MinWarmUpTime(0.2);
BENCHMARK_CAPTURE(grab, withoutOwnWindows, LeftOut{.ownWindows = true})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->MinWarmUpTime(0.2);

}

int main(int argc, char **argv)
{
    testing::VirtualDesktop desktop({.screen = screen.size(), .compositing = qEnvironmentVariableIsSet("COMPOSITING")});
    desktop.enter();
    QApplication application(argc, argv);
    const testing::OtherProgram program({.pixels = {100, 100, 1600, 1000}});
    QWidget own;
    own.setGeometry(300, 300, 1400, 900);
    own.show();
    (void)testing::waitUntil([&] { return own.isActiveWindow(); });
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
