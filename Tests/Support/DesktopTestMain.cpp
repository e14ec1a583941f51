#include "Support/DesktopTestMain.h"

#include <QApplication>

#include <gmock/gmock.h>

namespace duzedi::testing {

int desktopTestMain(int argc, char **argv, VirtualDesktop::Options options)
{
    ::testing::InitGoogleMock(&argc, argv);
    VirtualDesktop desktop(std::move(options));
    desktop.enter();
    QApplication application(argc, argv);
    QApplication::setQuitOnLastWindowClosed(false);
    return RUN_ALL_TESTS();
}

}
