#pragma once

#include "Background/Panel/PanelBinding.h"

class QWidget;

namespace duzedi {

// The parts of the background panel that need nothing but the composition.

[[nodiscard]] QWidget *quickPresetSection(PanelBinding &binding);
[[nodiscard]] QWidget *gradientRow(PanelBinding &binding);
[[nodiscard]] QWidget *randomGradientButton(PanelBinding &binding);
[[nodiscard]] QWidget *canvasSection(PanelBinding &binding);
[[nodiscard]] QWidget *finishSection(PanelBinding &binding);
[[nodiscard]] QWidget *alignmentSection(PanelBinding &binding);

[[nodiscard]] QWidget *customCanvasSection(PanelBinding &binding);
[[nodiscard]] QWidget *automaticMarginSection(PanelBinding &binding);
[[nodiscard]] QWidget *shadowSwitch(PanelBinding &binding);
[[nodiscard]] QWidget *templateSection(PanelBinding &binding);
[[nodiscard]] QWidget *frameSection(PanelBinding &binding);
[[nodiscard]] QWidget *pictureAdjustmentSection(PanelBinding &binding);
/// For the picture of a window only.
[[nodiscard]] QWidget *windowSection(PanelBinding &binding);

}
