#pragma once

#include <QAbstractButton>

namespace duzedi {

/// One of several choices side by side: an icon, a text or both. Checked while it is the choice.
class GlassSegmentButton : public QAbstractButton {
    Q_OBJECT

public:
    struct Metrics {
        double cornerRadius = 8;
        int horizontalPadding = 12;
        int verticalPadding = 6;
        int spacing = 6; // between icon and text
        double symbolSize = 16;
    };

    GlassSegmentButton(const QString &title, const QString &symbolName, QWidget *parent = nullptr);

    void setMetrics(const Metrics &metrics);

    [[nodiscard]] QSize sizeHint() const override;
    [[nodiscard]] QSize minimumSizeHint() const override { return sizeHint(); }

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    [[nodiscard]] QSize labelSize() const;

    QString m_symbol;
    Metrics m_metrics;
};

}
