#include "Scrolling/LongshotPage.h"

#include <algorithm>
#include <functional>
#include <span>

namespace duzedi {

namespace {

constexpr double newReference = 0.4; // of the frame's height
constexpr double largestMark = 0.3; // else it is the page that has changed

bool areBlank(std::span<const LongshotSample::Row> rows)
{
    return std::adjacent_find(rows.begin(), rows.end(), std::not_equal_to<>()) == rows.end();
}

/// Whether the new frame shows all that the old one does, and more where that was blank.
bool onlyAdds(const LongshotSample &previous, const LongshotSample &current)
{
    for (std::size_t y = 1; y < previous.rows.size(); ++y) {
        if (current.rows[y] != previous.rows[y] && previous.rows[y] != previous.rows[y - 1])
            return false;
    }
    return true;
}

}

bool LongshotPage::begin(const PixelRows &frame, LongshotSample sample)
{
    m_reference = m_newest = {std::move(sample), 0, 0};
    m_frameCount = 1;
    m_changedFrom = 0;
    m_sureHeight = frame.height;
    return m_picture.begin(frame);
}

LongshotPage::Added LongshotPage::add(const PixelRows &frame, LongshotSample sample, const Move &move)
{
    Added added{LongshotOverlapMatcher::match(m_reference.sample, sample, move.expectedShift)};
    if (added.overlap.kind == LongshotOverlapMatch::Kind::unknown && isBlank() && onlyAdds(m_newest.sample, sample)) {
        added.overlap = {.kind = LongshotOverlapMatch::Kind::moved};
        added.hasChanged = begin(frame, std::move(sample));
        added.isOutOfMemory = !added.hasChanged;
        return added;
    }
    if (added.overlap.kind == LongshotOverlapMatch::Kind::unknown && m_newest.top != m_reference.top) {
        // A quick hand: only the newest frame still shows a part of this one.
        added.overlap = LongshotOverlapMatcher::match(m_newest.sample, sample);
        if (added.overlap.kind == LongshotOverlapMatch::Kind::unknown)
            return added;
        m_reference = m_newest;
        ++m_frameCount;
    }
    const int top = m_reference.top + added.overlap.shift;
    const bool isNew = top > m_newest.top || (top == m_newest.top && move.isAtRest);
    if (added.overlap.kind == LongshotOverlapMatch::Kind::unknown || !isNew)
        return added;
    const int firstSeam = top == m_newest.top ? m_newest.seam : added.overlap.seam;
    const int seam = move.isAtRest ? firstSeam : added.overlap.lowestSeam;
    const int knownRows = m_newest.top + frame.height - top - added.overlap.exclusions.bottomHeight;
    const RowRange marked = move.pointerRow ? markedRows(frame, top, knownRows, *move.pointerRow) : RowRange();
    if (!m_picture.join(frame, top, seam, marked)) {
        added.isOutOfMemory = true;
        return added;
    }
    added.hasChanged = true;
    m_changedFrom = top + seam;
    m_newest = {std::move(sample), top, firstSeam};
    if (top == m_reference.top) {
        m_reference = m_newest;
        return added;
    }
    m_guesses = added.overlap.isGuess ? m_guesses + 1 : 0;
    if (m_guesses == 0) {
        m_sureHeight = m_picture.height();
        m_topBar = added.overlap.exclusions.topHeight;
    }
    if (move.isStep || added.overlap.shift >= newReference * frame.height) {
        m_reference = m_newest;
        ++m_frameCount;
    }
    return added;
}

/// Around the pointer, the rows that the picture already has in another look: without the mark.
RowRange LongshotPage::markedRows(const PixelRows &frame, int top, int knownRows, int pointerRow) const
{
    constexpr int largestGap = 24; // between lines of text that are marked together
    const auto isMarked = [&, picture = m_picture.rows()](int y) {
        return !std::equal(frame.row(y), frame.row(y) + frame.width, picture.row(top + y));
    };
    RowRange marked{pointerRow, pointerRow};
    for (int y = pointerRow; y < knownRows && y <= marked.to + largestGap; ++y) {
        if (isMarked(y))
            marked.to = y + 1;
    }
    for (int y = std::min(pointerRow, knownRows) - 1; y >= 0 && y >= marked.from - largestGap; --y) {
        if (isMarked(y))
            marked.from = y;
    }
    const bool isMark = marked.to - marked.from <= largestMark * frame.height;
    return isMark ? marked : RowRange();
}

int LongshotPage::largestStep() const
{
    return LongshotOverlapMatcher::largestClearShift(m_newest.sample, m_topBar);
}

bool LongshotPage::recognises(const LongshotSample &sample) const
{
    return sample == m_newest.sample || isBlank()
        || LongshotOverlapMatcher::match(m_reference.sample, sample).kind != LongshotOverlapMatch::Kind::unknown;
}

bool LongshotPage::isBlank() const
{
    const std::span rows(m_newest.sample.rows);
    return m_frameCount == 1 && m_newest.top == 0 && areBlank(rows.subspan(rows.size() / 4, rows.size() / 2));
}

bool LongshotPage::finish()
{
    const int guessed = m_picture.height() - m_sureHeight;
    m_picture.cut(m_sureHeight);
    return guessed > 0 && !areBlank(m_newest.sample.rows);
}

}
