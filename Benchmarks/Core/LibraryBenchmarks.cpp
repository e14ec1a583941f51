#include "Memory/VisualMemoryCollections.h"
#include "Memory/VisualMemoryOrdering.h"
#include "Memory/VisualMemorySearch.h"
#include "Memory/VisualMemoryStore.h"
#include "Preferences/AppPreferences.h"

#include <QDir>
#include <QFile>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

#include <algorithm>

using namespace duzedi;

namespace {

constexpr int itemCount = 20000;

/// About 2 KB of text, as recognised in a screenshot: mostly plain letters, some accents.
QString recognisedText(int seed)
{
    static const QStringList words{"Invoice", "total", "amount", "due",  "Müller",   "GmbH",  "meeting", "notes",
                                   "Release", "of",    "the",    "café", "terminal", "error", "line",    "截图"};
    QString text;
    for (auto state = static_cast<quint32>(seed) + 1; text.size() < 2000; state = state * 1664525U + 1013904223U)
        text += words[static_cast<qsizetype>(state >> 28)] + u' ';
    return text;
}

const QList<VisualMemoryItem> &library()
{
    static const auto items = [] {
        QList<VisualMemoryItem> list;
        for (int i = 0; i < itemCount; ++i) {
            VisualMemoryItem item;
            item.url = QUrl::fromLocalFile(QStringLiteral("/home/user/Pictures/Ruzidizo/screenshot_%1.png").arg(i));
            item.id = item.url.path();
            item.createdAt = Date{Date::now().seconds - i * 100.0};
            item.sourceApp = QStringLiteral("Firefox");
            item.sourceWindow = QStringLiteral("Inbox – Mail");
            item.summary = QStringLiteral("Screenshot of the inbox");
            item.tags = {"screenshot", "firefox", "mail", "invoice"};
            item.ocrText = recognisedText(i);
            list += item;
        }
        return list;
    }();
    return items;
}

void search(benchmark::State &state, const char *query)
{
    const auto &items = library();
    for (auto _ : state)
        benchmark::DoNotOptimize(VisualMemorySearch::filter(items, QString::fromUtf8(query)));
}
BENCHMARK_CAPTURE(search, without_result, "zebra")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(search, one_letter, "q")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(search, common_word, "invoice")->Unit(benchmark::kMillisecond);

void searchInCollection(benchmark::State &state)
{
    const auto &items = library();
    for (auto _ : state)
        benchmark::DoNotOptimize(VisualMemorySearch::filter(items, QStringLiteral("zebra"), QStringLiteral("Mail")));
}
BENCHMARK(searchInCollection)->Unit(benchmark::kMillisecond);

void orderAndCollect(benchmark::State &state)
{
    const auto &items = library();
    for (auto _ : state) {
        benchmark::DoNotOptimize(VisualMemoryOrdering::chronological(items));
        benchmark::DoNotOptimize(VisualMemoryCollections::values(items));
    }
}
BENCHMARK(orderAndCollect)->Unit(benchmark::kMillisecond);

/// The library as a user has it: on the disk, with a file and a thumbnail for each item.
class StoredLibrary {
public:
    StoredLibrary()
    {
        QDir().mkpath(m_folder.filePath("exports"));
        QDir().mkpath(m_folder.filePath("library/Thumbnails"));
        for (auto item : library()) {
            const auto name = item.url.fileName();
            item.url = QUrl::fromLocalFile(m_folder.filePath("exports/" + name));
            item.id = item.url.path();
            item.thumbnailPath = m_folder.filePath("library/Thumbnails/" + name);
            for (const auto &path : {item.id, *item.thumbnailPath}) {
                QFile file(path);
                if (!file.open(QIODevice::WriteOnly))
                    std::abort();
            }
            items += item;
        }
        QList<VisualMemoryChange> changes;
        std::for_each(items.rbegin(), items.rend(), [&](const auto &item) { changes += {.put = item}; });
        VisualMemoryIndex index(m_folder.filePath("library/index.json"));
        index.refresh();
        if (!index.apply(changes))
            std::abort();
    }

    [[nodiscard]] QString path() const { return m_folder.filePath("library"); }

    QList<VisualMemoryItem> items;

private:
    QTemporaryDir m_folder;
};

const StoredLibrary &stored()
{
    static const StoredLibrary library;
    return library;
}

void firstLoad(benchmark::State &state)
{
    const auto path = stored().path();
    for (auto _ : state)
        benchmark::DoNotOptimize(VisualMemoryStore(path).load());
}
BENCHMARK(firstLoad)->Unit(benchmark::kMillisecond);

void repeatedLoad(benchmark::State &state)
{
    VisualMemoryStore store(stored().path());
    store.load();
    for (auto _ : state)
        benchmark::DoNotOptimize(store.load());
}
BENCHMARK(repeatedLoad)->Unit(benchmark::kMillisecond);

/// One more item, as the program records it. Must stay below 20 ms.
void record(benchmark::State &state)
{
    VisualMemoryStore store(stored().path());
    const AppPreferences preferences;
    store.cleanupStorageLimit(preferences.visualMemoryStorageLimit); // as at the start
    auto item = stored().items.first();
    for (int number = 0; auto _ : state) {
        item.id = QStringLiteral("/new-%1").arg(++number);
        item.createdAt = Date::now();
        const bool isSaved = !store.upsert(item).failure && !store.cleanupExpiredItems(preferences, Date::now()).failure
            && !store.cleanupStorageLimit(preferences.visualMemoryStorageLimit).failure;
        if (!isSaved)
            state.SkipWithError("not saved");
    }
}
BENCHMARK(record)->Unit(benchmark::kMillisecond)->UseRealTime();

void cleanUp(benchmark::State &state)
{
    VisualMemoryStore store(stored().path());
    AppPreferences preferences;
    const auto now = Date::now();
    for (auto _ : state) {
        store.cleanupMissingFiles();
        store.cleanupExpiredItems(preferences, now);
        const auto left = store.cleanupStorageLimit(VisualMemoryStorageLimit::threeGB);
        if (left.items.size() != itemCount)
            state.SkipWithError("items are gone");
    }
}
BENCHMARK(cleanUp)->Unit(benchmark::kMillisecond);

}
