#pragma once

#include "Exports/ExportedAsset.h"
#include "Storage/UserDefaults.h"

#include <functional>
#include <vector>

namespace duzedi {

/// The newest exports, newest first, one entry a file. Whether a file is still there is not looked at.
class RecentExportStore {
public:
    explicit RecentExportStore(UserDefaults &defaults, QString key = QStringLiteral("ruzidizo.recent.exports"),
                               int maxItems = 8);

    /// Empty when nothing is stored, or nothing that can be read.
    [[nodiscard]] std::vector<ExportedAsset> load() const;

    // Both answer the new list, also when it could not be stored; the old one then stays on the disk.
    std::vector<ExportedAsset> record(const ExportedAsset &asset);
    std::vector<ExportedAsset> remove(const QUrl &url);

private:
    using Assets = std::vector<ExportedAsset>;
    Assets change(const QUrl &url, const std::function<void(Assets &)> &edit);

    UserDefaults &m_defaults;
    QString m_key;
    std::size_t m_maxItems;
};

}
