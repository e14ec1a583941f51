#pragma once

#include <QCache>
#include <QImage>
#include <QObject>

#include <functional>

namespace duzedi {

struct VisualMemoryItem;

/// The pictures of the library's items, read in the background and kept for the next time.
class VisualMemoryImages : public QObject {
    Q_OBJECT

public:
    using Done = std::function<void(const QImage &)>;

    explicit VisualMemoryImages(QObject *parent = nullptr);

    /// Hands over the item's picture as it fits into `pixels`, never enlarged; a null one when there is none to read.
    /// At once when it is in memory, else later on this thread, unless `context` is gone by then.
    void request(const VisualMemoryItem &item, QSize pixels, QObject *context, Done done);

private:
    QCache<QString, QImage> m_images;
};

}
