#include "Appearance/WindowScalingFactor.h"

#include "X11/XConnection.h"

#include <QByteArray>
#include <QDataStream>

#include <algorithm>
#include <map>

namespace duzedi {

namespace {

QByteArray desktopSettings(XConnection &x)
{
    const auto ownerCookie = xcb_get_selection_owner(x, x.atom("_XSETTINGS_S0"));
    const XReply<xcb_get_selection_owner_reply_t> owner(xcb_get_selection_owner_reply(x, ownerCookie, nullptr));
    if (!owner || owner->owner == XCB_NONE)
        return {};
    constexpr std::uint32_t longest = 16384; // words
    const xcb_atom_t name = x.atom("_XSETTINGS_SETTINGS");
    const auto cookie = xcb_get_property(x, false, owner->owner, name, name, 0, longest);
    const XReply<xcb_get_property_reply_t> reply(xcb_get_property_reply(x, cookie, nullptr));
    return reply ? QByteArray(static_cast<const char *>(xcb_get_property_value(reply.get())),
                              xcb_get_property_value_length(reply.get()))
                 : QByteArray();
}

/// The settings that are whole numbers.
std::map<QByteArray, qint32> numbersIn(const QByteArray &settings)
{
    enum Type : quint8 { number, text, color };
    constexpr int colorSize = 8;

    std::map<QByteArray, qint32> numbers;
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
        if (type == text)
            skip(padded(value));
        else if (stream.status() == QDataStream::Ok)
            numbers[name] = static_cast<qint32>(value);
    }
    return numbers;
}

}

int windowScalingFactor()
{
    XConnection *x = XConnection::ofThisThread();
    if (!x)
        return 1;
    const auto numbers = numbersIn(desktopSettings(*x));
    const auto factor = numbers.find("Gdk/WindowScalingFactor");
    // Desktops that tell also this one, as GNOME, have the factor in the resolution of fonts, which Qt follows.
    if (factor == numbers.end() || numbers.contains("Gdk/UnscaledDPI"))
        return 1;
    constexpr int largest = 4;
    return std::clamp(factor->second, 1, largest);
}

}
