#pragma once

#include <functional>

class QUrl;

namespace duzedi {

/// Shows a file or folder in the desktop's file manager, selected in the folder that holds it. Returns at once.
void revealInFileManager(const QUrl &url);

/// What is done instead where the desktop has no file manager.
void setMissingFileManagerHandler(std::function<void(const QUrl &)> handler);

}
