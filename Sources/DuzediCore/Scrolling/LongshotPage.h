#pragma once

#include "Scrolling/LongshotComposer.h"
#include "Scrolling/LongshotOverlapMatcher.h"

namespace duzedi {

/// What a scrolling capture has seen of a page: each new frame finds its place and adds what is new.
class LongshotPage {
public:
    /// False when there isn't memory for it.
    [[nodiscard]] bool begin(const PixelRows &frame, LongshotSample sample);

    /// A frame that can't be placed changes nothing, nor does one from further up.
    struct Added {
        LongshotOverlap overlap;
        bool hasGrown = false;
        bool isOutOfMemory = false;
    };
    /// After a scroll of known height the frame is one of its own; of the many on the way of a hand only few are
    /// needed.
    [[nodiscard]] Added add(const PixelRows &frame, LongshotSample sample, std::optional<double> expectedShift,
                            bool isStep);
    /// Drops the end when it was only guessed: nothing that came later has confirmed it. Answers whether that was more
    /// than blank rows.
    [[nodiscard]] bool finish();

    [[nodiscard]] const LongshotComposer &picture() const { return m_picture; }
    [[nodiscard]] int frameCount() const { return m_frameCount; }
    [[nodiscard]] int guessesInARow() const { return m_guesses; }
    /// How far the page may move so that the next frame can be recognised.
    [[nodiscard]] int largestStep() const;
    /// From this row on the last frame has changed the picture.
    [[nodiscard]] int changedFrom() const { return m_changedFrom; }

private:
    struct Place {
        LongshotSample sample;
        int top = 0; // in the picture
    };

    LongshotComposer m_picture;
    Place m_reference; // what new frames are compared with
    Place m_newest;
    int m_frameCount = 0;
    int m_changedFrom = 0;
    int m_sureHeight = 0;
    int m_guesses = 0;
    int m_topBar = 0;
};

}
