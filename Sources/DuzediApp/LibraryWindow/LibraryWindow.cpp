#include "LibraryWindow/LibraryWindow.h"

#include "Glass/FrontWindow.h"
#include "Glass/GlassContainer.h"
#include "Library/VisualMemoryDrag.h"
#include "LibraryWindow/DetailPanel.h"
#include "LibraryWindow/LibrarySidebar.h"
#include "LibraryWindow/LibraryToolbar.h"
#include "LibraryWindow/MasonryGrid.h"

#include <QCursor>
#include <QGuiApplication>
#include <QHBoxLayout>
#include <QKeyEvent>
#include <QScreen>
#include <QWindow>

#include <utility>

namespace duzedi {

namespace {

constexpr QSize usualSize(1260, 780);
constexpr QSize smallestSize(1180, 700);
constexpr QMargins padding(6, 0, 8, 0);
constexpr int panelInset = 6; // above and below; the cards run to the window's end
constexpr int spacing = 10;
constexpr int toolbarTopInset = 22;

QLayout *glassPanel(QWidget *content)
{
    auto *panel = new GlassContainer(glassPanelStyle({30, 22, 10, std::nullopt}));
    auto *layout = new QVBoxLayout(panel);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->addWidget(content);

    auto *column = new QVBoxLayout;
    column->setContentsMargins(0, panelInset, 0, panelInset);
    column->addWidget(panel);
    return column;
}

QScreen *screenWithPointer()
{
    QScreen *screen = QGuiApplication::screenAt(QCursor::pos());
    return screen ? screen : QGuiApplication::primaryScreen();
}

}

VisualMemoryLibraryWindow::VisualMemoryLibraryWindow(LibraryHost host)
    : GlassWindow(Qt::WindowStaysOnTopHint)
    , m_host(std::move(host))
{
    setWindowTitle(QStringLiteral("Ruzidizo Visual Memory"));
    for (LibraryHost::ItemAction *action : {&m_host.open, &m_host.preview, &m_host.exportToNotes})
        *action = [this, opens = *action](const VisualMemoryItem &item) {
            letOthersAbove();
            opens(item);
        };
    auto *sidebar = new LibrarySidebar(m_contents);
    auto *row = new QHBoxLayout(this);
    row->setContentsMargins(padding);
    row->setSpacing(0);
    row->addLayout(glassPanel(sidebar));
    row->addWidget(centreColumn(), 1);
    row->addLayout(glassPanel(new LibraryDetailPanel(m_contents, m_images, m_host)));
    connect(&m_contents, &LibraryContents::itemsChanged, sidebar, &LibrarySidebar::refreshCounts);
}

QWidget *VisualMemoryLibraryWindow::centreColumn()
{
    auto *toolbar = new LibraryToolbar(m_contents, [this] {
        letOthersAbove();
        m_host.openDefaultDirectory();
    });
    auto *grid = new VisualMemoryMasonryGrid(
        m_contents, m_images, m_metrics,
        {.open = m_host.open,
         .annotate = m_host.annotate,
         .favorite = [this](const VisualMemoryItem &item) { m_host.toggleFavorite(item.id); },
         .pin = [this](const VisualMemoryItem &item) { m_host.togglePinned(item.id); },
         .remove = m_host.remove,
         .drag = [this](const VisualMemoryItem &item, const QPixmap &picture) { dragOut(item, picture, *this); }});
    connect(toolbar, &LibraryToolbar::cardWidthChanged, grid, &VisualMemoryMasonryGrid::setCardWidth);

    auto *column = new QWidget;
    auto *layout = new QVBoxLayout(column);
    layout->setContentsMargins(0, toolbarTopInset, 0, 0);
    layout->setSpacing(spacing);
    toolbar->setContentsMargins(VisualMemoryMasonryGrid::margin, 0, VisualMemoryMasonryGrid::margin, 0);
    layout->addWidget(toolbar);
    layout->addWidget(grid, 1);
    return column;
}

void VisualMemoryLibraryWindow::present()
{
    const QRect available = screenWithPointer()->availableGeometry();
    if (!isMaximized()) {
        setMinimumSize(smallestSize.boundedTo(available.size()));
        QRect frame({}, (testAttribute(Qt::WA_Resized) ? panelFrame().size() : usualSize).boundedTo(available.size()));
        frame.moveCenter(available.center());
        setPanelFrame(frame);
    }
    showItems();
    if (windowHandle())
        windowHandle()->setFlag(Qt::WindowStaysOnTopHint);
    bringToFront(*this);
}

void VisualMemoryLibraryWindow::letOthersAbove()
{
    windowHandle()->setFlag(Qt::WindowStaysOnTopHint, false);
}

void VisualMemoryLibraryWindow::refreshItems()
{
    m_isOutdated = true;
    if (isVisible())
        showItems();
}

void VisualMemoryLibraryWindow::showItems()
{
    if (!std::exchange(m_isOutdated, false))
        return;
    m_contents.setItems(m_host.items());
    m_metrics.measure(m_contents.items());
}

void VisualMemoryLibraryWindow::keyPressEvent(QKeyEvent *event)
{
    const VisualMemoryItem *selected = m_contents.selectedItem();
    if (event->key() == Qt::Key_Space && event->modifiers() == Qt::NoModifier && selected
        && selected->kind != ExportKind::clipboardText)
        m_host.preview(VisualMemoryItem(*selected));
    else
        GlassWindow::keyPressEvent(event);
}

}
