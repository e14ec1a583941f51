#pragma once

#include "Menu/StatusBarContextMenuAction.h"
#include "Menu/StatusBarHost.h"

#include <QMenu>

#include <optional>

namespace duzedi {

/// One entry of the status item's menu. A default one is a separator.
struct StatusBarContextMenuItem {
    QString title;
    std::optional<StatusBarContextMenuAction> action;
    bool isEnabled = false;
    QString shortcut; // as people read it
    QString iconName;

    bool operator==(const StatusBarContextMenuItem &) const = default;
};

/// The entries as the program is now, without those of actions that the host doesn't have.
[[nodiscard]] QList<StatusBarContextMenuItem> statusBarContextMenuItems(const StatusBarHost &host);

/// The menu of a right click on the status item.
class StatusBarContextMenu : public QMenu {
    Q_OBJECT

public:
    explicit StatusBarContextMenu(const QList<StatusBarContextMenuItem> &items);

Q_SIGNALS:
    void chosen(duzedi::StatusBarContextMenuAction action);

protected:
    void keyPressEvent(QKeyEvent *event) override;
};

}
