#include "Session/TerminationSignals.h"

#include <QSocketNotifier>

#include <array>
#include <cerrno>
#include <csignal>

#include <fcntl.h>
#include <unistd.h>

namespace duzedi {

namespace {

constexpr std::array handledSignals{SIGTERM, SIGINT, SIGHUP};

// A signal handler can only reach what is global, and may do little more than write.
int pipeEnds[2] = {-1, -1};

void passOn(int signal)
{
    const int error = errno;
    const auto byte = static_cast<unsigned char>(signal);
    [[maybe_unused]] const auto written = write(pipeEnds[1], &byte, 1);
    errno = error;
}

/// Leaves alone what the program was started to ignore, as by nohup.
void replaceHandlers(void (*handler)(int))
{
    for (const int signal : handledSignals) {
        struct sigaction action { };
        sigaction(signal, nullptr, &action);
        if (action.sa_handler == SIG_IGN)
            continue;
        action.sa_handler = handler;
        action.sa_flags = SA_RESTART;
        sigaction(signal, &action, nullptr);
    }
}

}

TerminationSignals::TerminationSignals(QObject *parent)
    : QObject(parent)
{
    if (pipe2(pipeEnds, O_CLOEXEC | O_NONBLOCK) != 0)
        return;
    auto *arrival = new QSocketNotifier(pipeEnds[0], QSocketNotifier::Read, this);
    connect(arrival, &QSocketNotifier::activated, this, [this] {
        unsigned char signal = 0;
        if (read(pipeEnds[0], &signal, 1) == 1)
            Q_EMIT received(signal);
    });
    replaceHandlers(passOn);
}

TerminationSignals::~TerminationSignals()
{
    replaceHandlers(SIG_DFL);
    for (int &end : pipeEnds) {
        if (end >= 0)
            close(end);
        end = -1;
    }
}

}
