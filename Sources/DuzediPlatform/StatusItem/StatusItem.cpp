#include "StatusItem/StatusItem.h"

#include "Screen/ScreenSpace.h"
#include "StatusItem/StatusNotifierItem.h"

#include <QSystemTrayIcon>

namespace duzedi {

StatusItem::StatusItem(const QString &title, std::function<std::unique_ptr<QMenu>()> makeMenu, QObject *parent)
    : QObject(parent)
    , m_title(title)
    , m_notifier(std::make_unique<StatusNotifierItem>(title, std::move(makeMenu)))
{
    connect(m_notifier.get(), &StatusNotifierItem::hostChanged, this, &StatusItem::updateTray);
    connect(m_notifier.get(), &StatusNotifierItem::activated, this, [this] { Q_EMIT clicked(anchor()); });
    connect(m_notifier.get(), &StatusNotifierItem::menuRequested, this, [this] { Q_EMIT rightClicked(anchor()); });
    m_notifier->start();
}

StatusItem::~StatusItem() = default;

void StatusItem::setIcon(const QIcon &icon)
{
    m_icon = icon;
    m_notifier->setIcon(icon);
    if (m_tray)
        m_tray->setIcon(icon);
}

void StatusItem::setMessage(const QString &message)
{
    m_message = message;
    m_notifier->setMessage(message);
    if (m_tray)
        m_tray->setToolTip(toolTip());
}

QString StatusItem::toolTip() const
{
    return m_message.isEmpty() ? m_title : m_title + u'\n' + m_message;
}

void StatusItem::updateMenu()
{
    m_notifier->updateMenu();
}

bool StatusItem::isMissing() const
{
    return m_tray && !QSystemTrayIcon::isSystemTrayAvailable();
}

Rect StatusItem::frame() const
{
    return m_tray ? ScreenSpace::current().fromQt(m_tray->geometry()) : Rect{};
}

/// Qt's own class decides once a process which kind of tray it speaks to. It is made only while no panel takes icons
/// over D-Bus, and so always speaks to the X11 tray, for which it waits when there is none yet.
void StatusItem::updateTray()
{
    if (m_notifier->hasHost()) {
        m_tray.reset();
        return;
    }
    if (m_tray)
        return;
    m_tray = std::make_unique<QSystemTrayIcon>(m_icon);
    m_tray->setToolTip(toolTip());
    connect(m_tray.get(), &QSystemTrayIcon::activated, this, [this](QSystemTrayIcon::ActivationReason reason) {
        // The second of two quick clicks is a click like any other.
        if (reason == QSystemTrayIcon::Trigger || reason == QSystemTrayIcon::DoubleClick)
            Q_EMIT clicked(anchor());
        else if (reason == QSystemTrayIcon::Context)
            Q_EMIT rightClicked(anchor());
    });
    m_tray->show();
}

/// Panels on D-Bus give the place of a click in units of their own, so the pointer says where it was.
Rect StatusItem::anchor() const
{
    const Rect icon = frame();
    if (!icon.isEmpty())
        return icon;
    const Point pointer = globalPointer();
    return {pointer.x, pointer.y, 1, 1};
}

}
