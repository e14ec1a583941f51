#include "StatusItem/PanelMenuItem.h"

#include <QDBusArgument>

namespace duzedi {

QDBusArgument &operator<<(QDBusArgument &argument, const PanelMenuItem &item)
{
    argument.beginStructure();
    argument << item.id << item.properties;
    argument.endStructure();
    return argument;
}

const QDBusArgument &operator>>(const QDBusArgument &argument, PanelMenuItem &item)
{
    argument.beginStructure();
    argument >> item.id >> item.properties;
    argument.endStructure();
    return argument;
}

QDBusArgument &operator<<(QDBusArgument &argument, const PanelMenuLayout &layout)
{
    argument.beginStructure();
    argument << layout.item.id << layout.item.properties;
    argument.beginArray(QMetaType::fromType<QDBusVariant>());
    for (const PanelMenuItem &child : layout.children)
        argument << QDBusVariant(QVariant::fromValue(PanelMenuLayout{child, {}}));
    argument.endArray();
    argument.endStructure();
    return argument;
}

const QDBusArgument &operator>>(const QDBusArgument &argument, PanelMenuLayout &layout)
{
    argument.beginStructure();
    argument >> layout.item.id >> layout.item.properties;
    argument.beginArray();
    while (!argument.atEnd()) {
        QDBusVariant child;
        argument >> child;
        layout.children += qdbus_cast<PanelMenuLayout>(child.variant()).item;
    }
    argument.endArray();
    argument.endStructure();
    return argument;
}

QDBusArgument &operator<<(QDBusArgument &argument, const PanelMenuEvent &event)
{
    argument.beginStructure();
    argument << event.id << event.name << event.data << event.timestamp;
    argument.endStructure();
    return argument;
}

const QDBusArgument &operator>>(const QDBusArgument &argument, PanelMenuEvent &event)
{
    argument.beginStructure();
    argument >> event.id >> event.name >> event.data >> event.timestamp;
    argument.endStructure();
    return argument;
}

}
