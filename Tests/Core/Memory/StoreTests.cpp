#include "Core/Memory/LibraryFolder.h"

#include "Memory/VisualMemoryStore.h"

#include <thread>

using namespace duzedi;

using Store = LibraryFolder;

TEST_F(Store, BeginsWithNothingAndWritesItsFirstFolderForTheUserAlone)
{
    const auto empty = store.load();
    EXPECT_TRUE(empty.items.isEmpty() && !empty.failure && empty.report.isEmpty());
    EXPECT_FALSE(exists("data"));

    EXPECT_FALSE(store.toggleFavorite("nobody").failure);
    EXPECT_EQ(read(index).simplified(), "[]");
    for (const auto &path : {store.rootDirectory(), store.thumbnailDirectory(), home.filePath(index)})
        EXPECT_FALSE(QFileInfo(path).permissions() & (QFile::ReadGroup | QFile::ReadOther | QFile::ExeOther))
            << path.toStdString();
}

TEST_F(Store, KeepsEveryFieldAcrossAStart)
{
    VisualMemoryItem full = item(home.filePath(QString::fromUtf8("100%25 #1? ü \"x\".png")), 700000000.75);
    full.id = "id";
    full.kind = ExportKind::zivudev;
    full.sourceApp = "App";
    full.sourceWindow = "";
    full.sourceURL = QUrl("https://example.org/a%20b?q=ü#x");
    full.summary = QString::fromLatin1("zero \0 \x7f { [ ] } \\ \" \n", 22);
    full.tags = {"a", "B"};
    full.ocrText = QString::fromUtf8("截图 \U0001F600 ]}");
    full.byteCount = 9007199254740993;
    full.thumbnailPath = "/t";
    full.expiresAt = Date{800000000};
    full.clipboardContentKind = ClipboardContentKind::link;
    full.packagePath = "/p";
    full.contextText = "c";
    full.contextKind = VisualMemoryContextKind::zivudev;
    full.browserDeepCaptureStatus = BrowserDeepCaptureStatus::metadataAvailable;
    const auto saved = store.upsert(full);
    ASSERT_FALSE(saved.failure) << saved.report.toStdString();

    full.createdAt = {700000000}; // stored dates have whole seconds
    EXPECT_EQ(saved.items, QList{full});
    EXPECT_EQ(VisualMemoryStore(store.rootDirectory()).load().items, QList{full});
}

TEST_F(Store, NeverWritesWhatItCouldNotReadAgain)
{
    store.upsert(item("/good"));
    auto halfPair = item("/half");
    halfPair.ocrText = QString(QChar(0xd83d)) + "cut in the middle of a smiley";
    store.upsert(halfPair);
    EXPECT_EQ(names(VisualMemoryStore(store.rootDirectory()).load()), (QStringList{"half", "good"}));

    auto dateless = item("/never");
    dateless.createdAt = {1e300};
    EXPECT_EQ(store.upsert(dateless).failure, VisualMemoryFailure::notSaved);
    EXPECT_FALSE(VisualMemoryStore(store.rootDirectory()).load().failure);
}

TEST_F(Store, HandsTheUsersMarksToANewAnalysis)
{
    auto first = item("/a", 1);
    first.sourceApp = "App";
    first.contextText = "context";
    first.packagePath = "/p";
    first.expiresAt = Date{5};
    store.upsert(first);
    store.upsert(item("/b", 2));
    store.toggleFavorite("/a");
    store.togglePinned("/a", Date{7});
    store.addManualTag("/a", "mine");
    store.removeAutoTag("/a", "auto");

    auto second = item("/a", 3);
    second.id = "new";
    second.tags = {"auto", "found"};
    second.expiresAt = Date{6};
    const auto result = store.upsert(second);
    ASSERT_EQ(names(result), (QStringList{"a", "b"}));

    auto expected = second;
    expected.isFavorite = expected.isPinned = true;
    expected.pinnedAt = Date{7};
    expected.manualTags = {"mine"};
    expected.removedAutoTags = {"auto"};
    expected.contextText = "context";
    expected.packagePath = "/p";
    EXPECT_EQ(result.items[0], expected);

    EXPECT_FALSE(store.togglePinned("new", Date{9}).items[0].pinnedAt);
}

TEST_F(Store, EditsTags)
{
    store.upsert(item("/a"));
    const auto manualTags = [](const VisualMemoryResult &result) { return result.items.value(0).manualTags; };
    EXPECT_EQ(manualTags(store.addManualTag("/a", " #Design Notes ")), QStringList{"design-notes"});
    EXPECT_EQ(manualTags(store.addManualTag("/a", "DESIGN-NOTES")), QStringList{"design-notes"});
    EXPECT_EQ(manualTags(store.addManualTag("/a", " # ")), QStringList{"design-notes"});
    EXPECT_EQ(manualTags(store.removeManualTag("/a", "Design Notes")), QStringList());
    store.removeAutoTag("/a", "Code");
    EXPECT_EQ(store.removeAutoTag("/a", "#code").items[0].removedAutoTags, QStringList{"code"});
}

TEST_F(Store, SeesWhatAnotherProgramWrote)
{
    store.upsert(item("/a"));
    VisualMemoryStore other(store.rootDirectory());
    other.upsert(item("/b"));
    EXPECT_EQ(names(store.upsert(item("/c"))), (QStringList{"c", "b", "a"}));
}

