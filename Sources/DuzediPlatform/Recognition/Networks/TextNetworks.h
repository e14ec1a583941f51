#pragma once

#include "Recognition/Networks/TextLineFinder.h"
#include "Recognition/Networks/TextLineReader.h"
#include "Recognition/ReadLine.h"

#include <QImage>

namespace duzedi {

/// The two networks that read English and Chinese text.
class TextNetworks {
public:
    /// Null where they aren't installed. They take a moment to load and much memory, so they stay for a minute after
    /// they were used.
    [[nodiscard]] static std::shared_ptr<const TextNetworks> open();

    /// Nothing when it was stopped or failed.
    [[nodiscard]] std::optional<std::vector<ReadLine>> read(const QImage &picture, const std::stop_token &stop) const;

private:
    TextNetworks(TextLineFinder finder, TextLineReader reader)
        : m_finder(std::move(finder))
        , m_reader(std::move(reader))
    {
    }

    TextLineFinder m_finder;
    TextLineReader m_reader;
};

}
