#include "Controller/TakenShortcuts.h"

#include "Desktop/Notification.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Storage/UserDefaults.h"
#include "Threads/Background.h"

#include <algorithm>
#include <chrono>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

const QString toldKey = QStringLiteral("ruzidizo.toldTakenShortcuts");

}

TakenShortcuts::TakenShortcuts(std::function<void(const QString &)> showMessage)
    : m_showMessage(std::move(showMessage))
{
    // While a session starts, programs have shortcuts for a moment only.
    m_notification.setSingleShot(true);
    m_notification.setInterval(10s);
    connect(&m_notification, &QTimer::timeout, this, &TakenShortcuts::notifyOnce);
    connect(&LocalizationStore::shared(), &LocalizationStore::localizationDidChange, this,
            [this] { m_showMessage(message()); });
}

void TakenShortcuts::update(const QStringList &shortcuts)
{
    m_shortcuts = shortcuts;
    m_showMessage(message());
    if (shortcuts.isEmpty())
        m_notification.stop();
    else
        m_notification.start();
}

QString TakenShortcuts::message() const
{
    if (m_shortcuts.isEmpty())
        return {};
    return LocalizationStore::shared().format(L10nKey::messageShortcutsTaken, {m_shortcuts.join(QStringLiteral(", "))});
}

void TakenShortcuts::notifyOnce()
{
    QStringList told = UserDefaults::standard().string(toldKey).value_or(QString()).split(u'\n', Qt::SkipEmptyParts);
    const auto isTold = [&](const QString &shortcut) { return told.contains(shortcut); };
    if (std::all_of(m_shortcuts.begin(), m_shortcuts.end(), isTold))
        return;
    told += m_shortcuts;
    told.removeDuplicates();
    inBackground(
        this, [text = message()] { return showNotification(QStringLiteral("Ruzidizo"), text); },
        [told](bool isShown) {
            if (isShown)
                UserDefaults::standard().set(toldKey, told.join(u'\n'));
        });
}

}
