#pragma once

#include "Memory/VisualMemoryItem.h"

#include <QHash>
#include <QList>
#include <QObject>

namespace duzedi {

/// How wide the pictures of the library are for their height. Their files are looked into once and in the background,
/// those of the newest items first.
class VisualMemoryImageMetrics : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

    static constexpr double unknownRatio = 4.0 / 3;

    /// Measures what isn't known yet. Called again meanwhile, it goes on with the new items.
    void measure(const QList<VisualMemoryItem> &items);
    /// Width by height; `unknownRatio` for texts and until the picture is measured.
    [[nodiscard]] double aspectRatio(const VisualMemoryItem &item) const
    {
        return m_ratios.value(item.id, unknownRatio);
    }

Q_SIGNALS:
    void measured();

private:
    struct Source {
        QString id;
        QString path;
    };
    void measureNext();

    QHash<QString, double> m_ratios;
    QList<Source> m_waiting;
    bool m_isMeasuring = false;
};

}
