#pragma once

#include <QObject>
#include <QStringList>
#include <QTimer>

#include <functional>

namespace duzedi {

/// Tells the user which shortcuts belong to another program: in a window once for each, and as a message for as long as
/// it lasts.
class TakenShortcuts : public QObject {
public:
    struct Output {
        std::function<void(const QString &)> showMessage; // in the place of the last one; empty when all is well
        std::function<bool(const QString &)> showAlert; // false while it would disturb
    };
    explicit TakenShortcuts(Output output);

    void update(const QStringList &shortcuts);

private:
    [[nodiscard]] QString message() const;
    void alertOnce();

    Output m_output;
    QStringList m_shortcuts;
    QTimer m_alert;
};

}
