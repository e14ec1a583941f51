#include "Context/AccessibilitySnapshot.h"

#include <gtest/gtest.h>

using namespace duzedi;

namespace {

using Node = AccessibilitySnapshotNode;

Node deep(int depth)
{
    Node node{.title = "deepest"};
    for (; depth > 0; --depth) {
        Node parent;
        parent.children.push_back(std::move(node));
        node = std::move(parent);
    }
    return node;
}

}

TEST(AccessibilityText, HasALineForEachPartThatSaysSomethingNew)
{
    const Node window{
        .title = "Sign\t in\n",
        .children = {{.title = "Name", .value = "Name", .selectedText = " Ann "},
                     {.title = "SIGN in"},
                     {.title = "Password", .value = "hunter2", .isSecure = true, .children = {{.title = "Show"}}},
                     deep(8)}};
    const auto text = AccessibilitySnapshotFormatter::format(window);
    EXPECT_EQ(text.text.toStdString(), "Sign in\n  Name Name Ann\n    Show\n            deepest");
    EXPECT_EQ(text.nodeCount, 14);
    EXPECT_FALSE(text.wasTruncated);
}

TEST(AccessibilityText, EndsAtItsLimits)
{
    const Node window{.title = "abc", .children = {{.title = "def"}}};
    const std::pair<AccessibilitySnapshotLimits, AccessibilitySnapshotText> cases[] = {
        {{2, 9}, {"abc\n  def", 2, false}},
        {{2, 8}, {"abc\n  de", 2, true}},
        {{1, 9}, {"abc", 1, true}},
    };
    for (const auto &[limits, expected] : cases)
        EXPECT_EQ(AccessibilitySnapshotFormatter::format(window, limits), expected);
    EXPECT_EQ(AccessibilitySnapshotFormatter::format({}), AccessibilitySnapshotText());
}
