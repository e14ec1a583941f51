#include "Scrolling/LongshotPage.h"

#include <algorithm>
#include <functional>

namespace duzedi {

namespace {

constexpr double newReference = 0.4; // of the frame's height

}

bool LongshotPage::begin(const PixelRows &frame, LongshotSample sample)
{
    m_reference = m_newest = {std::move(sample), 0};
    m_frameCount = 1;
    m_changedFrom = 0;
    m_sureHeight = frame.height;
    return m_picture.begin(frame);
}

LongshotPage::Added LongshotPage::add(const PixelRows &frame, LongshotSample sample,
                                      std::optional<double> expectedShift, bool isStep)
{
    Added added{LongshotOverlapMatcher::match(m_reference.sample, sample, expectedShift)};
    if (added.overlap.kind == LongshotOverlap::Kind::unknown && m_newest.top != m_reference.top) {
        // A quick hand: only the newest frame still shows a part of this one.
        added.overlap = LongshotOverlapMatcher::match(m_newest.sample, sample);
        if (added.overlap.kind == LongshotOverlap::Kind::unknown)
            return added;
        m_reference = m_newest;
        ++m_frameCount;
    }
    const int top = m_reference.top + added.overlap.shift;
    if (added.overlap.kind != LongshotOverlap::Kind::moved || top <= m_newest.top)
        return added;
    if (!m_picture.join(frame, top, added.overlap.seam)) {
        added.isOutOfMemory = true;
        return added;
    }
    added.hasGrown = true;
    m_changedFrom = top + added.overlap.seam;
    m_newest = {std::move(sample), top};
    m_guesses = added.overlap.isGuess ? m_guesses + 1 : 0;
    if (m_guesses == 0) {
        m_sureHeight = m_picture.height();
        m_topBar = added.overlap.exclusions.topHeight;
    }
    if (isStep || added.overlap.shift >= newReference * frame.height) {
        m_reference = m_newest;
        ++m_frameCount;
    }
    return added;
}

int LongshotPage::largestStep() const
{
    return LongshotOverlapMatcher::largestClearShift(m_newest.sample, m_topBar);
}

bool LongshotPage::finish()
{
    const int guessed = m_picture.height() - m_sureHeight;
    m_picture.cut(m_sureHeight);
    const auto &rows = m_newest.sample.rows;
    return guessed > 0 && std::adjacent_find(rows.begin(), rows.end(), std::not_equal_to<>()) != rows.end();
}

}
