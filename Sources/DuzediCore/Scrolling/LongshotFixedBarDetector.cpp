#include "Scrolling/LongshotFixedBarDetector.h"

#include <algorithm>
#include <numeric>

namespace duzedi::LongshotFixedBarDetector {

namespace {

constexpr double largestBar = 0.25; // of the height
constexpr double largestSide = 0.33; // of the width

/// How much each row, or column, has changed in its place: the mean over its cells.
using Profile = std::vector<double>;

struct Profiles {
    Profile rows;
    Profile columns;
};

Profiles changes(const LongshotSample &a, const LongshotSample &b)
{
    Profiles changes{Profile(a.rows.size()), Profile(LongshotSample::columns)};
    for (std::size_t y = 0; y < a.rows.size(); ++y) {
        for (std::size_t column = 0; column < LongshotSample::columns; ++column) {
            const int change = std::abs(int(a.rows[y][column]) - int(b.rows[y][column]));
            changes.rows[y] += change / double(LongshotSample::columns);
            changes.columns[column] += change / double(a.rows.size());
        }
    }
    return changes;
}

/// Nearly nothing, or little beside what moves: headers can be translucent.
double stillness(const Profile &profile)
{
    const auto quarter = std::ptrdiff_t(profile.size() / 4);
    const double middle =
        std::accumulate(profile.begin() + quarter, profile.end() - quarter, 0.0) / double(profile.size() / 2 + 1);
    return std::clamp(0.2 * middle, 0.1, 6.0);
}

template <typename Iterator>
int stableLength(Iterator from, Iterator to, double threshold, double largest)
{
    const auto limit = std::ptrdiff_t(largest * double(to - from));
    return int(std::find_if(from, from + limit, [=](double change) { return change > threshold; }) - from);
}

}

Exclusions detect(const LongshotSample &previous, const LongshotSample &current)
{
    const auto [rows, columns] = changes(previous, current);
    const double rowThreshold = stillness(rows);
    const double columnThreshold = stillness(columns);
    return {stableLength(rows.begin(), rows.end(), rowThreshold, largestBar),
            stableLength(rows.rbegin(), rows.rend(), rowThreshold, largestBar),
            stableLength(columns.begin(), columns.end(), columnThreshold, largestSide),
            stableLength(columns.rbegin(), columns.rend(), columnThreshold, largestSide)};
}

}
