#pragma once

#include "StatusItem/PanelMenuItem.h"

#include <QDBusAbstractAdaptor>
#include <QMenu>

#include <functional>
#include <memory>

namespace duzedi {

/// A menu that a panel draws for us, in its own look, and asks for over D-Bus. It has no submenus.
class PanelMenu : public QDBusAbstractAdaptor {
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "com.canonical.dbusmenu")
    Q_PROPERTY(uint Version READ version CONSTANT)
    Q_PROPERTY(QString TextDirection READ textDirection CONSTANT)
    Q_PROPERTY(QString Status READ status CONSTANT)
    Q_PROPERTY(QStringList IconThemePath READ iconThemePath CONSTANT)

public:
    using Make = std::function<std::unique_ptr<QMenu>()>;

    /// `make` is called each time the menu may have changed.
    PanelMenu(Make make, QObject &exported);

    /// Tells the panel of changes. False when there are none.
    bool update();

    [[nodiscard]] uint version() const { return 3; }
    [[nodiscard]] QString textDirection() const { return QStringLiteral("ltr"); }
    [[nodiscard]] QString status() const { return QStringLiteral("normal"); }
    [[nodiscard]] QStringList iconThemePath() const { return {}; }

public Q_SLOTS: // under the names of the protocol
    uint GetLayout(int parentId, int recursionDepth, const QStringList &propertyNames, duzedi::PanelMenuLayout &layout);
    duzedi::PanelMenuItems GetGroupProperties(const QList<int> &ids, const QStringList &propertyNames);
    QDBusVariant GetProperty(int id, const QString &name);
    void Event(int id, const QString &eventId, const QDBusVariant &data, uint timestamp);
    QList<int> EventGroup(const QList<duzedi::PanelMenuEvent> &events); // Qt finds no other name of this type
    bool AboutToShow(int id);
    QList<int> AboutToShowGroup(const QList<int> &ids, QList<int> &idErrors);

Q_SIGNALS:
    void LayoutUpdated(uint revision, int parent);

private:
    Make m_make;
    std::shared_ptr<QMenu> m_menu;
    PanelMenuItems m_items; // of the menu's actions; their numbers begin at 1
    uint m_revision = 0;
};

}
