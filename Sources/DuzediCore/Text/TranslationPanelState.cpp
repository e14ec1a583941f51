#include "Text/TranslationPanelState.h"

namespace duzedi {

namespace {

struct SourceText {
    QString operator()(const TranslationPanel::Hidden &) const { return {}; }
    QString operator()(const TranslationPanel::Success &success) const { return success.result.sourceText; }
    QString operator()(const auto &other) const { return other.sourceText; }
};

}

QString sourceTextOf(const TranslationPanelState &state)
{
    return std::visit(SourceText(), state);
}

}
