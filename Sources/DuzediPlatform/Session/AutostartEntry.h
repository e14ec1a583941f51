#pragma once

#include "Storage/FileError.h"

#include <tl/expected.hpp>

namespace duzedi {

/// The file that makes the desktop start a program when the user logs in, for as long as it is installed.
class AutostartEntry {
public:
    using Result = tl::expected<void, FileError>;

    explicit AutostartEntry(QString path);
    /// This program's, where the desktop looks for it.
    static AutostartEntry standard();

    /// An entry that starts this executable already stays as it is: people switch it off in it too.
    [[nodiscard]] Result write(const QString &executable) const;
    [[nodiscard]] Result remove() const;

private:
    QString m_path;
};

}
