#pragma once

#include "Memory/RetentionPeriod.h"
#include "Values/Date.h"

#include <QByteArray>
#include <QString>

namespace duzedi {

/// The log files in one folder: one for each run, and "latest.log" with the lines of the newest run.
/// A file that can't be written is passed over: the log never stands in the program's way.
class LogFiles {
public:
    /// `run` names this run's file: "2025-03-01T08-15-30Z".
    LogFiles(QString folder, const QString &run);

    [[nodiscard]] const QString &folder() const { return m_folder; }
    [[nodiscard]] QString latestFile() const;

    void write(const QByteArray &line);
    /// Removes the files of runs that ended longer ago than this.
    void removeExpired(VisualMemoryRetentionPeriod kept, Date now) const;

private:
    QString m_folder;
    QString m_runFile;
    bool m_hasBegunLatest = false;
};

}
