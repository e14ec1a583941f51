#include "Threads/Jobs.h"

#include <QThreadPool>

namespace duzedi {

QThreadPool &jobPool()
{
    // Never destroyed: that would wait for the jobs.
    static QThreadPool &pool = *new QThreadPool;
    return pool;
}

}
