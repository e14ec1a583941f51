#pragma once

#include "Memory/VisualMemoryItem.h"
#include "Storage/FileStamp.h"

#include <QByteArray>
#include <QList>

#include <tl/expected.hpp>

namespace duzedi {

/// The file that lists the library. It alone is the truth: what is kept here of it counts only as long as the file
/// hasn't changed. Each item's text is kept too, so that a write encodes what changed and joins the rest.
class VisualMemoryIndex {
public:
    enum class State {
        readable,
        missing, // never written: an empty library
        damaged, // there, but no library can be read from it
        unreadable, // there or not, the system doesn't let us know
    };

    explicit VisualMemoryIndex(const QString &path)
        : m_path(path)
    {
    }

    [[nodiscard]] const QString &path() const { return m_path; }

    /// Looks at the file, and reads it when it has changed.
    State refresh();
    /// As of the last refresh or write; empty unless readable.
    [[nodiscard]] const QList<VisualMemoryItem> &items() const { return m_items; }
    /// What the last refresh found wrong, in words for the log.
    [[nodiscard]] const QString &problem() const { return m_problem; }

    /// Puts a list in the place of the old one; a failure says why and leaves the file as it was.
    tl::expected<void, QString> write(const QList<VisualMemoryItem> &items);

private:
    State read();
    State forget(State state, const QString &problem);

    QString m_path;
    State m_state = State::missing;
    std::optional<FileStamp> m_stamp; // of the file that the rest was read from
    QList<VisualMemoryItem> m_items;
    QList<QByteArray> m_texts; // one for each item
    QString m_problem;
};

}
