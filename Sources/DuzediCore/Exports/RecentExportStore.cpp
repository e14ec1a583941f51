#include "Exports/RecentExportStore.h"

#include "Exports/ExportedAssetJson.h"
#include "Storage/StoredJson.h"

#include <algorithm>

namespace duzedi {

RecentExportStore::RecentExportStore(UserDefaults &defaults, QString key, int maxItems)
    : m_defaults(defaults)
    , m_key(std::move(key))
    , m_maxItems(static_cast<std::size_t>(std::max(maxItems, 0)))
{
}

std::vector<ExportedAsset> RecentExportStore::load() const
{
    return loadStored<Assets>(m_defaults.read(), m_key).value_or(std::nullopt).value_or(Assets());
}

std::vector<ExportedAsset> RecentExportStore::record(const ExportedAsset &asset)
{
    return change(asset.url, [&](Assets &assets) {
        assets.insert(assets.begin(), asset);
        if (assets.size() > m_maxItems)
            assets.resize(m_maxItems);
    });
}

std::vector<ExportedAsset> RecentExportStore::remove(const QUrl &url)
{
    return change(url, [](Assets &) {});
}

/// Once the entry of this file is out of the list.
std::vector<ExportedAsset> RecentExportStore::change(const QUrl &url, const std::function<void(Assets &)> &edit)
{
    Assets assets;
    const auto saved = updateStored<Assets>(m_defaults, m_key, [&](const auto &stored, DefaultsValues &) {
        assets = stored.value_or(std::nullopt).value_or(Assets());
        std::erase_if(assets, [&](const ExportedAsset &asset) { return asset.url == url; });
        edit(assets);
        return assets;
    });
    if (!saved)
        qWarning("recent exports not stored error=%s", qUtf8Printable(saved.error().message));
    return assets;
}

}
