#pragma once

#include "Memory/VisualMemoryStore.h"

#include <QObject>
#include <QThreadPool>

namespace duzedi {

struct AppPreferences;

/// The library as the program shows it. Its files are read and changed on a thread of their own, one task after
/// another; what was begun is finished before this object ends.
class VisualMemoryLibrary : public QObject {
    Q_OBJECT

public:
    VisualMemoryLibrary();
    ~VisualMemoryLibrary() override;

    [[nodiscard]] const QList<VisualMemoryItem> &items() const { return m_items; }

    void load();
    /// Drops what is gone, has expired or exceeds the space that the preferences allow.
    void cleanUp(const AppPreferences &preferences);

    /// Adds an item, then drops what the preferences leave no time or space for.
    void record(const VisualMemoryItem &item, const AppPreferences &preferences);
    /// With the file and all that belongs to it.
    void remove(const QUrl &url);
    void toggleFavorite(const QString &id);
    void togglePinned(const QString &id);

Q_SIGNALS:
    void itemsChanged();

private:
    using Task = std::function<VisualMemoryResult(VisualMemoryStore &)>;
    void run(Task task);
    void publish(const VisualMemoryResult &result);

    VisualMemoryStore m_store;
    QList<VisualMemoryItem> m_items;
    QThreadPool m_thread;
};

/// Whether the two keep items of the library differently.
[[nodiscard]] bool differInRetention(const AppPreferences &a, const AppPreferences &b);

}
