#include "Clipboard/Clipboard.h"
#include "Glass/GlassAppearance.h"
#include "Menu/MainMenuView.h"
#include "Menu/Panel.h"
#include "Menu/StatusBarController.h"
#include "Screen/ScreenGrabber.h"
#include "Support/OtherProgram.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"
#include "Windows/ProgramWindows.h"

#include <QAbstractButton>
#include <QApplication>
#include <QClipboard>
#include <QDropEvent>
#include <QInputMethodEvent>
#include <QLineEdit>
#include <QMimeData>
#include <QTemporaryDir>
#include <QWindow>

#include <gtest/gtest.h>

#include <algorithm>
#include <future>
#include <thread>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

class StatusBar : public ::testing::Test {
protected:
    StatusBar()
    {
        for (int number = 0; number < 12; ++number) {
            VisualMemoryItem item;
            item.id = QString::number(number);
            item.kind = number == 0 ? ExportKind::clipboardText : ExportKind::screenshot;
            item.url = QUrl::fromLocalFile(folder.filePath(item.id));
            item.createdAt = {Date::now().seconds - number * 60};
            item.summary = QString("Item %1").arg(number);
            items += item;
        }
        StatusBarHost host;
        host.state = [this] { return state; };
        host.presentEditingWindowsIfNeeded = [this] {
            editorCalls += state == AppViewState::editingScreenshot;
            return state == AppViewState::editingScreenshot;
        };
        host.preferences = [] { return AppPreferences(); };
        host.visualMemoryItems = [this] { return items; };
        host.toggleFavorite = [this](const QString &) { ++favorites; };
        host.actions[StatusBarContextMenuAction::startScreenshot] = [this] {
            menu->closePopover([this] { screenAtStart = ScreenGrabber::grab(desktop.screenshot().rect()).value(); });
        };
        menu = std::make_unique<StatusBarController>(host, clipboard);
    }

    void TearDown() override
    {
        bool isGone = !menu;
        if (menu)
            menu->closePopover([&] { isGone = true; });
        EXPECT_TRUE(waitUntil([&] { return isGone; }));
    }

    [[nodiscard]] static QWidget *popover()
    {
        for (QWidget *widget : QApplication::topLevelWidgets())
            if (widget->objectName() == "MainMenuPopover" && widget->isVisible())
                return widget;
        return nullptr;
    }
    /// The window manager gives the keyboard to a new window step by step, and keys on the way are lost. A space
    /// in the search field finds everything.
    [[nodiscard]] static bool takesKeys()
    {
        if (!popover() || !popover()->isActiveWindow())
            return false;
        VirtualDesktop::shared().input().key("space");
        return !popover()->findChild<QLineEdit *>()->text().isEmpty();
    }
    [[nodiscard]] static QList<VisualMemoryQuickRow *> rows()
    {
        QList<VisualMemoryQuickRow *> rows;
        if (popover())
            rows = popover()->findChildren<VisualMemoryQuickRow *>();
        rows.removeIf([](const QWidget *row) { return !row->isVisible(); });
        return rows;
    }
    [[nodiscard]] static QPoint on(const QWidget &widget, QPoint position) { return widget.mapToGlobal(position); }

    /// Where the panel shows the icon, which is a window of this program there.
    [[nodiscard]] static QPoint trayIcon()
    {
        for (const QWidget *widget : QApplication::topLevelWidgets())
            if (widget->inherits("QSystemTrayIconSys") && widget->isVisible())
                return on(*widget, widget->rect().center());
        return {};
    }

    VirtualDesktop &desktop = VirtualDesktop::shared();
    QTemporaryDir folder;
    QList<VisualMemoryItem> items;
    Clipboard clipboard;
    AppViewState state = AppViewState::idle;
    int editorCalls = 0;
    int favorites = 0;
    QImage screenAtStart;
    std::unique_ptr<StatusBarController> menu;
};

class DropTarget : public QWidget {
public:
    DropTarget() { setAcceptDrops(true); }
    QString text;
    bool sawMenu = false;

protected:
    void dragEnterEvent(QDragEnterEvent *event) override { event->acceptProposedAction(); }
    void dropEvent(QDropEvent *event) override
    {
        text = event->mimeData()->text();
        for (const DesktopWindow &window : VirtualDesktop::shared().windows())
            sawMenu |= window.title == "Ruzidizo" && window.frame.width() > 10;
        event->acceptProposedAction();
    }
};

}

TEST_F(StatusBar, OpensAndClosesWithTheIconTheKeyboardAndClicksElsewhere)
{
    ASSERT_TRUE(waitUntil([] { return trayIcon().y() > 860; }));
    const QPoint icon = trayIcon();

    desktop.input().click(icon);
    ASSERT_TRUE(waitUntil(&takesKeys));
    EXPECT_LT(popover()->geometry().bottom(), icon.y()) << "above the panel";
    desktop.input().click(icon);
    ASSERT_TRUE(waitUntil([] { return !popover(); }));

    desktop.input().click(icon);
    ASSERT_TRUE(waitUntil(&takesKeys));
    desktop.input().key("Escape");
    ASSERT_TRUE(waitUntil([] { return !popover(); }));

    const OtherProgram other({.pixels = {100, 100, 300, 200}});
    desktop.input().click(icon);
    ASSERT_TRUE(waitUntil(&takesKeys));
    desktop.input().click({200, 200});
    EXPECT_TRUE(waitUntil([] { return !popover(); }));
}

