#include "Hotkeys/HotkeyKeyMap.h"

#include <QHash>
#include <QKeyEvent>

#include <iterator>

namespace duzedi::HotkeyKeyMap {

namespace {

struct Key {
    const char *token; // none for a modifier key
    int code;
    std::uint8_t x;
};

// Where a code or a token stands twice, the first line counts.
constexpr Key keys[] = {
    {"A", 0, 38},
    {"B", 11, 56},
    {"C", 8, 54},
    {"D", 2, 40},
    {"E", 14, 26},
    {"F", 3, 41},
    {"G", 5, 42},
    {"H", 4, 43},
    {"I", 34, 31},
    {"J", 38, 44},
    {"K", 40, 45},
    {"L", 37, 46},
    {"M", 46, 58},
    {"N", 45, 57},
    {"O", 31, 32},
    {"P", 35, 33},
    {"Q", 12, 24},
    {"R", 15, 27},
    {"S", 1, 39},
    {"T", 17, 28},
    {"U", 32, 30},
    {"V", 9, 55},
    {"W", 13, 25},
    {"X", 7, 53},
    {"Y", 16, 29},
    {"Z", 6, 52},

    {"0", 29, 19},
    {"1", 18, 10},
    {"2", 19, 11},
    {"3", 20, 12},
    {"4", 21, 13},
    {"5", 23, 14},
    {"6", 22, 15},
    {"7", 26, 16},
    {"8", 28, 17},
    {"9", 25, 18},

    {"-", 27, 20},
    {"=", 24, 21},
    {"[", 33, 34},
    {"]", 30, 35},
    {";", 41, 47},
    {"'", 39, 48},
    {",", 43, 59},
    {".", 47, 60},
    {"/", 44, 61},
    {"\\", 42, 51},
    {"`", 50, 49},

    {"SPACE", 49, 65},
    {"TAB", 48, 23},
    {"RETURN", 36, 36},
    {"ENTER", 36, 36},
    {"DELETE", 51, 22},
    {"FORWARD_DELETE", 117, 119},
    {"ESC", 53, 9},
    {"UP", 126, 111},
    {"DOWN", 125, 116},
    {"LEFT", 123, 113},
    {"RIGHT", 124, 114},

    {"F1", 122, 67},
    {"F2", 120, 68},
    {"F3", 99, 69},
    {"F4", 118, 70},
    {"F5", 96, 71},
    {"F6", 97, 72},
    {"F7", 98, 73},
    {"F8", 100, 74},
    {"F9", 101, 75},
    {"F10", 109, 76},
    {"F11", 103, 95},
    {"F12", 111, 96},
    {"F13", 105, 191},
    {"F14", 107, 192},
    {"F15", 113, 193},
    {"F16", 106, 194},
    {"F17", 64, 195},
    {"F18", 79, 196},
    {"F19", 80, 197},
    {"F20", 90, 198},

    // The first four keys of a top row that sends media keys: brightness and window overviews.
    {"F1", 145, 232},
    {"F2", 144, 233},
    {"F3", 160, 128},
    {"F4", 131, 212},

    // Ctrl, Shift, Caps Lock, Alt and Super, left and right.
    {nullptr, 55, 37},
    {nullptr, 54, 105},
    {nullptr, 56, 50},
    {nullptr, 60, 62},
    {nullptr, 57, 66},
    {nullptr, 58, 64},
    {nullptr, 61, 108},
    {nullptr, 59, 133},
    {nullptr, 62, 134},
};

template <typename From, typename To, typename Pair>
QHash<From, To> index(Pair pairOf)
{
    QHash<From, To> result;
    for (const Key &key : keys) {
        const std::optional<std::pair<From, To>> pair = pairOf(key);
        if (pair && !result.contains(pair->first))
            result.insert(pair->first, pair->second);
    }
    return result;
}

template <typename From, typename To>
std::optional<To> find(const QHash<From, To> &table, const From &key)
{
    const auto found = table.constFind(key);
    return found == table.cend() ? std::nullopt : std::optional(*found);
}

const QHash<QString, int> &codesByToken()
{
    static const auto table = index<QString, int>([](const Key &key) {
        return key.token ? std::optional(std::pair(QString::fromLatin1(key.token), key.code)) : std::nullopt;
    });
    return table;
}

const QHash<int, QString> &tokensByCode()
{
    static const auto table = index<int, QString>([](const Key &key) {
        return key.token ? std::optional(std::pair(key.code, QString::fromLatin1(key.token))) : std::nullopt;
    });
    return table;
}

}

std::optional<int> keyCode(const HotkeyConfiguration &hotkey)
{
    return find(codesByToken(), hotkey.normalizedKey());
}

std::optional<QString> token(std::optional<int> keyCode, const QString &characters)
{
    if (keyCode) {
        if (auto known = find(tokensByCode(), *keyCode))
            return known;
    }
    return normalizeToken(characters.trimmed());
}

std::optional<QString> normalizeToken(const QString &characters)
{
    static const QHash<QString, QString> typed{
        {QStringLiteral("\x7f"), QStringLiteral("DELETE")}, {QStringLiteral("\r"), QStringLiteral("RETURN")},
        {QStringLiteral("\n"), QStringLiteral("RETURN")},   {QStringLiteral("\x1b"), QStringLiteral("ESC")},
        {QStringLiteral("\t"), QStringLiteral("TAB")},      {QStringLiteral(" "), QStringLiteral("SPACE")},
    };
    const QString upper = characters.toUpper();
    return codesByToken().contains(upper) ? std::optional(upper) : find(typed, upper);
}

bool isModifierOnlyKeyCode(int keyCode)
{
    return keyCode >= 54 && keyCode <= 63;
}

HotkeyModifiers modifiers(Qt::KeyboardModifiers modifiers)
{
    HotkeyModifiers result;
    if (modifiers.testFlag(Qt::ControlModifier))
        result = result | HotkeyModifiers::command;
    if (modifiers.testFlag(Qt::ShiftModifier))
        result = result | HotkeyModifiers::shift;
    if (modifiers.testFlag(Qt::AltModifier))
        result = result | HotkeyModifiers::option;
    if (modifiers.testFlag(Qt::MetaModifier))
        result = result | HotkeyModifiers::control;
    return result;
}

std::optional<std::uint8_t> xKeycode(int keyCode)
{
    static const auto table =
        index<int, std::uint8_t>([](const Key &key) { return std::optional(std::pair(key.code, key.x)); });
    return find(table, keyCode);
}

std::optional<int> keyCodeOfX(std::uint32_t xKeycode)
{
    static const auto table = index<std::uint32_t, int>(
        [](const Key &key) { return std::optional(std::pair(std::uint32_t{key.x}, key.code)); });
    return find(table, xKeycode);
}

std::optional<HotkeyConfiguration> hotkey(const QKeyEvent &event)
{
    // The event's text is a control character when Ctrl is down; its key is not. Named keys lie beyond Unicode.
    const int key = event.key();
    const QString characters = key > 0 && key <= 0xFFFF ? QString(QChar(key)) : QString();
    const auto name = token(keyCodeOfX(event.nativeScanCode()), characters);
    if (!name)
        return std::nullopt;
    return HotkeyConfiguration{*name, modifiers(event.modifiers())};
}

}
