#pragma once

#include "Background/BackgroundScene.h"

namespace duzedi {

/// Puts every frame of a GIF on the same background, which is painted once.
class GIFRenderContext {
public:
    GIFRenderContext(QSize contentSize, const BackgroundComposition &composition);

    [[nodiscard]] QSize canvasSize() const { return m_backdrop.size(); }
    [[nodiscard]] QImage render(const QImage &content) const;

private:
    BackgroundScene m_scene;
    QImage m_backdrop;
};

}