TEST_F(StatusBar, LeavesTheKeyboardWhereItIsUntilAClickWhenNobodyAskedForTheMenu)
{
    const OtherProgram other({.pixels = {100, 100, 300, 200}});
    ASSERT_TRUE(waitUntil([&] { return activeWindow() == other.window(); }));
    menu->offerPopover();
    ASSERT_TRUE(waitUntil([] { return popover() && popover()->windowHandle()->isExposed(); }));
    QPoint search; // wrong for a moment, while the window manager places the menu
    ASSERT_TRUE(waitUntil([&] {
        const auto windows = desktop.windows();
        search = on(*popover()->findChild<QLineEdit *>(), {40, 10});
        return std::any_of(windows.begin(), windows.end(),
                           [&](const DesktopWindow &window) { return window.frame.contains(search); });
    }));
    EXPECT_EQ(activeWindow(), other.window());
    desktop.input().click(search);
    EXPECT_TRUE(waitUntil(&takesKeys));
}

TEST_F(StatusBar, TheIconLeadsBackToTheEditorAndToItsShortMenu)
{
    ASSERT_TRUE(waitUntil([] { return trayIcon().y() > 860; }));
    menu->setPopoverPresentationSuppressed(true);
    state = AppViewState::editingScreenshot;
    desktop.input().click(trayIcon());
    EXPECT_TRUE(waitUntil([&] { return editorCalls == 1; }));
    EXPECT_FALSE(popover());
    desktop.input().click(trayIcon(), Qt::RightButton);
    ASSERT_TRUE(waitUntil([] { return QApplication::activePopupWidget(); }));
    desktop.input().key("Escape");
    EXPECT_TRUE(waitUntil([] { return !QApplication::activePopupWidget(); }));
}

TEST_F(StatusBar, FindsItemsWhileTheUserTypesCopiesAndMarksThem)
{
    menu->showPopover();
    ASSERT_TRUE(waitUntil(&takesKeys));
    EXPECT_EQ(rows().size(), 8);

    desktop.input().type("item 0");
    ASSERT_TRUE(waitUntil([] { return rows().size() == 1; }));
    EXPECT_TRUE(waitUntil([&] {
        desktop.input().doubleClick(on(*rows().first(), {120, 20}));
        return QApplication::clipboard()->text() == "Item 0";
    }));

    const QAbstractButton *star = rows().first()->findChildren<QAbstractButton *>().at(1);
    EXPECT_TRUE(waitUntil([&] {
        desktop.input().click(on(*star, star->rect().center()));
        return favorites > 0;
    }));

    desktop.input().type("nothing like this");
    EXPECT_TRUE(waitUntil([] { return rows().isEmpty(); }));
}

TEST_F(StatusBar, StaysOpenWhileTheUserPicksAWordOfAnInputMethod)
{
    menu->showPopover();
    ASSERT_TRUE(waitUntil(&takesKeys));
    const OtherProgram words({.pixels = {100, 100, 300, 200}, .unmanaged = true});
    auto *search = popover()->findChild<QLineEdit *>();
    QInputMethodEvent composing(QStringLiteral("ni"), {});
    QApplication::sendEvent(search, &composing);
    desktop.input().click({200, 200});
    search->clear();
    ASSERT_TRUE(waitUntil(&takesKeys));

    QInputMethodEvent picked;
    QApplication::sendEvent(search, &picked);
    desktop.input().click({200, 200});
    EXPECT_TRUE(waitUntil([] { return !popover(); }));
}

TEST_F(StatusBar, MarksTheRowThatScrollsBelowThePointerAndShowsWhatIsFoundFromTheTop)
{
    menu->showPopover();
    ASSERT_TRUE(waitUntil(&takesKeys));
    const QPoint second = on(*rows().at(1), {120, 20});
    desktop.input().move(second);
    ASSERT_TRUE(waitUntil([] { return rows().at(1)->underMouse(); }));
    const auto isSecondBelowPointer = [&] {
        const QWidget *row = rows().at(1);
        return row->rect().contains(row->mapFromGlobal(second));
    };

    desktop.input().wheel({0, -20});
    EXPECT_TRUE(waitUntil([&] {
        const QList<VisualMemoryQuickRow *> shown = rows();
        return !isSecondBelowPointer() && std::all_of(shown.begin(), shown.end(), [&](const QWidget *row) {
            return row->underMouse() == row->rect().contains(row->mapFromGlobal(second));
        });
    }));

    desktop.input().type("item");
    EXPECT_TRUE(waitUntil([&] { return isSecondBelowPointer() && rows().at(1)->underMouse(); }));
}

