#pragma once

class QUrl;

namespace duzedi {

/// Shows a file or folder in the desktop's file manager, selected in the folder that holds it. Returns at once.
void revealInFileManager(const QUrl &url);

}
