#pragma once

#include "Settings/SettingsCardKind.h"

#include <QString>

#include <vector>

/// Which cards the settings show.
namespace duzedi::SettingsSearchPolicy {

[[nodiscard]] const std::vector<SettingsCardKind> &cards(SettingsCategory category);
[[nodiscard]] SettingsCategory category(SettingsCardKind card);

/// The cards of the category; with a query, those of all categories that speak of it.
[[nodiscard]] std::vector<SettingsCardKind> visibleCards(SettingsCategory category, const QString &query);

/// All that a query may find a card by, in the language of the moment.
[[nodiscard]] QString searchText(SettingsCardKind card);

}