TEST_F(StatusBar, StartsCapturesWhenTheMenuIsGoneFromTheScreen)
{
    const QImage before = desktop.screenshot();
    menu->showPopover();
    ASSERT_TRUE(waitUntil(&takesKeys));
    const auto buttons = popover()->findChildren<QAbstractButton *>();
    const auto screenshot =
        std::find_if(buttons.begin(), buttons.end(), [](const auto *button) { return button->text() == "Screenshot"; });
    ASSERT_NE(screenshot, buttons.end());
    const QRect place = popover()->geometry();
    ASSERT_TRUE(waitUntil([&] { return desktop.screenshot().copy(place) != before.copy(place); }));
    desktop.input().click(on(**screenshot, (*screenshot)->rect().center()));
    ASSERT_TRUE(waitUntil([&] { return !screenAtStart.isNull(); }));
    EXPECT_EQ(screenAtStart.copy(place), before.copy(place));
}

TEST_F(StatusBar, StepsAsideWhileAnItemIsDraggedOut)
{
    DropTarget target;
    target.setGeometry(100, 100, 300, 200);
    target.show();
    menu->showPopover();
    ASSERT_TRUE(waitUntil(&takesKeys));
    const QRect place = popover()->geometry();

    desktop.input().drag(on(*rows().first(), {120, 20}), {250, 200});
    ASSERT_TRUE(waitUntil([&] { return !target.text.isEmpty(); }));
    EXPECT_EQ(target.text, "Item 0");
    EXPECT_TRUE(waitUntil([] { return popover() && popover()->mask().isEmpty(); }));
    EXPECT_EQ(popover()->geometry(), place);
}

TEST_F(StatusBar, EndsWithItsMenuOpen)
{
    menu->showPopover();
    ASSERT_TRUE(waitUntil(&takesKeys));
    menu.reset();
    EXPECT_FALSE(popover());
}

TEST_F(StatusBar, StaysClosedWhileAScreenshotIsTaken)
{
    menu->showPopover();
    ASSERT_TRUE(waitUntil(&takesKeys));
    menu->setPopoverPresentationSuppressed(true);
    EXPECT_FALSE(popover());
    menu->togglePopover();
    menu->showPopover();
    bool isClosed = false;
    menu->closePopover([&] { isClosed = true; });
    ASSERT_TRUE(waitUntil([&] { return isClosed; }));
    EXPECT_FALSE(popover());
}

/// The panel is another program: its icon is no window of ours, and it tells of a click when that is over.
TEST_F(StatusBar, MovesToAPanelOnDBusAndBack)
{
    ASSERT_TRUE(waitUntil([] { return trayIcon().y() > 860; }));
    const OtherProgram panelWindow({.pixels = {100, 100, 300, 40}, .unmanaged = true});
    {
        Panel panel;
        ASSERT_TRUE(waitUntil([&] { return !panel.item.isEmpty() && trayIcon().isNull(); }));
        panel.loseIcon();
        ASSERT_TRUE(waitUntil([&] { return !panel.item.isEmpty(); })) << "the program shows it again";

        const auto clickIcon = [&] {
            desktop.input().click({200, 120});
            panel.call("Activate");
        };
        clickIcon();
        ASSERT_TRUE(waitUntil(&takesKeys));
        EXPECT_NEAR(popover()->geometry().center().x(), 200, 30) << "at the icon";
        clickIcon();
        ASSERT_TRUE(waitUntil([] { return !popover(); }));
        clickIcon();
        ASSERT_TRUE(waitUntil(&takesKeys)) << "the click before closed the menu and did nothing else";
        menu->closePopover();

        panel.choose(3);
        ASSERT_TRUE(waitUntil(&takesKeys)) << "also the panel's menu leads to ours";
        menu->closePopover();

        const OwnedProcess picom = desktop.start({"picom", "--config", "/dev/null", "--backend", "xrender"});
        ASSERT_TRUE(waitUntil([] { return GlassAppearance::shared().isComposited(); }));
        const QRect menuPlace(500, 100, 200, 100);
        const QImage ground = desktop.screenshot().copy(menuPlace);
        OtherProgram panelMenu({.pixels = menuPlace, .unmanaged = true});
        ASSERT_TRUE(waitUntil([&] { return desktop.screenshot().copy(menuPlace) != ground; }));
        desktop.input().move(menuPlace.center());
        panel.choose(1);
        const auto closing = std::async(std::launch::async, [&] {
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
            panelMenu.close();
        });
        EXPECT_TRUE(waitUntil([&] { return !screenAtStart.isNull(); })) << "the first entry takes a screenshot";
        EXPECT_EQ(screenAtStart.copy(menuPlace), ground);
    }
    EXPECT_TRUE(waitUntil([] { return trayIcon().y() > 860; })) << "the panel ended; the old tray is still there";
}
