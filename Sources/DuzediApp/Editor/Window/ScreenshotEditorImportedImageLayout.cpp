#include "Editor/Window/ScreenshotEditorImportedImageLayout.h"

#include <algorithm>

namespace duzedi::ScreenshotEditorImportedImageLayout {

Rect displayRect(Size imageSize, const Rect &screenFrame)
{
    if (imageSize.isEmpty())
        return {};
    // Room for the bars around it.
    const Size available{std::max(screenFrame.width - 160, 120.0), std::max(screenFrame.height - 180, 120.0)};
    const double scale = std::min({available.width / imageSize.width, available.height / imageSize.height, 1.0});
    return Rect::centeredAt(screenFrame.center(), {imageSize.width * scale, imageSize.height * scale}).integral();
}

}
