#pragma once

#include <QColor>
#include <QWidget>

namespace duzedi {

/// A plain field of one colour.
class ColorPreviewSwatch : public QWidget {
    Q_OBJECT

public:
    using QWidget::QWidget;

    void setColor(const QColor &color);

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    QColor m_color;
};

}
