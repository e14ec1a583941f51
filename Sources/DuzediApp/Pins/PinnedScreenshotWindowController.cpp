#include "Pins/PinnedScreenshotWindowController.h"

#include "Pins/PinnedScreenshotContentView.h"
#include "Pins/PinnedScreenshotReplacementPolicy.h"
#include "Pins/PinnedScreenshotWindow.h"
#include "Screen/ImageSpace.h"
#include "Screen/ScreenSpace.h"

namespace duzedi {

PinnedScreenshotWindowController::PinnedScreenshotWindowController(const Options &options, Clipboard &clipboard)
    : m_content(new PinnedScreenshotContentView(options.image, options.leftDoubleClickAction, clipboard))
    , m_window(new PinnedScreenshotWindow(m_content, options.frame))
    , m_backingURL(options.backingURL)
    , m_source(options.source)
{
    m_content->setShowsOpacityControl(options.showsOpacityControl);
    connect(m_window, &PinnedScreenshotWindow::closed, this, &PinnedScreenshotWindowController::closed);
    connect(m_window, &PinnedScreenshotWindow::wheelTurned, this,
            [this](int delta) { m_content->zoom(delta > 0 ? 1 : -1); });
    connect(m_content, &PinnedScreenshotContentView::selected, this, &PinnedScreenshotWindowController::selected);
    connect(m_content, &PinnedScreenshotContentView::annotateRequested, this,
            &PinnedScreenshotWindowController::annotateRequested);
    connect(m_content, &PinnedScreenshotContentView::deleteRequested, this,
            &PinnedScreenshotWindowController::deleteRequested);
}

PinnedScreenshotWindowController::~PinnedScreenshotWindowController()
{
    m_window->hide();
    m_window->deleteLater(); // it may be handling the click that ends it
}

const QImage &PinnedScreenshotWindowController::image() const
{
    return m_content->image();
}

Rect PinnedScreenshotWindowController::frame() const
{
    return m_window->frame();
}

void PinnedScreenshotWindowController::showWindow()
{
    m_window->show();
    m_window->raise();
}

void PinnedScreenshotWindowController::hideWindow()
{
    m_window->hide();
}

void PinnedScreenshotWindowController::requestClose()
{
    m_window->closeOnce();
}

void PinnedScreenshotWindowController::replaceImage(const QImage &image, const std::optional<QUrl> &backingURL)
{
    const ScreenSpace space = ScreenSpace::current();
    const ScreenInfo *screen = space.screenFor(frame());
    m_window->setFrame(PinnedScreenshotReplacementPolicy::frame(frame(), pixelSize(image),
                                                                screen ? screen->visibleFrame : Rect{0, 0, 900, 700}));
    m_content->setImage(image);
    Q_EMIT imageReplaced(std::exchange(m_backingURL, backingURL));
}

void PinnedScreenshotWindowController::setShowsOpacityControl(bool shows)
{
    m_content->setShowsOpacityControl(shows);
}

}
