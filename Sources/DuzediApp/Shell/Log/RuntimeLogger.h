#pragma once

#include <QString>

namespace duzedi {

struct AppPreferences;

/// The one diagnostic log. A message is an English phrase with key=value pairs, without levels.
/// From its first line on it also holds what Qt and the lower layers warn of.
class RuntimeLogger {
public:
    /// Returns at once and never fails; callable from any thread.
    static void log(const QString &message);
    /// Applies the user's choice of writing files and keeping them. Until then the stored choice holds.
    static void configure(const AppPreferences &preferences);

    /// The file with the lines of the newest run.
    [[nodiscard]] static QString latestLogFile();
    [[nodiscard]] static QString logsFolder();
};

}
