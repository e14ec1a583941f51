#pragma once

#include "Glass/GlassContainer.h"

#include <QColor>

#include <vector>

class QHBoxLayout;

namespace duzedi {

/// A row of colours to choose from: fixed ones, recently used ones, and a way to the full picker.
class ToolbarColorPaletteView : public GlassContainer {
    Q_OBJECT

public:
    struct Colors {
        std::vector<QColor> fixed;
        std::vector<QColor> recent;
        QColor selected;
    };

    /// Without `onOpenColorEditor` there is no button for the picker.
    ToolbarColorPaletteView(std::function<void(const QColor &)> onSelect, std::function<void()> onOpenColorEditor,
                            QWidget *parent = nullptr);

    void setColors(const Colors &colors);

    /// Whether a colour is shown as the chosen one; tiny differences don't count.
    [[nodiscard]] static bool isSame(const QColor &a, const QColor &b);

private:
    void addGroup(const std::vector<QColor> &colors, const QColor &selected);
    void addEditorButton();

    std::function<void(const QColor &)> m_onSelect;
    std::function<void()> m_onOpenColorEditor;
    QHBoxLayout *m_row;
};

}
