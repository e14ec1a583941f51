#pragma once

#include "Geometry/Rect.h"

#include <QLineEdit>

namespace duzedi {

/// Where a text is typed that will stand on the recording. A window of its own, which no capture shows.
class GIFAnnotationTextField : public QLineEdit {
    Q_OBJECT

public:
    static constexpr double fontSize = 20;

    /// In global points.
    GIFAnnotationTextField(const Rect &frame, const QColor &color);
    void setColor(const QColor &color);
    void open();

Q_SIGNALS:
    void committed(); // by Return
    void cancelled(); // by Escape

protected:
    void keyPressEvent(QKeyEvent *event) override;
};

}
