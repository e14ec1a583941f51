#pragma once

#include <QString>

#include <optional>
#include <vector>

namespace duzedi {

/// A part of a window as its program describes it to others.
struct AccessibilitySnapshotNode {
    std::optional<QString> title;
    std::optional<QString> value;
    std::optional<QString> description;
    std::optional<QString> selectedText;
    bool isSecure = false; // its own text is nobody's business
    std::vector<AccessibilitySnapshotNode> children;

    bool operator==(const AccessibilitySnapshotNode &) const = default;
};

struct AccessibilitySnapshotLimits {
    int maxNodes = 2000;
    int maxCharacters = 200000;
};

struct AccessibilitySnapshotText {
    QString text; // a line for each part that has text, indented by its depth
    int nodeCount = 0;
    bool wasTruncated = false;

    bool operator==(const AccessibilitySnapshotText &) const = default;
};

namespace AccessibilitySnapshotFormatter {

/// Depth first, and each text once.
[[nodiscard]] AccessibilitySnapshotText format(const std::optional<AccessibilitySnapshotNode> &root,
                                               const AccessibilitySnapshotLimits &limits = {});

}

}
