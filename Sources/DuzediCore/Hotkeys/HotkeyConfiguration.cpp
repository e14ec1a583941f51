#include "Hotkeys/HotkeyConfiguration.h"

#include <QStringList>

#include <utility>

namespace duzedi {

namespace {

struct ModifierName {
    HotkeyModifiers modifier;
    const char *name;
};
constexpr ModifierName modifierNames[] = {
    {HotkeyModifiers::command, "Ctrl"},
    {HotkeyModifiers::option, "Alt"},
    {HotkeyModifiers::shift, "Shift"},
    {HotkeyModifiers::control, "Super"},
};

/// What stands on the key, where it isn't the token.
constexpr std::pair<const char *, const char *> keyNames[] = {
    {"SPACE", "Space"}, {"TAB", "Tab"},          {"RETURN", "Return"},         {"ENTER", "Enter"},
    {"ESC", "Esc"},     {"DELETE", "Backspace"}, {"FORWARD_DELETE", "Delete"}, {"UP", "Up"},
    {"DOWN", "Down"},   {"LEFT", "Left"},        {"RIGHT", "Right"},
};

QString keyName(const QString &token)
{
    for (const auto &[key, name] : keyNames) {
        if (token == QLatin1String(key))
            return QString::fromLatin1(name);
    }
    return token;
}

}

QString HotkeyModifiers::displayValue() const
{
    QStringList names;
    for (const auto &[modifier, name] : modifierNames) {
        if (contains(modifier))
            names.append(QString::fromLatin1(name));
    }
    return names.join(QLatin1Char('+'));
}

QString HotkeyConfiguration::normalizedKey() const
{
    return key.trimmed().toUpper();
}

bool HotkeyConfiguration::isSameShortcut(const HotkeyConfiguration &other) const
{
    return normalizedKey() == other.normalizedKey() && modifiers == other.modifiers;
}

QString HotkeyConfiguration::displayValue() const
{
    QStringList parts{modifiers.displayValue(), keyName(normalizedKey())};
    parts.removeAll(QString());
    return parts.join(QLatin1Char('+'));
}

}
