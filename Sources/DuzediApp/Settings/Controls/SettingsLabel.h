#pragma once

#include "Glass/GlassLabel.h"
#include "Shell/Texts/L10nKey.h"

class QAbstractButton;
class QLabel;

namespace duzedi {

// Texts that change with the language of the program.

/// The name of a setting, or of a group of them. It wraps.
[[nodiscard]] QLabel *settingsLabel(L10nKey key, double size = 12.5, QFont::Weight weight = QFont::DemiBold,
                                    GlassTextLevel level = GlassTextLevel::primary);
/// An explanation below a setting.
[[nodiscard]] QLabel *settingsHint(L10nKey key);

void showText(QAbstractButton &button, L10nKey key);

}
