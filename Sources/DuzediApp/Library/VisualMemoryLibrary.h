#pragma once

#include "Memory/VisualMemoryStore.h"
#include "Preferences/AppPreferences.h"

#include <QObject>
#include <QThreadPool>

namespace duzedi {

/// The library as the program shows it. Its files are read and changed on a thread of their own, one task after
/// another; what was begun is finished before this object ends.
class VisualMemoryLibrary : public QObject {
    Q_OBJECT

public:
    VisualMemoryLibrary();
    ~VisualMemoryLibrary() override;

    [[nodiscard]] const QList<VisualMemoryItem> &items() const { return m_items; }

    /// Until `cleanUp` says what the user wants, everything is kept.
    void load();
    /// Drops what is gone, has expired or exceeds the space that the preferences allow; the latter two also with every
    /// new item from now on.
    void cleanUp(const AppPreferences &preferences, std::function<void()> done = {});
    [[nodiscard]] bool keepsEverything() const { return !m_retention; }

    /// Answers with the space that all items take, in bytes.
    void measure(std::function<void(std::int64_t)> done);

    void record(VisualMemoryItem item);
    /// With the file and all that belongs to it.
    void remove(const QUrl &url);
    void toggleFavorite(const QString &id);
    void togglePinned(const QString &id);

Q_SIGNALS:
    void itemsChanged();

private:
    using Task = std::function<VisualMemoryResult(VisualMemoryStore &)>;
    /// `done` follows when `items` shows the result.
    void run(Task task, std::function<void()> done = {});
    void publish(const VisualMemoryResult &result);

    VisualMemoryStore m_store;
    QList<VisualMemoryItem> m_items;
    std::optional<AppPreferences> m_retention; // nothing: unknown
    QThreadPool m_thread;
};

}
