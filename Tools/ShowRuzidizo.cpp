#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>

#include <cstdio>

using namespace duzedi::testing;

/// Starts Ruzidizo on a virtual desktop, for a machine without a screen, and leaves a picture of that desktop.
int main(int argc, char **argv)
{
    if (argc != 2) {
        std::fprintf(stderr, "usage: show-ruzidizo PICTURE.png\n");
        return 2;
    }
    const QString picture = QFileInfo(QFile::decodeName(argv[1])).absoluteFilePath();

    VirtualDesktop desktop({.compositing = true, .panel = true});
    OwnedProcess ruzidizo = desktop.startRuzidizo();
    if (waitUntil([&] { return !ruzidizo.isRunning(); }, std::chrono::seconds(3))) {
        QFile log(desktop.home() + "/ruzidizo.log");
        (void)log.open(QIODevice::ReadOnly);
        std::fprintf(stderr, "Ruzidizo ended with %d.\n%s", *ruzidizo.result(), log.readAll().constData());
        return 1;
    }
    if (!desktop.screenshot().save(picture)) {
        std::fprintf(stderr, "%s can't be written.\n", qPrintable(picture));
        return 1;
    }
    std::printf("Ruzidizo runs. There is no screen here, so it was started on a virtual one: %s\n",
                qPrintable(picture));
    return 0;
}
