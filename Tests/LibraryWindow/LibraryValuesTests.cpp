#include "LibraryWindow/HoverTagStrip.h"
#include "LibraryWindow/LibraryContents.h"
#include "LibraryWindow/MasonryLayout.h"

#include <gmock/gmock.h>

#include <cmath>

using namespace duzedi;
using ::testing::ElementsAre;

namespace {

VisualMemoryItem item(const QString &id, double age, ExportKind kind = ExportKind::screenshot)
{
    VisualMemoryItem item;
    item.id = id;
    item.url = QUrl::fromLocalFile("/" + id);
    item.kind = kind;
    item.createdAt = {1000 - age};
    item.summary = "Notes about " + id;
    return item;
}

std::vector<std::string> shown(const LibraryContents &contents)
{
    std::vector<std::string> ids;
    for (qsizetype i = 0; i < contents.count(); ++i)
        ids.push_back(contents.item(i).id.toStdString());
    return ids;
}

class Contents : public ::testing::Test {
protected:
    Contents()
    {
        VisualMemoryItem favorite = item("old", 3);
        favorite.isFavorite = true;
        favorite.tags = {"work"};
        contents.setItems({favorite, item("text", 2, ExportKind::clipboardText), item("video", 1, ExportKind::videoMP4),
                           item("new", 0)});
    }
    LibraryContents contents;
};

}

TEST(MasonryLayout, PutsEachCardBelowTheShortestColumn)
{
    const VisualMemoryMasonryLayout layout{1000, 240, 14};
    const auto placements = layout.placements({1.5, 0.5, 4.0 / 3, 2});
    EXPECT_THAT(placements,
                ElementsAre(VisualMemoryMasonryLayout::Placement{0, 0, 0, 324, 216},
                            VisualMemoryMasonryLayout::Placement{1, 338, 0, 324, 440},
                            VisualMemoryMasonryLayout::Placement{2, 676, 0, 324, 243},
                            VisualMemoryMasonryLayout::Placement{3, 0, 230, 324, 162}));
    EXPECT_EQ(layout.contentHeight(placements), 454);
}

TEST(MasonryLayout, BearsAnyNumbers)
{
    for (const double width : {0.0, -5.0, std::nan("")})
        EXPECT_EQ((VisualMemoryMasonryLayout{width, 240, 14}.columnCount()), 1) << width;
    for (const double ratio : {0.0, -1.0, std::nan("")})
        EXPECT_EQ((VisualMemoryMasonryLayout{200, 200, 14}.placements({ratio}).front().height), 440) << ratio;
    EXPECT_EQ((VisualMemoryMasonryLayout{200, 200, 14}.placements({10}).front().height), 110);
}

TEST(HoverTagStrip, ShowsAsManyTagsAsFit)
{
    using Layout = HoverTagStrip::Layout;
    struct Case {
        qsizetype tags;
        double width;
        Layout expected;
    };
    for (const Case &c : {Case{5, 200, {3, 52, true}}, Case{2, 120, {2, 57, false}}, Case{3, 80, {1, 48, true}},
                          Case{2, 300, {2, 64, false}}, Case{2, 91, {1, 59, true}}, Case{2, 60, {1, 34, true}}})
        EXPECT_EQ(HoverTagStrip::layout(c.tags, c.width), c.expected) << c.tags << " in " << c.width;
}

TEST_F(Contents, CombinesSearchCollectionAndKind)
{
    EXPECT_THAT(shown(contents), ElementsAre("new", "video", "text", "old"));
    contents.setContentFilter(LibraryContents::Filter::image);
    EXPECT_THAT(shown(contents), ElementsAre("new", "video", "old"));
    contents.setCollection("Favorites");
    EXPECT_THAT(shown(contents), ElementsAre("old"));
    contents.setContentFilter(LibraryContents::Filter::text);
    EXPECT_THAT(shown(contents), ElementsAre());
    contents.setCollection(std::nullopt);
    contents.setContentFilter(LibraryContents::Filter::all);
    contents.setQuery("  ABOUT  ");
    EXPECT_EQ(contents.count(), 4);
    contents.setQuery("about n");
    EXPECT_THAT(shown(contents), ElementsAre("new"));
    contents.setQuery("about t");
    EXPECT_THAT(shown(contents), ElementsAre("text"));
}

TEST_F(Contents, ForgetsASelectionThatIsNotShown)
{
    contents.select("old");
    EXPECT_EQ(contents.detailedItem()->id, "old");
    contents.setQuery("video");
    EXPECT_EQ(contents.selectedItem(), nullptr);
    EXPECT_EQ(contents.detailedItem()->id, "video");
    contents.setQuery("nowhere");
    EXPECT_EQ(contents.detailedItem(), nullptr);
}
