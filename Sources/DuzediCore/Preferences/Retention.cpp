#include "Preferences/Retention.h"

#include "Preferences/AppPreferences.h"

#include <algorithm>

namespace duzedi {

VisualMemoryRetentionPeriod retentionPeriod(const AppPreferences &preferences, ExportKind kind)
{
    switch (kind) {
    case ExportKind::screenshot:
    case ExportKind::zivudev:
        return preferences.screenshotRetentionPeriod;
    case ExportKind::longshot:
        return preferences.longshotRetentionPeriod;
    case ExportKind::gif:
        return preferences.gifRetentionPeriod;
    case ExportKind::videoMP4:
    case ExportKind::videoMOV:
        return preferences.videoRetentionPeriod;
    case ExportKind::clipboardText:
        return preferences.clipboardTextRetentionPeriod;
    case ExportKind::clipboardImage:
        return preferences.clipboardImageRetentionPeriod;
    }
    return VisualMemoryRetentionPeriod::unlimited;
}

bool differInRetention(const AppPreferences &a, const AppPreferences &b)
{
    const auto kinds = allCases<ExportKind>();
    return a.visualMemoryStorageLimit != b.visualMemoryStorageLimit
        || std::any_of(kinds.begin(), kinds.end(),
                       [&](ExportKind kind) { return retentionPeriod(a, kind) != retentionPeriod(b, kind); });
}

}
