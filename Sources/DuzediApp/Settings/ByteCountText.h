#pragma once

#include <QLocale>
#include <QString>

#include <cstdint>

namespace duzedi {

enum class ByteUnit { kilobyte, megabyte, gigabyte };

/// A size as people read it, in powers of 1000 and no smaller unit than asked for: "640 KB", "12.3 MB", "3 GB".
[[nodiscard]] QString byteCountText(std::int64_t bytes, ByteUnit smallest, const QLocale &locale);

}
