#include "Clipboard/Clipboard.h"
#include "Controller/ExportRecords.h"
#include "Controller/ThumbnailCards.h"
#include "Library/VisualMemoryLibrary.h"
#include "Shell/IdleHost.h"
#include "Support/WaitUntil.h"
#include "Thumbnails/FloatingThumbnailCard.h"

#include <QApplication>
#include <QFile>
#include <QTemporaryDir>

#include <gtest/gtest.h>

#include <algorithm>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

auto visibleCards()
{
    const QWidgetList windows = QApplication::topLevelWidgets();
    return std::count_if(windows.begin(), windows.end(), [](const QWidget *window) {
        return window->isVisible() && qobject_cast<const FloatingThumbnailCard *>(window);
    });
}

TEST(ThumbnailCards, AFileDeletedElsewhereTakesOnlyItsOwnCardAlong)
{
    const QTemporaryDir folder;
    QImage image(120, 80, QImage::Format_RGB32);
    image.fill(Qt::darkCyan);
    const auto exported = [&](const char *name) {
        const QString path = folder.filePath(name);
        EXPECT_TRUE(image.save(path));
        return FloatingThumbnailItem{.url = QUrl::fromLocalFile(path), .image = image};
    };
    const FloatingThumbnailItem deleted = exported("a.png");
    const FloatingThumbnailItem kept = exported("b.png");

    IdleHost host;
    VisualMemoryLibrary library;
    ExportRecords records(host, library);
    Clipboard clipboard;
    ThumbnailCards cards(host, records, clipboard);
    cards.show(deleted);
    cards.show(kept);
    ASSERT_TRUE(waitUntil([] { return visibleCards() == 2; }));

    records.deleteFile(deleted.url);
    EXPECT_FALSE(QFile::exists(deleted.url.toLocalFile()));
    EXPECT_TRUE(waitUntil([] { return visibleCards() == 1; }));
    EXPECT_TRUE(QFile::exists(kept.url.toLocalFile()));
}

}
