#include "Road.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <QLabel>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

struct ContextRoad : Road { };

TEST_F(ContextRoad, AContextScreenshotIsInTheLibraryWithAllThatItShows)
{
    QLabel page(QStringLiteral("Guests per day"));
    page.setWindowTitle("Guest book");
    page.setStyleSheet(QStringLiteral("background: white; color: black; font-size: 24px; padding: 30px"));
    page.show();
    ASSERT_TRUE(waitUntil([&] { return page.isActiveWindow(); }));

    choose("Context Screenshot");
    ASSERT_TRUE(waitUntil([&] { return library().size() == 1; }));
    const VisualMemoryItem item = library().front();
    EXPECT_EQ(item.kind, ExportKind::zivudev);
    EXPECT_EQ(item.sourceWindow, "Guest book");
    EXPECT_TRUE(item.ocrText.contains("Guests per day")) << item.ocrText.toStdString();
    EXPECT_TRUE(item.contextText.startsWith("# Guest book\n")) << item.contextText.toStdString();
    const QSize window = QImage(item.url.toLocalFile()).size();
    EXPECT_TRUE(window.width() >= page.width() && window.height() >= page.height());
    QFile metadata(item.packagePath.value_or(QString()) + "/metadata.json");
    ASSERT_TRUE(metadata.open(QIODevice::ReadOnly));
    EXPECT_EQ(QJsonDocument::fromJson(metadata.readAll())["source"]["windowTitle"], "Guest book");
    EXPECT_TRUE(windows().empty()) << "nothing comes between the user and the window";
}

}
