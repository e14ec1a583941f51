#pragma once

#include "Memory/VisualMemoryItem.h"

/// Names and tags items of the library by simple rules: from their text, where they came from, and their file's name.
namespace duzedi::VisualMemorySummaryTagger {

struct Subject {
    QString fileName; // with its ending
    QString ocrText; // what was recognised in the picture, or the copied text
    VisualMemorySource source;
    ExportKind kind = ExportKind::screenshot;
};

/// One line of at most 86 characters; only the host of a copied address may be longer. Never empty.
[[nodiscard]] QString makeSummary(const Subject &subject);
/// At most 8 different ones.
[[nodiscard]] QStringList makeTags(const Subject &subject);

}
