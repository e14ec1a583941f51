#pragma once

#include "Support/WaitUntil.h"

#include <QImage>

#include <functional>
#include <gtest/gtest.h>

namespace duzedi::testing {

/// Waits until `take` gives exactly this picture: the desktop's programs work side by side with the test.
inline ::testing::AssertionResult shows(const std::function<QImage()> &take, const QImage &expected)
{
    QImage last;
    if (waitUntil([&] { return (last = take()) == expected; }))
        return ::testing::AssertionSuccess();
    auto failure = ::testing::AssertionFailure()
        << "size " << last.width() << "x" << last.height() << " for " << expected.width() << "x" << expected.height();
    for (int y = 0; y < expected.height(); ++y) {
        for (int x = 0; x < expected.width(); ++x) {
            if (last.valid(x, y) && last.pixel(x, y) != expected.pixel(x, y)) {
                return failure << ", first difference at " << x << "," << y << ": " << std::hex << last.pixel(x, y)
                               << " for " << expected.pixel(x, y);
            }
        }
    }
    return failure;
}

}
