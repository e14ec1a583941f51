#pragma once

#include "Values/Date.h"
#include "Values/TextEnum.h"

#include <cstdint>
#include <optional>

namespace duzedi {

/// How long items of a kind stay in the library, and log files on the disk.
DUZEDI_TEXT_ENUM(VisualMemoryRetentionPeriod, oneDay, threeDays, oneWeek, oneMonth, threeMonths, sixMonths, oneYear,
                 unlimited)

/// The same time of day after the period, by the calendar of the user's time zone; nothing for `unlimited`.
[[nodiscard]] std::optional<Date> expirationDate(VisualMemoryRetentionPeriod period, Date from);
/// Whether the period that began then is over now.
[[nodiscard]] bool hasExpired(VisualMemoryRetentionPeriod period, Date from, Date now);
/// As `expirationDate`, backwards: what is older than this has expired.
[[nodiscard]] std::optional<Date> cutoffDate(VisualMemoryRetentionPeriod period, Date now);

DUZEDI_TEXT_ENUM(VisualMemoryStorageLimit, oneGB, threeGB, fiveGB, unlimited)

/// In bytes, with 10⁹ to a gigabyte.
[[nodiscard]] std::optional<std::int64_t> byteLimit(VisualMemoryStorageLimit limit);

DUZEDI_TEXT_ENUM(ClipboardContentKind, plainText, link, codeSnippet, image)
DUZEDI_TEXT_ENUM(VisualMemoryContextKind, zivudev)
DUZEDI_TEXT_ENUM(BrowserDeepCaptureStatus, notAvailable, metadataAvailable, metadataUnavailable, extensionUnavailable)

}
