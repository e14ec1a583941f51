#pragma once

#include <QString>
#include <QWidget>

namespace duzedi {

enum class SettingsTint { neutral, accent, good, warning };

/// A colour that can be read on the widget's theme.
[[nodiscard]] QColor settingsColor(SettingsTint tint, const QWidget &widget);

/// An icon on a small tile.
class SettingsBadge : public QWidget {
    Q_OBJECT

public:
    explicit SettingsBadge(const QString &symbol, SettingsTint tint = SettingsTint::neutral);

    void setTint(SettingsTint tint);

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    QString m_symbol;
    SettingsTint m_tint;
};

}
