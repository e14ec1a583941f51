#pragma once

#include "Glass/GlassTile.h"
#include "Shell/Texts/L10nKey.h"

#include <QAbstractButton>

#include <functional>

namespace duzedi {

/// A toolbar button: an icon on a tile. A checkable one shows its choice.
class GlassIconButton : public QAbstractButton {
    Q_OBJECT

public:
    enum class Look { floating, toolbar };
    /// Draws a picture of its own in the given colour, in the middle of the rectangle.
    using Glyph = std::function<void(QPainter &, const QRectF &, const QColor &)>;

    explicit GlassIconButton(const QString &symbolName, L10nKey title, QWidget *parent = nullptr);
    GlassIconButton(Glyph glyph, L10nKey title, QWidget *parent = nullptr);

    void setSymbol(const QString &name);
    void setSymbolSize(double points);
    /// Else that of the theme's texts.
    void setSymbolColor(const QColor &color);
    void setLook(Look look);
    /// The width and height of the tile.
    void setTileSize(int points);

    [[nodiscard]] QSize sizeHint() const override;

protected:
    void paintEvent(QPaintEvent *event) override;
    void enterEvent(QEnterEvent *event) override;
    void leaveEvent(QEvent *event) override;
    void showEvent(QShowEvent *event) override;

private:
    [[nodiscard]] GlassTile tile(const RuzidizoGlassTheme &theme) const;

    QString m_symbol;
    double m_symbolSize = 18;
    QColor m_symbolColor;
    Glyph m_glyph;
    Look m_look = Look::floating;
    bool m_outlined = false; // the older look of toolbar buttons, by a hidden setting
    int m_tileSize = 34;
};

}
