#include "Exports/RecentExportStore.h"

#include <QTemporaryDir>

#include <gmock/gmock.h>

using namespace duzedi;
using testing::ElementsAre;

namespace {

ExportedAsset asset(const QString &name, double time = 0)
{
    return {QUrl::fromLocalFile(QStringLiteral("/tmp/") + name), ExportKind::gif, Date{time}, {}};
}

}

TEST(RecentExportStore, keepsTheNewestOfEachFile)
{
    const QTemporaryDir folder;
    UserDefaults defaults(folder.filePath(QStringLiteral("defaults.json")));
    RecentExportStore store(defaults, QStringLiteral("recent"), 3);
    EXPECT_THAT(store.load(), ElementsAre());
    for (const char *name : {"a", "b", "c", "d"})
        store.record(asset(name));
    EXPECT_THAT(store.record(asset("c", 5)), ElementsAre(asset("c", 5), asset("d"), asset("b")));
    EXPECT_THAT(store.remove(asset("d").url), ElementsAre(asset("c", 5), asset("b")));
    EXPECT_THAT(store.load(), ElementsAre(asset("c", 5), asset("b")));
    EXPECT_THAT(RecentExportStore(defaults, QStringLiteral("none"), -1).record(asset("a")), ElementsAre());
}

TEST(RecentExportStore, keepsADamagedListBesideTheNewOne)
{
    const QTemporaryDir folder;
    UserDefaults defaults(folder.filePath(QStringLiteral("defaults.json")));
    const QByteArray damaged = R"([{"url": "file:///a", "kind": "film", "createdAt": 1}])";
    ASSERT_TRUE(defaults.set("recent", damaged));
    RecentExportStore store(defaults, QStringLiteral("recent"));
    EXPECT_THAT(store.load(), ElementsAre());
    EXPECT_THAT(store.record(asset("b")), ElementsAre(asset("b")));
    EXPECT_EQ(defaults.data("recent.damaged"), damaged);
}
