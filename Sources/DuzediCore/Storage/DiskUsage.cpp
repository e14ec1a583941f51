#include "Storage/DiskUsage.h"

#include <QDir>
#include <QFile>

#include <sys/stat.h>

#include <filesystem>

namespace duzedi {

namespace {

std::string systemPath(const QString &path)
{
    return QFile::encodeName(QDir::cleanPath(path)).toStdString();
}

}

std::int64_t DiskUsage::addFile(const QString &path)
{
    return add(systemPath(path));
}

std::int64_t DiskUsage::addFolder(const QString &path)
{
    using Walk = std::filesystem::recursive_directory_iterator;
    const auto folder = systemPath(path);
    std::error_code error;
    if (!std::filesystem::is_directory(std::filesystem::symlink_status(folder, error)))
        return add(folder);

    std::int64_t total = 0;
    const auto options = std::filesystem::directory_options::skip_permission_denied;
    for (Walk entry(folder, options, error), end; !error && entry != end; entry.increment(error))
        total += add(entry->path().native());
    return total;
}

std::int64_t DiskUsage::add(const std::string &path)
{
    struct stat status { };
    const bool isNewFile =
        ::lstat(path.c_str(), &status) == 0 && !S_ISDIR(status.st_mode) && m_visited.insert(path).second;
    return isNewFile ? status.st_size : 0;
}

}
