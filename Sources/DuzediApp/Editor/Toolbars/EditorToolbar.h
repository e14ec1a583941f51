#pragma once

#include "Editor/Toolbars/ToolbarMetrics.h"
#include "Geometry/Rect.h"
#include "Glass/GlassContainer.h"

#include <vector>

class QHBoxLayout;

namespace duzedi {

class ToolbarToolTip;

/// A bar that floats over the editor's picture: a row of controls on light glass, whatever the desktop's colours are.
/// The keyboard stays with the canvas, and clicks between the controls don't reach it.
class EditorToolbar : public GlassContainer {
    Q_OBJECT

public:
    /// What the bar's contents need now; empty while it is hidden.
    [[nodiscard]] Size preferredSize() const;
    /// Where the picture is, in the coordinates of the parent. Tooltips keep off it if they can.
    void setPicture(const QRect &picture);

protected:
    EditorToolbar(ScreenshotToolbarImplementation implementation, int spacing, QWidget *parent);

    [[nodiscard]] const ToolbarMetrics &metrics() const { return m_metrics; }
    /// From left to right.
    [[nodiscard]] const std::vector<QWidget *> &controls() const { return m_controls; }
    void add(QWidget *control);
    GlassIconButton *addButton(const QString &symbol, L10nKey title);
    GlassIconButton *addButton(GlassIconButton::Glyph glyph, L10nKey title);
    QWidget *addDivider(int height);
    /// Puts the controls that are shown now in their places, before anything is painted.
    void arrange();

    /// Calls a copy, since the callback may close the editor and with it this bar.
    template <typename Callback, typename... Arguments>
    static void report(Callback callback, Arguments... arguments)
    {
        if (callback)
            callback(arguments...);
    }

private:
    GlassIconButton *dressed(GlassIconButton *button);

    const ToolbarMetrics &m_metrics;
    QHBoxLayout *m_row;
    std::vector<QWidget *> m_controls;
    ToolbarToolTip *m_toolTip;
};

}
