#include "Library/VisualMemoryDrag.h"

#include "Clipboard/DragData.h"
#include "Memory/CopiedText.h"
#include "Memory/VisualMemoryItem.h"

#include <QDrag>
#include <QMimeData>
#include <QPointer>
#include <QTimer>
#include <QWidget>

#include <chrono>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

/// Lets the other program show first what it got.
constexpr auto returnDelay = 120ms;

QMimeData *mimeData(const VisualMemoryDragPayload &payload)
{
    auto *data = new QMimeData;
    if (const auto *text = std::get_if<QString>(&payload))
        data->setText(*text);
    else
        data->setUrls({std::get<QUrl>(payload)});
    return data;
}

/// The window stays mapped, since the drag holds the pointer through it.
void setInSight(QWidget &window, bool inSight)
{
    if (inSight)
        window.clearMask();
    else
        window.setMask(QRegion(-2, -2, 1, 1));
}

}

VisualMemoryDragPayload VisualMemoryDragPayloadPolicy::payload(const VisualMemoryItem &item)
{
    if (item.kind != ExportKind::clipboardText)
        return item.url;
    return item.ocrText.isEmpty() ? item.summary : CopiedText::whole(item);
}

void dragOut(const VisualMemoryItem &item, const QPixmap &picture, QWidget &window)
{
    auto *drag = new QDrag(&window);
    drag->setMimeData(mimeData(VisualMemoryDragPayloadPolicy::payload(item)));
    offerToEveryProgram(*drag->mimeData());
    drag->setPixmap(picture);
    const QSize size = picture.size() / picture.devicePixelRatio();
    drag->setHotSpot({size.width() / 2, size.height() / 2});

    setInSight(window, false);
    const QPointer<QWidget> origin = &window;
    drag->exec(Qt::CopyAction);
    if (origin)
        QTimer::singleShot(returnDelay, origin, [origin] { setInSight(*origin, true); });
}

}
