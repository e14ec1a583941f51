#include "Storage/DiskUsage.h"

#include <QDir>
#include <QFile>

#include <sys/stat.h>

#include <filesystem>

namespace duzedi {

namespace {

std::int64_t contentLength(const std::string &path)
{
    struct stat status { };
    return ::lstat(path.c_str(), &status) == 0 && !S_ISDIR(status.st_mode) ? status.st_size : 0;
}

}

std::int64_t DiskUsage::add(const QString &path)
{
    const auto root = QFile::encodeName(QDir::cleanPath(path)).toStdString();
    auto total = m_visited.insert(root).second ? contentLength(root) : 0;

    std::error_code error;
    const auto options = std::filesystem::directory_options::skip_permission_denied;
    if (!std::filesystem::is_directory(std::filesystem::symlink_status(root, error)))
        return total;
    for (std::filesystem::recursive_directory_iterator entry(root, options, error), end; !error && entry != end;
         entry.increment(error)) {
        if (m_visited.insert(entry->path().native()).second)
            total += contentLength(entry->path().native());
    }
    return total;
}

}
