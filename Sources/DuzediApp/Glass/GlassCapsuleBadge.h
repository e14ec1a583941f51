#pragma once

#include <QColor>
#include <QWidget>

namespace duzedi {

/// A short text in a capsule, with an icon before it when one is named.
class GlassCapsuleBadge : public QWidget {
    Q_OBJECT

public:
    /// An invalid tint gives the theme's secondary text colour.
    GlassCapsuleBadge(const QString &title, const QString &symbolName, const QColor &tint, QWidget *parent = nullptr);

    [[nodiscard]] QSize sizeHint() const override;

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    QString m_title;
    QString m_symbol;
    QColor m_tint;
};

}
