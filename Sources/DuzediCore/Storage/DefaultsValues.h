#pragma once

#include <QByteArray>
#include <QJsonObject>
#include <QString>

#include <optional>
#include <variant>

namespace duzedi {

/// What the user defaults hold at one moment, by key.
class DefaultsValues {
public:
    using Value = std::variant<bool, double, QString, QByteArray>;

    /// Nothing was ever stored.
    DefaultsValues() = default;
    explicit DefaultsValues(QJsonObject values)
        : m_values(std::move(values))
        , m_isNew(false)
    {
    }
    /// Nothing can be read, whatever there was.
    static DefaultsValues lost();

    [[nodiscard]] const QJsonObject &json() const { return m_values; }
    /// Whether no file was there to be read, not even a damaged one.
    [[nodiscard]] bool isNew() const { return m_isNew; }

    // A value of another type reads as absent.
    [[nodiscard]] std::optional<bool> boolean(const QString &key) const { return value<bool>(key); }
    [[nodiscard]] std::optional<double> number(const QString &key) const { return value<double>(key); }
    [[nodiscard]] std::optional<QString> string(const QString &key) const { return value<QString>(key); }
    [[nodiscard]] std::optional<QByteArray> data(const QString &key) const { return value<QByteArray>(key); }
    /// Whether a value that reads as absent may have been lost: it is damaged itself, or these values are what followed
    /// after damage.
    [[nodiscard]] bool mayHaveLost(const QString &key) const;

    /// False for a number that can't be stored.
    bool set(const QString &key, const Value &value);
    void remove(const QString &key) { m_values.remove(key); }
    /// Keeps a copy of a damaged value under a free key of its own, before something else takes its place.
    void setAside(const QString &key);

private:
    template <typename T>
    std::optional<T> value(const QString &key) const;
    [[nodiscard]] std::optional<Value> anyValue(const QString &key) const;

    QJsonObject m_values;
    bool m_isNew = true;
};

template <typename T>
std::optional<T> DefaultsValues::value(const QString &key) const
{
    const auto found = anyValue(key);
    const T *typed = found ? std::get_if<T>(&*found) : nullptr;
    return typed ? std::optional(*typed) : std::nullopt;
}

}
