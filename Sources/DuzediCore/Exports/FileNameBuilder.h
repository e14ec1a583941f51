#pragma once

#include "Exports/ExportKind.h"
#include "Storage/FileError.h"
#include "Values/Date.h"

#include <QUrl>

#include <tl/expected.hpp>

/// Names the files that the program writes for the user: "screenshot_2025-03-07_14-05-09.png", then "…_1.png",
/// "…_2.png". Both functions create the folder when it is missing.
namespace duzedi::FileNameBuilder {

/// The first name that is free now. Another export may take it before a file is written there: to store a finished
/// file, use `moveToFreeName`.
tl::expected<QUrl, FileError> makeFileURL(ExportKind kind, const QString &folder, Date date);

/// Moves a finished temporary file to the first free name, on any drive, and never over another file.
/// After a failure the temporary file is still there.
tl::expected<QUrl, FileError> moveToFreeName(const QString &temporaryPath, ExportKind kind, const QString &folder,
                                             Date date);

}
