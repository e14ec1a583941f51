#include "Controller/TakenShortcuts.h"

#include "Shell/Texts/LocalizationStore.h"
#include "Storage/UserDefaults.h"

#include <algorithm>
#include <chrono>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

const QString toldKey = QStringLiteral("ruzidizo.toldTakenShortcuts");

}

TakenShortcuts::TakenShortcuts(Output output)
    : m_output(std::move(output))
{
    // While a session starts, programs have shortcuts for a moment only.
    m_alert.setSingleShot(true);
    m_alert.setInterval(10s);
    connect(&m_alert, &QTimer::timeout, this, &TakenShortcuts::alertOnce);
    connect(&LocalizationStore::shared(), &LocalizationStore::localizationDidChange, this,
            [this] { m_output.showMessage(message()); });
}

void TakenShortcuts::update(const QStringList &shortcuts)
{
    m_shortcuts = shortcuts;
    m_output.showMessage(message());
    if (shortcuts.isEmpty())
        m_alert.stop();
    else
        m_alert.start();
}

QString TakenShortcuts::message() const
{
    if (m_shortcuts.isEmpty())
        return {};
    return LocalizationStore::shared().format(L10nKey::messageShortcutsTaken, {m_shortcuts.join(QStringLiteral(", "))});
}

void TakenShortcuts::alertOnce()
{
    QStringList told = UserDefaults::standard().string(toldKey).value_or(QString()).split(u'\n', Qt::SkipEmptyParts);
    const auto isTold = [&](const QString &shortcut) { return told.contains(shortcut); };
    if (std::all_of(m_shortcuts.begin(), m_shortcuts.end(), isTold))
        return;
    if (!m_output.showAlert(message())) {
        m_alert.start();
        return;
    }
    told += m_shortcuts;
    told.removeDuplicates();
    UserDefaults::standard().set(toldKey, told.join(u'\n'));
}

}
