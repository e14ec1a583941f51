#include "Desktop/XfceDesktopIcons.h"

#include "Storage/UserDefaults.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusVariant>

namespace duzedi {

namespace {

constexpr int hiddenStyle = 0;
constexpr int fileStyle = 2; // what Xfce shows when nothing is set
constexpr int answerMilliseconds = 1000;
const QString styleKey = QStringLiteral("ruzidizo.desktopIcons.xfceStyle");

QDBusMessage call(const QString &method, const QVariantList &more = {})
{
    QDBusMessage message =
        QDBusMessage::createMethodCall(QStringLiteral("org.xfce.Xfconf"), QStringLiteral("/org/xfce/Xfconf"),
                                       QStringLiteral("org.xfce.Xfconf"), method);
    message << QStringLiteral("xfce4-desktop") << QStringLiteral("/desktop-icons/style");
    for (const QVariant &argument : more)
        message << argument;
    return QDBusConnection::sessionBus().call(message, QDBus::Block, answerMilliseconds);
}

}

XfceDesktopIcons::XfceDesktopIcons(UserDefaults &memory)
    : m_memory(memory)
{
}

std::optional<int> XfceDesktopIcons::style()
{
    const QDBusMessage reply = call(QStringLiteral("GetProperty"));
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
    return call(QStringLiteral("SetProperty"), {QVariant::fromValue(QDBusVariant(wanted))}).type()
        == QDBusMessage::ReplyMessage;
}

}
