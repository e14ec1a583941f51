#pragma once

#include "Glass/GlassWindow.h"
#include "Library/VisualMemoryImageMetrics.h"
#include "Library/VisualMemoryImages.h"
#include "LibraryWindow/LibraryContents.h"
#include "LibraryWindow/LibraryHost.h"

namespace duzedi {

/// Everything that was captured or copied, to be looked through, found again and put to use.
class VisualMemoryLibraryWindow : public GlassWindow {
    Q_OBJECT

public:
    explicit VisualMemoryLibraryWindow(LibraryHost host);

    /// Brings it to the front, in the middle of the screen with the pointer.
    void present();
    /// To be called with every change of the library's items.
    void refreshItems();

protected:
    void keyPressEvent(QKeyEvent *event) override;

private:
    [[nodiscard]] QWidget *centreColumn();
    void showItems();
    /// Until it is presented again, so that nobody searches for what they have opened from here.
    void letOthersAbove();

    LibraryHost m_host;
    VisualMemoryImages m_images;
    VisualMemoryImageMetrics m_metrics;
    LibraryContents m_contents;
    bool m_isOutdated = true; // the items have changed since they were looked at
};

}
