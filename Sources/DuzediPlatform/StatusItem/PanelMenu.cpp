#include "StatusItem/PanelMenu.h"

#include "Screen/OutdatedPlaces.h"

#include <QAction>
#include <QBuffer>
#include <QDBusMetaType>
#include <QPainter>
#include <QTimer>

#include <algorithm>

namespace duzedi {

namespace {

/// Grey, since nobody tells which colour the panel's menus have, and large enough for a screen of twice the scale:
/// panels make icons smaller, but not larger.
QByteArray iconData(const QIcon &icon)
{
    constexpr int size = 32;
    QImage image = icon.pixmap(QSize(size, size), 1.0).toImage().convertToFormat(QImage::Format_ARGB32_Premultiplied);
    QPainter painter(&image);
    painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
    painter.fillRect(image.rect(), QColor(128, 128, 134));
    painter.end();
    QByteArray data;
    QBuffer buffer(&data);
    image.save(&buffer, "PNG");
    return data;
}

/// "Ctrl+Alt+4" as the protocol has it: one stroke of named keys.
QList<QStringList> strokes(const QString &shortcut)
{
    QStringList keys = shortcut.split(u'+', Qt::SkipEmptyParts);
    keys.replaceInStrings(QStringLiteral("Ctrl"), QStringLiteral("Control"));
    return {keys};
}

PanelMenuItem describe(const QAction &action, int id)
{
    PanelMenuItem item{id, {}};
    if (action.isSeparator()) {
        item.properties.insert(QStringLiteral("type"), QStringLiteral("separator"));
        return item;
    }
    // Qt marks the key of an entry with "&" and puts the shortcut behind a tab.
    const QStringList parts = action.text().split(u'\t');
    QString label = parts.first();
    label.replace(u'_', QStringLiteral("__")).replace(QStringLiteral("&&"), QStringLiteral("&"));
    item.properties.insert(QStringLiteral("label"), label);
    item.properties.insert(QStringLiteral("enabled"), action.isEnabled());
    if (parts.size() > 1)
        item.properties.insert(QStringLiteral("shortcut"), QVariant::fromValue(strokes(parts.last())));
    if (!action.icon().isNull())
        item.properties.insert(QStringLiteral("icon-data"), iconData(action.icon()));
    return item;
}

}

PanelMenu::PanelMenu(Make make, QObject &exported)
    : QDBusAbstractAdaptor(&exported)
    , m_make(std::move(make))
{
    qDBusRegisterMetaType<PanelMenuItem>();
    qDBusRegisterMetaType<PanelMenuItems>();
    qDBusRegisterMetaType<PanelMenuLayout>();
    qDBusRegisterMetaType<PanelMenuEvent>();
    qDBusRegisterMetaType<QList<PanelMenuEvent>>();
    qDBusRegisterMetaType<QList<QStringList>>();
    qDBusRegisterMetaType<QList<int>>();
}

bool PanelMenu::update()
{
    m_menu = m_make();
    PanelMenuItems items;
    for (const QAction *action : m_menu->actions())
        items += describe(*action, static_cast<int>(items.size()) + 1);
    if (items == m_items)
        return false;
    m_items = items;
    Q_EMIT LayoutUpdated(++m_revision, 0);
    return true;
}

uint PanelMenu::GetLayout(int parentId, int recursionDepth, const QStringList &, PanelMenuLayout &layout)
{
    if (!m_menu)
        update();
    if (parentId == 0) {
        layout.item.properties.insert(QStringLiteral("children-display"), QStringLiteral("submenu"));
        if (recursionDepth != 0)
            layout.children = m_items;
    } else if (parentId > 0 && parentId <= m_items.size()) {
        layout.item = m_items.at(parentId - 1);
    }
    return m_revision;
}

PanelMenuItems PanelMenu::GetGroupProperties(const QList<int> &ids, const QStringList &)
{
    PanelMenuItems items;
    std::copy_if(m_items.begin(), m_items.end(), std::back_inserter(items),
                 [&ids](const PanelMenuItem &item) { return ids.isEmpty() || ids.contains(item.id); });
    return items;
}

QDBusVariant PanelMenu::GetProperty(int id, const QString &name)
{
    if (id < 1 || id > m_items.size())
        return QDBusVariant(QString());
    return QDBusVariant(m_items.at(id - 1).properties.value(name, QString()));
}

void PanelMenu::Event(int id, const QString &eventId, const QDBusVariant &, uint)
{
    if (eventId != QStringLiteral("clicked") || !m_menu || id < 1 || id > m_menu->actions().size())
        return;
    OutdatedPlaces::addMenuAtPointer();
    // Later, since the panel waits for an answer. By then there may be another menu.
    QTimer::singleShot(0, this, [menu = m_menu, id] { menu->actions().at(id - 1)->trigger(); });
}

QList<int> PanelMenu::EventGroup(const QList<PanelMenuEvent> &events)
{
    for (const PanelMenuEvent &event : events)
        Event(event.id, event.name, event.data, event.timestamp);
    return {};
}

bool PanelMenu::AboutToShow(int)
{
    return update();
}

QList<int> PanelMenu::AboutToShowGroup(const QList<int> &ids, QList<int> &)
{
    return update() ? ids : QList<int>();
}

}
