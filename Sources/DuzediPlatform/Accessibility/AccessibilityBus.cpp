#include "Accessibility/AccessibilityBus.h"

#include <QDBusArgument>
#include <QDBusMessage>
#include <QDBusVariant>
#include <QUuid>

#include <algorithm>

namespace duzedi {

namespace {

/// Empty where no program uses the bus yet: it isn't started only to find nothing on it.
QString busAddress(const QDeadlineTimer &deadline)
{
    QDBusMessage call = QDBusMessage::createMethodCall(QStringLiteral("org.a11y.Bus"), QStringLiteral("/org/a11y/bus"),
                                                       QStringLiteral("org.a11y.Bus"), QStringLiteral("GetAddress"));
    call.setAutoStartService(false);
    const QDBusMessage answer =
        QDBusConnection::sessionBus().call(call, QDBus::Block, std::max(1, int(deadline.remainingTime())));
    return answer.type() == QDBusMessage::ReplyMessage ? answer.arguments().value(0).toString() : QString();
}

}

AccessibilityBus::AccessibilityBus(std::chrono::milliseconds budget)
    : m_deadline(budget)
    , m_name(QUuid::createUuid().toString())
    , m_connection(QDBusConnection::connectToBus(busAddress(m_deadline), m_name))
{
}

AccessibilityBus::~AccessibilityBus()
{
    QDBusConnection::disconnectFromBus(m_name);
}

QDBusPendingCall AccessibilityBus::send(QDBusMessage message) const
{
    if (isTimeOver() || !m_connection.isConnected())
        return QDBusPendingCall::fromError(QDBusError(QDBusError::Timeout, QString()));
    message.setAutoStartService(false);
    // Qt's timers may end up to a twentieth early, and a question that nobody answers has to use up the budget.
    return m_connection.asyncCall(message, int(m_deadline.remainingTime()) * 11 / 10 + 5);
}

QDBusPendingCall AccessibilityBus::ask(const Accessible &object, const char *method,
                                       const QVariantList &arguments) const
{
    const QString name = QStringLiteral("org.a11y.atspi.") + QLatin1String(method);
    if (const qsizetype colon = name.indexOf(u':'); colon != -1) {
        QDBusMessage message = QDBusMessage::createMethodCall(
            object.service, object.path, QStringLiteral("org.freedesktop.DBus.Properties"), QStringLiteral("Get"));
        message.setArguments({name.left(colon), name.mid(colon + 1)});
        return send(message);
    }
    const qsizetype dot = name.lastIndexOf(u'.');
    QDBusMessage message =
        QDBusMessage::createMethodCall(object.service, object.path, name.left(dot), name.mid(dot + 1));
    message.setArguments(arguments);
    return send(message);
}

QVariant AccessibilityBus::answer(QDBusPendingCall call)
{
    call.waitForFinished();
    if (call.isError())
        return {};
    const QVariant value = call.reply().arguments().value(0);
    return value.canConvert<QDBusVariant>() ? value.value<QDBusVariant>().variant() : value;
}

quint64 AccessibilityBus::states(const QDBusPendingCall &call)
{
    const auto words = qdbus_cast<QList<uint>>(answer(call));
    return words.value(0) | quint64(words.value(1)) << 32;
}

std::vector<Accessible> AccessibilityBus::accessibles(const QDBusPendingCall &call)
{
    const QVariant value = answer(call);
    std::vector<Accessible> result;
    if (value.userType() != qMetaTypeId<QDBusArgument>())
        return result;
    const auto list = value.value<QDBusArgument>();
    if (list.currentSignature() != QLatin1String("a(so)"))
        return result;
    list.beginArray();
    while (!list.atEnd()) {
        Accessible &accessible = result.emplace_back();
        QDBusObjectPath path;
        list.beginStructure();
        list >> accessible.service >> path;
        list.endStructure();
        accessible.path = path.path();
    }
    list.endArray();
    return result;
}

std::optional<Accessible> AccessibilityBus::program(int pid) const
{
    const Accessible registry{QStringLiteral("org.a11y.atspi.Registry"),
                              QStringLiteral("/org/a11y/atspi/accessible/root")};
    const std::vector<Accessible> programs = accessibles(ask(registry, "Accessible.GetChildren"));
    std::vector<QDBusPendingCall> pids; // from the bus itself, which knows them also of programs that hang
    for (const Accessible &program : programs) {
        QDBusMessage message = QDBusMessage::createMethodCall(
            QStringLiteral("org.freedesktop.DBus"), QStringLiteral("/org/freedesktop/DBus"),
            QStringLiteral("org.freedesktop.DBus"), QStringLiteral("GetConnectionUnixProcessID"));
        message.setArguments({program.service});
        pids.push_back(send(message));
    }
    for (std::size_t i = 0; i < programs.size(); ++i) {
        if (answer(pids[i]).toInt() == pid)
            return programs[i];
    }
    return std::nullopt;
}

}
