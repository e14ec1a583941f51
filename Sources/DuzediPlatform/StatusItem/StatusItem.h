#pragma once

#include "Geometry/Rect.h"

#include <QIcon>
#include <QObject>

#include <functional>
#include <memory>

class QMenu;
class QSystemTrayIcon;

namespace duzedi {

class StatusNotifierItem;

/// The program's icon in the desktop's panel, whichever kind of tray that has. It follows panels that start later,
/// end or start anew.
class StatusItem : public QObject {
    Q_OBJECT

public:
    /// The menu of a right click is made anew whenever it is needed.
    StatusItem(const QString &title, std::function<std::unique_ptr<QMenu>()> makeMenu, QObject *parent = nullptr);
    ~StatusItem() override;

    void setIcon(const QIcon &icon);
    /// Told below the title where the pointer rests on the icon. May be empty.
    void setMessage(const QString &message);
    /// To be called when the menu of a right click has changed, for panels that show it by themselves.
    void updateMenu();

    /// No panel shows it. While none has been found or missed yet, it isn't.
    [[nodiscard]] bool isMissing() const;
    /// Where it is, in global points; empty when the panel doesn't tell.
    [[nodiscard]] Rect frame() const;

Q_SIGNALS:
    /// The anchor is the icon in global points, or at least the clicked point of it.
    void clicked(duzedi::Rect anchor);
    /// Never comes from a panel that shows the menu by itself.
    void rightClicked(duzedi::Rect anchor);

private:
    void updateTray();
    [[nodiscard]] QString toolTip() const;
    [[nodiscard]] Rect anchor() const;

    QString m_title;
    QIcon m_icon;
    QString m_message;
    std::unique_ptr<StatusNotifierItem> m_notifier; // the panel draws the icon
    std::unique_ptr<QSystemTrayIcon> m_tray; // the icon is a window of ours in the panel
};

}
