#pragma once

#include "Glass/SoftShadow.h"

#include <QWidget>

namespace duzedi {

/// Shows a widget's shadow on its parent, where the widget itself cannot paint. Follows the widget and ends with it.
class ShadowLayer : public QWidget {
    Q_OBJECT

public:
    explicit ShadowLayer(QWidget *caster);

    void setShadow(const SoftShadow &shadow, double cornerRadius);

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;
    void paintEvent(QPaintEvent *event) override;

private:
    void follow();

    QWidget *m_caster;
    SoftShadow m_shadow;
    double m_cornerRadius = 0;
};

}
