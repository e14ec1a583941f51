#include "Storage/JsonElements.h"

namespace duzedi {

namespace {

/// Reads just enough of a JSON text to find where each object ends.
class Scanner {
public:
    explicit Scanner(QByteArrayView text)
        : m_next(text.begin())
        , m_end(text.end())
    {
    }

    /// Skips white space, then `sign` if it comes next. False, and nothing else skipped, if it doesn't.
    bool take(char sign)
    {
        if (isAtEnd() || *m_next != sign)
            return false;
        ++m_next;
        return true;
    }

    /// Skips white space and an object, and answers the object's text; empty when none comes next or it has no end.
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

    /// Skips white space.
    bool isAtEnd()
    {
        while (m_next != m_end && (*m_next == ' ' || *m_next == '\n' || *m_next == '\r' || *m_next == '\t'))
            ++m_next;
        return m_next == m_end;
    }

private:
    /// From behind its opening quotation mark. False when it has no end.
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
