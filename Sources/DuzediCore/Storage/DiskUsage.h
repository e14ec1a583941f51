#pragma once

#include <QString>

#include <cstdint>
#include <string>
#include <unordered_set>

namespace duzedi {

/// Adds up the sizes of files by the length of their content. What is reached
/// a second time counts nothing; links are never followed.
class DiskUsage {
public:
    /// The bytes that a file adds; 0 where none is.
    std::int64_t addFile(const QString &path);
    /// The same for all files in a folder, at every depth.
    std::int64_t addFolder(const QString &path);

private:
    std::int64_t add(const std::string &path);

    std::unordered_set<std::string> m_visited;
};

}
