#include "Editor/Window/ScreenshotEditorController.h"

#include "Clipboard/Clipboard.h"
#include "Support/OtherProgram.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"
#include "Windows/ProgramWindows.h"
#include "X11/XConnection.h"

#include <QApplication>
#include <QClipboard>
#include <QDir>
#include <QInputMethodEvent>
#include <QLineEdit>
#include <QPainter>
#include <QScopeGuard>
#include <QTemporaryDir>
#include <QWindow>

#include <gtest/gtest.h>

#include <csignal>

using namespace duzedi;
using duzedi::testing::VirtualDesktop;
using duzedi::testing::waitUntil;

namespace {

constexpr QColor frozen(60, 160, 220); // the screen as it was captured

class Overlay : public QWidget {
public:
    explicit Overlay(const QRect &place)
        : QWidget(nullptr, Qt::FramelessWindowHint | Qt::BypassWindowManagerHint)
    {
        setGeometry(place);
        show();
    }

protected:
    void paintEvent(QPaintEvent *) override { QPainter(this).fillRect(rect(), frozen); }
};

/// An editor on the last screen, and the program that had the keyboard before.
class ScreenshotEditor : public ::testing::Test {
protected:
    ScreenshotEditor()
    {
        other.setGeometry(ScreenSpace::current().toQt(screen.frame.insetBy(300, 250)).toRect());
        other.show();
        other.activateWindow();
        EXPECT_TRUE(waitUntil([this] { return other.isActiveWindow(); }));
    }

    [[nodiscard]] ScreenshotEditorController::Options options(const QString &exportFolder) const
    {
        QImage picture(screen.pixels.size(), QImage::Format_RGB32);
        picture.fill(frozen);
        picture.setPixelColor(QPoint(qRound(150 * screen.scale), qRound(150 * screen.scale)), Qt::red);
        ScreenshotEditorController::Options result{.screen = screen};
        result.canvas.preferences.exportDirectory = exportFolder;
        result.canvas.visibleFrame = screen.visibleFrame;
        result.canvas.content = {.fullSnapshotImage = picture,
                                 .captureRect = {screen.frame.minX() + 100, screen.frame.maxY() - 400, 400, 300},
                                 .screenFrame = screen.frame,
                                 .pixelScale = screen.scale};
        return result;
    }

    void open(const ScreenshotEditorController::Options &options)
    {
        editor = std::make_unique<ScreenshotEditorController>(options, clipboard, hotkeys);
        using Editor = ScreenshotEditorController;
        QObject::connect(editor.get(), &Editor::hotkeyScopeActiveChanged, [this](bool on) { scopes.push_back(on); });
        QObject::connect(editor.get(), &Editor::saved, [this](const QUrl &url) { end(), file = url; });
        QObject::connect(editor.get(), &Editor::copied, [this](const QImage &image) { end(), copy = image; });
        QObject::connect(editor.get(), &Editor::cancelled, [this] { end(); });
        QObject::connect(editor.get(), &Editor::pinned, [this](const QImage &, const Rect &frame) {
            pin = frame;
            end();
        });
        editor->showWindow();
    }

    void openAndWait(const QString &exportFolder)
    {
        open(options(exportFolder));
        EXPECT_TRUE(waitUntil([] { return window() && window()->isActiveWindow(); }));
    }

    void end() { editor.reset(); }

    /// Again and again: the editor refuses what comes too early.
    void pressUntil(const QString &stroke, const std::function<bool()> &done)
    {
        EXPECT_TRUE(waitUntil([&] {
            input.key(stroke);
            return waitUntil(done, std::chrono::milliseconds(100));
        }));
    }

    [[nodiscard]] static bool hasWindowManager()
    {
        static const bool isManaged =
            duzedi::testing::DesktopServer(VirtualDesktop::shared().display()).hasWindowManager();
        return isManaged;
    }
    /// Without a window manager nobody hands the keyboard to the window below.
    [[nodiscard]] static bool getsKeyboard(QWidget &window)
    {
        return !hasWindowManager() || waitUntil([&] { return window.isActiveWindow(); });
    }

    [[nodiscard]] static QWidget *window()
    {
        for (QWidget *widget : QApplication::topLevelWidgets())
            if (widget->inherits("duzedi::ScreenshotEditorWindow") && widget->isVisible())
                return widget;
        return nullptr;
    }
    [[nodiscard]] QPoint pixel(int x, int y) const
    {
        return screen.pixels.topLeft() + (QPointF(x, y) * screen.scale).toPoint();
    }

