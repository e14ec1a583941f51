#include "Support/OwnedProcess.h"

#include <QFile>

#include <csignal>
#include <fcntl.h>
#include <stdexcept>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>
#include <utility>
#include <vector>

namespace duzedi::testing {

namespace {

std::vector<char *> pointers(std::vector<QByteArray> &texts)
{
    std::vector<char *> result;
    for (QByteArray &text : texts)
        result.push_back(text.data());
    result.push_back(nullptr);
    return result;
}

}

OwnedProcess::OwnedProcess(const Start &start)
{
    // Between fork and exec only plain system calls are safe: everything else is made here.
    std::vector<QByteArray> arguments;
    for (const QString &argument : start.command)
        arguments.push_back(QFile::encodeName(argument));
    std::vector<QByteArray> variables;
    for (const auto &[name, value] : start.environment)
        variables.push_back(QFile::encodeName(name + u'=' + value));
    const auto argv = pointers(arguments);
    const auto envp = pointers(variables);
    const QByteArray output = start.outputFile.isEmpty() ? "/dev/null" : QFile::encodeName(start.outputFile);
    const pid_t parent = getpid();

    m_pid = fork();
    if (m_pid < 0)
        throw std::runtime_error("no process can be started");
    if (m_pid > 0)
        return;

    if (start.endsWithUs) {
        prctl(PR_SET_PDEATHSIG, SIGTERM);
        if (getppid() != parent)
            _exit(127);
    }
    setsid(); // Ctrl+C in the terminal is for the parent, which then ends us in order
    sigset_t none;
    sigemptyset(&none);
    sigprocmask(SIG_SETMASK, &none, nullptr);
    for (const int number : {SIGHUP, SIGINT}) // which nohup and shells in the background have us ignore
        ::signal(number, SIG_DFL);
    const int in = start.standardInput >= 0 ? start.standardInput : open("/dev/null", O_RDONLY);
    const int out = open(output.constData(), O_WRONLY | O_CREAT | O_APPEND, 0600);
    dup2(in, STDIN_FILENO);
    dup2(out, STDOUT_FILENO);
    dup2(out, STDERR_FILENO);
    if (start.inheritedFile >= 0)
        fcntl(start.inheritedFile, F_SETFD, 0);
    execvpe(argv.front(), argv.data(), envp.data());
    _exit(127);
}

OwnedProcess::OwnedProcess(OwnedProcess &&other) noexcept
    : m_pid(std::exchange(other.m_pid, -1))
    , m_result(other.m_result)
{
}

OwnedProcess &OwnedProcess::operator=(OwnedProcess &&other) noexcept
{
    std::swap(m_pid, other.m_pid);
    std::swap(m_result, other.m_result);
    return *this;
}

OwnedProcess::~OwnedProcess()
{
    stop();
}

bool OwnedProcess::isRunning()
{
    return m_pid > 0 && !result();
}

std::optional<int> OwnedProcess::result()
{
    int status = 0;
    if (m_pid > 0 && !m_result && waitpid(m_pid, &status, WNOHANG) == m_pid)
        m_result = WIFSIGNALED(status) ? -WTERMSIG(status) : WEXITSTATUS(status);
    return m_result;
}

void OwnedProcess::signal(int number)
{
    if (isRunning())
        kill(m_pid, number);
}

void OwnedProcess::stop(std::chrono::milliseconds limit)
{
    signal(SIGTERM);
    const auto deadline = std::chrono::steady_clock::now() + limit;
    while (isRunning()) {
        if (std::chrono::steady_clock::now() > deadline)
            signal(SIGKILL);
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
}

}
