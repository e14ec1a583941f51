#include "Editor/Canvas/ScreenshotEditorContentView.h"

#include "Clipboard/Clipboard.h"
#include "Editor/Painting/CanvasPainter.h"

#include <QPaintEvent>
#include <QPainter>

namespace duzedi {

struct ScreenshotEditorContentView::Parts {
    CanvasState state;
    AppPreferences preferences;
    CanvasPainter painter;
};

ScreenshotEditorContentView::ScreenshotEditorContentView(const ScreenshotEditorOptions &options, Clipboard &,
                                                         QWidget *parent)
    : UpwardView(parent)
    , m_parts(new Parts{initialCanvasState(options.content, options.preferences), options.preferences, {}})
{
    setFocusPolicy(Qt::StrongFocus);
}

ScreenshotEditorContentView::~ScreenshotEditorContentView() = default;

const CanvasState &ScreenshotEditorContentView::state() const
{
    return m_parts->state;
}

const AppPreferences &ScreenshotEditorContentView::preferences() const
{
    return m_parts->preferences;
}

const CanvasState &ScreenshotEditorContentView::finishEditing()
{
    return m_parts->state;
}

void ScreenshotEditorContentView::performEditorHotkey(EditorHotkeyAction action, const QString &)
{
    const std::function<void()> *request = nullptr;
    if (action == EditorHotkeyAction::pin)
        request = &onPin;
    else if (action == EditorHotkeyAction::copy)
        request = &onCopy;
    else if (action == EditorHotkeyAction::save)
        request = &onSave;
    if (request && *request)
        (*request)();
}

void ScreenshotEditorContentView::updateFullSnapshotImage(const QImage &image)
{
    m_parts->state.fullSnapshotImage = image;
    update();
}

void ScreenshotEditorContentView::paintEvent(QPaintEvent *event)
{
    QPainter painter(this);
    m_parts->painter.paint(painter, m_parts->state, event->region());
}

}
