#pragma once

#include <QObject>
#include <QStringList>
#include <QTimer>

#include <functional>

namespace duzedi {

/// Tells the user which shortcuts belong to another program: in a notification once for each, and as a message for as
/// long as it lasts.
class TakenShortcuts : public QObject {
public:
    /// `showMessage` puts a message in the place of the last one. It is empty when all is well.
    explicit TakenShortcuts(std::function<void(const QString &)> showMessage);

    void update(const QStringList &shortcuts);

private:
    [[nodiscard]] QString message() const;
    void notifyOnce();

    std::function<void(const QString &)> m_showMessage;
    QStringList m_shortcuts;
    QTimer m_notification;
};

}
