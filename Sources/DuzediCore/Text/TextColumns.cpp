#include "Text/TextColumns.h"

#include <algorithm>
#include <iterator>

namespace duzedi {

namespace {

using Lines = std::vector<RecognizedTextLine>;

constexpr std::size_t fewestLines = 3; // of a column

double median(std::vector<double> values)
{
    const auto middle = values.begin() + static_cast<std::ptrdiff_t>(values.size() / 2);
    std::nth_element(values.begin(), middle, values.end());
    return *middle;
}

double lineHeight(const Lines &lines)
{
    std::vector<double> heights;
    for (const auto &line : lines)
        heights.push_back(line.bounds.height);
    return median(std::move(heights));
}

/// Whether most lines are long and end near the same edge, as in a paragraph, and not like the cells of a table.
bool isProse(const Lines &lines)
{
    constexpr double longLine = 10; // times its height
    double widest = 0;
    std::vector<double> widths;
    for (const auto &line : lines) {
        widest = std::max(widest, line.bounds.width);
        widths.push_back(line.bounds.width);
    }
    const double usual = median(std::move(widths));
    return usual > 0.7 * widest && usual > longLine * lineHeight(lines);
}

/// Whether most lines of the shorter side have one at their height on the other.
bool areRows(const Lines &left, const Lines &right)
{
    const Lines &fewer = left.size() < right.size() ? left : right;
    const Lines &more = left.size() < right.size() ? right : left;
    std::vector<double> middles;
    for (const auto &line : more)
        middles.push_back(line.bounds.midY());
    std::sort(middles.begin(), middles.end());
    const auto hasPartner = [&](const RecognizedTextLine &line) {
        const double tolerance = 0.3 * line.bounds.height;
        const auto partner = std::lower_bound(middles.begin(), middles.end(), line.bounds.midY() - tolerance);
        return partner != middles.end() && *partner <= line.bounds.midY() + tolerance;
    };
    return 2 * std::count_if(fewer.begin(), fewer.end(), hasPartner) > std::ssize(fewer);
}

bool areBeside(const Lines &left, const Lines &right)
{
    const auto extent = [](const Lines &lines) {
        Rect around;
        for (const auto &line : lines)
            around = around.united(line.bounds);
        return around;
    };
    const Rect a = extent(left);
    const Rect b = extent(right);
    const double common = std::min(a.maxY(), b.maxY()) - std::max(a.minY(), b.minY());
    return common > 0.5 * std::min(a.height, b.height);
}

/// Parts the lines where a strip without text runs between them, if they are columns.
bool partColumns(Lines &lines, Lines &right)
{
    std::sort(lines.begin(), lines.end(), [](const auto &a, const auto &b) { return a.bounds.x < b.bounds.x; });
    const double gutter = lineHeight(lines);
    double end = lines.front().bounds.maxX();
    for (auto line = lines.begin(); line != lines.end(); ++line) {
        if (line->bounds.x > end + gutter) {
            const Lines before(lines.begin(), line);
            const Lines after(line, lines.end());
            const bool areColumns = std::min(before.size(), after.size()) >= fewestLines && areBeside(before, after)
                && (!areRows(before, after) || (isProse(before) && isProse(after)));
            if (areColumns) {
                right = after;
                lines = before;
                return true;
            }
        }
        end = std::max(end, line->bounds.maxX());
    }
    return false;
}

/// Parts the lines at the widest empty strip across them, such as the one below a title.
bool partSections(Lines &lines, Lines &below)
{
    std::sort(lines.begin(), lines.end(),
              [](const auto &a, const auto &b) { return a.bounds.maxY() > b.bounds.maxY(); });
    double widest = 0.5 * lineHeight(lines);
    auto section = lines.end();
    double end = lines.front().bounds.minY();
    for (auto line = lines.begin(); line != lines.end(); ++line) {
        if (end - line->bounds.maxY() > widest) {
            widest = end - line->bounds.maxY();
            section = line;
        }
        end = std::min(end, line->bounds.minY());
    }
    below.assign(std::make_move_iterator(section), std::make_move_iterator(lines.end()));
    lines.erase(section, lines.end());
    return !below.empty();
}

}

std::vector<Lines> textColumns(Lines lines)
{
    if (lines.size() < 2 * fewestLines)
        return {std::move(lines)};
    Lines rest;
    if (!partColumns(lines, rest) && !partSections(lines, rest))
        return {std::move(lines)};
    std::vector<Lines> columns = textColumns(std::move(lines));
    for (Lines &column : textColumns(std::move(rest)))
        columns.push_back(std::move(column));
    return columns;
}

}
