#include "Clipboard/SelectionReader.h"
#include "Screen/ScreenGrabber.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"
#include "Thumbnails/FloatingThumbnailCard.h"
#include "Thumbnails/FloatingThumbnailManager.h"
#include "X11/XConnection.h"

#include <QApplication>
#include <QDropEvent>
#include <QMimeData>
#include <QTemporaryDir>
#include <QWindow>

#include <future>

#include <gmock/gmock.h>

using namespace duzedi;
using namespace duzedi::testing;
using namespace std::chrono_literals;
using ::testing::ElementsAre;

namespace {

using Action = FloatingThumbnailAction;

class DropTarget : public QWidget {
public:
    DropTarget() { setAcceptDrops(true); }

    QList<QUrl> files;
    QByteArray png;
    Qt::DropActions offered;

protected:
    void dragEnterEvent(QDragEnterEvent *event) override { event->acceptProposedAction(); }
    void dropEvent(QDropEvent *event) override
    {
        files = event->mimeData()->urls();
        png = event->mimeData()->data("image/png");
        offered = event->possibleActions();
        event->acceptProposedAction();
    }
};

class FloatingThumbnails : public ::testing::Test {
protected:
    FloatingThumbnails()
    {
        VirtualDesktop::shared().input().move({5, 5});
        manager.onAction = [this](Action action, const FloatingThumbnailItem &item) {
            actions.push_back(action);
            if (action == Action::saveOrReveal) {
                FloatingThumbnailItem saved = item;
                saved.url = savedFile;
                saved.ownership = FloatingThumbnailOwnership::exported;
                manager.update(saved);
            }
        };
    }

    /// Answers the card once it has come to rest.
    FloatingThumbnailCard *show(const FloatingThumbnailItem &item)
    {
        manager.show(item);
        FloatingThumbnailCard *card = nullptr;
        EXPECT_TRUE(waitUntil([&] {
            for (QWidget *window : QApplication::topLevelWidgets())
                card =
                    qobject_cast<FloatingThumbnailCard *>(window) ? static_cast<FloatingThumbnailCard *>(window) : card;
            return card && card->isVisible();
        }));
        QRect last;
        EXPECT_TRUE(waitUntil([&] { return std::exchange(last, card->geometry()) == card->geometry(); }));
        return card;
    }

    static FloatingThumbnailItem item()
    {
        FloatingThumbnailItem item;
        item.image = QImage(400, 300, QImage::Format_RGB32);
        item.image.fill(Qt::red);
        item.url = QUrl("file:///temporary.png");
        item.ownership = FloatingThumbnailOwnership::temporary;
        return item;
    }

    std::chrono::milliseconds now = 1000h;
    FloatingThumbnailManager manager{[this] { return now; }};
    std::vector<Action> actions;
    QUrl savedFile;
};

}

TEST_F(FloatingThumbnails, LeaveInTimeButNotUnderThePointerNorUnseen)
{
    const QPoint middle = show(item())->panelFrame().center();
    auto &input = VirtualDesktop::shared().input();

    now += 9s;
    manager.hideDueCards();
    EXPECT_THAT(actions, ElementsAre());

    input.move(middle);
    ASSERT_TRUE(waitUntil([&] { return QCursor::pos() == middle; }));
    now += 1h;
    manager.hideDueCards();
    EXPECT_THAT(actions, ElementsAre());
    input.move({5, 5});
    ASSERT_TRUE(waitUntil([&] { return QCursor::pos() == QPoint(5, 5); }));

    manager.setSuppressed(true);
    now += 1h;
    manager.hideDueCards();
    manager.setSuppressed(false);
    manager.hideDueCards();
    EXPECT_THAT(actions, ElementsAre());

    now += 10s;
    manager.hideDueCards();
    EXPECT_THAT(actions, ElementsAre(Action::hide));
    EXPECT_EQ(manager.items().size(), 1u) << "whoever saves the result takes the card away";

    manager.setDismissDelay(0);
    now += 1h;
    manager.hideDueCards();
    EXPECT_EQ(actions.size(), 1u);
}

TEST_F(FloatingThumbnails, AreSwipedAwayOneAtATime)
{
    manager.show(item());
    const QPoint middle = show(item())->panelFrame().center();
    auto &input = VirtualDesktop::shared().input();
    input.move(middle);
    for (int i = 0; i < 5; ++i)
        input.wheel({1, 0});
    ASSERT_TRUE(waitUntil([&] { return !actions.empty(); }));
    QApplication::processEvents();
    EXPECT_THAT(actions, ElementsAre(Action::hide));
}

