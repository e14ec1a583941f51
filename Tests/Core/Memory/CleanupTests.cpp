#include "Core/Memory/LibraryFolder.h"

#include "Memory/VisualMemoryStore.h"
#include "Preferences/AppPreferences.h"

using namespace duzedi;

namespace {

constexpr double day = 86400;

class Cleanup : public LibraryFolder {
protected:
    void add(VisualMemoryItem item, ExportKind kind = ExportKind::screenshot)
    {
        item.kind = kind;
        ASSERT_FALSE(store.upsert(item).failure);
    }
};

}

TEST_F(Cleanup, DropsItemsWhoseFileIsGoneButNotWhoseDriveIs)
{
    auto favorite = item(home.filePath("exports/gone.png"));
    favorite.isFavorite = true;
    favorite.thumbnailPath = write(library + "Thumbnails/gone.jpg");
    add(favorite);
    add(item(home.filePath("drives/usb/a.png")));
    add(item(home.filePath("drives/plugged/b.png")));
    add(item(home.filePath("archive/c.png")));
    add(item(home.filePath("Pictures/d.png")));
    add(item(write("exports/here.png")));
    QFile::link(home.filePath("drives/usb/Pictures"), home.filePath("Pictures"));

    Drives drives;
    drives.mounted = QStringList{"/", home.filePath("drives/plugged")};
    drives.declared = QStringList{"/", home.filePath("archive")};
    drives.driveFolders = QStringList{home.filePath("drives")};
    EXPECT_EQ(names(store.cleanupMissingFiles(drives)), (QStringList{"here.png", "d.png", "c.png", "a.png"}));
    EXPECT_FALSE(exists(library + "Thumbnails/gone.jpg"));

    drives.mounted += drives.declared + QStringList{home.filePath("drives/usb")};
    EXPECT_EQ(names(store.cleanupMissingFiles(drives)), QStringList{"here.png"});

    const auto before = QFileInfo(home.filePath(index)).lastModified();
    const auto content = read(index);
    QFile::remove(store.thumbnailDirectory());
    store.cleanupMissingFiles(drives);
    EXPECT_EQ(QFileInfo(home.filePath(index)).lastModified(), before) << "nothing to remove, nothing to write";
    EXPECT_EQ(read(index), content);
}

TEST_F(Cleanup, RemovesWhatThePreferencesNoLongerKeep)
{
    const Date now{700 * day};
    AppPreferences preferences;
    preferences.screenshotRetentionPeriod = VisualMemoryRetentionPeriod::oneDay;
    preferences.longshotRetentionPeriod = VisualMemoryRetentionPeriod::unlimited;
    preferences.videoRetentionPeriod = VisualMemoryRetentionPeriod::oneWeek;
    preferences.clipboardTextRetentionPeriod = VisualMemoryRetentionPeriod::threeDays;

    add(item(write("exports/old.png"), 699 * day)); // to the second
    add(item(write("exports/young.png"), 699 * day + 1));
    add(item(write("exports/context.png"), 600 * day), ExportKind::zivudev);
    add(item(write("exports/long.png"), 1 * day), ExportKind::longshot);
    add(item(write("exports/film.mp4"), 690 * day), ExportKind::videoMP4);
    add(item(write("exports/film.mov"), 695 * day), ExportKind::videoMOV);
    add(item(write(library + "Text/copied.txt"), 690 * day), ExportKind::clipboardText);
    auto pinned = item(write("exports/pinned.png"), 1 * day);
    pinned.isPinned = true;
    add(pinned);

    const auto left = store.cleanupExpiredItems(preferences, now);
    EXPECT_EQ(names(left), (QStringList{"pinned.png", "film.mov", "long.png", "young.png"}));
    EXPECT_TRUE(left.report.isEmpty()) << left.report.toStdString();
    for (const char *name : {"old.png", "context.png", "film.mp4"})
        EXPECT_TRUE(isInTrash(name) && !exists(QString("exports/") + name)) << name;
    EXPECT_FALSE(exists(library + "Text/copied.txt") || isInTrash("copied.txt"));
}

TEST_F(Cleanup, RemovesItemsByTheirOwnDate)
{
    const auto expiring = [&](const char *name, std::optional<Date> expiresAt) {
        auto result = item(write(QString("exports/") + name));
        result.expiresAt = expiresAt;
        return result;
    };
    auto favorite = expiring("favorite", Date{1});
    favorite.isFavorite = true;
    for (const auto &entry : {expiring("before", Date{99}), expiring("now", Date{100}), expiring("after", Date{101}),
                              expiring("never", {}), favorite})
        add(entry);
    EXPECT_EQ(names(store.cleanupExpiredItems(Date{100})), (QStringList{"favorite", "never", "after"}));
}

TEST_F(Cleanup, MakesRoomFromTheOldestOn)
{
    constexpr qint64 megabyte = 1'000'000;
    const auto sized = [&](const QString &name, qint64 megabytes, double createdAt) {
        return item(write("exports/" + name, "", megabytes * megabyte), createdAt);
    };
    auto favorite = sized("favorite", 300, 1);
    favorite.isFavorite = true;
    add(favorite);
    add(sized("b", 200, 5));
    add(sized("a", 200, 5));
    add(sized("c", 200, 9));
    auto packed = item(home.filePath(library + "Packages/p/screenshot.png"), 10);
    packed.packagePath = home.filePath(library + "Packages/p");
    write(library + "Packages/p/screenshot.png", "", 50 * megabyte); // named twice, counted once
    write(library + "Packages/p/.hidden/deep", "", 50 * megabyte);
    add(packed);
    const auto all = store.load();
    EXPECT_EQ(store.storageByteCount(all.items), 1000 * megabyte);
    EXPECT_EQ(store.cleanupStorageLimit(VisualMemoryStorageLimit::oneGB).items, all.items) << "full to the brim";

    add(sized("new", 1, 20));
    EXPECT_EQ(names(store.cleanupStorageLimit(VisualMemoryStorageLimit::oneGB)),
              (QStringList{"new", "screenshot.png", "c", "b", "favorite"}));
    EXPECT_TRUE(isInTrash("a"));

    add(sized("huge", 5000, 0));
    store.toggleFavorite(home.filePath("exports/huge"));
    EXPECT_EQ(names(store.cleanupStorageLimit(VisualMemoryStorageLimit::fiveGB)), (QStringList{"huge", "favorite"}));
    EXPECT_EQ(names(store.cleanupStorageLimit(VisualMemoryStorageLimit::unlimited)), (QStringList{"huge", "favorite"}));
}
