#include "Appearance/GtkSettings.h"
#include "Controller/AppDelegate.h"
#include "Desktop/XServer.h"
#include "Glass/GlassAppearance.h"
#include "Shell/Bundle/AppBundle.h"

#include <QApplication>
#include <QFile>
#include <QImageReader>

#include <cstdio>

#include <malloc.h>
#include <unistd.h>

namespace {

int run(int argc, char **argv)
{
    // Each thread would keep memory of its own for whole pictures.
    mallopt(M_ARENA_MAX, 1);
    // Captures and shortcuts speak X11, also where the session offers something else.
    const bool choosesPlatform = !qEnvironmentVariableIsSet("QT_QPA_PLATFORM");
    if (choosesPlatform)
        qputenv("QT_QPA_PLATFORM", "xcb");
    if (qgetenv("QT_QPA_PLATFORM") == "xcb" && !duzedi::hasXServer()) {
        std::fputs("Ruzidizo needs an X11 screen, and there is none here.\n", stderr);
        return 1;
    }
    const bool choosesScale =
        !qEnvironmentVariableIsSet("QT_SCALE_FACTOR") && !qEnvironmentVariableIsSet("QT_SCREEN_SCALE_FACTORS");
    if (choosesScale)
        qputenv("QT_SCALE_FACTOR", QByteArray::number(duzedi::GtkSettings::current().windowScalingFactor));
    QApplication application(argc, argv);
    // Other programs that we open choose for themselves.
    if (choosesPlatform)
        qunsetenv("QT_QPA_PLATFORM");
    if (choosesScale)
        qunsetenv("QT_SCALE_FACTOR");

    QApplication::setApplicationName(QStringLiteral("ruzidizo"));
    QApplication::setApplicationDisplayName(QStringLiteral("Ruzidizo"));
    QApplication::setDesktopFileName(QStringLiteral("ruzidizo"));
    QApplication::setQuitOnLastWindowClosed(false);
    // Long captures and pictures of several large screens are bigger than what Qt would read.
    QImageReader::setAllocationLimit(2048);

    duzedi::GlassAppearance::shared().install();

    duzedi::AppDelegate delegate;
    return delegate.run();
}

}

int main(int argc, char **argv)
{
    const int status = run(argc, argv);
    if (status != duzedi::AppDelegate::restartStatus)
        return status;
    // By its path: the file that this process runs from is gone.
    execv(QFile::encodeName(duzedi::AppBundle::main().executable).constData(), argv);
    return 1;
}
