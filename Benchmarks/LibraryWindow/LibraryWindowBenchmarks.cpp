#include "Glass/GlassAppearance.h"
#include "LibraryWindow/LibraryWindow.h"
#include "LibraryWindow/MasonryGrid.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QApplication>
#include <QFile>
#include <QKeyEvent>
#include <QLineEdit>
#include <QPainter>
#include <QScrollBar>
#include <QTemporaryDir>
#include <QWindow>

#include <benchmark/benchmark.h>

#include <tuple>

using namespace duzedi;
using duzedi::testing::VirtualDesktop;
using duzedi::testing::waitUntil;

namespace {

constexpr int itemCount = 20000;

/// About 2 KB, as recognised in a screenshot.
QString recognisedText(int seed)
{
    static const QStringList words{"Invoice", "total", "amount", "due",  "Müller",   "GmbH",  "meeting", "notes",
                                   "Release", "of",    "the",    "café", "terminal", "error", "line",    "截图"};
    QString text;
    for (auto state = static_cast<quint32>(seed) + 1; text.size() < 2000; state = state * 1664525U + 1013904223U)
        text += words[static_cast<qsizetype>(state >> 28)] + u' ';
    return text;
}

/// A full library, every item with a thumbnail of its own.
class FullLibrary {
public:
    FullLibrary()
    {
        QStringList pictures;
        for (int i = 0; i < 12; ++i) {
            QImage picture(i % 3 ? QSize(420, 260) : QSize(260, 420), QImage::Format_RGB32);
            picture.fill(QColor::fromHsv(i * 30, 120, 220));
            pictures += m_folder.filePath(QString("%1.jpg").arg(i));
            picture.save(pictures.last());
        }
        for (int i = 0; i < itemCount; ++i) {
            VisualMemoryItem item;
            item.url = QUrl::fromLocalFile(QString("/home/user/Pictures/Ruzidizo/screenshot_%1.png").arg(i));
            item.id = item.url.path();
            item.createdAt = Date{Date::now().seconds - i * 400.0};
            item.sourceApp = "Firefox";
            item.sourceWindow = "Inbox – Mail";
            item.summary = "Screenshot of the inbox";
            item.tags = {"screenshot", "firefox", "mail", QString("project-%1").arg(i % 300)};
            item.ocrText = recognisedText(i);
            item.thumbnailPath = m_folder.filePath(QString("thumb-%1.jpg").arg(i));
            QFile::link(pictures[i % pictures.size()], *item.thumbnailPath);
            items += item;
        }
        host.items = [this] { return items; };
        for (LibraryHost::ItemAction *action : {&host.open, &host.preview, &host.exportToNotes})
            *action = [](const VisualMemoryItem &) {};
    }

    QList<VisualMemoryItem> items;
    LibraryHost host;

private:
    QTemporaryDir m_folder;
};

FullLibrary &library()
{
    static FullLibrary library;
    return library;
}

/// Paints at once what has changed.
void paint(QWidget &window)
{
    QCoreApplication::sendPostedEvents(nullptr, QEvent::UpdateRequest);
    QCoreApplication::sendPostedEvents(&window);
}

class OpenWindow {
public:
    OpenWindow()
        : window(library().host)
    {
        window.present();
        grid = window.findChild<VisualMemoryMasonryGrid *>();
        std::ignore =
            waitUntil([&] { return window.isActiveWindow() && grid->verticalScrollBar()->maximum() > 1000000; });
        for (int i = 0; i < 100; ++i)
            QCoreApplication::processEvents();
    }

    VisualMemoryLibraryWindow window;
    VisualMemoryMasonryGrid *grid;
};

/// Until the first picture of the window is handed to the screen. Must stay below 200 ms.
void openWindow(benchmark::State &state)
{
    library();
    for (auto _ : state) {
        VisualMemoryLibraryWindow window(library().host);
        window.present();
        std::ignore = waitUntil([&] { return window.windowHandle()->isExposed(); });
        paint(window);
        state.PauseTiming();
        window.hide();
        QCoreApplication::processEvents();
        state.ResumeTiming();
    }
}
BENCHMARK(openWindow)->Unit(benchmark::kMillisecond)->UseRealTime()->MinTime(3);

/// From a key in the search field until its results are painted, for each letter of a word and its deletion. Must stay
/// below 16 ms.
void typeInSearchField(benchmark::State &state)
{
    OpenWindow open;
    auto *field = open.window.findChild<QLineEdit *>();
    const QString word = "meeting café";
    for (auto _ : state) {
        const bool isFull = field->text().size() == word.size();
        const QString next = isFull ? QString() : QString(word[field->text().size()]);
        if (isFull)
            field->selectAll();
        QKeyEvent key(QEvent::KeyPress, isFull ? Qt::Key_Backspace : Qt::Key_A, Qt::NoModifier, next);
        QApplication::sendEvent(field, &key);
        paint(open.window);
    }
}
BENCHMARK(typeInSearchField)->Unit(benchmark::kMillisecond)->UseRealTime()->MinTime(2);

/// One step of the wheel, painted. Must stay below 8 ms, and the memory must stay as it is.
void scroll(benchmark::State &state)
{
    OpenWindow open;
    QScrollBar *bar = open.grid->verticalScrollBar();
    for (auto _ : state) {
        bar->setValue(bar->value() + 72);
        paint(open.window);
        state.PauseTiming();
        QCoreApplication::processEvents(); // pictures arrive
        state.ResumeTiming();
    }
    QFile status("/proc/self/statm");
    if (status.open(QIODevice::ReadOnly))
        state.counters["resident_MB"] = status.readAll().split(' ').value(1).toDouble() * 4096 / 1e6;
}
BENCHMARK(scroll)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(200);
BENCHMARK(scroll)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5000);

}

int main(int argc, char **argv)
{
    VirtualDesktop desktop({.compositing = true});
    desktop.enter();
    QApplication application(argc, argv);
    QApplication::setQuitOnLastWindowClosed(false);
    GlassAppearance::shared().install();
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
