#include "Capture/DebugCaptureHelper.h"
#include "Capture/ScreenCaptureService.h"
#include "Capture/WindowEnumerator.h"

#include "Support/WaitUntil.h"

#include <QBuffer>
#include <QTcpServer>
#include <QTcpSocket>
#include <QtConcurrent>

#include <gmock/gmock.h>

using namespace duzedi;
using duzedi::testing::waitUntil;
using ::testing::ElementsAre;

namespace {

/// Answers every request with the same body and remembers what was asked.
class Helper : public QTcpServer {
public:
    Helper()
    {
        listen(QHostAddress::LocalHost);
        connect(this, &QTcpServer::newConnection, this, [this] {
            QTcpSocket *socket = nextPendingConnection();
            connect(socket, &QTcpSocket::readyRead, this, [this, socket] {
                requests.push_back(QString::fromLatin1(socket->readAll().split(' ').value(1)));
                socket->write("HTTP/1.1 " + status + "\r\nContent-Length: " + QByteArray::number(body.size())
                              + "\r\nConnection: close\r\n\r\n" + body);
                socket->disconnectFromHost();
            });
        });
        QUrl address("http://127.0.0.1/picture?own=1");
        address.setPort(serverPort());
        DebugCaptureHelper::shared().configure({.address = address, .listsWindows = true});
    }
    ~Helper() override { DebugCaptureHelper::shared().configure({}); }

    QByteArray status = "200 OK";
    QByteArray body;
    std::vector<QString> requests;
};

template <typename Function>
auto elsewhere(Function function)
{
    auto future = QtConcurrent::run(std::move(function));
    EXPECT_TRUE(waitUntil([&] { return future.isFinished(); }));
    return future.result();
}

TEST(DebugCaptureHelper, GivesPicturesBeforeAnythingElse)
{
    const ScreenInfo screen{.frame = {0, 0, 800, 600}, .pixels = {0, 0, 800, 600}};
    const ScreenCaptureContext context{screen, {-100, 0, 900, 650}, {}};
    QImage image(800, 600, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::green);
    Helper helper;
    QBuffer buffer(&helper.body);
    ASSERT_TRUE(image.save(&buffer, "PNG"));
    const auto take = [&] { return ScreenCaptureService::capture({0, 0, 800, 600}, context); };
    EXPECT_EQ(elsewhere(take), image);
    EXPECT_THAT(helper.requests, ElementsAre("/picture?x=100&y=50&w=800&h=600"));

    helper.status = "404 Not Found";
    EXPECT_EQ(elsewhere(take).error(), ScreenCaptureError::captureFailed);
    helper.status = "200 OK";
    helper.body = "no image";
    EXPECT_EQ(elsewhere(take).error(), ScreenCaptureError::captureFailed);
}

TEST(DebugCaptureHelper, ListsWindowsAndIsAskedOnceForSeveralListings)
{
    Helper helper;
    helper.body = R"([{"id": 7, "title": "Notes", "ownerName": "Editor", "more": 1,
                       "bounds": {"x": 10, "y": 20, "width": 30, "height": 40}}])";
    const ScreenInfo screen{.frame = {0, 0, 800, 600}, .pixels = {0, 0, 800, 600}};
    const WindowEnumerator windows(ScreenSpace({screen}));
    const auto list = [&](qint64 excluding) { return elsewhere([&] { return windows.capturableWindows(excluding); }); };
    const CapturedWindowInfo notes{7, "Notes", "Editor", std::nullopt, {10, 540, 30, 40}};
    EXPECT_THAT(list(5), ElementsAre(notes));
    EXPECT_THAT(list(5), ElementsAre(notes));
    EXPECT_THAT(helper.requests, ElementsAre("/windows?exclude_pid=5"));

    helper.body = R"([{"id": 7, "title": "Notes"}])";
    EXPECT_TRUE(list(6).empty());
    EXPECT_EQ(helper.requests.size(), 2);
}

}
