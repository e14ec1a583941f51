#include "Recording/GIFRenderContext.h"

#include "Geometry/UpwardSpace.h"

#include <QPainter>

namespace duzedi {

GIFRenderContext::GIFRenderContext(QSize contentSize, const BackgroundComposition &composition)
    : m_scene{.composition = composition,
              .layout = BackgroundLayout::make(sizeOf(contentSize), composition),
              .picture = {},
              .windowScale = {}}
    , m_backdrop(m_scene.canvas().size().toSize(), QImage::Format_RGB32)
{
    m_backdrop.fill(Qt::white);
    QPainter painter(&m_backdrop);
    painter.setRenderHint(QPainter::Antialiasing);
    paintBackdrop(painter, m_scene, TransparentCanvas::empty);
}

QImage GIFRenderContext::render(const QImage &content) const
{
    QImage frame = m_backdrop;
    QPainter painter(&frame);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setClipPath(m_scene.contentShape());
    painter.drawImage(m_scene.content(), content);
    return frame;
}

}
