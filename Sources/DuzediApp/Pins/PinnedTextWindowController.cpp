#include "Pins/PinnedTextWindowController.h"

#include "Pins/PinnedScreenshotWindow.h"
#include "Pins/PinnedTextFrame.h"
#include "Screen/ScreenSpace.h"

namespace duzedi {

namespace {

Rect frameBesidePointer()
{
    const ScreenSpace space = ScreenSpace::current();
    const Point pointer = globalPointer();
    const ScreenInfo *screen = space.screenAt(pointer);
    if (!screen)
        screen = space.primary();
    return pinnedTextFrame(screen ? screen->visibleFrame : Rect{0, 0, 900, 700}, pointer);
}

}

PinnedTextWindowController::PinnedTextWindowController(const PinnedTextOptions &options, Clipboard &clipboard)
    : m_window(new PinnedScreenshotWindow(new PinnedTextContentView(options, clipboard), frameBesidePointer()))
{
    connect(m_window, &PinnedScreenshotWindow::closed, this, &PinnedTextWindowController::closed);
}

PinnedTextWindowController::~PinnedTextWindowController()
{
    m_window->hide();
    m_window->deleteLater(); // it may be handling the click that ends it
}

void PinnedTextWindowController::showWindow()
{
    m_window->show();
    m_window->raise();
}

}
