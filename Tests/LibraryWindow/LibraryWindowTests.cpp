#include "Glass/GlassTagPill.h"
#include "LibraryWindow/CardBand.h"
#include "LibraryWindow/CollectionButton.h"
#include "LibraryWindow/LibrarySegmentButton.h"
#include "LibraryWindow/LibraryWindow.h"
#include "LibraryWindow/MasonryGrid.h"
#include "LibraryWindow/TagEditor.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QAbstractButton>
#include <QApplication>
#include <QDropEvent>
#include <QLineEdit>
#include <QMenu>
#include <QMimeData>
#include <QScrollBar>
#include <QTemporaryDir>

#include <gmock/gmock.h>
#include <set>

using namespace duzedi;
using namespace duzedi::testing;
using ::testing::ElementsAre;

namespace {

class LibraryWindow : public ::testing::Test {
protected:
    LibraryWindow()
    {
        for (int number = 0; number < 40; ++number) {
            VisualMemoryItem item;
            const QString path = folder.filePath(QString("%1.png").arg(number));
            QImage picture(300, 200, QImage::Format_RGB32);
            picture.fill(QColor::fromHsv(number * 9, 200, 200));
            picture.save(path);
            item.url = QUrl::fromLocalFile(path);
            item.id = QString::number(number);
            item.kind = number == 1 ? ExportKind::clipboardText : ExportKind::screenshot;
            item.createdAt = {Date::now().seconds - number * 60};
            item.summary = QString("Item %1").arg(number);
            item.tags = {number % 2 ? "odd" : "even"};
            items += item;
        }
        const auto note = [this](const char *action) {
            return [this, action](const VisualMemoryItem &item) { done << QString("%1 %2").arg(action, item.id); };
        };
        const auto noteTag = [this](const char *action) {
            return [this, action](const QString &id, const QString &tag) {
                done << QString("%1 %2 %3").arg(action, id, tag);
            };
        };
        LibraryHost host;
        host.items = [this] { return items; };
        host.open = note("open");
        host.preview = note("preview");
        host.annotate = note("annotate");
        host.copyText = note("copy");
        host.exportToNotes = note("export");
        host.remove = note("remove");
        host.toggleFavorite = [this](const QString &id) { done << "favorite " + id; };
        host.togglePinned = [this](const QString &id) { done << "pin " + id; };
        host.addManualTag = noteTag("add");
        host.removeManualTag = noteTag("drop");
        host.removeAutoTag = noteTag("hide");
        host.openDefaultDirectory = [this] { done << "folder"; };
        window = std::make_unique<VisualMemoryLibraryWindow>(host);
        window->present();
        EXPECT_TRUE(
            waitUntil([&] { return window->isActiveWindow() && desktop.screenshot() == desktop.screenshot(); }));
        grid = window->findChild<VisualMemoryMasonryGrid *>();
    }

    [[nodiscard]] static QPoint middleOf(const QWidget &widget) { return widget.mapToGlobal(widget.rect().center()); }
    /// The first cards stand side by side, the newest on the left.
    [[nodiscard]] QPoint card(int number) const
    {
        constexpr int step = 240;
        return grid->viewport()->mapToGlobal(QPoint(60 + number * step, 40));
    }
    template <typename Widget>
    [[nodiscard]] Widget *named(const QString &text) const
    {
        for (Widget *widget : window->findChildren<Widget *>())
            if (widget->text() == text && widget->isVisible())
                return widget;
        return nullptr;
    }
    [[nodiscard]] bool isDone(const QString &action) const
    {
        return waitUntil([&] { return done.contains(action); });
    }

    VirtualDesktop &desktop = VirtualDesktop::shared();
    QTemporaryDir folder;
    QList<VisualMemoryItem> items;
    QStringList done;
    std::unique_ptr<VisualMemoryLibraryWindow> window;
    VisualMemoryMasonryGrid *grid = nullptr;
};

class DropTarget : public QWidget {
public:
    DropTarget() { setAcceptDrops(true); }
    QList<QUrl> urls;
    Qt::DropActions offered;

protected:
    void dragEnterEvent(QDragEnterEvent *event) override { event->acceptProposedAction(); }
    void dropEvent(QDropEvent *event) override
    {
        offered = event->possibleActions();
        urls = event->mimeData()->urls();
        event->acceptProposedAction();
    }
};

}

TEST_F(LibraryWindow, SelectsOpensAndPreviewsCards)
{
    desktop.input().key("space");
    desktop.input().click(card(0));
    EXPECT_TRUE(waitUntil([&] { return named<QAbstractButton>("Copy"); }));
    desktop.input().key("space");
    EXPECT_TRUE(isDone("preview 0"));
    desktop.input().doubleClick(card(2));
    EXPECT_TRUE(isDone("open 2"));
    desktop.input().doubleClick(card(1)); // a text
    desktop.input().key("space");
    desktop.input().click(middleOf(*named<QAbstractButton>("Copy")));
    EXPECT_TRUE(isDone("copy 1"));
    EXPECT_THAT(done, ElementsAre("preview 0", "open 2", "copy 1"));
}

TEST_F(LibraryWindow, ActsOnTheCardUnderThePointer)
{
    desktop.input().move(card(2));
    auto *band = window->findChild<CardBand *>();
    ASSERT_TRUE(waitUntil([&] { return band->isVisible() && band->opacity() == 1; }));
    const auto buttons = band->findChildren<QAbstractButton *>();
    for (const auto *button : buttons)
        desktop.input().click(middleOf(*button));
    EXPECT_TRUE(isDone("open 2"));
    EXPECT_THAT(done, ElementsAre("favorite 2", "pin 2", "open 2"));
}

