#include "Scrolling/LongshotOverlapMatcher.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace duzedi::LongshotOverlapMatcher {

namespace {

using Exclusions = LongshotFixedBarDetector::Exclusions;
using Kind = LongshotOverlapMatch::Kind;

constexpr double acceptedCost = 0.15;
constexpr double clearlyBetter = 0.4; // times the next best's cost
constexpr double plausibleCost = 0.1; // of a place that fits but for an animation
constexpr double farMore = 3; // times the texture that speaks for the best place
constexpr double hopelessCost = 0.7;
constexpr int partHeight = 12; // rows
constexpr double freeShare = 0.2; // of the texture
constexpr int neighbourhood = 3; // rows; next to the right place the cost is low as well
constexpr double nearlyEqual = 0.005;
constexpr double exactness = 2; // rows between the expected and the found place
/// Of brightness in the rows that both frames show: less than a short line of text is nothing to go by.
constexpr double leastTexture = 400;
constexpr double leastOverlap = 1 / 12.0; // of the height, beside what doesn't scroll

/// Rows without the columns that don't scroll, and how much they differ from the rows above them, summed up.
struct Scrolled {
    std::vector<LongshotSample::Row> rows;
    std::vector<double> textureAbove; // row y: of all rows before it

    Scrolled(const LongshotSample &sample, const Exclusions &exclusions)
        : rows(sample.rows)
        , textureAbove(sample.rows.size() + 1)
    {
        for (LongshotSample::Row &row : rows) {
            std::fill_n(row.begin(), exclusions.leftWidth, std::uint8_t(0));
            std::fill_n(row.rbegin(), exclusions.rightWidth, std::uint8_t(0));
        }
        for (std::size_t y = 0; y < rows.size(); ++y)
            textureAbove[y + 1] = textureAbove[y] + double(y ? difference(&rows[y], &rows[y - 1], 1) : 0);
    }

    [[nodiscard]] double texture(int from, int to) const
    {
        return textureAbove[std::size_t(to)] - textureAbove[std::size_t(from)];
    }
};

struct Place {
    int shift = 0;
    double cost = 1;
    double texture = 0;
};

struct Search {
    Scrolled previous;
    Scrolled current;
    int top = 0;
    int bottom = 0;

    /// What differs, in relation to what there is to differ. A small part may differ as it likes: the line under the
    /// pointer, something that moves. In a wrong place all parts do.
    [[nodiscard]] Place place(int shift) const
    {
        if (!isWorthALook(shift))
            return {shift, hopelessCost};
        std::vector<Part> parts;
        double texture = 0;
        double differing = 0;
        for (int y = top; y < bottom - shift; y += partHeight) {
            parts.push_back(partAt(y, shift));
            texture += parts.back().texture;
            differing += parts.back().differing;
        }
        if (texture < leastTexture)
            return {shift};
        std::sort(parts.begin(), parts.end(), [](const Part &a, const Part &b) { return a.differing > b.differing; });
        double left = texture;
        for (const Part &part : parts) {
            if (left - part.texture < (1 - freeShare) * texture)
                break;
            left -= part.texture;
            differing -= part.differing;
        }
        return {shift, differing / left, texture};
    }

private:
    struct Part {
        double differing;
        double texture;
    };

    [[nodiscard]] Part partAt(int y, int shift) const
    {
        const int end = std::min(y + partHeight, bottom - shift);
        return {double(difference(&previous.rows[std::size_t(y + shift)], &current.rows[std::size_t(y)], end - y)),
                previous.texture(y + shift, end + shift) + current.texture(y, end)};
    }