TEST_F(FloatingThumbnails, TakeNoFocusAndAreInNoCapture)
{
    QWidget editor;
    editor.setGeometry(200, 200, 300, 200);
    editor.show();
    editor.activateWindow();
    ASSERT_TRUE(waitUntil([&] { return editor.isActiveWindow(); }));

    const QRect frame = show(item())->panelFrame();
    VirtualDesktop::shared().input().click(frame.center());
    const auto colorOf = [&](const QImage &picture) { return picture.pixelColor(picture.rect().center()); };
    EXPECT_TRUE(waitUntil([&] { return colorOf(VirtualDesktop::shared().screenshot().copy(frame)) == Qt::red; }));
    const auto captured = ScreenGrabber::grab(frame);
    ASSERT_TRUE(captured);
    EXPECT_NE(colorOf(*captured), QColor(Qt::red));
    EXPECT_TRUE(editor.isActiveWindow());
}

TEST_F(FloatingThumbnails, StandBesideTheDesktopsNotifications)
{
    const FloatingThumbnailCard *card = show(item());
    const QRect place = card->panelFrame();
    XConnection &x = *XConnection::ofThisThread(); // not Qt's, so the window is another program's
    const QRect frame = place.adjusted(-60, -20, 10, 10);
    const XWindow notification = xcb_generate_id(x);
    xcb_create_window(x, XCB_COPY_FROM_PARENT, notification, x.root(), int16_t(frame.x()), int16_t(frame.y()),
                      uint16_t(frame.width()), uint16_t(frame.height()), 0, XCB_WINDOW_CLASS_INPUT_OUTPUT,
                      XCB_COPY_FROM_PARENT, 0, nullptr);
    const xcb_atom_t type = x.atom("_NET_WM_WINDOW_TYPE_NOTIFICATION");
    xcb_change_property(x, XCB_PROP_MODE_REPLACE, notification, x.atom("_NET_WM_WINDOW_TYPE"), XCB_ATOM_ATOM, 32, 1,
                        &type);
    const std::uint32_t unmanaged = 1;
    xcb_change_window_attributes(x, notification, XCB_CW_OVERRIDE_REDIRECT, &unmanaged);
    xcb_map_window(x, notification);
    xcb_flush(x);
    EXPECT_TRUE(waitUntil([&] { return !card->panelFrame().intersects(frame); }));
    xcb_destroy_window(x, notification);
    xcb_flush(x);
    EXPECT_TRUE(waitUntil([&] { return card->panelFrame() == place; }));
}

TEST_F(FloatingThumbnails, GiveOtherProgramsACopyOfASavedFile)
{
    QTemporaryDir folder;
    const QString path = folder.filePath("saved ü.png");
    ASSERT_TRUE(item().image.save(path));
    savedFile = QUrl::fromLocalFile(path);
    DropTarget target;
    target.setGeometry(200, 200, 300, 200);
    target.show();
    ASSERT_TRUE(waitUntil([&] { return target.isVisible() && target.windowHandle()->isExposed(); }));
    const QPoint card = show(item())->panelFrame().center() - QPoint(60, 20);

    // The drag waits in a loop of its own, which handles the moves.
    auto &input = VirtualDesktop::shared().input();
    input.move(card);
    input.press();
    const QPoint drop = target.geometry().center();
    int step = 0;
    std::future<std::optional<QByteArray>> reader; // as GTK 4 reads: from a window of its own, at no certain time
    QTimer mover;
    QObject::connect(&mover, &QTimer::timeout, &mover, [&] {
        if (++step <= 20)
            input.move(card + (drop - card) * step / 20);
        else if (!reader.valid())
            reader = std::async(std::launch::async, [] {
                return SelectionReader(QDeadlineTimer(5s), "XdndSelection").read("text/uri-list");
            });
        else if (reader.wait_for(0s) == std::future_status::ready)
            input.release();
    });
    mover.start(10ms);
    ASSERT_TRUE(waitUntil([&] { return actions.size() == 2; }));

    EXPECT_THAT(actions, ElementsAre(Action::saveOrReveal, Action::retainedAfterDrag));
    EXPECT_THAT(target.files, ElementsAre(savedFile));
    EXPECT_EQ(QImage::fromData(target.png).size(), QSize(400, 300));
    EXPECT_EQ(target.offered, Qt::CopyAction);
    EXPECT_EQ(reader.get(), savedFile.toEncoded() + "\r\n");
}
