#include "StatusItem/StatusNotifierItem.h"

#include "StatusItem/StatusNotifierItemAdaptor.h"

#include <QCoreApplication>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingCallWatcher>
#include <QDBusPendingReply>
#include <QDBusServiceWatcher>
#include <QDBusVariant>
#include <QTimer>

#include <chrono>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

const QString watcherService = QStringLiteral("org.kde.StatusNotifierWatcher");
const QString watcherPath = QStringLiteral("/StatusNotifierWatcher");
const QString itemPath = QStringLiteral("/StatusNotifierItem");

}

StatusNotifierItem::StatusNotifierItem(const QString &title, PanelMenu::Make makeMenu, QObject *parent)
    : QObject(parent)
    , m_title(title)
    , m_menu(new PanelMenu(std::move(makeMenu), m_exportedMenu))
{
    new StatusNotifierItemAdaptor(*this);
}

StatusNotifierItem::~StatusNotifierItem()
{
    auto bus = QDBusConnection::sessionBus();
    if (m_service.isEmpty())
        return;
    bus.unregisterObject(itemPath);
    bus.unregisterObject(menuPath());
    bus.unregisterService(m_service);
}

void StatusNotifierItem::start()
{
    auto bus = QDBusConnection::sessionBus();
    const QString service = QStringLiteral("org.kde.StatusNotifierItem-%1-1").arg(QCoreApplication::applicationPid());
    if (!bus.isConnected() || !bus.registerObject(itemPath, this) || !bus.registerObject(menuPath(), &m_exportedMenu)
        || !bus.registerService(service)) {
        // Later, as every answer comes: by then the icon is set.
        QTimer::singleShot(0, this, [this] { setHasHost(false); });
        return;
    }
    m_service = service;

    auto *watcher = new QDBusServiceWatcher(watcherService, bus, QDBusServiceWatcher::WatchForOwnerChange, this);
    connect(watcher, &QDBusServiceWatcher::serviceOwnerChanged, this,
            [this](const auto &, const auto &, const auto &) { findHost(); });
    for (const char *change : {"StatusNotifierHostRegistered", "StatusNotifierHostUnregistered"})
        bus.connect(watcherService, watcherPath, watcherService, QString::fromLatin1(change), this, SLOT(findHost()));
    bus.connect(watcherService, watcherPath, watcherService, QStringLiteral("StatusNotifierItemUnregistered"), this,
                SLOT(itemUnregistered(QString)));
    findHost();
}

void StatusNotifierItem::setIcon(const QIcon &icon)
{
    m_icon = icon;
    Q_EMIT findChild<StatusNotifierItemAdaptor *>()->NewIcon();
}

void StatusNotifierItem::setMessage(const QString &message)
{
    m_message = message;
    Q_EMIT findChild<StatusNotifierItemAdaptor *>()->NewToolTip();
}

void StatusNotifierItem::updateMenu()
{
    if (m_hasHost)
        m_menu->update();
}

QString StatusNotifierItem::menuPath()
{
    return itemPath + QStringLiteral("/Menu");
}

/// A watcher without a host is no panel: it shows nothing.
void StatusNotifierItem::findHost()
{
    auto question = QDBusMessage::createMethodCall(
        watcherService, watcherPath, QStringLiteral("org.freedesktop.DBus.Properties"), QStringLiteral("Get"));
    question.setArguments({watcherService, QStringLiteral("IsStatusNotifierHostRegistered")});
    question.setAutoStartService(false);
    auto *answer = new QDBusPendingCallWatcher(QDBusConnection::sessionBus().asyncCall(question), this);
    connect(answer, &QDBusPendingCallWatcher::finished, this, [this, answer] {
        answer->deleteLater();
        const QDBusPendingReply<QDBusVariant> reply = *answer;
        const bool hasHost = reply.isValid() && reply.value().variant().toBool();
        if (hasHost)
            registerAtWatcher();
        setHasHost(hasHost);
    });
}

/// GNOME's panel loses an icon whose name reaches it later than the icon itself.
void StatusNotifierItem::itemUnregistered(const QString &item)
{
    if (item.startsWith(m_service))
        QTimer::singleShot(500ms, this, &StatusNotifierItem::findHost);
}

void StatusNotifierItem::registerAtWatcher()
{
    auto request = QDBusMessage::createMethodCall(watcherService, watcherPath, watcherService,
                                                  QStringLiteral("RegisterStatusNotifierItem"));
    request.setArguments({m_service});
    QDBusConnection::sessionBus().asyncCall(request);
}

void StatusNotifierItem::setHasHost(bool hasHost)
{
    if (m_hasAnswer && hasHost == m_hasHost)
        return;
    m_hasAnswer = true;
    m_hasHost = hasHost;
    Q_EMIT hostChanged();
}

}
