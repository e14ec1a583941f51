#pragma once

#include "Exports/FloatingThumbnailFileStore.h"

#include <QFuture>
#include <QImage>
#include <QObject>
#include <QThreadPool>

#include <chrono>
#include <deque>
#include <functional>
#include <memory>

namespace duzedi {

/// Writes copied screenshots to the export folder, one after the other in the background.
class ScreenshotCopyPersistenceCoordinator : public QObject {
    Q_OBJECT

public:
    using Saved = tl::expected<QUrl, FileError>;
    using Done = std::function<void(const Saved &)>;

    explicit ScreenshotCopyPersistenceCoordinator(FloatingThumbnailFileStore store = FloatingThumbnailFileStore());
    ~ScreenshotCopyPersistenceCoordinator() override;

    /// `done` is called later, on this thread. The file gets the next free name.
    void persist(const QImage &image, const QString &exportFolder, Done done);
    /// Waits until everything is written, and hands over what is. False when the time didn't suffice.
    bool flush(std::chrono::milliseconds limit);

private:
    struct Job {
        QFuture<Saved> result;
        Done done;
    };

    void deliver();

    FloatingThumbnailFileStore m_store;
    std::unique_ptr<QThreadPool> m_thread;
    std::deque<Job> m_jobs;
};

}
