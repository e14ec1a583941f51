#include "Memory/VisualMemoryCollections.h"

#include <QCollator>
#include <QHash>

#include <algorithm>

namespace duzedi::VisualMemoryCollections {

QStringList values(const QList<VisualMemoryItem> &items)
{
    QStringList names;
    QHash<QString, qsizetype> positions; // by lower-cased name
    const auto add = [&](const QString &name, const QString &key) {
        const auto known = positions.constFind(key);
        if (known == positions.constEnd()) {
            positions.insert(key, names.size());
            names += name;
        } else if (names[*known] == key) {
            names[*known] = name; // "Figma" says more than "figma"
        }
    };

    for (const auto &item : items) {
        for (const auto &tag : item.visibleTags())
            add(tag, tag.toLower());
        if (const auto app = item.sourceApp.value_or(QString()).trimmed(); !app.isEmpty())
            add(app, app.toLower());
    }

    QCollator collator;
    collator.setCaseSensitivity(Qt::CaseInsensitive);
    std::stable_sort(names.begin(), names.end(),
                     [&](const QString &a, const QString &b) { return collator.compare(a, b) < 0; });
    return names;
}

}
