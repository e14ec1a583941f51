#include "Memory/SearchText.h"

#include <string_view>
#include <vector>

namespace duzedi {

namespace {

constexpr char16_t needsContext = 0;
constexpr qsizetype blockSize = 64;

bool isHangulSyllable(char16_t unit)
{
    return unit >= 0xac00 && unit <= 0xd7a3;
}

bool isHangulPart(char16_t unit)
{
    return unit >= 0x1100 && unit <= 0x11ff;
}

/// The search form of a UTF-16 unit that has one by itself. Half of a pair, an accent
/// that may join the letter before it, and the like need the text around them.
char16_t searchForm(char16_t unit)
{
    const QChar character(unit);
    if (character.isSurrogate() || character.isMark() || isHangulPart(unit))
        return needsContext;
    if (isHangulSyllable(unit))
        return unit;
    if (character.toLower() == character && character.decompositionTag() != QChar::Canonical)
        return unit;
    const auto form = SearchText::of(character);
    return form.size() == 1 ? form[0].unicode() : needsContext;
}

const std::vector<char16_t> &searchForms()
{
    static const auto forms = [] {
        std::vector<char16_t> table(0x10000);
        for (std::size_t unit = 0; unit < table.size(); ++unit)
            table[unit] = searchForm(static_cast<char16_t>(unit));
        return table;
    }();
    return forms;
}

/// Blocks of plain letters, most of what there is, go many at a time through the processor's wide registers.
bool isPlain(const char16_t *units)
{
    char16_t all = 0;
    for (qsizetype i = 0; i < blockSize; ++i)
        all |= units[i];
    return all < 0x80;
}

void lowerPlain(const char16_t *units, char16_t *out)
{
    for (qsizetype i = 0; i < blockSize; ++i) {
        const auto unit = units[i];
        const bool isCapital = static_cast<char16_t>(unit - u'A') < 26;
        out[i] = static_cast<char16_t>(unit + (isCapital ? 0x20 : 0));
    }
}

/// False when a unit needs the text around it.
bool lowerByTable(const char16_t *units, qsizetype count, char16_t *out)
{
    const auto *forms = searchForms().data();
    bool isComplete = true;
    for (qsizetype i = 0; i < count; ++i) {
        out[i] = forms[units[i]];
        isComplete &= out[i] != needsContext;
    }
    return isComplete;
}

bool lower(const char16_t *units, qsizetype count, char16_t *out)
{
    bool isComplete = true;
    for (; count >= blockSize && isComplete; units += blockSize, out += blockSize, count -= blockSize) {
        if (isPlain(units))
            lowerPlain(units, out);
        else
            isComplete = lowerByTable(units, blockSize, out);
    }
    return isComplete && lowerByTable(units, count, out);
}

bool mayStartIn(const char16_t *block, std::u16string_view wanted)
{
    const auto *ends = block + wanted.size() - 1;
    const auto first = wanted.front();
    const auto last = wanted.back();
    char16_t isPossible = 0; // as wide as the units, which keeps them side by side
    for (qsizetype i = 0; i < blockSize; ++i)
        isPossible |= static_cast<char16_t>((block[i] == first) & (ends[i] == last));
    return isPossible != 0;
}

}

void SearchText::append(QStringView text)
{
    const auto start = m_text.size();
    m_text.resize(start + text.size());
    if (!lower(text.utf16(), text.size(), reinterpret_cast<char16_t *>(m_text.data()) + start))
        m_text.replace(start, text.size(), of(text.toString()));
}

void SearchText::appendWord(QStringView text)
{
    m_text += u' ';
    append(text);
}

bool SearchText::contains(const QString &query) const
{
    const std::u16string_view text(reinterpret_cast<const char16_t *>(m_text.constData()),
                                   static_cast<std::size_t>(m_text.size()));
    const std::u16string_view wanted(reinterpret_cast<const char16_t *>(query.constData()),
                                     static_cast<std::size_t>(query.size()));
    if (wanted.empty())
        return true;

    // Only blocks in which the first and the last unit stand at the right distance are looked at closely.
    std::size_t start = 0;
    for (; start + blockSize + wanted.size() <= text.size(); start += blockSize) {
        if (mayStartIn(text.data() + start, wanted)
            && text.substr(start, blockSize + wanted.size() - 1).find(wanted) != text.npos)
            return true;
    }
    return text.find(wanted, start) != text.npos;
}

QString SearchText::of(const QString &text)
{
    return text.toLower().normalized(QString::NormalizationForm_C);
}

}
