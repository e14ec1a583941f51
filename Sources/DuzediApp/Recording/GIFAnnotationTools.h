#pragma once

#include "Recording/GIFAnnotationPrototypeSession.h"

#include <QWidget>

#include <memory>

namespace duzedi {

class GlassIconButton;
class OverlayControlPanel;

/// What can be drawn on a recording, as a part of its bar. The colours open in a panel of their own.
class GIFAnnotationTools : public QWidget {
    Q_OBJECT

public:
    GIFAnnotationTools(const Rect &region, GIFAnnotationPrototypeSession &session);
    ~GIFAnnotationTools() override;

private:
    GlassIconButton *add(GlassIconButton *button, std::function<void()> action);
    void showState();
    void toggleColors();

    Rect m_region; // global points
    GIFAnnotationPrototypeSession &m_session;
    std::vector<std::pair<GIFPrototypeTool, GlassIconButton *>> m_tools;
    GlassIconButton *m_style;
    GlassIconButton *m_undo;
    GlassIconButton *m_redo;
    std::unique_ptr<OverlayControlPanel> m_colors; // while they are shown
};

}
