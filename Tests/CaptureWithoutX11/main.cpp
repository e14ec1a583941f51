#include "Support/VirtualDesktop.h"

#include <QApplication>

#include <gmock/gmock.h>

/// A session whose screen X11 doesn't show, with a D-Bus of its own.
int main(int argc, char **argv)
{
    ::testing::InitGoogleMock(&argc, argv);
    duzedi::testing::VirtualDesktop desktop({.windowManager = false});
    desktop.enter();
    qunsetenv("DISPLAY");
    qputenv("QT_QPA_PLATFORM", "offscreen");
    QApplication application(argc, argv);
    return RUN_ALL_TESTS();
}
