#include "Memory/VisualMemoryOrdering.h"

#include <algorithm>
#include <limits>

namespace duzedi::VisualMemoryOrdering {

namespace {

/// UTF-16 puts the pairs that stand for high code points before U+E000; here they come last.
constexpr int codePointRank(QChar unit)
{
    return unit.isSurrogate() ? unit.unicode() + 0x10000 : unit.unicode();
}

bool isNewer(const VisualMemoryItem &a, const VisualMemoryItem &b)
{
    if (a.createdAt != b.createdAt)
        return a.createdAt > b.createdAt;
    return idPrecedes(a.id, b.id);
}

bool isPinnedBefore(const VisualMemoryItem &a, const VisualMemoryItem &b)
{
    if (a.isPinned != b.isPinned)
        return a.isPinned;
    constexpr Date earliest{-std::numeric_limits<double>::infinity()};
    const auto pinnedA = a.pinnedAt.value_or(earliest);
    const auto pinnedB = b.pinnedAt.value_or(earliest);
    if (a.isPinned && pinnedA != pinnedB)
        return pinnedA > pinnedB;
    return isNewer(a, b);
}

}

bool idPrecedes(const QString &a, const QString &b)
{
    const auto left = a.normalized(QString::NormalizationForm_C);
    const auto right = b.normalized(QString::NormalizationForm_C);
    return std::lexicographical_compare(left.begin(), left.end(), right.begin(), right.end(),
                                        [](QChar x, QChar y) { return codePointRank(x) < codePointRank(y); });
}

QList<VisualMemoryItem> chronological(QList<VisualMemoryItem> items)
{
    // The library nearly always is in this order, and then needs no copy.
    if (!std::is_sorted(items.cbegin(), items.cend(), isNewer))
        std::stable_sort(items.begin(), items.end(), isNewer);
    return items;
}

QList<VisualMemoryItem> pinnedFirst(QList<VisualMemoryItem> items)
{
    std::stable_sort(items.begin(), items.end(), isPinnedBefore);
    return items;
}

}
