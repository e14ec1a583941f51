#pragma once

#include "Recognition/Networks/OnnxNetwork.h"
#include "Recognition/ReadLine.h"

#include <QStringList>

#include <opencv2/core.hpp>

namespace duzedi {

/// Reads single lines of English and Chinese text.
class TextLineReader {
public:
    /// The alphabet has an entry for each class that the network tells apart; the first is "no character".
    TextLineReader(OnnxNetwork network, QStringList alphabet)
        : m_network(std::move(network))
        , m_alphabet(std::move(alphabet))
    {
    }

    /// Nothing when it was stopped or failed.
    [[nodiscard]] std::optional<ReadLine> read(const cv::Mat &picture, const cv::Rect &line,
                                               const std::stop_token &stop) const;

private:
    OnnxNetwork m_network;
    QStringList m_alphabet;
};

}
