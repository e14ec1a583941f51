#pragma once

#include "Exports/ExportKind.h"
#include "Memory/RetentionPeriod.h"

namespace duzedi {

struct AppPreferences;

/// How long the preferences keep items of a kind.
[[nodiscard]] VisualMemoryRetentionPeriod retentionPeriod(const AppPreferences &preferences, ExportKind kind);

/// Whether the two keep items of the library differently.
[[nodiscard]] bool differInRetention(const AppPreferences &a, const AppPreferences &b);

}
