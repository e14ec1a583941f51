#pragma once

#include "Background/Panel/PanelBinding.h"
#include "Glass/GlassContainer.h"
#include "Screen/ScreenSpace.h"

#include <QColor>

class QScrollArea;

namespace duzedi {

class BackgroundColorPickerPopoverView;
class GlassPopover;
class GlassPopUpButton;
class PanelHeader;

/// The floating panel for the background behind a screenshot. It keeps no settings of its own: it shows a state, and
/// reports what the user wants.
class ScreenshotBackgroundPanelView : public GlassContainer {
    Q_OBJECT

public:
    static constexpr QSize preferredSize{340, 560};

    /// The wallpapers that it offers begin with the one of this screen.
    explicit ScreenshotBackgroundPanelView(const ScreenInfo &screen, QWidget *parent = nullptr);

    std::function<void(const BackgroundComposition &)> onChange;
    std::function<void(const QString &id)> onSelectSavedPreset;
    std::function<void()> onSaveCurrentAsPreset;
    std::function<void(const QString &id)> onRenameSavedPreset;
    std::function<void(const QString &id)> onDeleteSavedPreset;
    std::function<void(const std::optional<QString> &id)> onSetDefaultSavedPreset;
    std::function<void()> onChooseCustomImage;
    /// `true` picks from the screenshot only, `false` from anywhere on the screen.
    std::function<void(bool)> onStartEyedropper;
    std::function<void()> onClose;
    /// In points to the right and downwards.
    std::function<void(QPoint)> onDragBy;
    std::function<void()> onDropped;

    void showState(const BackgroundPanelState &state);

private:
    [[nodiscard]] QWidget *badgeRow();
    [[nodiscard]] QWidget *wallpaperStrip(const ScreenInfo &screen);
    [[nodiscard]] QWidget *advancedSection();
    [[nodiscard]] QWidget *savedPresetSection();
    [[nodiscard]] QWidget *sourceSection();
    [[nodiscard]] QWidget *customImageSection();
    [[nodiscard]] QWidget *solidColorSection();

    void openPresetMenu(const QWidget &button);
    void toggleColorPicker(const QWidget &button);
    void selectColor(const QColor &color);

    PanelBinding m_binding;
    QColor m_solidColor{0, 122, 255}; // the last one in use
    QScrollArea *m_scroll;
    GlassPopover *m_colorPopover;
    BackgroundColorPickerPopoverView *m_colorPicker;
};

}
