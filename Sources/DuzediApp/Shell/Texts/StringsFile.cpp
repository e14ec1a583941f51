#include "Shell/Texts/StringsFile.h"

namespace duzedi {

namespace {

class StringsReader {
public:
    explicit StringsReader(QStringView text)
        : m_rest(text)
    {
    }

    std::optional<StringsTable> table()
    {
        StringsTable table;
        while (skipBlanks() && !m_rest.isEmpty()) {
            const auto key = quotedText();
            if (!key || !takeSign('='))
                return std::nullopt;
            const auto text = quotedText();
            if (!text || !takeSign(';'))
                return std::nullopt;
            table.insert(*key, *text);
        }
        if (!m_rest.isEmpty())
            return std::nullopt;
        return table;
    }

private:
    /// Goes past white space and comments; false when a comment has no end.
    bool skipBlanks()
    {
        for (;;) {
            m_rest = m_rest.mid(std::distance(m_rest.begin(), std::find_if_not(m_rest.begin(), m_rest.end(), isSpace)));
            const bool isBlock = m_rest.startsWith(u"/*");
            if (!isBlock && !m_rest.startsWith(u"//"))
                return true;
            const QStringView terminator = isBlock ? u"*/" : u"\n";
            const auto end = m_rest.indexOf(terminator, 2);
            if (end < 0 && isBlock)
                return false;
            m_rest = end < 0 ? QStringView() : m_rest.mid(end + terminator.size());
        }
    }

    static bool isSpace(QChar character) { return character.isSpace(); }

    bool takeSign(char16_t sign)
    {
        if (!skipBlanks() || !m_rest.startsWith(QChar(sign)))
            return false;
        m_rest = m_rest.mid(1);
        return true;
    }

    std::optional<QString> quotedText()
    {
        if (!takeSign('"'))
            return std::nullopt;
        QString text;
        for (qsizetype i = 0; i < m_rest.size(); ++i) {
            QChar character = m_rest[i];
            if (character == u'"') {
                m_rest = m_rest.mid(i + 1);
                return text;
            }
            if (character == u'\\' && ++i < m_rest.size())
                character = unescaped(m_rest[i]);
            text += character;
        }
        return std::nullopt;
    }

    static QChar unescaped(QChar character)
    {
        switch (character.unicode()) {
        case 'n':
            return u'\n';
        case 't':
            return u'\t';
        default:
            return character;
        }
    }

    QStringView m_rest;
};

}

std::optional<StringsTable> parseStringsFile(QStringView contents)
{
    return StringsReader(contents).table();
}

}