    QWidget other;
    ScreenInfo screen = ScreenSpace::current().screens().back();
    duzedi::testing::DesktopInput &input = VirtualDesktop::shared().input();
    Clipboard clipboard;
    HotkeyRegistry hotkeys;
    std::vector<bool> scopes;
    std::optional<QUrl> file;
    std::optional<QImage> copy;
    std::optional<Rect> pin;
    std::unique_ptr<ScreenshotEditorController> editor;
};

}

TEST_F(ScreenshotEditor, TakesTheOverlaysPlaceWithoutShowingTheScreenBetween)
{
    const QPoint corner = pixel(20, 20);
    const auto shown = [&] { return VirtualDesktop::shared().screenshot().pixelColor(corner); };
    auto overlay = std::make_shared<Overlay>(ScreenSpace::current().toQt(screen.frame).toRect());
    const std::weak_ptr<void> seen = overlay;
    ASSERT_TRUE(waitUntil([&] { return shown() == frozen; }));

    auto opening = options(QDir::tempPath());
    opening.overlay = std::move(overlay);
    open(std::exchange(opening, {}));
    EXPECT_TRUE(waitUntil([&] {
        // The editor shows the same, only darker.
        const QColor color = shown();
        EXPECT_EQ(color.hslHue() / 3, frozen.hslHue() / 3) << qPrintable(color.name());
        return seen.expired() && color != frozen;
    }));
    EXPECT_EQ(window()->geometry(), ScreenSpace::current().toQt(screen.frame).toRect());
}

TEST_F(ScreenshotEditor, LeavesTheDesktopUsableWhileTheWindowManagerHangs)
{
    if (!hasWindowManager())
        GTEST_SKIP() << "nothing can hang";
    const VirtualDesktop &desktop = VirtualDesktop::shared();
    const auto isFree = [this](const HotkeyConfiguration &key) { return hotkeys.add(key, [] {}).has_value(); };
    const HotkeyConfiguration copyKey{"C", HotkeyModifiers::command};
    const HotkeyConfiguration escape{"ESC", {}};

    desktop.signalWindowManager(SIGSTOP);
    const auto goesOn = qScopeGuard([&] { desktop.signalWindowManager(SIGCONT); });
    for (const bool isLeft : {true, false}) {
        auto opening = options(QDir::tempPath());
        auto overlay = std::make_shared<Overlay>(ScreenSpace::current().toQt(screen.frame).toRect());
        const std::weak_ptr<void> seen = overlay;
        opening.overlay = std::move(overlay);
        open(std::exchange(opening, {}));
        EXPECT_TRUE(waitUntil([&] { return seen.expired(); }));
        EXPECT_TRUE(isFree(copyKey)) << "it belongs to the program that one sees";
        if (isLeft) {
            input.key("Escape");
            EXPECT_TRUE(waitUntil([this] { return !editor; }));
        }
    }
    desktop.signalWindowManager(SIGCONT);
    EXPECT_TRUE(waitUntil([&] { return window()->isActiveWindow() && !isFree(copyKey); }));
    EXPECT_TRUE(isFree(escape)) << "the editor gets it itself";
}

TEST_F(ScreenshotEditor, SavesCopiesAndGivesTheKeyboardBack)
{
    const QTemporaryDir folder;
    openAndWait(folder.path());
    pressUntil("ctrl+s", [&] { return file.has_value(); });
    const QImage saved(file->toLocalFile());
    const int inside = qRound(50 * screen.scale);
    EXPECT_EQ(saved.width(), qRound(400 * screen.scale));
    EXPECT_EQ(saved.pixelColor(inside, inside), QColor(Qt::red));
    EXPECT_EQ(QApplication::clipboard()->image().size(), saved.size());
    EXPECT_TRUE(getsKeyboard(other));
    EXPECT_EQ(scopes, (std::vector{true, false}));
}

TEST_F(ScreenshotEditor, ComesBackWithEverythingWhenTheFileCannotBeWritten)
{
    const QTemporaryDir folder;
    QFile blocked(folder.filePath("blocked"));
    ASSERT_TRUE(blocked.open(QFile::WriteOnly));
    openAndWait(blocked.fileName());
    pressUntil("ctrl+s", [] { return QApplication::activeModalWidget() != nullptr; });
    EXPECT_FALSE(file);
    EXPECT_TRUE(window()) << "the message lies above the editor";
    EXPECT_TRUE(waitUntil([] { return QApplication::activeModalWidget()->isActiveWindow(); }));
    input.key("Return");
    EXPECT_TRUE(waitUntil([&] { return !QApplication::activeModalWidget(); }));
    EXPECT_TRUE(getsKeyboard(*window()));
    pressUntil("ctrl+c", [&] { return copy.has_value(); });
    EXPECT_EQ(scopes, (std::vector{true, false, true, false}));
}

