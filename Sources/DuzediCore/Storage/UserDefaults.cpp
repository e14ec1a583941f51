#include "Storage/UserDefaults.h"

#include "Storage/Files.h"

#include <QFileInfo>
#include <QJsonDocument>
#include <QStandardPaths>

namespace duzedi {

namespace {

struct Contents {
    DefaultsValues values;
    bool isDamaged = false;
};

tl::expected<Contents, FileError> readContents(const QString &path)
{
    const auto file = readFile(path);
    if (!file && file.error().isMissing())
        return Contents{};
    if (!file && !file.error().isTooLarge())
        return tl::unexpected(file.error());
    const QJsonDocument document = file ? QJsonDocument::fromJson(file->data) : QJsonDocument();
    if (!document.isObject())
        return Contents{DefaultsValues::lost(), true};
    return Contents{DefaultsValues(document.object())};
}

}

UserDefaults::UserDefaults(QString path)
    : m_path(std::move(path))
{
}

UserDefaults &UserDefaults::standard()
{
    static UserDefaults defaults(QStandardPaths::writableLocation(QStandardPaths::GenericConfigLocation)
                                 + QStringLiteral("/Ruzidizo/defaults.json"));
    return defaults;
}

DefaultsValues UserDefaults::read() const
{
    const auto contents = readContents(m_path);
    return contents ? contents->values : DefaultsValues::lost();
}

UserDefaults::Result UserDefaults::change(const std::function<bool(DefaultsValues &)> &edit)
{
    const std::scoped_lock turn(m_mutex);
    if (const auto folder = makePrivateFolder(QFileInfo(m_path).path()); !folder)
        return folder;
    const FileLock lock = lockForChange(m_path);
    auto contents = readContents(m_path);
    if (!contents)
        return tl::unexpected(contents.error());
    if (!edit(contents->values))
        return {};
    if (contents->isDamaged) {
        const auto copy = setAside(m_path);
        if (!copy)
            return tl::unexpected(copy.error());
        qWarning("user defaults damaged, kept as path=%s", qUtf8Printable(*copy));
    }
    return replaceFile(m_path, QJsonDocument(contents->values.json()).toJson()).map([](const FileStamp &) {});
}

UserDefaults::Result UserDefaults::set(const QString &key, const Value &value)
{
    bool isStorable = true;
    const Result changed = change([&](DefaultsValues &values) { return isStorable = values.set(key, value); });
    return isStorable ? changed : tl::unexpected(FileError{m_path, std::make_error_code(std::errc::invalid_argument)});
}

UserDefaults::Result UserDefaults::remove(const QString &key)
{
    return change([&](DefaultsValues &values) {
        values.remove(key);
        return true;
    });
}

}
