#pragma once

#include "Text/ScreenshotTranslation.h"

#include <variant>

namespace duzedi {

/// What the panel beside a screenshot shows of its text.
namespace TranslationPanel {

struct Hidden {
    bool operator==(const Hidden &) const = default;
};
/// Recognised text that can be copied and translated, or why there is none.
struct Source {
    QString sourceText;
    QString placeholder; // while there is no source text
    QString message;
    bool operator==(const Source &) const = default;
};
struct Translating {
    QString sourceText; // empty while it is not known yet
    bool operator==(const Translating &) const = default;
};
struct Success {
    ScreenshotTranslationResult result;
    bool operator==(const Success &) const = default;
};
struct Failed {
    QString sourceText;
    QString message;
    bool operator==(const Failed &) const = default;
};

}

using TranslationPanelState =
    std::variant<TranslationPanel::Hidden, TranslationPanel::Source, TranslationPanel::Translating,
                 TranslationPanel::Success, TranslationPanel::Failed>;

/// What was or will be translated; empty where there is nothing yet.
[[nodiscard]] QString sourceTextOf(const TranslationPanelState &state);

}
