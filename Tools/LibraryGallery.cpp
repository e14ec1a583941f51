// The library window with the pictures of a folder, again and again among made-up texts:
//     build/dev/Tests/library-gallery FOLDER [items] [light|dark] [language]
// What is asked of the program is printed.
#include "Glass/GlassAppearance.h"
#include "LibraryWindow/LibraryWindow.h"
#include "Memory/ClipboardTextClassifier.h"
#include "Memory/VisualMemorySummaryTagger.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QApplication>
#include <QDir>
#include <QElapsedTimer>
#include <QTimer>

#include <cstdio>

using namespace duzedi;

namespace {

const QStringList programs{"Firefox", "Text Editor", "Terminal", "Figma", "Files", "Thunderbird"};
const QStringList texts{
    "Invoice 2025-118 for the new office chairs is due on Friday. Please pay it before the meeting.",
    "https://example.org/articles/how-colour-works",
    "#include <vector>\n\nint main()\n{\n    std::vector<int> numbers{3, 1, 2};\n    return numbers.front();\n}",
    "季度销售报告和客户反馈：第三季度收入增长百分之十二，客户满意度保持稳定。",
    "Meeting notes: release plan & open points\n\n1. Fix the <b>header</b>\n2. Ask Ana about the café",
    "Remember the milk"};

VisualMemoryItem makeItem(int number, const QFileInfoList &pictures)
{
    VisualMemoryItem item;
    const bool isText = number % 4 == 1 || pictures.isEmpty();
    const QString text = texts[number / 4 % texts.size()];
    const ExportKind pictureKinds[] = {ExportKind::screenshot, ExportKind::screenshot, ExportKind::clipboardImage,
                                       ExportKind::longshot,   ExportKind::zivudev,    ExportKind::gif};
    item.kind = isText ? ExportKind::clipboardText : pictureKinds[number % 6];
    if (number % 23 == 22)
        item.kind = ExportKind::videoMP4;
    const QString path =
        isText ? QString("/tmp/copied-%1.txt").arg(number) : pictures[number % pictures.size()].filePath();
    item.url = QUrl::fromLocalFile(path);
    item.id = QString("%1 %2").arg(path).arg(number);
    item.createdAt = {Date::now().seconds - number * 1700.0};
    if (number % 9 != 5)
        item.sourceApp = programs[number * 7 % programs.size()];
    item.sourceWindow = item.sourceApp;
    const VisualMemorySummaryTagger::Subject subject{
        item.url.fileName(), text, {item.sourceApp, item.sourceWindow, {}}, item.kind};
    item.summary = VisualMemorySummaryTagger::makeSummary(subject);
    item.tags = VisualMemorySummaryTagger::makeTags(subject);
    item.ocrText = number % 5 == 4 && !isText ? QString() : text;
    if (isText)
        item.clipboardContentKind = ClipboardTextClassifier::classify(text);
    item.isFavorite = number % 11 == 3;
    item.isPinned = number % 13 == 2;
    return item;
}

}

int main(int argc, char **argv)
{
    QApplication application(argc, argv);
    QApplication::setApplicationName("ruzidizo");
    const QStringList arguments = application.arguments();
    auto &appearance = GlassAppearance::shared();
    if (const auto mode = fromRawValue<VisualAppearanceMode>(arguments.value(3)))
        appearance.setMode(*mode);
    appearance.install();
    if (const auto language = fromRawValue<AppLanguage>(arguments.value(4)))
        LocalizationStore::shared().apply(*language);

    const QFileInfoList pictures = QDir(arguments.value(1)).entryInfoList({"*.png", "*.jpg", "*.gif"}, QDir::Files);
    QList<VisualMemoryItem> items;
    for (int number = 0; number < arguments.value(2, "60").toInt(); ++number)
        items += makeItem(number, pictures);

    std::unique_ptr<VisualMemoryLibraryWindow> window;
    const auto print = [](const char *action) {
        return [action](const VisualMemoryItem &item) {
            std::printf("%s %s\n", action, qUtf8Printable(item.id));
            std::fflush(stdout);
        };
    };
    const auto change = [&](const auto &edit) {
        return [&, edit](const QString &id, auto... more) {
            for (VisualMemoryItem &item : items)
                if (item.id == id)
                    edit(item, more...);
            window->refreshItems();
        };
    };
    LibraryHost host;
    host.items = [&] { return items; };
    host.open = print("open");
    host.preview = print("preview");
    host.annotate = print("annotate");
    host.copyText = print("copy");
    host.exportToNotes = print("export");
    host.remove = [&](const VisualMemoryItem &removed) {
        items.removeIf([&](const VisualMemoryItem &item) { return item.id == removed.id; });
        window->refreshItems();
    };
    host.toggleFavorite = change([](VisualMemoryItem &item) { item.isFavorite = !item.isFavorite; });
    host.togglePinned = change([](VisualMemoryItem &item) { item.isPinned = !item.isPinned; });
    host.addManualTag = change([](VisualMemoryItem &item, const QString &tag) { item.manualTags += tag; });
    host.removeManualTag = change([](VisualMemoryItem &item, const QString &tag) { item.manualTags.removeAll(tag); });
    host.removeAutoTag = change([](VisualMemoryItem &item, const QString &tag) { item.removedAutoTags += tag; });
    host.openDefaultDirectory = [&] { print("folder")({}); };

    QElapsedTimer timer;
    timer.start();
    window = std::make_unique<VisualMemoryLibraryWindow>(host);
    window->present();
    QTimer::singleShot(0, window.get(), [&] {
        std::printf("opened in %lld ms\n", static_cast<long long>(timer.elapsed()));
        std::fflush(stdout);
    });
    QApplication::setQuitOnLastWindowClosed(false);
    return QApplication::exec();
}
