// Shows the status item and its menus with made-up items, to be clicked while working on them:
//     build/dev/Tests/menu-gallery [items] [light|dark] [language]
// The popover opens at the start. Drag a row to another program, right-click the icon, search.
#include "Clipboard/Clipboard.h"
#include "Glass/GlassAppearance.h"
#include "Menu/StatusBarController.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QPainter>
#include <QTemporaryDir>
#include <QTimer>

#include <cstdio>

using namespace duzedi;

namespace {

QUrl picture(const QString &folder, int number)
{
    const QString path = QString("%1/Screenshot %2.png").arg(folder).arg(number);
    if (QFile::exists(path))
        return QUrl::fromLocalFile(path);
    QImage image(number % 3 ? QSize(1200, 800) : QSize(500, 900), QImage::Format_RGB32);
    image.fill(QColor::fromHsv(number * 47 % 360, 90, 225));
    QPainter painter(&image);
    painter.fillRect(60, 60, image.width() - 120, 90, Qt::white);
    painter.fillRect(60, 190, image.width() / 2, image.height() - 250, QColor(255, 255, 255, 130));
    painter.end();
    image.save(path);
    return QUrl::fromLocalFile(path);
}

QList<VisualMemoryItem> makeItems(const QString &folder, int count)
{
    const QStringList summaries{"Invoice 2025-118 for the new office chairs",
                                "Meeting notes: release plan & open points", "季度销售报告和客户反馈",
                                "https://example.org/articles/how-colour-works"};
    const ExportKind kinds[] = {ExportKind::screenshot, ExportKind::clipboardText, ExportKind::gif,
                                ExportKind::longshot,   ExportKind::videoMP4,      ExportKind::zivudev};
    const double ages[] = {4, 130, 4000, 9000, 100000, 300000, 900000, 4000000, 90000000};
    QList<VisualMemoryItem> items;
    for (int number = 0; number < count; ++number) {
        VisualMemoryItem item;
        item.kind = kinds[number % 6];
        item.url = picture(folder, number % 12);
        item.id = QString("%1-%2").arg(item.url.toLocalFile()).arg(number);
        item.createdAt = {Date::now().seconds - (number < 9 ? ages[number] : ages[8] + number)};
        item.summary = summaries[number % 4];
        item.ocrText = number % 2 ? "First line of a copied text\n\n  and a second one that goes on for a while" : "";
        if (number % 4 != 3)
            item.sourceApp = number % 2 ? "Text Editor" : "Firefox";
        item.tags = {"invoice", "office", "2025", "chairs"};
        item.isFavorite = number % 5 == 0;
        item.isPinned = number % 7 == 0;
        items += item;
    }
    return items;
}

}

int main(int argc, char **argv)
{
    QApplication application(argc, argv);
    QApplication::setApplicationName("ruzidizo");
    QApplication::setQuitOnLastWindowClosed(false);
    const QStringList arguments = application.arguments();
    auto &appearance = GlassAppearance::shared();
    if (const auto mode = fromRawValue<VisualAppearanceMode>(arguments.value(2)))
        appearance.setMode(*mode);
    appearance.install();
    if (const auto language = fromRawValue<AppLanguage>(arguments.value(3)))
        LocalizationStore::shared().apply(*language);

    const QTemporaryDir folder;
    QList<VisualMemoryItem> items = makeItems(folder.path(), arguments.value(1, "30").toInt());
    AppViewState state = AppViewState::idle;
    Clipboard clipboard;
    std::unique_ptr<StatusBarController> menu;

    StatusBarHost host;
    host.state = [&] { return state; };
    host.preferences = [] { return AppPreferences(); };
    host.visualMemoryItems = [&] { return items; };
    const auto change = [&](const QString &id, bool VisualMemoryItem::*flag) {
        for (VisualMemoryItem &item : items)
            if (item.id == id)
                item.*flag = !(item.*flag);
        menu->refreshItems();
    };
    host.toggleFavorite = [&](const QString &id) { change(id, &VisualMemoryItem::isFavorite); };
    host.togglePinned = [&](const QString &id) { change(id, &VisualMemoryItem::isPinned); };
    host.removeItem = [&](const QUrl &file) {
        items.removeIf([&](const VisualMemoryItem &item) { return item.url == file; });
        menu->refreshItems();
    };
    host.annotateItem = [&](const VisualMemoryItem &) { menu->closePopover(); };
    for (const auto action : allCases<StatusBarContextMenuAction>())
        host.actions[action] = [&, action] {
            menu->closePopover([action] {
                std::printf("%s\n", rawValue(action).toUtf8().constData());
                std::fflush(stdout);
            });
        };
    host.actions[StatusBarContextMenuAction::quit] = &QApplication::quit;
    // A recording that the icon shows and stops.
    const auto setState = [&](AppViewState newState) {
        state = newState;
        menu->updateIcon(state);
    };
    host.actions[StatusBarContextMenuAction::startGIFRegion] = [&] {
        menu->closePopover();
        setState(AppViewState::recordingGif);
    };
    host.actions[StatusBarContextMenuAction::stopActiveOperation] = [&] {
        setState(AppViewState::finalizingGif);
        QTimer::singleShot(3000, menu.get(), [&] { setState(AppViewState::idle); });
    };

    menu = std::make_unique<StatusBarController>(host, clipboard);
    QTimer::singleShot(500, menu.get(), [&] {
        for (int round = 0; round < 3; ++round) {
            menu->closePopover();
            QElapsedTimer timer;
            timer.start();
            menu->showPopover();
            std::printf("opened in %lld ms\n", static_cast<long long>(timer.elapsed()));
        }
        std::fflush(stdout);
    });
    return QApplication::exec();
}
