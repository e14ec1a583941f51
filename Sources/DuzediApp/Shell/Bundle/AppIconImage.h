#pragma once

#include <QIcon>

/// The program's own icon.
namespace duzedi::AppIconImage {

/// Null when the file is missing or can't be read.
[[nodiscard]] QIcon standard();

}
