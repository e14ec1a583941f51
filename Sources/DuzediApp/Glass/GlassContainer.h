#pragma once

#include "Glass/GlassPanelSurface.h"

#include <QWidget>

#include <functional>

namespace duzedi {

class ShadowLayer;

/// A part of a window that lies on a glass shape. Give it a layout like any widget.
class GlassContainer : public QWidget {
    Q_OBJECT

public:
    using Style = std::function<GlassBox(const RuzidizoGlassTheme &)>;

    explicit GlassContainer(Style style, QWidget *parent = nullptr);

protected:
    void paintEvent(QPaintEvent *event) override;
    void changeEvent(QEvent *event) override;

private:
    void updateShadow();

    Style m_style;
    ShadowLayer *m_shadow;
};

[[nodiscard]] GlassContainer::Style glassPanelStyle(const GlassPanelSurface &surface);
[[nodiscard]] GlassContainer::Style glassControlGroupStyle(double cornerRadius);
[[nodiscard]] GlassContainer::Style glassSearchFieldStyle(double cornerRadius);

}
