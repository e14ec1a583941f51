#include "StatusItem/StatusNotifierItemAdaptor.h"

#include "StatusItem/StatusNotifierItem.h"

#include <QCoreApplication>
#include <QDBusArgument>
#include <QDBusMetaType>
#include <QtEndian>

namespace duzedi {

namespace {

/// The sizes of panels at usual scales; a panel takes the nearest one.
constexpr int iconSizes[] = {16, 22, 24, 32, 44, 48, 64};

StatusNotifierPixmap pixmapOf(const QIcon &icon, int size)
{
    const QImage image = icon.pixmap(QSize(size, size), 1.0).toImage().convertToFormat(QImage::Format_ARGB32);
    StatusNotifierPixmap pixmap{image.width(), image.height(), {}};
    pixmap.pixels.reserve(image.sizeInBytes());
    for (int y = 0; y < image.height(); ++y) {
        QByteArray row(qsizetype{4} * image.width(), Qt::Uninitialized);
        qToBigEndian<quint32>(image.constScanLine(y), image.width(), row.data());
        pixmap.pixels += row;
    }
    return pixmap;
}

}

QDBusArgument &operator<<(QDBusArgument &argument, const StatusNotifierPixmap &pixmap)
{
    argument.beginStructure();
    argument << pixmap.width << pixmap.height << pixmap.pixels;
    argument.endStructure();
    return argument;
}

const QDBusArgument &operator>>(const QDBusArgument &argument, StatusNotifierPixmap &pixmap)
{
    argument.beginStructure();
    argument >> pixmap.width >> pixmap.height >> pixmap.pixels;
    argument.endStructure();
    return argument;
}

QDBusArgument &operator<<(QDBusArgument &argument, const StatusNotifierToolTip &toolTip)
{
    argument.beginStructure();
    argument << toolTip.iconName << toolTip.icon << toolTip.title << toolTip.text;
    argument.endStructure();
    return argument;
}

const QDBusArgument &operator>>(const QDBusArgument &argument, StatusNotifierToolTip &toolTip)
{
    argument.beginStructure();
    argument >> toolTip.iconName >> toolTip.icon >> toolTip.title >> toolTip.text;
    argument.endStructure();
    return argument;
}

StatusNotifierItemAdaptor::StatusNotifierItemAdaptor(StatusNotifierItem &item)
    : QDBusAbstractAdaptor(&item)
    , m_item(item)
{
    qDBusRegisterMetaType<StatusNotifierPixmap>();
    qDBusRegisterMetaType<StatusNotifierPixmaps>();
    qDBusRegisterMetaType<StatusNotifierToolTip>();
}

QString StatusNotifierItemAdaptor::id() const
{
    return QCoreApplication::applicationName();
}

QString StatusNotifierItemAdaptor::title() const
{
    return m_item.title();
}

StatusNotifierPixmaps StatusNotifierItemAdaptor::iconPixmap() const
{
    StatusNotifierPixmaps pixmaps;
    if (!m_item.icon().isNull())
        for (const int size : iconSizes)
            pixmaps.append(pixmapOf(m_item.icon(), size));
    return pixmaps;
}

StatusNotifierToolTip StatusNotifierItemAdaptor::toolTip() const
{
    return {{}, {}, m_item.title(), m_item.message().toHtmlEscaped()}; // panels take it for markup
}

QDBusObjectPath StatusNotifierItemAdaptor::menu() const
{
    return QDBusObjectPath(StatusNotifierItem::menuPath());
}

void StatusNotifierItemAdaptor::Activate(int, int)
{
    Q_EMIT m_item.activated();
}

/// For panels that draw no menus.
void StatusNotifierItemAdaptor::ContextMenu(int, int)
{
    Q_EMIT m_item.menuRequested();
}

void StatusNotifierItemAdaptor::SecondaryActivate(int, int) { }

void StatusNotifierItemAdaptor::Scroll(int, const QString &) { }

}
