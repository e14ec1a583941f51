#include "Storage/JsonElements.h"

namespace duzedi {

namespace {

/// Walks over a JSON text as far as needed to find where its objects end.
class Scanner {
public:
    explicit Scanner(QByteArrayView text)
        : m_next(text.begin())
        , m_end(text.end())
    {
    }

    /// Whether the next sign that is no blank is this one; it is then behind us.
    bool take(char sign)
    {
        if (isAtEnd() || *m_next != sign)
            return false;
        ++m_next;
        return true;
    }

    /// The text from an opening brace to the one that closes it; empty when there is none.
    QByteArray takeObject()
    {
        if (!take('{'))
            return {};
        const auto *start = m_next - 1;
        for (int depth = 1; m_next != m_end;) {
            const char sign = *m_next++;
            if (sign == '"' && !skipString())
                return {};
            if (sign == '{')
                ++depth;
            if (sign == '}' && --depth == 0)
                return {start, m_next - start};
        }
        return {};
    }

    /// Whether only blanks are left.
    bool isAtEnd()
    {
        while (m_next != m_end && (*m_next == ' ' || *m_next == '\n' || *m_next == '\r' || *m_next == '\t'))
            ++m_next;
        return m_next == m_end;
    }

private:
    bool skipString()
    {
        while (m_next != m_end) {
            const char sign = *m_next++;
            if (sign == '"')
                return true;
            if (sign == '\\' && m_next != m_end)
                ++m_next;
        }
        return false;
    }

    const char *m_next;
    const char *m_end;
};

}

std::optional<QList<QByteArray>> splitJsonObjects(QByteArrayView text)
{
    Scanner scanner(text);
    QList<QByteArray> objects;
    if (!scanner.take('['))
        return std::nullopt;
    if (!scanner.take(']')) {
        do {
            objects += scanner.takeObject();
            if (objects.last().isEmpty())
                return std::nullopt;
        } while (scanner.take(','));
        if (!scanner.take(']'))
            return std::nullopt;
    }
    return scanner.isAtEnd() ? std::optional(objects) : std::nullopt;
}

}
