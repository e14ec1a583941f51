#include "Memory/VisualMemoryItem.h"

#include "Memory/TextMatching.h"

namespace duzedi {

QStringList VisualMemoryItem::visibleAutoTags() const
{
    if (removedAutoTags.isEmpty())
        return tags;

    QStringList removed;
    for (const auto &tag : removedAutoTags)
        removed += caselessKey(tag);

    // Removed tags are stored in normal form; an automatic one such as "c#" is not.
    QStringList visible;
    for (const auto &tag : tags) {
        if (!removed.contains(caselessKey(tag)) && !removed.contains(caselessKey(normalizedTag(tag))))
            visible += tag;
    }
    return visible;
}

QStringList VisualMemoryItem::visibleTags() const
{
    return normalizedUniqueTags(visibleAutoTags() + manualTags);
}

QString VisualMemoryItem::normalizedTag(const QString &tag)
{
    auto text = QStringView(tag).trimmed();
    while (text.startsWith(u'#'))
        text = text.sliced(1);
    while (text.endsWith(u'#'))
        text.chop(1);
    QString normalized = text.size() == tag.size() ? tag : text.toString(); // most are in normal form already
    return normalized.replace(u' ', u'-').toLower();
}

QStringList VisualMemoryItem::normalizedUniqueTags(const QStringList &tags)
{
    QStringList unique;
    QStringList known;
    unique.reserve(tags.size());
    known.reserve(tags.size());
    for (const auto &tag : tags) {
        const auto normalized = normalizedTag(tag);
        const auto key = caselessKey(normalized);
        if (normalized.isEmpty() || known.contains(key))
            continue;
        known += key;
        unique += normalized;
    }
    return unique;
}

}
