#pragma once

#include "Storage/FileError.h"

#include <tl/expected.hpp>

#include <filesystem>
#include <functional>

/// Files in the user's own folders, with the rights that the user wants for new ones.
namespace duzedi {

[[nodiscard]] std::filesystem::path nativePath(const QString &path);

/// Creates the folder and its missing parents. One that exists stays as it is.
[[nodiscard]] tl::expected<void, FileError> makeFolder(const QString &path);

/// Moves a file to the first path that nothing has yet, and answers it: no other file is ever replaced. `path` is asked
/// as by `reserveFile`. Only on one drive.
[[nodiscard]] tl::expected<QString, FileError> moveToFreePath(const QString &file,
                                                              const std::function<QString(int)> &path);

/// Creates an empty file under the first path that nothing has yet, and answers it. `path` is asked with 0, 1, 2, …
/// Nobody else who reserves gets the same one.
[[nodiscard]] tl::expected<QString, FileError> reserveFile(const std::function<QString(int)> &path);

}
