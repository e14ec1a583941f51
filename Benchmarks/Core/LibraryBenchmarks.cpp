#include "Memory/VisualMemoryCollections.h"
#include "Memory/VisualMemoryOrdering.h"
#include "Memory/VisualMemorySearch.h"

#include <benchmark/benchmark.h>

using namespace duzedi;

namespace {

constexpr int itemCount = 5000;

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
            item.createdAt = Date{Date::now().seconds - i * 400.0};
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

}
