#include "Memory/ContentDigest.h"

namespace duzedi {

QString stableBytesDigest(QByteArrayView bytes)
{
    quint64 hash = 0xcbf29ce484222325;
    for (const char byte : bytes)
        hash = (hash ^ static_cast<quint8>(byte)) * 0x100000001b3;
    return QStringLiteral("%1").arg(hash, 16, 16, QLatin1Char('0'));
}

}