TEST_F(LibraryWindow, KeepsAMenuOnTheItemItWasOpenedOn)
{
    desktop.input().click(card(0), Qt::RightButton);
    ASSERT_TRUE(waitUntil([] { return qobject_cast<QMenu *>(QApplication::activePopupWidget()); }));
    VisualMemoryItem newer = items.first();
    newer.id = "newer";
    newer.createdAt = Date::now();
    items.prepend(newer);
    window->refreshItems();

    auto *menu = qobject_cast<QMenu *>(QApplication::activePopupWidget());
    desktop.input().click(menu->mapToGlobal(menu->actionGeometry(menu->actions().last()).center()));
    EXPECT_TRUE(isDone("remove 0"));
}

TEST_F(LibraryWindow, FindsByTextCollectionAndKind)
{
    const int all = grid->verticalScrollBar()->maximum();
    desktop.input().click(middleOf(*window->findChildren<QLineEdit *>().first()));
    desktop.input().type("item 39");
    EXPECT_TRUE(waitUntil([&] { return grid->verticalScrollBar()->maximum() == 0; }));
    for (int i = 0; i < 7; ++i)
        desktop.input().key("BackSpace");
    EXPECT_TRUE(waitUntil([&] { return grid->verticalScrollBar()->maximum() == all; }));

    ASSERT_TRUE(waitUntil([&] { return named<CollectionButton>("odd"); }));
    grid->verticalScrollBar()->setValue(200);
    desktop.input().click(middleOf(*named<CollectionButton>("odd")));
    EXPECT_TRUE(waitUntil([&] { return grid->verticalScrollBar()->maximum() < all; }));
    EXPECT_TRUE(named<CollectionButton>("odd")->isChecked());
    EXPECT_EQ(grid->verticalScrollBar()->value(), 0);
    desktop.input().click(middleOf(*named<QAbstractButton>("Text")));
    EXPECT_TRUE(waitUntil([&] { return grid->verticalScrollBar()->maximum() == 0; }));
    for (const auto *segment : grid->parentWidget()->findChildren<LibrarySegmentButton *>())
        EXPECT_EQ(segment->isChecked(), segment->text() == "Text");
}

TEST_F(LibraryWindow, TagsTheItemThatIsShownWhateverArrivesMeanwhile)
{
    auto *field = window->findChild<ManualTagEditor *>()->findChild<QLineEdit *>();
    desktop.input().click(middleOf(*field));
    desktop.input().type("mi");
    ASSERT_TRUE(waitUntil([&] { return field->text() == "mi"; }));
    VisualMemoryItem newer = items.first();
    newer.id = "newer";
    newer.createdAt = Date::now();
    items.prepend(newer);
    window->refreshItems();
    desktop.input().type("ne");
    desktop.input().key("Return");
    EXPECT_TRUE(isDone("add 0 mine"));

    const auto *cross = window->findChild<GlassTagPill *>()->findChild<QAbstractButton *>();
    desktop.input().click(middleOf(*cross));
    EXPECT_TRUE(isDone("hide 0 even"));
}

TEST_F(LibraryWindow, GivesTagsOnlyTheRowsTheyNeed)
{
    const auto *tags = window->findChild<EditableTagWrap *>();
    const auto rows = [tags] {
        std::set<int> tops;
        for (const auto *pill : tags->findChildren<GlassTagPill *>())
            tops.insert(pill->y());
        return tops.size();
    };
    const QStringList all{"code", "snippet", "terminal", "clipboard", "text"};
    for (const auto &[count, expected] : {std::pair(5, 3u), std::pair(4, 2u), std::pair(2, 1u)}) {
        items[0].tags = all.mid(0, count);
        window->refreshItems();
        EXPECT_TRUE(waitUntil([&] { return rows() == expected && tags->height() == tags->childrenRect().height(); }))
            << count;
    }
}

TEST_F(LibraryWindow, DragsACopyOfTheFileToAnotherWindow)
{
    DropTarget target;
    target.setWindowFlag(Qt::WindowStaysOnTopHint);
    target.setGeometry(10, 500, 120, 200);
    target.show();
    ASSERT_TRUE(waitUntil([&] { return target.isActiveWindow(); }));
    desktop.input().drag(card(0), {60, 600});
    ASSERT_TRUE(waitUntil([&] { return !target.urls.isEmpty(); }));
    EXPECT_EQ(target.urls, QList{items[0].url});
    EXPECT_EQ(target.offered, Qt::CopyAction);
    EXPECT_TRUE(waitUntil([&] { return window->mask().isEmpty(); }));
}

TEST_F(LibraryWindow, MovesGrowsAndCloses)
{
    const QRect frame = window->panelFrame();
    const auto title = [this] { return window->panelFrame().topLeft() + QPoint(window->panelFrame().width() / 2, 14); };
    desktop.input().move(title());
    desktop.input().press();
    const QPoint start = title();
    EXPECT_TRUE(waitUntil([&, step = 0]() mutable { // the window manager takes over a moment later
        desktop.input().move(start + QPoint(20, 15 + ++step % 5 * 10));
        return desktop.windows().back().frame.topLeft() != frame.topLeft();
    }));
    desktop.input().release();
    EXPECT_TRUE(waitUntil([&] { return window->panelFrame().topLeft() != frame.topLeft(); }));

    for (const bool isLarge : {true, false}) {
        EXPECT_TRUE(waitUntil([&] {
            desktop.input().doubleClick(title());
            return waitUntil([&] { return (window->panelFrame().width() > frame.width()) == isLarge; },
                             std::chrono::seconds(1));
        }));
    }
    desktop.input().click(window->panelFrame().topLeft() + QPoint(27, 26));
    EXPECT_TRUE(waitUntil([&] { return !window->isVisible(); }));
}