    /// Most places are wrong, and a few parts show it: hardly any of them fits.
    [[nodiscard]] bool isWorthALook(int shift) const
    {
        int looks = 0;
        int fits = 0;
        for (int y = top; y < bottom - shift; y += 5 * partHeight) {
            const Part part = partAt(y, shift);
            ++looks;
            fits += part.differing <= acceptedCost * part.texture;
        }
        return looks < 6 || 4 * fits >= looks;
    }
};

/// The rows at an edge up to the last one with something to see, as long as both frames show the same.
template <typename Row>
int barHeight(Row a, Row b, std::ptrdiff_t limit)
{
    int bar = 0;
    for (int y = 0; y < limit && a[y] == b[y]; ++y) {
        if (a[y] != a[y + 1])
            bar = y + 1;
    }
    return bar;
}

/// Whether the frames have nothing but the same blank rows in common after this shift.
bool isBlank(const LongshotSample &previous, const LongshotSample &current, int shift)
{
    const auto limit = std::ptrdiff_t(previous.rows.size() / 4);
    const int top = barHeight(previous.rows.begin(), current.rows.begin(), limit);
    const int bottom = barHeight(previous.rows.rbegin(), current.rows.rbegin(), limit);
    const int rows = previous.height() - top - bottom - shift;
    if (shift <= 0 || rows <= 1)
        return false;
    const LongshotSample::Row *a = &previous.rows[std::size_t(top + shift)];
    const LongshotSample::Row *b = &current.rows[std::size_t(top)];
    return difference(a, b, rows) == 0 && difference(a, a + 1, rows - 1) + difference(b, b + 1, rows - 1) == 0;
}

/// The place with the lowest cost, or the expected one where it is no worse.
Place bestOf(const std::vector<Place> &places, std::optional<double> expectedShift)
{
    const Place best =
        *std::min_element(places.begin(), places.end(), [](const Place &a, const Place &b) { return a.cost < b.cost; });
    const auto distance = [&](const Place &place) { return std::abs(place.shift - *expectedShift); };
    Place chosen = best;
    for (const Place &place : places) {
        if (expectedShift && place.cost <= best.cost + nearlyEqual && distance(place) <= exactness
            && distance(place) < distance(chosen))
            chosen = place;
    }
    return chosen;
}

/// In the middle of the first stretch of some length in which both frames show the same, else of the longest one: clear
/// of anything that doesn't scroll. Looks from `first` towards `last`.
int seamFor(const Search &search, int shift, int first, int last)
{
    constexpr int same = 2 * LongshotSample::columns;
    constexpr int enough = 40; // rows
    const int direction = first <= last ? 1 : -1;
    int seam = search.top;
    int longest = 0;
    int length = 0;
    for (int y = first; y != last + direction && longest < enough; y += direction) {
        const bool fits =
            difference(&search.previous.rows[std::size_t(y + shift)], &search.current.rows[std::size_t(y)], 1) <= same;
        length = fits ? length + 1 : 0;
        if (length > longest) {
            longest = length;
            seam = y - direction * (length / 2);
        }
    }
    return seam;
}

}

int largestShift(int height)
{
    const int overlap = height < 512 ? 64 : height / 8;
    return std::max(std::min(int(0.78 * height), height - overlap), 0);
}

int largestClearShift(const LongshotSample &frame, int topBar)
{
    constexpr double enough = 3 * leastTexture;
    const Scrolled scrolled(frame, {});
    int row = frame.height() - 1;
    while (row > 0 && scrolled.texture(row, frame.height()) < enough)
        --row;
    return std::clamp(row - topBar, 0, largestShift(frame.height()));
}

LongshotOverlapMatch match(const LongshotSample &previous, const LongshotSample &current,
                           std::optional<double> expectedShift)
{
    LongshotOverlapMatch result;
    if (previous.height() != current.height())
        return result;
    if (expectedShift && isBlank(previous, current, int(std::lround(*expectedShift)))) {
        result.kind = Kind::moved;
        result.shift = int(std::lround(*expectedShift));
        result.cost = 0;
        result.isGuess = true;
        return result;
    }
    if (previous == current)
        return {.kind = Kind::still, .cost = 0};
    result.exclusions = LongshotFixedBarDetector::detect(previous, current);
    const Search search{{previous, result.exclusions},
                        {current, result.exclusions},
                        result.exclusions.topHeight,
                        previous.height() - result.exclusions.bottomHeight};

    const int height = previous.height();
    const int limit = std::min(largestShift(height), search.bottom - search.top - int(leastOverlap * height));
    // What lies still on a page that hasn't moved speaks for it.
    std::vector<Place> places{Search{{previous, {}}, {current, {}}, 0, height}.place(0)};
    for (int shift = 1; shift <= limit; ++shift)
        places.push_back(search.place(shift));

    const Place best = bestOf(places, expectedShift);
    result.shift = best.shift;
    result.cost = best.cost;
    bool hasRival = false;
    for (const Place &place : places) {
        if (std::abs(place.shift - best.shift) <= neighbourhood)
            continue;
        result.nextBestCost = std::min(result.nextBestCost, place.cost);
        hasRival |= place.cost < plausibleCost && place.texture > farMore * best.texture;
    }

    const bool isClear = !hasRival && best.cost <= clearlyBetter * result.nextBestCost - nearlyEqual;
    result.isGuess = !isClear && expectedShift && std::abs(best.shift - *expectedShift) <= exactness;
    // At the limit the right place may lie behind it.
    const bool isAtLimit = best.shift == limit && best.cost > nearlyEqual;
    if (isAtLimit || result.cost > acceptedCost || (!isClear && !result.isGuess))
        return result;
    result.kind = result.shift == 0 ? Kind::still : Kind::moved;
    const int last = search.bottom - result.shift - 1;
    result.seam = seamFor(search, result.shift, search.top, last);
    result.lowestSeam = seamFor(search, result.shift, last, search.top);
    return result;
}

}
