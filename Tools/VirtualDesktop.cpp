#include "Support/VirtualDesktop.h"

#include <QCommandLineParser>
#include <QCoreApplication>

#include <csignal>
#include <cstdio>
#include <exception>
#include <fcntl.h>
#include <unistd.h>

using namespace duzedi::testing;

namespace {

VirtualDesktop::Options readOptions(const QStringList &arguments)
{
    QCommandLineParser parser;
    parser.setApplicationDescription(
        "Starts a desktop on an invisible screen, prints the environment for programs in it and leaves it running.");
    parser.addHelpOption();
    parser.addOptions({{"size", "Pixels of each screen (1440x900).", "WxH", "1440x900"},
                       {"screens", "Number of screens, side by side.", "count", "1"},
                       {"scale", "Device pixels a point.", "factor", "1"},
                       {"compositing", "With a compositing manager."},
                       {"panel", "With a panel that has a tray."}});
    parser.process(arguments);
    const QStringList size = parser.value("size").split(u'x');
    return {.screen = {size.value(0).toInt(), size.value(1).toInt()},
            .screens = parser.value("screens").toInt(),
            .scale = parser.value("scale").toDouble(),
            .compositing = parser.isSet("compositing"),
            .panel = parser.isSet("panel")};
}

QByteArray quoted(QString text)
{
    return "'" + text.replace(u'\'', "'\\''").toUtf8() + "'";
}

void print(const VirtualDesktop &desktop)
{
    for (const auto &[name, value] : desktop.environment())
        if (qEnvironmentVariable(name.toLatin1().constData()) != value)
            std::printf("export %s=%s\n", name.toLatin1().constData(), quoted(value).constData());
    std::printf("export VIRTUAL_DESKTOP_PID=%d\n", getpid());
    std::fflush(stdout);
}

/// Whoever reads our output waits for its end.
void closeOutput()
{
    const int nowhere = open("/dev/null", O_RDWR);
    for (const int stream : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
        dup2(nowhere, stream);
}

}

int main(int argc, char **argv)
{
    const VirtualDesktop::Options options = [&] {
        const QCoreApplication application(argc, argv);
        return readOptions(QCoreApplication::arguments());
    }();

    // The shell goes on as soon as the desktop stands; its keeper stays behind.
    sigset_t ends;
    sigemptyset(&ends);
    for (const int signal : {SIGTERM, SIGINT, SIGHUP})
        sigaddset(&ends, signal);
    sigprocmask(SIG_BLOCK, &ends, nullptr);
    int ready[2];
    if (pipe2(ready, O_CLOEXEC) != 0)
        return 1;
    if (fork() != 0) {
        close(ready[1]);
        char done = 0;
        return read(ready[0], &done, 1) == 1 ? 0 : 1;
    }
    setsid();
    try {
        VirtualDesktop desktop(options);
        print(desktop);
        closeOutput();
        (void)!write(ready[1], "", 1);
        int signal = 0;
        sigwait(&ends, &signal);
    } catch (const std::exception &error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    return 0;
}
