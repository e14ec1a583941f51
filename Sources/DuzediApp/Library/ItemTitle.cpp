#include "Library/ItemTitle.h"

#include "Shell/Texts/LocalizationStore.h"

#include <algorithm>
#include <iterator>

namespace duzedi {

namespace {

struct PlainSummary {
    QLatin1String stored;
    L10nKey title;
};

constexpr PlainSummary plainSummaries[] = {
    {QLatin1String("Screenshot"), L10nKey::visualMemoryContentTypeScreenshot},
    {QLatin1String("Long screenshot"), L10nKey::visualMemoryContentTypeLongshot},
    {QLatin1String("Copied text"), L10nKey::visualMemoryContentTypeCopiedText},
    {QLatin1String("Copied image"), L10nKey::visualMemoryContentTypeCopiedImage},
};

}

QString itemTitle(const VisualMemoryItem &item)
{
    const auto *const plain = std::find_if(std::begin(plainSummaries), std::end(plainSummaries),
                                           [&](const PlainSummary &summary) { return summary.stored == item.summary; });
    return plain == std::end(plainSummaries) ? item.summary : text(plain->title);
}

}
