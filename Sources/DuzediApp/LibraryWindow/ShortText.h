#pragma once

#include "Glass/GlassLabel.h"

#include <QWidget>

namespace duzedi {

/// A text that takes as many lines as it needs, up to a limit; the last one says when more follows.
class ShortText : public QWidget {
    Q_OBJECT

public:
    ShortText(double size, QFont::Weight weight, int lineLimit);

    void setText(const QString &text);

    [[nodiscard]] QSize sizeHint() const override;
    [[nodiscard]] bool hasHeightForWidth() const override { return true; }
    [[nodiscard]] int heightForWidth(int width) const override;

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    QString m_text;
    int m_lineLimit;
};

}
