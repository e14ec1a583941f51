#include "Appearance/GtkSettings.h"

#include "X11/XEventWatch.h"

#include <QByteArray>
#include <QDataStream>
#include <QRegularExpression>
#include <QVariant>

#include <algorithm>
#include <map>

namespace duzedi {

namespace {

XWindow settingsOwner(XConnection &x)
{
    const auto cookie = xcb_get_selection_owner(x, x.atom("_XSETTINGS_S0"));
    const XReply<xcb_get_selection_owner_reply_t> reply(xcb_get_selection_owner_reply(x, cookie, nullptr));
    return reply ? reply->owner : XWindow{XCB_NONE};
}

QByteArray storedSettings(XConnection &x)
{
    const XWindow owner = settingsOwner(x);
    if (owner == XCB_NONE)
        return {};
    constexpr std::uint32_t longest = 16384; // words
    const xcb_atom_t name = x.atom("_XSETTINGS_SETTINGS");
    const auto cookie = xcb_get_property(x, false, owner, name, name, 0, longest);
    const XReply<xcb_get_property_reply_t> reply(xcb_get_property_reply(x, cookie, nullptr));
    return reply ? QByteArray(static_cast<const char *>(xcb_get_property_value(reply.get())),
                              xcb_get_property_value_length(reply.get()))
                 : QByteArray();
}

/// Numbers and texts by their names; colours are left out.
std::map<QByteArray, QVariant> parse(const QByteArray &settings)
{
    enum Type : quint8 { number, text, color };
    constexpr int colorSize = 8;

    std::map<QByteArray, QVariant> values;
    QDataStream stream(settings);
    stream.setByteOrder(settings.startsWith('\0') ? QDataStream::LittleEndian : QDataStream::BigEndian);
    const auto skip = [&](qint64 bytes) { stream.skipRawData(static_cast<int>(std::min(bytes, settings.size()))); };
    const auto padded = [](qint64 length) { return (length + 3) / 4 * 4; };

    skip(8); // byte order, serial number
    quint32 count = 0;
    stream >> count;
    for (; count > 0 && stream.status() == QDataStream::Ok && !stream.atEnd(); --count) {
        quint8 type = 0;
        quint8 unused = 0;
        quint16 nameLength = 0;
        stream >> type >> unused >> nameLength;
        QByteArray name(nameLength, '\0');
        stream.readRawData(name.data(), nameLength);
        skip(padded(nameLength) - nameLength + 4); // and the serial number of its last change
        quint32 value = 0;
        if (type == color) {
            skip(colorSize);
            continue;
        }
        stream >> value;
        if (type == text) {
            QByteArray content(std::min<qint64>(value, settings.size()), '\0');
            stream.readRawData(content.data(), static_cast<int>(content.size()));
            skip(padded(value) - value);
            values[name] = content;
        } else if (stream.status() == QDataStream::Ok) {
            values[name] = static_cast<int>(value);
        }
    }
    return values;
}

}

GtkSettings GtkSettings::current()
{
    XConnection *x = XConnection::ofThisThread();
    if (!x)
        return {};
    auto values = parse(storedSettings(*x));
    GtkSettings settings;
    // Desktops that tell also this one, as GNOME, have the factor in the resolution of fonts, which Qt follows.
    constexpr int largest = 4;
    if (!values.contains("Gdk/UnscaledDPI"))
        settings.windowScalingFactor = std::clamp(values["Gdk/WindowScalingFactor"].toInt(), 1, largest);
    // "Adwaita-dark", but not "Arc-Darker", which is light.
    static const QRegularExpression dark(QStringLiteral("\\bdark\\b"), QRegularExpression::CaseInsensitiveOption);
    settings.hasDarkTheme = QString::fromUtf8(values["Net/ThemeName"].toByteArray()).contains(dark);
    return settings;
}

GtkSettingsWatch::GtkSettingsWatch(QObject *parent)
    : QObject(parent)
{
    XConnection *x = XConnection::ofThisThread();
    const XWindow owner = x ? settingsOwner(*x) : XWindow{XCB_NONE};
    if (owner == XCB_NONE)
        return;
    const auto select = [owner](xcb_connection_t *connection) {
        const std::uint32_t events = XCB_EVENT_MASK_PROPERTY_CHANGE;
        xcb_change_window_attributes(connection, owner, XCB_CW_EVENT_MASK, &events);
    };
    m_events = std::make_unique<XEventWatch>(select, [this](const auto &) { Q_EMIT changed(); });
}

GtkSettingsWatch::~GtkSettingsWatch() = default;

}
