#pragma once

#include <QString>

#include <cerrno>
#include <system_error>

namespace duzedi {

/// Why something could not be done with a file.
struct FileError {
    QString path;
    std::error_code code;

    static FileError last(const QString &path) { return {path, {errno, std::generic_category()}}; }

    [[nodiscard]] bool isMissing() const { return code == std::errc::no_such_file_or_directory; }
    [[nodiscard]] bool isTooLarge() const { return code == std::errc::file_too_large; }
    /// For the log: the path and the system's own words.
    [[nodiscard]] QString text() const { return path + QStringLiteral(": ") + QString::fromStdString(code.message()); }
};

}
