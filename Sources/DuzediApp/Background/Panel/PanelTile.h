#pragma once

#include <QAbstractButton>

#include <functional>

namespace duzedi {

/// A button that shows what it does as a small picture. Checked while it is the choice, which its owner says.
class PanelTile : public QAbstractButton {
    Q_OBJECT

public:
    /// Paints into the rectangle; what lies beyond its rounded corners is cut off.
    using Picture = std::function<void(QPainter &, const QRectF &)>;

    PanelTile(QSize size, double cornerRadius, Picture picture);

    /// A title below the picture.
    void setTitle(const QString &title);
    /// For a picture that came later.
    void setPicture(Picture picture);

protected:
    void paintEvent(QPaintEvent *event) override;
    void enterEvent(QEnterEvent *event) override;
    void leaveEvent(QEvent *event) override;
    void nextCheckState() override { }

private:
    double m_cornerRadius;
    Picture m_picture;
    int m_titleHeight = 0;
};

}
