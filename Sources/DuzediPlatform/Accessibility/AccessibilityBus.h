#pragma once

#include <QDBusConnection>
#include <QDBusPendingCall>
#include <QDeadlineTimer>

#include <vector>

namespace duzedi {

/// A part of another program's window, as the accessibility bus names it.
struct Accessible {
    QString service;
    QString path;

    bool operator==(const Accessible &) const = default;
};

/// The bus on which programs tell what their windows hold. All questions together take no longer than the budget: a
/// program that doesn't answer costs it once.
class AccessibilityBus {
public:
    explicit AccessibilityBus(std::chrono::milliseconds budget);
    ~AccessibilityBus();
    AccessibilityBus(const AccessibilityBus &) = delete;
    AccessibilityBus &operator=(const AccessibilityBus &) = delete;

    [[nodiscard]] bool isTimeOver() const { return m_deadline.hasExpired(); }

    /// `method` is "Interface.Method", a property "Interface:Property". Many questions may be on their way at once.
    [[nodiscard]] QDBusPendingCall ask(const Accessible &object, const char *method,
                                       const QVariantList &arguments = {}) const;
    /// What has been answered; invalid when that is nothing, or nothing in time.
    [[nodiscard]] static QVariant answer(QDBusPendingCall call);
    /// As bits.
    [[nodiscard]] static quint64 states(const QDBusPendingCall &call);
    [[nodiscard]] static std::vector<Accessible> accessibles(const QDBusPendingCall &call);

    /// The program's own part, with its windows as children.
    [[nodiscard]] std::optional<Accessible> program(int pid) const;

private:
    [[nodiscard]] QDBusPendingCall send(QDBusMessage message) const;

    QDeadlineTimer m_deadline;
    QString m_name;
    QDBusConnection m_connection;
};

}
