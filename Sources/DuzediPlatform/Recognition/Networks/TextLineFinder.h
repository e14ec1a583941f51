#pragma once

#include "Recognition/Networks/OnnxNetwork.h"

#include <QRect>

#include <opencv2/core.hpp>

namespace duzedi {

/// Finds where lines of text are in a picture of a screen.
class TextLineFinder {
public:
    explicit TextLineFinder(OnnxNetwork network)
        : m_network(std::move(network))
    {
    }

    /// `picture` is at the size at which people see it: the network knows text of 8 to 60 pixels.
    /// Nothing when it was stopped or failed.
    [[nodiscard]] std::optional<std::vector<cv::Rect>> find(const cv::Mat &picture, const std::stop_token &stop) const;

private:
    [[nodiscard]] bool fillTile(const cv::Mat &picture, const cv::Rect &tile, cv::Mat &likelihood,
                                const std::stop_token &stop) const;

    OnnxNetwork m_network;
};

}
