#pragma once

#include <QDBusVariant>
#include <QList>
#include <QVariantMap>

class QDBusArgument;

namespace duzedi {

/// The properties of one entry of a `PanelMenu`.
struct PanelMenuItem {
    int id = 0;
    QVariantMap properties;

    bool operator==(const PanelMenuItem &) const = default;
};
using PanelMenuItems = QList<PanelMenuItem>;

/// An entry with those below it. The one with the number 0 stands for the whole menu.
struct PanelMenuLayout {
    PanelMenuItem item;
    PanelMenuItems children;
};

/// What a panel tells of an entry: that it was clicked, for one.
struct PanelMenuEvent {
    int id = 0;
    QString name;
    QDBusVariant data;
    uint timestamp = 0;
};

QDBusArgument &operator<<(QDBusArgument &argument, const PanelMenuItem &item);
const QDBusArgument &operator>>(const QDBusArgument &argument, PanelMenuItem &item);
QDBusArgument &operator<<(QDBusArgument &argument, const PanelMenuLayout &layout);
const QDBusArgument &operator>>(const QDBusArgument &argument, PanelMenuLayout &layout);
QDBusArgument &operator<<(QDBusArgument &argument, const PanelMenuEvent &event);
const QDBusArgument &operator>>(const QDBusArgument &argument, PanelMenuEvent &event);

}

Q_DECLARE_METATYPE(duzedi::PanelMenuItem)
Q_DECLARE_METATYPE(duzedi::PanelMenuLayout)
Q_DECLARE_METATYPE(duzedi::PanelMenuEvent)
