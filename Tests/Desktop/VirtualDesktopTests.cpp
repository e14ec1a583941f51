#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QClipboard>
#include <QFileInfo>
#include <QGuiApplication>
#include <QLineEdit>
#include <QMouseEvent>
#include <QPushButton>
#include <QScreen>
#include <QWheelEvent>

#include <gmock/gmock.h>

using namespace duzedi::testing;

namespace {

QPoint middleOf(const QWidget &widget)
{
    return widget.mapToGlobal(widget.rect().center());
}

/// Shows the widget and waits until the window manager has given it the keyboard.
void showAndActivate(QWidget &widget)
{
    widget.show();
    ASSERT_TRUE(waitUntil([&] { return widget.isActiveWindow(); }));
}

TEST(VirtualDesktop, KeysArriveWithTheirModifiersAndAnyCharacter)
{
    QLineEdit line;
    showAndActivate(line);
    auto &input = VirtualDesktop::shared().input();
    input.type("Grüße, 屏幕 (50%)!");
    EXPECT_TRUE(waitUntil([&] { return line.text() == "Grüße, 屏幕 (50%)!"; })) << line.text().toStdString();
    input.key("ctrl+a");
    input.key("shift+x");
    EXPECT_TRUE(waitUntil([&] { return line.text() == "X"; })) << line.text().toStdString();
}

struct PointerLog : QWidget {
    QList<QPoint> pressed, released;
    QPoint wheel;

    void mousePressEvent(QMouseEvent *event) override { pressed << event->pos(); }
    void mouseReleaseEvent(QMouseEvent *event) override { released << event->pos(); }
    void wheelEvent(QWheelEvent *event) override { wheel += event->angleDelta(); }
};

TEST(VirtualDesktop, ClicksDragsAndTheWheelArriveWhereTheyWereAimed)
{
    PointerLog log;
    log.resize(300, 200);
    showAndActivate(log);
    auto &input = VirtualDesktop::shared().input();
    const QPoint origin = log.mapToGlobal(QPoint());
    input.drag(origin + QPoint(10, 20), origin + QPoint(210, 120));
    EXPECT_TRUE(waitUntil([&] { return !log.released.isEmpty(); }));
    EXPECT_EQ(log.pressed, QList<QPoint>({{10, 20}}));
    EXPECT_EQ(log.released, QList<QPoint>({{210, 120}}));
    input.wheel({0, -2});
    EXPECT_TRUE(waitUntil([&] { return log.wheel == QPoint(0, -240); }));
}

TEST(VirtualDesktop, WindowsAreListedAndShownWhereTheyAre)
{
    QWidget red;
    red.setWindowTitle("Rot ★");
    red.resize(300, 200);
    red.setStyleSheet("background: #ff0000");
    showAndActivate(red);
    EXPECT_TRUE(
        waitUntil([&] { return VirtualDesktop::shared().screenshot().pixelColor(middleOf(red)) == QColor(Qt::red); }));
    const DesktopWindow top = VirtualDesktop::shared().windows().back();
    EXPECT_EQ(top.title, red.windowTitle());
    EXPECT_EQ(top.frame, red.geometry());
    red.hide();
    EXPECT_TRUE(waitUntil([] { return VirtualDesktop::shared().windows().empty(); }));
}

/// In a container nobody may collect a process that has ended: it stays listed, without a command.
bool isRunning(int process)
{
    QFile command(QStringLiteral("/proc/%1/cmdline").arg(process));
    return command.open(QIODevice::ReadOnly) && !command.readAll().isEmpty();
}

TEST(VirtualDesktop, EveryPartStartsAndEndsWithIt)
{
    QString home;
    int program = 0;
    {
        VirtualDesktop other({.screen = {800, 600}, .screens = 2, .compositing = true, .panel = true});
        home = other.home();
        EXPECT_NE(other.display(), VirtualDesktop::shared().display());
        EXPECT_EQ(other.screenshot().size(), QSize(1600, 600));
        EXPECT_TRUE(QFileInfo(home).isDir());
        // Started by a program in the desktop, not by us
        OwnedProcess shell = other.start({"sh", "-c", "setsid sleep 1000 & echo $! > ~/pid"});
        QFile pid(home + "/pid");
        ASSERT_TRUE(waitUntil([&] { return pid.size() > 1; }));
        ASSERT_TRUE(pid.open(QIODevice::ReadOnly));
        program = pid.readAll().trimmed().toInt();
        EXPECT_TRUE(waitUntil([&] { return isRunning(program); })); // it has no command while it starts
    }
    EXPECT_FALSE(QFileInfo::exists(home));
    EXPECT_TRUE(waitUntil([&] { return !isRunning(program); }));
}

}
