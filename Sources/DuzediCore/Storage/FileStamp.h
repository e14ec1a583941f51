#pragma once

#include <cstdint>

struct stat;

namespace duzedi {

/// Identity, size and time of a file: as long as they are equal, so is its content.
struct FileStamp {
    std::uint64_t device = 0;
    std::uint64_t inode = 0;
    std::int64_t size = 0;
    std::int64_t modifiedSeconds = 0;
    std::int64_t modifiedNanoseconds = 0;

    static FileStamp of(const struct stat &status);

    bool operator==(const FileStamp &) const = default;
};

}
