#pragma once

#include <QDBusVariant>
#include <QObject>

#include <optional>

namespace duzedi {

/// Whether the desktop is set to a dark look: as its settings portal says, else as its own palette shows.
class DesktopColorScheme : public QObject {
    Q_OBJECT

public:
    explicit DesktopColorScheme(QObject *parent = nullptr);

    [[nodiscard]] bool isDark() const { return m_dark; }

    bool eventFilter(QObject *watched, QEvent *event) override;

Q_SIGNALS:
    void changed();

private Q_SLOTS:
    void settingChanged(const QString &group, const QString &key, const QDBusVariant &value);

private:
    void askPortal();
    void setPortalValue(const QVariant &value);
    void update();

    std::optional<bool> m_portalDark;
    bool m_dark = false;
};

}
