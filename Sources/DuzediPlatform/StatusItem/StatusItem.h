#pragma once

#include "Geometry/Rect.h"

#include <QIcon>
#include <QObject>

#include <memory>

class QSystemTrayIcon;

namespace duzedi {

class StatusNotifierItem;

/// The program's icon in the desktop's panel, whichever kind of tray that has. It follows panels that start later,
/// end or start anew.
class StatusItem : public QObject {
    Q_OBJECT

public:
    explicit StatusItem(const QString &title, QObject *parent = nullptr);
    ~StatusItem() override;

    void setIcon(const QIcon &icon);

    /// Whether a panel shows it.
    [[nodiscard]] bool isShown() const;
    /// Where it is, in global points; empty when the panel doesn't tell.
    [[nodiscard]] Rect frame() const;

Q_SIGNALS:
    /// The anchor is the icon in global points, or at least the clicked point of it.
    void clicked(duzedi::Rect anchor);
    void rightClicked(duzedi::Rect anchor);

private:
    void updateTray();
    [[nodiscard]] Rect anchor() const;

    QString m_title;
    QIcon m_icon;
    std::unique_ptr<StatusNotifierItem> m_notifier; // the panel draws the icon
    std::unique_ptr<QSystemTrayIcon> m_tray; // the icon is a window of ours in the panel
};

}
