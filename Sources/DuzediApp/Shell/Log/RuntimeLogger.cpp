#include "Shell/Log/RuntimeLogger.h"

#include <QtDebug>

namespace duzedi {

void RuntimeLogger::log(const QString &message)
{
    qInfo().noquote() << message;
}

void RuntimeLogger::configure(const AppPreferences &) { }

}
