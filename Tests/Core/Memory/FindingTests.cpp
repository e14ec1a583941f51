#include "Memory/VisualMemoryCollections.h"
#include "Memory/VisualMemoryOrdering.h"
#include "Memory/VisualMemorySearch.h"

#include <gtest/gtest.h>

using namespace duzedi;

namespace {

VisualMemoryItem item(const QString &id, double createdAt = 0)
{
    VisualMemoryItem item;
    item.id = id;
    item.url = QUrl::fromLocalFile(id);
    item.createdAt = {createdAt};
    return item;
}

QStringList ids(const QList<VisualMemoryItem> &items)
{
    QStringList list;
    for (const auto &item : items)
        list += item.id;
    return list;
}

bool finds(const VisualMemoryItem &item, const QString &query, const std::optional<QString> &collection = {})
{
    return !VisualMemorySearch::filter({item}, query, collection).isEmpty();
}

}

TEST(LibraryOrder, IsNewestFirstThenById)
{
    const QString beyond = QString::fromUtf8("/a/\U0001F600"), privateUse = QString::fromUtf8("/a/\uE000");
    EXPECT_EQ(ids(VisualMemoryOrdering::chronological(
                  {item(beyond, 1), item("/a/2", 1), item(privateUse, 1), item("/a/10", 1), item("/z", 2)})),
              (QStringList{"/z", "/a/10", "/a/2", privateUse, beyond}));
}

TEST(LibraryOrder, PutsTheLastPinnedAtTheTop)
{
    auto undated = item("undated", 50), early = item("early", 5), late = item("late", 1);
    undated.isPinned = early.isPinned = late.isPinned = true;
    early.pinnedAt = Date{10};
    late.pinnedAt = Date{20};
    auto unpinned = item("unpinned", 99);
    unpinned.pinnedAt = Date{99}; // means nothing without the pin
    EXPECT_EQ(ids(VisualMemoryOrdering::pinnedFirst({item("newest", 100), unpinned, undated, early, late})),
              (QStringList{"late", "early", "undated", "newest", "unpinned"}));
}

TEST(LibrarySearch, LooksThroughAllTexts)
{
    auto page = item("/exports/Quarter One.png");
    page.summary = "Letter to the bank";
    page.ocrText = QString("x").repeated(200) + " INVOICE Crème BRÛLÉE " + QString("y").repeated(200) + " ΑΘΗΝΑ İzmir";
    page.contextText = "Kontext";
    page.sourceURL = QUrl("https://example.org/a b");
    page.browserDeepCaptureStatus = BrowserDeepCaptureStatus::metadataUnavailable;
    page.contextKind = VisualMemoryContextKind::zivudev;
    page.tags = {"Design System"};

    for (const char *query : {"", "  ", "  Invoice ", "metadata", "ZIVUDEV", "quarter one.png", "bank xxx", "a%20b",
                              "design-system", "brûlée", "bru\u0302le\u0301e", "αθηνα", "İZMIR", "x invoice", "k"})
        EXPECT_TRUE(finds(page, QString::fromUtf8(query))) << query;
    for (const char *query : {"brulee", "invoice letter", "design system", "file:"})
        EXPECT_FALSE(finds(page, QString::fromUtf8(query))) << query;
}

/// Texts are compared in blocks: a hit may lie across any of their edges.
TEST(LibrarySearch, FindsAWordWhereverItStands)
{
    for (int position = 0; position < 200; ++position) {
        auto page = item("/a");
        page.ocrText = QString("z").repeated(position) + "ZebrA" + QString("a").repeated(position % 7);
        EXPECT_TRUE(finds(page, "zebra")) << position;
        EXPECT_FALSE(finds(page, "zabra")) << position;
    }
}

TEST(LibrarySearch, KnowsCollections)
{
    auto favorite = item("favorite"), tagged = item("tagged"), fromApp = item("fromApp"), bare = item("bare");
    favorite.isFavorite = true;
    favorite.tags = {"Design System"};
    tagged.tags = {"favorites"};
    fromApp.sourceApp = "FAVORITES";
    bare.tags = {"gone"};
    bare.removedAutoTags = {"gone"};
    const QList<VisualMemoryItem> all{favorite, tagged, fromApp, bare};

    const std::pair<const char *, QStringList> cases[] = {
        {"Favorites", {"favorite", "tagged", "fromApp"}},
        {"favorites", {"tagged", "fromApp"}},
        {"Untagged", {"fromApp", "bare"}},
        {"untagged", {}},
        {"Design System", {}},
        {" design-system ", {"favorite"}},
        {"  ", ids(all)},
    };
    for (const auto &[collection, expected] : cases)
        EXPECT_EQ(ids(VisualMemorySearch::filter(all, "", QString(collection))), expected) << collection;
}

TEST(LibraryCollections, NameEachTagAndApplicationOnce)
{
    const auto with = [](const QStringList &tags, const QString &app) {
        auto result = item("x");
        result.tags = tags;
        result.sourceApp = app;
        return result;
    };
    EXPECT_EQ(
        VisualMemoryCollections::values({with({"figma", "zoo"}, " "), with({}, "Figma"), with({"Arch"}, "FIGMA")}),
        (QStringList{"arch", "Figma", "zoo"}));
    EXPECT_EQ(VisualMemoryCollections::values({with({}, "FIGMA"), with({"figma"}, "Figma")}), QStringList{"FIGMA"});
}
