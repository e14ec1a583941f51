#include "Library/VisualMemoryImageMetrics.h"

#include "Media/FilePicture.h"
#include "Threads/Background.h"

#include <algorithm>

namespace duzedi {

namespace {

/// The first files fill the first screen; the rest arrives in larger pieces.
constexpr qsizetype firstFiles = 48;
constexpr qsizetype moreFiles = 1024;

}

void VisualMemoryImageMetrics::measure(const QList<VisualMemoryItem> &items)
{
    m_waiting.clear();
    for (const VisualMemoryItem &item : items) {
        if (item.kind != ExportKind::clipboardText && !m_ratios.contains(item.id))
            m_waiting += {item.id, item.thumbnailPath.value_or(item.url.toLocalFile())};
    }
    if (!m_isMeasuring)
        measureNext();
}

void VisualMemoryImageMetrics::measureNext()
{
    m_isMeasuring = !m_waiting.isEmpty();
    if (!m_isMeasuring)
        return;
    const qsizetype count = std::min(m_waiting.size(), m_ratios.isEmpty() ? firstFiles : moreFiles);
    const auto measureFiles = [files = m_waiting.mid(0, count)] {
        QHash<QString, double> ratios;
        for (const Source &file : files) {
            const QSizeF size = filePictureSize(file.path);
            ratios.insert(file.id, size.isEmpty() ? unknownRatio : size.width() / size.height());
        }
        return ratios;
    };
    m_waiting.remove(0, count);
    inBackground(this, measureFiles, [this](const QHash<QString, double> &ratios) {
        m_ratios.insert(ratios);
        Q_EMIT measured();
        measureNext();
    });
}

}
