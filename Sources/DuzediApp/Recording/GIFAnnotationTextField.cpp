#include "Recording/GIFAnnotationTextField.h"

#include "Annotations/AnnotationFont.h"
#include "Screen/ScreenGrabber.h"
#include "Screen/ScreenSpace.h"

#include <QKeyEvent>

namespace duzedi {

GIFAnnotationTextField::GIFAnnotationTextField(const Rect &frame, const QColor &color)
{
    setWindowFlags(Qt::Tool | Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint | Qt::BypassWindowManagerHint);
    setAttribute(Qt::WA_QuitOnClose, false);
    ScreenGrabber::neverCapture(this);
    QFont font = annotationFont(QFont::DemiBold);
    font.setPixelSize(static_cast<int>(fontSize));
    setFont(font);
    setColor(color);
    setGeometry(ScreenSpace::current().toQt(frame).toRect());
}

void GIFAnnotationTextField::setColor(const QColor &color)
{
    setStyleSheet(
        QStringLiteral("background: #3a3a3e; border: 1px solid #0a84ff; padding: 0 3px; color: %1").arg(color.name()));
}

void GIFAnnotationTextField::open()
{
    show();
    activateWindow();
    setFocus();
}

void GIFAnnotationTextField::keyPressEvent(QKeyEvent *event)
{
    switch (event->key()) {
    case Qt::Key_Return:
    case Qt::Key_Enter:
        Q_EMIT committed();
        break;
    case Qt::Key_Escape:
        Q_EMIT cancelled();
        break;
    default:
        QLineEdit::keyPressEvent(event);
    }
}

}
