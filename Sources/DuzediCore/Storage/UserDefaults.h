#pragma once

#include "Storage/DefaultsValues.h"
#include "Storage/FileError.h"

#include <tl/expected.hpp>

#include <functional>
#include <mutex>

namespace duzedi {

/// Small values that the program keeps between its runs, by key, in one file. Every change is on the disk when its call
/// returns. Usable from any thread, and by several processes at once.
class UserDefaults {
public:
    using Value = DefaultsValues::Value;
    using Result = tl::expected<void, FileError>;

    explicit UserDefaults(QString path);
    /// The program's own, in the user's configuration folder.
    static UserDefaults &standard();

    /// All values in one reading: for what belongs together.
    [[nodiscard]] DefaultsValues read() const;
    [[nodiscard]] std::optional<bool> boolean(const QString &key) const { return read().boolean(key); }
    [[nodiscard]] std::optional<double> number(const QString &key) const { return read().number(key); }
    [[nodiscard]] std::optional<QString> string(const QString &key) const { return read().string(key); }
    [[nodiscard]] std::optional<QByteArray> data(const QString &key) const { return read().data(key); }

    /// Changes values depending on what is stored, with nobody else's change in between. They are written when `edit`
    /// answers true. It must not use the user defaults itself.
    /// A damaged file is set aside first. One that can't be read is never replaced: the change fails.
    Result change(const std::function<bool(DefaultsValues &)> &edit);
    Result set(const QString &key, const Value &value);
    Result remove(const QString &key);

private:
    QString m_path;
    mutable std::mutex m_mutex;
};

}
