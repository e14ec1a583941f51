#include "Storage/UserDefaults.h"

#include "Storage/Files.h"

#include <QFileInfo>
#include <QJsonDocument>
#include <QStandardPaths>

#include <cmath>

namespace duzedi {

namespace {

/// Stands in a file that was begun after a damaged one.
constexpr QLatin1String followsDamageKey("ruzidizo.defaults.followDamage");

/// JSON has no type for bytes: they are an object with this one key.
constexpr QLatin1String base64Key("base64");

struct ToJson {
    QJsonValue operator()(bool value) const { return value; }
    QJsonValue operator()(double value) const { return value; }
    QJsonValue operator()(const QString &value) const { return value; }
    QJsonValue operator()(const QByteArray &value) const
    {
        return QJsonObject{{base64Key, QString::fromLatin1(value.toBase64())}};
    }
};

std::optional<UserDefaults::Value> fromJson(const QJsonValue &json)
{
    switch (json.type()) {
    case QJsonValue::Bool:
        return json.toBool();
    case QJsonValue::Double:
        return json.toDouble();
    case QJsonValue::String:
        return json.toString();
    case QJsonValue::Object: {
        const QJsonValue text = json[base64Key];
        const auto bytes = QByteArray::fromBase64Encoding(text.toString().toLatin1());
        return text.isString() && bytes ? std::optional<UserDefaults::Value>(*bytes) : std::nullopt;
    }
    default:
        return std::nullopt;
    }
}

struct Contents {
    QJsonObject values;
    bool isDamaged = false;
};

tl::expected<Contents, FileError> readContents(const QString &path)
{
    const auto file = readFile(path);
    if (!file && file.error().isMissing())
        return Contents{};
    if (!file && file.error().isTooLarge())
        return Contents{{}, true};
    if (!file)
        return tl::unexpected(file.error());
    const QJsonDocument document = QJsonDocument::fromJson(file->data);
    return Contents{document.object(), !document.isObject()};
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

std::optional<UserDefaults::Value> UserDefaults::anyValue(const QString &key) const
{
    const std::scoped_lock lock(m_mutex);
    const auto contents = readContents(m_path);
    return contents ? fromJson(contents->values.value(key)) : std::nullopt;
}

bool UserDefaults::mayHaveLost(const QString &key) const
{
    const std::scoped_lock lock(m_mutex);
    const auto contents = readContents(m_path);
    if (!contents || contents->isDamaged)
        return true;
    const QJsonValue json = contents->values.value(key);
    return json.isUndefined() ? contents->values.contains(followsDamageKey) : !fromJson(json);
}

template <typename Edit>
UserDefaults::Result UserDefaults::change(const Edit &edit)
{
    const std::scoped_lock lock(m_mutex);
    auto contents = readContents(m_path);
    if (!contents)
        return tl::unexpected(contents.error());
    if (contents->isDamaged) {
        const auto copy = duzedi::setAside(m_path);
        if (!copy)
            return tl::unexpected(copy.error());
        qWarning("user defaults damaged, kept as path=%s", qUtf8Printable(*copy));
        contents->values.insert(followsDamageKey, true);
    }
    edit(contents->values);
    return makePrivateFolder(QFileInfo(m_path).path())
        .and_then([&] { return replaceFile(m_path, QJsonDocument(contents->values).toJson()); })
        .map([](const FileStamp &) {});
}

UserDefaults::Result UserDefaults::set(const QString &key, const Value &value)
{
    const double *number = std::get_if<double>(&value);
    if (number && !std::isfinite(*number)) // JSON has no form for it
        return tl::unexpected(FileError{m_path, std::make_error_code(std::errc::invalid_argument)});
    return change([&](QJsonObject &values) { values.insert(key, std::visit(ToJson(), value)); });
}

UserDefaults::Result UserDefaults::remove(const QString &key)
{
    return change([&](QJsonObject &values) { values.remove(key); });
}

UserDefaults::Result UserDefaults::setAside(const QString &key)
{
    return change([&](QJsonObject &values) {
        if (!values.contains(key))
            return;
        QString copy = key + QStringLiteral(".damaged");
        for (int number = 2; values.contains(copy); ++number)
            copy = QStringLiteral("%1.damaged-%2").arg(key).arg(number);
        values.insert(copy, values.value(key));
        qWarning("stored value damaged, kept as key=%s", qUtf8Printable(copy));
    });
}

}
