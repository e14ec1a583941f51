#include "Text/TextColumns.h"

#include <algorithm>
#include <iterator>
#include <span>

namespace duzedi {

namespace {

using Lines = std::vector<const RecognizedTextLine *>;

constexpr std::ptrdiff_t fewestLines = 3; // of a column

/// The value below which this share of them lies.
double quantile(double share, std::vector<double> values)
{
    const auto place = values.begin() + static_cast<std::ptrdiff_t>(share * static_cast<double>(values.size()));
    std::nth_element(values.begin(), place, values.end());
    return *place;
}

double lineHeight(const Lines &lines)
{
    std::vector<double> heights;
    for (const auto *line : lines)
        heights.push_back(line->bounds.height);
    return quantile(0.5, std::move(heights));
}

/// Whether most lines are long and end near the same edge, as in a paragraph, and not like the cells of a table.
bool isProse(const Lines &lines)
{
    constexpr double longLine = 10; // times its height
    double widest = 0;
    std::vector<double> widths;
    for (const auto *line : lines) {
        widest = std::max(widest, line->bounds.width);
        widths.push_back(line->bounds.width);
    }
    const double usual = quantile(0.5, std::move(widths));
    return usual > 0.7 * widest && usual > longLine * lineHeight(lines);
}

/// Lines beside each other. None of them reaches into the next row.
using Row = std::span<const RecognizedTextLine *const>;

std::vector<Row> rowsOf(const Lines &linesFromTop)
{
    constexpr double overlap = 0.25; // of a line: boxes are larger than what they hold
    std::vector<Row> rows;
    auto first = linesFromTop.begin();
    double end = linesFromTop.front()->bounds.minY();
    for (auto line = first; line != linesFromTop.end(); ++line) {
        const Rect &box = (*line)->bounds;
        if (box.maxY() - overlap * box.height < end) {
            rows.emplace_back(first, line);
            first = line;
        }
        end = std::min(end, box.minY());
    }
    rows.emplace_back(first, linesFromTop.end());
    return rows;
}

/// What lies on both sides of a strip without text.
struct Sides {
    Lines left;
    Lines right;

    Sides(Row lines, double strip)
    {
        std::partition_copy(lines.begin(), lines.end(), std::back_inserter(left), std::back_inserter(right),
                            [strip](const auto *line) { return line->bounds.maxX() <= strip; });
    }
};

double middleOf(const Lines &lines)
{
    Rect extent;
    for (const auto *line : lines)
        extent = extent.united(line->bounds);
    return extent.midY();
}

/// Beside each other, and not the cells of a table or form: in most rows of those, both sides are centred.
bool areColumns(std::span<const Row> rows, double strip)
{
    const Sides all({rows.front().data(), rows.back().data() + rows.back().size()}, strip);
    if (std::min(std::ssize(all.left), std::ssize(all.right)) < fewestLines)
        return false;
    const double tolerance = 0.2 * lineHeight(all.left);
    int left = 0;
    int right = 0;
    int common = 0;
    int centred = 0;
    for (const Row &row : rows) {
        const Sides sides(row, strip);
        left += !sides.left.empty();
        right += !sides.right.empty();
        if (!sides.left.empty() && !sides.right.empty()) {
            ++common;
            centred += std::abs(middleOf(sides.left) - middleOf(sides.right)) <= tolerance;
        }
    }
    const int fewer = std::min(left, right);
    return 2 * common > fewer && (2 * centred <= fewer || (isProse(all.left) && isProse(all.right)));
}

/// A page that has two columns somewhere.
struct Page {
    Lines above;
    Lines left;
    Lines right;
    Lines below;
};

/// The longest columns with a strip between them that no line crosses. What crosses it is above or below them.
std::optional<Page> findColumns(const Lines &linesFromTop)
{
    const std::vector<Row> rows = rowsOf(linesFromTop);
    const double gutter = lineHeight(linesFromTop);
    std::optional<Page> page;
    std::ptrdiff_t longest = 0;
    for (const auto *candidate : linesFromTop) {
        const double strip = candidate->bounds.maxX();
        const auto isBlocked = [&](const Row &row) {
            return std::any_of(row.begin(), row.end(), [&](const auto *line) {
                return line->bounds.maxX() > strip && line->bounds.x < strip + gutter;
            });
        };
        for (auto end = rows.begin(); end != rows.end();) {
            const auto begin = std::find_if_not(end, rows.end(), isBlocked);
            end = std::find_if(begin, rows.end(), isBlocked);
            if (begin == end)
                break;
            const Row lines(begin->data(), std::prev(end)->data() + std::prev(end)->size());
            if (std::ssize(lines) <= longest || !areColumns({begin, end}, strip))
                continue;
            longest = std::ssize(lines);
            Sides sides(lines, strip);
            const auto first = linesFromTop.begin() + (lines.data() - linesFromTop.data());
            page = Page{{linesFromTop.begin(), first},
                        std::move(sides.left),
                        std::move(sides.right),
                        {first + longest, linesFromTop.end()}};
        }
    }
    return page;
}

/// From the middle of one line to that of the next.
double stepBetween(const RecognizedTextLine *above, const RecognizedTextLine *line)
{
    return above->bounds.midY() - line->bounds.midY();
}

/// A short line below both columns isn't the left one's, though it begins where that does.
void endLeftColumn(Page &page)
{
    std::vector<double> steps;
    for (auto line = std::next(page.left.begin()); line != page.left.end(); ++line)
        steps.push_back(stepBetween(*std::prev(line), *line));
    const double largeStep = 1.3 * quantile(0.25, std::move(steps)); // there may be many short paragraphs
    const double end = page.right.back()->bounds.minY();
    const auto last = std::adjacent_find(page.left.begin(), page.left.end(), [&](const auto *above, const auto *line) {
        return line->bounds.maxY() < end && stepBetween(above, line) > largeStep;
    });
    if (last == page.left.end() || std::abs((*last)->bounds.minY() - end) > 2 * largeStep)
        return; // a column may be longer than the other
    const Lines column(page.left.begin(), std::next(last));
    if (isProse(column) && isProse(page.right)) {
        page.below.insert(page.below.begin(), std::next(last), page.left.end());
        page.left = column;
    }
}

std::vector<Lines> columnsOf(Lines lines)
{
    if (lines.empty())
        return {};
    std::stable_sort(lines.begin(), lines.end(),
                     [](const auto *a, const auto *b) { return a->bounds.maxY() > b->bounds.maxY(); });
    std::optional<Page> page = findColumns(lines);
    if (!page)
        return {std::move(lines)};
    endLeftColumn(*page);
    std::vector<Lines> columns;
    for (Lines *part : {&page->above, &page->left, &page->right, &page->below})
        std::ranges::move(columnsOf(std::move(*part)), std::back_inserter(columns));
    return columns;
}

}

std::vector<std::vector<RecognizedTextLine>> textColumns(const std::vector<RecognizedTextLine> &lines)
{
    Lines all;
    for (const RecognizedTextLine &line : lines)
        all.push_back(&line);
    std::vector<std::vector<RecognizedTextLine>> columns;
    for (const Lines &column : columnsOf(std::move(all))) {
        std::vector<RecognizedTextLine> &copies = columns.emplace_back();
        std::transform(column.begin(), column.end(), std::back_inserter(copies),
                       [](const auto *line) { return *line; });
    }
    return columns;
}

}
