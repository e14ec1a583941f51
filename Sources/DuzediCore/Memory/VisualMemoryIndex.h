#pragma once

#include "Memory/VisualMemoryChange.h"
#include "Memory/VisualMemoryItem.h"
#include "Storage/FileStamp.h"

#include <QByteArray>
#include <QList>

#include <tl/expected.hpp>

namespace duzedi {

/// The files that list the library: "index.json", a list of all entries, and "index.changes.jsonl" with what has
/// changed since, one step a line. So a new entry costs one line, however large the library is; now and then everything
/// is written anew. The files alone are the truth: what is kept here of them counts only as long as they haven't
/// changed.
class VisualMemoryIndex {
public:
    enum class State {
        readable,
        missing, // never written: an empty library
        damaged, // there, but no library can be read from it
        unreadable, // there or not, the system doesn't let us know
    };

    explicit VisualMemoryIndex(const QString &path);

    [[nodiscard]] const QString &path() const { return m_path; }

    /// Looks at the files, and reads them when they have changed.
    State refresh();
    /// As of the last refresh or change.
    [[nodiscard]] const QList<VisualMemoryItem> &items() const { return m_contents.items; }
    /// What the last refresh found wrong, in words for the log.
    [[nodiscard]] const QString &problem() const { return m_problem; }

    /// A failure says why and leaves the files as they were.
    tl::expected<void, QString> apply(const QList<VisualMemoryChange> &changes);
    /// The list as it would be then.
    [[nodiscard]] QList<VisualMemoryItem> itemsAfter(const QList<VisualMemoryChange> &changes) const;
    /// Writes everything anew when that makes the next start faster.
    tl::expected<void, QString> compact();

private:
    /// An item has its text beside it, so that writing everything encodes nothing again.
    struct Step {
        VisualMemoryChange change;
        QByteArray text; // of its item
    };
    struct Contents {
        QList<VisualMemoryItem> items;
        QList<QByteArray> texts;

        void apply(const QList<Step> &steps);
    };
    using Stamp = std::optional<FileStamp>; // nothing for a missing file

    State read();
    [[nodiscard]] State readList(const QByteArray &text);
    void readChanges(const QByteArray &text);
    State fail(State state, const QString &problem);
    [[nodiscard]] static tl::expected<Step, QString> encode(const VisualMemoryChange &change);
    tl::expected<void, QString> append(const QList<Step> &steps);
    tl::expected<void, QString> writeAll(const Contents &contents);

    QString m_path;
    QString m_changesPath;
    State m_state = State::missing;
    bool m_isKnown = false; // whether the rest says anything
    Stamp m_stamp;
    Stamp m_changesStamp;
    std::int64_t m_changesLength = 0; // without a last line that was never finished
    bool m_hasDamagedChanges = false;
    Contents m_contents;
    QString m_problem;
};

}