TEST_F(Store, LosesNoItemOfAnotherProcess)
{
    std::vector<std::thread> threads;
    for (int thread = 0; thread < 3; ++thread) {
        threads.emplace_back([&, thread] {
            VisualMemoryStore own(store.rootDirectory()); // shares nothing but the files with the others
            for (int i = 0; i < 10; ++i)
                own.upsert(item(QStringLiteral("/%1-%2").arg(thread).arg(i)));
        });
    }
    for (auto &thread : threads)
        thread.join();
    EXPECT_EQ(store.load().items.size(), 30);
}

TEST_F(Store, SetsADamagedIndexAsideBeforeItWrites)
{
    store.upsert(item("/a"));
    const auto whole = read(index);
    const QByteArray wrongKind = QByteArray(whole).replace("\"screenshot\"", "\"Screenshot\"");
    const QByteArray contents[] = {"",
                                   whole.left(whole.size() / 2),
                                   whole + "x",
                                   "{}",
                                   "[1]",
                                   "[{}]",
                                   wrongKind,
                                   "[" + whole.mid(1).chopped(2) + ",]",
                                   QByteArray(100000, '['),
                                   "[" + QByteArray("{\"a\":").repeated(100000),
                                   QByteArray("\0\0\0\0", 4)};
    int number = 0;
    for (const auto &content : contents) {
        write(index, content);
        const auto loaded = store.load();
        EXPECT_EQ(loaded.failure, VisualMemoryFailure::damaged) << content.left(60).toStdString();
        EXPECT_FALSE(loaded.report.isEmpty());
        EXPECT_EQ(store.cleanupMissingFiles({}).failure, VisualMemoryFailure::damaged);
        EXPECT_EQ(read(index), content);

        const auto saved = store.upsert(item("/new"));
        EXPECT_FALSE(saved.failure);
        EXPECT_EQ(names(store.load()), QStringList{"new"});
        const auto kept = ++number == 1 ? QString("index.damaged.json") : QString("index.damaged-%1.json").arg(number);
        EXPECT_EQ(read(library + kept), content);
        EXPECT_TRUE(saved.report.contains(kept)) << saved.report.toStdString();
    }
}

TEST_F(Store, LeavesAnUnreadableIndexAlone)
{
    QDir().mkpath(home.filePath(index)); // a folder can't be read as a file, not even by root
    for (const auto &result : {store.load(), store.upsert(item("/a")), store.remove(QUrl("file:///a"))}) {
        EXPECT_EQ(result.failure, VisualMemoryFailure::unreadable);
        EXPECT_FALSE(result.report.isEmpty());
    }
    EXPECT_TRUE(QFileInfo(home.filePath(index)).isDir());
}

TEST_F(Store, TellsWhenItCannotSave)
{
    store.upsert(item("/a"));
    QDir(store.thumbnailDirectory()).removeRecursively();
    write(library + "Thumbnails");
    const auto result = store.upsert(item("/b"));
    EXPECT_EQ(result.failure, VisualMemoryFailure::notSaved);
    EXPECT_EQ(names(result), (QStringList{"b", "a"}));
    EXPECT_EQ(names(store.load()), QStringList{"a"});
}

TEST_F(Store, DeletesAnItemWithAllThatBelongsToItAlone)
{
    auto first = item(write("exports/a.png"));
    first.thumbnailPath = write(library + "Thumbnails/a.jpg");
    first.packagePath = home.filePath(library + "Packages/a");
    write(library + "Packages/a/deep/context.md");
    auto second = item(write("exports/b.png"));
    second.thumbnailPath = first.thumbnailPath;
    store.upsert(first);
    store.upsert(second);

    EXPECT_EQ(names(store.remove(first.url)), QStringList{"b.png"});
    EXPECT_FALSE(exists("exports/a.png") || exists(library + "Packages/a"));
    EXPECT_TRUE(exists(library + "Thumbnails/a.jpg") && exists(library + "Packages"));
    store.remove(second.url);
    EXPECT_FALSE(exists(library + "Thumbnails/a.jpg"));
}

TEST_F(Store, DeletesNothingElseWhateverTheIndexNames)
{
    write("documents/thesis.txt");
    write(library + "Packages/good/context.md");
    QFile::link(home.filePath("documents"), home.filePath(library + "Packages/link"));
    QFile::link(home.filePath("documents"), home.filePath(library + "Packages/good/link"));
    store.upsert(item("/neighbour"));
    const auto root = store.rootDirectory();
    const std::pair<QString, QString> thumbnailsAndPackages[] = {
        {home.filePath("documents/thesis.txt"), home.filePath("documents")},
        {root + "/../../../documents/thesis.txt", root + "/Packages/../../../../documents"},
        {root + "/Packages/link/thesis.txt", root + "/Packages/link/."},
        {root + "/index.json", root},
        {root + "/Packages", root + "/Packages"},
        {"documents/thesis.txt", "/"},
        {"", ""},
        {"", root + "/Packages/good"}, // this one goes, but not what its link leads to
    };
    for (const auto &[thumbnail, package] : thumbnailsAndPackages) {
        auto hostile = item(home.filePath("documents")); // a folder is nobody's screenshot
        hostile.thumbnailPath = thumbnail;
        hostile.packagePath = package;
        store.upsert(hostile);
        EXPECT_LT(store.storageByteCount({hostile}), 10000);
        EXPECT_EQ(names(store.remove(hostile.url)), QStringList{"neighbour"});
        EXPECT_TRUE(exists("documents/thesis.txt")) << package.toStdString();
        EXPECT_TRUE(exists(library + "Packages"));
    }
    EXPECT_FALSE(exists(library + "Packages/good"));
}
