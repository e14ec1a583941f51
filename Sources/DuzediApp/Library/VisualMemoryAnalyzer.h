#pragma once

#include "Memory/VisualMemoryItem.h"
#include "Storage/FileError.h"

#include <stop_token>

#include <tl/expected.hpp>

namespace duzedi {

/// Finds out what a file of the library holds: its text, a line that sums it up, tags and a small picture.
class LocalVisualMemoryAnalyzer {
public:
    explicit LocalVisualMemoryAnalyzer(QString thumbnailDirectory)
        : m_thumbnailDirectory(std::move(thumbnailDirectory))
    {
    }

    /// A picture that can't be read, or whose text can't, gives a poorer answer; only a missing folder for thumbnails
    /// is a failure. Takes up to some seconds: not for the main thread. What is stopped says nothing.
    [[nodiscard]] tl::expected<VisualMemoryAnalysis, FileError> analyze(const VisualMemoryItem &item,
                                                                        const std::stop_token &stop) const;

private:
    QString m_thumbnailDirectory;
};

}
