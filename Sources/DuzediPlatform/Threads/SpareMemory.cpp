#include "Threads/SpareMemory.h"

#include <QCoreApplication>
#include <QPointer>
#include <QTimer>

#include <malloc.h>

namespace duzedi {

void giveBackSpareMemory()
{
    QCoreApplication *program = QCoreApplication::instance();
    if (!program)
        return;
    QMetaObject::invokeMethod(program, [program] {
        static QPointer<QTimer> timer;
        if (!timer) {
            timer = new QTimer(program);
            timer->setSingleShot(true);
            timer->setInterval(std::chrono::seconds(3));
            QObject::connect(timer, &QTimer::timeout, program, [] { malloc_trim(0); });
        }
        timer->start();
    });
}

}
