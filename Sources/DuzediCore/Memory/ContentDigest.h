#pragma once

#include <QByteArrayView>
#include <QString>

namespace duzedi {

/// The same for the same bytes, also in later versions: files of the library are named after it. 64-bit FNV-1a.
[[nodiscard]] QString stableBytesDigest(QByteArrayView bytes);

}
