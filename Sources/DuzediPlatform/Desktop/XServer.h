#pragma once

namespace duzedi {

/// Whether there is a screen to work on. Qt would abort without one. May be asked before there is a QApplication.
[[nodiscard]] bool hasXServer();

}
