#include "Memory/VisualMemoryItem.h"

#include <gtest/gtest.h>

using namespace duzedi;

TEST(Tags, HaveOneNormalForm)
{
    EXPECT_EQ(VisualMemoryItem::normalizedTag("  #Design System# "), "design-system");
    EXPECT_EQ(VisualMemoryItem::normalizedTag("# design"), "-design");
    EXPECT_EQ(VisualMemoryItem::normalizedTag("##"), "");
    EXPECT_EQ(
        VisualMemoryItem::normalizedUniqueTags({"Code", "code", " ", "#code", "Release Notes", "CAFÉ", "cafe\u0301"}),
        (QStringList{"code", "release-notes", "café"}));
}

TEST(Tags, RemovedOnesAreHidden)
{
    struct Case {
        QStringList tags, removed, visibleAutoTags, visibleTags;
    };
    const Case cases[] = {
        {{"Design", "design"}, {"DESIGN"}, {}, {"manual"}},
        {{"Design", "design"}, {"#design"}, {"Design", "design"}, {"design", "manual"}},
        {{"C#", "Manual"}, {"c"}, {"Manual"}, {"manual"}}, // stored as the application's name, removed in normal form
    };
    for (const auto &[tags, removed, visibleAutoTags, visibleTags] : cases) {
        VisualMemoryItem item;
        item.tags = tags;
        item.removedAutoTags = removed;
        item.manualTags = {"manual"};
        EXPECT_EQ(item.visibleAutoTags(), visibleAutoTags);
        EXPECT_EQ(item.visibleTags(), visibleTags);
    }
}
