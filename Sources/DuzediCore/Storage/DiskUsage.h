#pragma once

#include <QString>

#include <cstdint>
#include <string>
#include <unordered_set>

namespace duzedi {

/// Adds up the sizes of files and folders by the length of their content. What is reached
/// a second time counts nothing; links are never followed.
class DiskUsage {
public:
    /// The bytes that this path adds; 0 where nothing is.
    std::int64_t add(const QString &path);

private:
    std::unordered_set<std::string> m_visited;
};

}
