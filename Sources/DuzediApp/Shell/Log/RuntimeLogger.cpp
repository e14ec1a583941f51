#include "Shell/Log/RuntimeLogger.h"

#include "Preferences/PreferencesStore.h"
#include "Shell/Log/LogFiles.h"

#include <QDateTime>
#include <QScopeGuard>
#include <QStandardPaths>
#include <QThreadPool>

namespace duzedi {

namespace {

QString timeStamp()
{
    return QDateTime::currentDateTimeUtc().toString(Qt::ISODate);
}

QtMessageHandler nextHandler = nullptr;

/// The lower layers don't know the log: they warn as Qt does, where nobody looks after a start from a menu.
void logWarning(QtMsgType type, const QMessageLogContext &context, const QString &message)
{
    if (type != QtDebugMsg && type != QtInfoMsg)
        RuntimeLogger::log(QStringLiteral("warning ") + message);
    nextHandler(type, context, message);
}

/// The state of the log, touched only by its own thread, one piece of work after another.
class LogThread {
public:
    LogThread()
    {
        m_pool.setMaxThreadCount(1);
        nextHandler = qInstallMessageHandler(logWarning);
    }

    template <typename Work>
    void run(Work work)
    {
        m_pool.start([this, work = std::move(work)] { work(*this); });
    }

    void finish() { m_pool.waitForDone(2000); } // others may go on logging

    void write(const QByteArray &line)
    {
        if (!m_isEnabled)
            m_isEnabled = PreferencesStore(m_defaults).load().saveLogsEnabled;
        if (*m_isEnabled)
            files.write(line);
    }

    void configure(bool isEnabled, VisualMemoryRetentionPeriod kept)
    {
        m_isEnabled = isEnabled;
        if (isEnabled)
            files.removeExpired(kept, Date::now());
    }

    const QString session = timeStamp();
    LogFiles files{QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation)
                       + QStringLiteral("/Ruzidizo/Logs"),
                   QString(session).replace(u':', u'-')};

private:
    UserDefaults &m_defaults = UserDefaults::standard(); // asked for here so that they outlive the last lines
    std::optional<bool> m_isEnabled; // the user's stored choice until somebody tells
    QThreadPool m_pool;
};

LogThread &logThread()
{
    // Never destroyed: while the process ends, other threads may still log.
    static LogThread &thread = *new LogThread;
    static const auto lastLines = qScopeGuard([] { thread.finish(); });
    return thread;
}

}

void RuntimeLogger::log(const QString &message)
{
    LogThread &thread = logThread();
    const QString line = QStringLiteral("[%1] [session %2] ").arg(timeStamp(), thread.session) + message + u'\n';
    thread.run([line = line.toUtf8()](LogThread &log) { log.write(line); });
}

void RuntimeLogger::configure(const AppPreferences &preferences)
{
    logThread().run([isEnabled = preferences.saveLogsEnabled, kept = preferences.logRetentionPeriod](LogThread &log) {
        log.configure(isEnabled, kept);
    });
}

QString RuntimeLogger::latestLogFile()
{
    return logThread().files.latestFile();
}

QString RuntimeLogger::logsFolder()
{
    return logThread().files.folder();
}

}
