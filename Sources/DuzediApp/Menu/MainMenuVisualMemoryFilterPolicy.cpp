#include "Menu/MainMenuVisualMemoryFilterPolicy.h"

#include "Memory/VisualMemoryOrdering.h"
#include "Memory/VisualMemorySearch.h"

namespace duzedi {

namespace {

std::optional<QString> collection(VisualMemoryQuickFilter filter)
{
    if (filter == VisualMemoryQuickFilter::favorite)
        return QStringLiteral("Favorites");
    if (filter == VisualMemoryQuickFilter::pinned)
        return QStringLiteral("Pinned");
    return {};
}

}

L10nKey titleKey(VisualMemoryQuickFilter filter)
{
    switch (filter) {
    case VisualMemoryQuickFilter::recent:
        break;
    case VisualMemoryQuickFilter::favorite:
        return L10nKey::menuVisualMemoryFilterFavorite;
    case VisualMemoryQuickFilter::pinned:
        return L10nKey::menuVisualMemoryFilterPinned;
    case VisualMemoryQuickFilter::images:
        return L10nKey::menuVisualMemoryFilterImages;
    case VisualMemoryQuickFilter::text:
        return L10nKey::menuVisualMemoryFilterText;
    }
    return L10nKey::menuVisualMemoryFilterRecent;
}

QList<VisualMemoryItem> MainMenuVisualMemoryFilterPolicy::apply(VisualMemoryQuickFilter filter, const QString &query,
                                                                const QList<VisualMemoryItem> &items)
{
    auto found = VisualMemorySearch::filter(items, query, collection(filter));
    if (filter == VisualMemoryQuickFilter::images || filter == VisualMemoryQuickFilter::text) {
        const bool wantsText = filter == VisualMemoryQuickFilter::text;
        found.removeIf([wantsText](const VisualMemoryItem &item) {
            return (item.kind == ExportKind::clipboardText) != wantsText;
        });
    }
    return VisualMemoryOrdering::chronological(std::move(found));
}

}
