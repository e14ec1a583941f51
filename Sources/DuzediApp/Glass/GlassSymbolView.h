#pragma once

#include "Glass/GlassLabel.h"

#include <QWidget>

namespace duzedi {

/// An icon that stands by itself, in one of the theme's text colours.
class GlassSymbolView : public QWidget {
    Q_OBJECT

public:
    GlassSymbolView(const QString &name, double size, GlassTextLevel level = GlassTextLevel::primary,
                    QWidget *parent = nullptr);

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    QString m_name;
    double m_size;
};

}
