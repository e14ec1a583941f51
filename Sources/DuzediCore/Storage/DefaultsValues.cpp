#include "Storage/DefaultsValues.h"

#include <cmath>

namespace duzedi {

namespace {

/// Stands where values were begun anew after damaged ones.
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

std::optional<DefaultsValues::Value> fromJson(const QJsonValue &json)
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
        return text.isString() && bytes ? std::optional<DefaultsValues::Value>(*bytes) : std::nullopt;
    }
    default:
        return std::nullopt;
    }
}

}

DefaultsValues DefaultsValues::lost()
{
    return DefaultsValues({{followsDamageKey, true}});
}

std::optional<DefaultsValues::Value> DefaultsValues::anyValue(const QString &key) const
{
    return fromJson(m_values.value(key));
}

bool DefaultsValues::mayHaveLost(const QString &key) const
{
    const QJsonValue json = m_values.value(key);
    return json.isUndefined() ? m_values.contains(followsDamageKey) : !fromJson(json);
}

bool DefaultsValues::set(const QString &key, const Value &value)
{
    const double *number = std::get_if<double>(&value);
    if (number && !std::isfinite(*number)) // JSON has no form for it
        return false;
    m_values.insert(key, std::visit(ToJson(), value));
    return true;
}

void DefaultsValues::setAside(const QString &key)
{
    if (!m_values.contains(key))
        return;
    QString copy = key + QStringLiteral(".damaged");
    for (int number = 2; m_values.contains(copy); ++number)
        copy = QStringLiteral("%1.damaged-%2").arg(key).arg(number);
    m_values.insert(copy, m_values.value(key));
    qWarning("stored value damaged, kept as key=%s", qUtf8Printable(copy));
}

}
