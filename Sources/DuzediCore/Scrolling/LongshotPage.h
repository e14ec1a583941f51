#pragma once

#include "Scrolling/LongshotComposer.h"
#include "Scrolling/LongshotOverlapMatcher.h"

namespace duzedi {

/// What a scrolling capture has seen of a page: each new frame finds its place and adds what is new.
class LongshotPage {
public:
    /// False when there isn't memory for it.
    [[nodiscard]] bool begin(const PixelRows &frame, LongshotSample sample);

    /// What is known of the way to a frame.
    struct Move {
        /// One turn of the wheel led here: the frame counts as one of its own. Of the many on the way of a hand only
        /// few are needed.
        bool isStep = false;
        std::optional<double> expectedShift;
        /// The page has come to rest: it knows better than before what it has loaded, and marks nothing but what lies
        /// under the pointer. While it moves, only what appears at its end is new.
        bool isAtRest = true;
        std::optional<int> pointerRow; // of the frame
    };
    /// A frame that can't be placed changes nothing, nor does one from further up.
    struct Added {
        LongshotOverlapMatch overlap;
        bool hasChanged = false; // the picture
        bool isOutOfMemory = false;
    };
    [[nodiscard]] Added add(const PixelRows &frame, LongshotSample sample, const Move &move);
    /// Drops the end when it was only guessed: nothing that came later has confirmed it. Answers whether that was more
    /// than blank rows.
    [[nodiscard]] bool finish();

    /// Whether a frame shows what has been captured last.
    [[nodiscard]] bool recognises(const LongshotSample &sample) const;

    [[nodiscard]] const LongshotComposer &picture() const { return m_picture; }
    [[nodiscard]] int frameCount() const { return m_frameCount; }
    [[nodiscard]] int guessesInARow() const { return m_guesses; }
    /// Nothing in its middle yet. The page then begins where something appears.
    [[nodiscard]] bool isBlank() const;
    /// How far the page may move so that the next frame can be recognised.
    [[nodiscard]] int largestStep() const;
    /// From this row on the last frame has changed the picture.
    [[nodiscard]] int changedFrom() const { return m_changedFrom; }

private:
    struct Place {
        LongshotSample sample;
        int top = 0; // in the picture
        int seam = 0; // what lies above this row may not belong to the page: a header
    };

    [[nodiscard]] RowRange markedRows(const PixelRows &frame, int top, int knownRows, int pointerRow) const;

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
