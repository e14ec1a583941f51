#pragma once

#include "Glass/RuzidizoGlassTheme.h"

#include <QWidget>

#include <functional>

namespace duzedi {

/// A tag, with a cross when it can be removed.
class GlassTagPill : public QWidget {
    Q_OBJECT

public:
    struct Colors {
        QColor fill;
        QColor stroke;
        QColor text;
    };
    using Style = std::function<Colors(const RuzidizoGlassTheme &)>;

    static Colors automatic(const RuzidizoGlassTheme &theme);
    static Colors manual(const RuzidizoGlassTheme &theme);

    /// Without `onRemove` there is no cross.
    GlassTagPill(const QString &title, Style style, std::function<void()> onRemove = {}, QWidget *parent = nullptr);

    [[nodiscard]] QSize sizeHint() const override;

protected:
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;

private:
    QString m_title;
    Style m_style;
    QWidget *m_cross = nullptr;
};

}
