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
    using Assets = std::vector<ExportedAsset>;
    return loadStored<Assets>(m_defaults, m_key).value_or(std::nullopt).value_or(Assets());
}

std::vector<ExportedAsset> RecentExportStore::record(const ExportedAsset &asset)
{
    auto assets = loadWithout(asset.url);
    assets.insert(assets.begin(), asset);
    if (assets.size() > m_maxItems)
        assets.resize(m_maxItems);
    persist(assets);
    return assets;
}

std::vector<ExportedAsset> RecentExportStore::remove(const QUrl &url)
{
    auto assets = loadWithout(url);
    persist(assets);
    return assets;
}

std::vector<ExportedAsset> RecentExportStore::loadWithout(const QUrl &url) const
{
    auto assets = load();
    std::erase_if(assets, [&](const ExportedAsset &asset) { return asset.url == url; });
    return assets;
}

void RecentExportStore::persist(const std::vector<ExportedAsset> &assets)
{
    if (const auto saved = saveStored(m_defaults, m_key, assets); !saved)
        qWarning("recent exports not stored error=%s", qUtf8Printable(saved.error().message));
}

}
