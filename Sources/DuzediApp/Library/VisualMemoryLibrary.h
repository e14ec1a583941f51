#pragma once

#include "Library/CopiedItems.h"
#include "Memory/VisualMemoryStore.h"
#include "Preferences/AppPreferences.h"

#include <QObject>
#include <QThreadPool>

#include <stop_token>

namespace duzedi {

/// The library as the program shows it. Its files are read and changed on a thread of their own, one task after
/// another; what was begun is finished before this object ends. A new item is there at once, and a moment later what
/// can be found out about it.
class VisualMemoryLibrary : public QObject {
    Q_OBJECT

public:
    VisualMemoryLibrary();
    ~VisualMemoryLibrary() override;

    [[nodiscard]] const QList<VisualMemoryItem> &items() const { return m_items; }
    /// Whether a file lies in the library's own folder, as copied things do.
    [[nodiscard]] bool owns(const QUrl &file) const;

    /// Until `cleanUp` says what the user wants, everything is kept.
    void load();
    /// Drops what is gone, has expired or exceeds the space that the preferences allow; the latter two also with every
    /// new item from now on.
    void cleanUp(const AppPreferences &preferences, std::function<void()> done = {});
    /// The latter two only.
    void tidyUp();
    [[nodiscard]] bool keepsEverything() const { return !m_retention; }

    /// Answers with the space that all items take, in bytes.
    void measure(std::function<void(std::int64_t)> done);

    void record(VisualMemoryItem item);
    void recordCopiedText(const QString &text, const VisualMemorySource &source);
    /// `file` is a picture file of any kind.
    void recordCopiedImage(const QByteArray &file, const VisualMemorySource &source);
    /// With the file and all that belongs to it.
    void remove(const QUrl &url);
    void toggleFavorite(const QString &id);
    void togglePinned(const QString &id);
    void addManualTag(const QString &id, const QString &tag);
    void removeManualTag(const QString &id, const QString &tag);
    void removeAutoTag(const QString &id, const QString &tag);

Q_SIGNALS:
    void itemsChanged();

private:
    using Task = std::function<VisualMemoryResult(VisualMemoryStore &)>;
    using Staging = std::function<tl::expected<StagedItem, FileError>(const QString &rootDirectory)>;
    /// `done` follows when `items` shows the result.
    void run(Task task, std::function<void()> done = {});
    void publish(const VisualMemoryResult &result);
    void add(VisualMemoryItem item, const std::optional<QString> &stagedFile);
    void stage(Staging staging);
    void analyze(const VisualMemoryItem &item);
    void resumeAnalysis();

    VisualMemoryStore m_store;
    QList<VisualMemoryItem> m_items;
    std::optional<AppPreferences> m_retention; // nothing: unknown
    QThreadPool m_thread;
    QThreadPool m_analysis; // one picture at a time, and only when nothing else needs the processor
    QThreadPool m_largeAnalysis; // the same for those that would hold up the others
    std::stop_source m_stop;
    bool m_hasResumedAnalysis = false;
};

}
