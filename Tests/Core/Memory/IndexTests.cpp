#include "Core/Memory/LibraryFolder.h"

#include "Memory/CopiedText.h"
#include "Memory/SensitiveText.h"
#include "Memory/VisualMemoryStore.h"

using namespace duzedi;

namespace {

class Index : public LibraryFolder {
protected:
    Index()
    {
        for (const char *path : {"/a", "/b", "/c"})
            store.upsert(item(path));
        list = read(index);
    }
    QStringList namesAfterRestart() const { return names(VisualMemoryStore(store.rootDirectory()).load()); }

    const QString changes = library + "index.changes.jsonl";
    QByteArray list;
};

}

TEST_F(Index, AddsALineForEachChangeAndReadsThemInTheirOrder)
{
    store.toggleFavorite("/a");
    store.remove(QUrl("file:///b"));
    store.upsert(item("/b"));
    store.upsert(item("/a"));
    store.remove(QUrl("file:///c"));
    EXPECT_EQ(read(index), list) << "the list of everything isn't written again";

    const auto restarted = VisualMemoryStore(store.rootDirectory()).load();
    EXPECT_EQ(restarted.items, store.load().items);
    EXPECT_EQ(names(restarted), (QStringList{"a", "b"}));
    EXPECT_TRUE(restarted.items[0].isFavorite);
}

TEST_F(Index, BearsAKillAtAnyMoment)
{
    const auto whole = read(changes);
    for (qsizetype length = whole.size(); length >= 0; length -= 7) {
        write(changes, whole.left(length));
        const auto left = namesAfterRestart();
        EXPECT_TRUE(left.endsWith("a")) << length;
        VisualMemoryStore(store.rootDirectory()).upsert(item("/new"));
        EXPECT_EQ(namesAfterRestart(), QStringList{"new"} + left) << length;
    }
}

TEST_F(Index, LosesOnlyTheLineThatIsDamaged)
{
    const auto lines = read(changes).split('\n');
    write(changes, "rubbish\n" + lines[1] + "\n");
    EXPECT_EQ(namesAfterRestart(), (QStringList{"c", "a"}));
    store.upsert(item("/d"));
    EXPECT_EQ(namesAfterRestart(), (QStringList{"d", "c", "a"}));
    EXPECT_TRUE(read(library + "index.changes.damaged.jsonl").startsWith("rubbish"));
}

TEST_F(Index, WritesEverythingAnewWhenManyChangesAreThere)
{
    auto large = item("/large");
    large.ocrText = QString(2'000'000, u'x');
    store.upsert(large);
    store.remove(QUrl("file:///b"));
    const auto before = read(changes);
    const auto items = store.load().items;
    store.compact();
    EXPECT_FALSE(exists(changes));
    EXPECT_EQ(VisualMemoryStore(store.rootDirectory()).load().items, items);

    write(changes, before); // as if the program had been killed before they were gone
    EXPECT_EQ(VisualMemoryStore(store.rootDirectory()).load().items, items);
}

TEST_F(Index, BringsNoDeletedItemBackWhenItsAnalysisEnds)
{
    store.remove(QUrl("file:///a"));
    VisualMemoryAnalysis analysis;
    analysis.summary = "found";
    analysis.thumbnailPath = write(library + "Thumbnails/a-thumb.jpg");
    EXPECT_EQ(names(store.setAnalysis("/a", analysis)), (QStringList{"c", "b"}));
    EXPECT_FALSE(QFileInfo::exists(*analysis.thumbnailPath));
    EXPECT_EQ(store.setAnalysis("/b", analysis).items[1].summary, "found");
}

TEST_F(Index, KeepsOnlyTheBeginningOfALongCopiedText)
{
    const QString text = QString("long text ").repeated(5000);
    auto copied = item(write(library + "Text/copied.txt", text.toUtf8()));
    copied.kind = ExportKind::clipboardText;
    copied.ocrText = text;
    const auto stored = store.upsert(copied).items[0];
    EXPECT_EQ(stored.ocrText.size(), CopiedText::longestEntry);
    EXPECT_EQ(CopiedText::whole(stored), text);
    QFile::remove(copied.url.toLocalFile());
    EXPECT_EQ(CopiedText::whole(stored), stored.ocrText);
}

TEST(SensitiveText, KnowsPasswordsKeysAndTokens)
{
    const QString token = QString("aB3").repeated(16);
    for (const QString &text : {QString("My PassWord: x"), QString("Authorization: Bearer abc"), QString("api_key=1"),
                                QString("-----BEGIN RSA"), token, token + "\n" + "x", QString(48, QChar(0x6587))})
        EXPECT_TRUE(looksSensitive(text)) << text.toStdString();
    for (const QString &text :
         {QString(), QString("Hello"), token.chopped(1), token + " and more", token + ",", QString("bearer")})
        EXPECT_FALSE(looksSensitive(text)) << text.toStdString();
}
