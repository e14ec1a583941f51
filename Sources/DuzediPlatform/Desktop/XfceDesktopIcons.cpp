#include "Desktop/XfceDesktopIcons.h"

#include "Desktop/DesktopSettings.h"
#include "Storage/UserDefaults.h"

#include <QDBusVariant>

namespace duzedi {

namespace {

constexpr int hiddenStyle = 0;
constexpr int fileStyle = 2; // what Xfce shows when nothing is set
const QString styleKey = QStringLiteral("ruzidizo.desktopIcons.xfceStyle");
const QString styleProperty = QStringLiteral("/desktop-icons/style");

}

XfceDesktopIcons::XfceDesktopIcons(UserDefaults &memory)
    : m_memory(memory)
{
}

std::optional<int> XfceDesktopIcons::style()
{
    const QDBusMessage reply = callXfceDesktop(QStringLiteral("GetProperty"), styleProperty);
    if (reply.type() == QDBusMessage::ReplyMessage)
        return reply.arguments().value(0).value<QDBusVariant>().variant().toInt();
    const bool isUnset = reply.errorName() == QStringLiteral("org.xfce.Xfconf.Error.PropertyNotFound")
        || reply.errorName() == QStringLiteral("org.xfce.Xfconf.Error.ChannelNotFound");
    return isUnset ? std::optional(fileStyle) : std::nullopt;
}

std::optional<bool> XfceDesktopIcons::desktopIconsPreference()
{
    const auto current = style();
    return current ? std::optional(*current != hiddenStyle) : std::nullopt;
}

bool XfceDesktopIcons::setDesktopIconsPreference(bool shown)
{
    const auto current = style();
    if (!current)
        return false;
    if (!shown && *current != hiddenStyle)
        m_memory.set(styleKey, static_cast<double>(*current));
    const int wanted = shown ? static_cast<int>(m_memory.number(styleKey).value_or(fileStyle)) : hiddenStyle;
    return callXfceDesktop(QStringLiteral("SetProperty"), styleProperty, {QVariant::fromValue(QDBusVariant(wanted))})
               .type()
        == QDBusMessage::ReplyMessage;
}

}
