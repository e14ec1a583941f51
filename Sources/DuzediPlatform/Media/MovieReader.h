#pragma once

#include "Storage/FileError.h"

#include <QImage>

#include <tl/expected.hpp>

namespace duzedi {

/// The first picture of a movie, upright and at most as large as `box`, if there is one. Takes a moment.
[[nodiscard]] tl::expected<QImage, FileError> firstMoviePicture(const QString &path, QSize box = {});
/// Of the movie as it is shown; empty when the file is none.
[[nodiscard]] QSize movieSize(const QString &path);

/// Rewrites a movie as the ordinary kind that every player and editor knows. What a killed process left behind is as
/// long as it could be written. After a failure, as on a full disk, the file is as it was.
[[nodiscard]] tl::expected<void, FileError> makeOrdinaryMovie(const QString &path);

}
