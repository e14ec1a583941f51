#pragma once

#include "Storage/FileError.h"

#include <QByteArray>
#include <QJsonObject>
#include <QString>

#include <tl/expected.hpp>

#include <mutex>
#include <optional>
#include <variant>

namespace duzedi {

/// Small values that the program keeps between its runs, by key, in one file. Every change is on the disk when its call
/// returns. Usable from any thread.
class UserDefaults {
public:
    using Value = std::variant<bool, double, QString, QByteArray>;
    using Result = tl::expected<void, FileError>;

    explicit UserDefaults(QString path);
    /// The program's own, in the user's configuration folder.
    static UserDefaults &standard();

    // A value of another type reads as absent.
    [[nodiscard]] std::optional<bool> boolean(const QString &key) const { return value<bool>(key); }
    [[nodiscard]] std::optional<double> number(const QString &key) const { return value<double>(key); }
    [[nodiscard]] std::optional<QString> string(const QString &key) const { return value<QString>(key); }
    [[nodiscard]] std::optional<QByteArray> data(const QString &key) const { return value<QByteArray>(key); }
    /// Whether a value that reads as absent may have been lost: it is damaged itself, the file can't be read, or was
    /// begun anew after a damaged one.
    [[nodiscard]] bool mayHaveLost(const QString &key) const;

    /// A damaged file is set aside first. One that can't be read is never replaced: the change fails.
    Result set(const QString &key, const Value &value);
    Result remove(const QString &key);
    /// Keeps a copy of a damaged value under a free key of its own, before something else takes its place.
    Result setAside(const QString &key);

private:
    template <typename T>
    std::optional<T> value(const QString &key) const;
    std::optional<Value> anyValue(const QString &key) const;
    template <typename Edit>
    Result change(const Edit &edit);

    QString m_path;
    mutable std::mutex m_mutex;
};

template <typename T>
std::optional<T> UserDefaults::value(const QString &key) const
{
    const auto found = anyValue(key);
    const T *typed = found ? std::get_if<T>(&*found) : nullptr;
    return typed ? std::optional(*typed) : std::nullopt;
}

}