/// Not every window manager lifts a full-screen window above the pins by itself.
TEST_F(ScreenshotEditor, IsAboveThePinsUntilTheUserTurnsToAnotherProgram)
{
    const auto isOnTop = [] { return window()->windowHandle()->flags().testFlag(Qt::WindowStaysOnTopHint); };
    QTemporaryDir folder;
    openAndWait(folder.path());
    EXPECT_TRUE(waitUntil(isOnTop));
    EXPECT_TRUE(waitUntil([&] {
        other.activateWindow(); // a new editor asks for the keyboard twice
        return waitUntil([&] { return other.isActiveWindow() && !isOnTop(); }, std::chrono::milliseconds(200));
    }));
}

TEST_F(ScreenshotEditor, PinsThePictureWhereItStands)
{
    openAndWait(QDir::tempPath());
    pressUntil("ctrl+p", [&] { return pin.has_value(); });
    EXPECT_EQ(pin, (Rect{screen.frame.minX() + 100, screen.frame.maxY() - 400, 400, 300}));
}

TEST_F(ScreenshotEditor, HoldsItsShortcutsWhileItIsOpenAndNothingIsTyped)
{
    openAndWait(QDir::tempPath());
    const auto isFree = [this] { return hotkeys.add({"C", HotkeyModifiers::command}, [] {}).has_value(); };
    EXPECT_TRUE(waitUntil([&] { return !isFree(); }));

    QLineEdit field(window());
    field.show();
    field.setFocus();
    EXPECT_TRUE(waitUntil(isFree));
    window()->setFocus();
    EXPECT_TRUE(waitUntil([&] { return !isFree(); }));

    XConnection &x = *XConnection::ofThisThread();
    const auto giveKeyboard = [&](XWindow receiver) {
        if (hasWindowManager())
            activateWindow(receiver);
        else
            xcb_set_input_focus(x, XCB_INPUT_FOCUS_PARENT, receiver, XCB_CURRENT_TIME), xcb_flush(x);
    };
    {
        const duzedi::testing::OtherProgram program({.pixels = {0, 0, 90, 90}});
        const auto workThere = [&] {
            giveKeyboard(program.window());
            return waitUntil(isFree, std::chrono::milliseconds(200)); // a new editor asks for the keyboard twice
        };
        EXPECT_TRUE(waitUntil(workThere)) << "they belong to the program that is used";
    }
    giveKeyboard(static_cast<XWindow>(window()->winId()));
    EXPECT_TRUE(waitUntil([&] { return !isFree(); }));

    editor.reset();
    EXPECT_TRUE(isFree());
}

TEST_F(ScreenshotEditor, KeepsWhatAnInputMethodForgetsWhenAnotherProgramGetsTheKeyboard)
{
    openAndWait(QDir::tempPath());
    const auto isTyping = [] {
        return QApplication::focusWidget() && QApplication::focusWidget()->testAttribute(Qt::WA_InputMethodEnabled);
    };
    EXPECT_FALSE(isTyping());
    input.click(pixel(280, 436)); // the tool for texts
    EXPECT_TRUE(waitUntil([&] {
        input.click(pixel(200, 200));
        return waitUntil(isTyping, std::chrono::milliseconds(100));
    }));

    QWidget *canvas = QApplication::focusWidget();
    const auto compose = [&](const QString &preedit) {
        QInputMethodEvent event(preedit, {});
        QApplication::sendEvent(canvas, &event);
    };
    const auto typed = [&] { return canvas->inputMethodQuery(Qt::ImSurroundingText).toString(); };
    compose(QStringLiteral("に"));
    compose({}); // as after Escape
    EXPECT_EQ(typed(), QString());

    compose(QStringLiteral("に"));
    const duzedi::testing::OtherProgram program({.pixels = {0, 0, 90, 90}, .unmanaged = true});
    XConnection &x = *XConnection::ofThisThread();
    xcb_set_input_focus(x, XCB_INPUT_FOCUS_PARENT, program.window(), XCB_CURRENT_TIME);
    compose({}); // before Qt knows
    EXPECT_EQ(typed(), QStringLiteral("に"));
}
