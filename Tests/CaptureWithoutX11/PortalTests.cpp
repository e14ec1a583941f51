#include "Capture/ScreenCaptureService.h"
#include "Screen/ScreenshotPortal.h"

#include "Support/WaitUntil.h"

#include <QBuffer>
#include <QDBusArgument>
#include <QDBusConnection>
#include <QDBusConnectionInterface>
#include <QDBusMessage>
#include <QDBusObjectPath>
#include <QDBusVirtualObject>
#include <QFile>
#include <QTemporaryDir>
#include <QUrl>
#include <QtConcurrent>

#include <gtest/gtest.h>

using namespace duzedi;
using duzedi::testing::waitUntil;

namespace {

/// The desktop's screenshot service, as far as a program sees it.
class Portal : public QDBusVirtualObject {
public:
    Portal()
    {
        QDBusConnection bus = QDBusConnection::sessionBus();
        // Where a real one is installed, the bus may have started it already.
        if (!bus.registerVirtualObject("/org/freedesktop/portal/desktop", this, QDBusConnection::SubPath)
            || bus.interface()->registerService("org.freedesktop.portal.Desktop",
                                                QDBusConnectionInterface::ReplaceExistingService)
                != QDBusConnectionInterface::ServiceRegistered)
            throw std::runtime_error("no bus for the portal");
    }
    ~Portal() override
    {
        QDBusConnection::sessionBus().unregisterService("org.freedesktop.portal.Desktop");
        QDBusConnection::sessionBus().unregisterObject("/org/freedesktop/portal/desktop");
    }

    QString path() const { return m_folder.filePath("Screenshot from today.png"); }

    QByteArray file; // what the user's screenshot is written as
    uint code = 0;
    bool answers = true;
    bool closed = false; // by the program, which no longer waits

    QString introspect(const QString &) const override { return {}; }
    bool handleMessage(const QDBusMessage &message, const QDBusConnection &bus) override
    {
        if (message.member() == "Close") {
            closed = true;
            return true;
        }
        if (message.member() != "Screenshot")
            return false;
        const auto options = qdbus_cast<QVariantMap>(message.arguments().at(1));
        const QString request = "/org/freedesktop/portal/desktop/request/" + message.service().mid(1).replace('.', '_')
            + '/' + options["handle_token"].toString();
        if (answers) {
            QFile picture(path());
            if (code == 0 && (!picture.open(QIODevice::WriteOnly) || picture.write(file) != file.size()))
                return false;
            picture.close();
            auto response = QDBusMessage::createTargetedSignal(message.service(), request,
                                                               "org.freedesktop.portal.Request", "Response");
            response << code << QVariantMap{{"uri", QUrl::fromLocalFile(path()).toString(QUrl::FullyEncoded)}};
            bus.send(response); // before the call returns, as a quick desktop does
        }
        bus.send(message.createReply(QVariant::fromValue(QDBusObjectPath(request))));
        return true;
    }

private:
    QTemporaryDir m_folder;
};

QByteArray png(const QImage &image)
{
    QByteArray bytes;
    QBuffer buffer(&bytes);
    image.save(&buffer, "PNG");
    return bytes;
}

/// The capture blocks its thread, while this one is the desktop.
template <typename Function>
auto elsewhere(Function function)
{
    auto future = QtConcurrent::run(std::move(function));
    EXPECT_TRUE(waitUntil([&] { return future.isFinished(); }));
    return future.result();
}

QImage quarters(QSize size)
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(Qt::blue);
    for (int y = 0; y < size.height() / 2; ++y) {
        for (int x = 0; x < size.width() / 2; ++x)
            image.setPixel(x, y, 0xffff0000);
    }
    return image;
}

TEST(Portal, GivesThePictureWhereX11ShowsNoScreen)
{
    const auto context = ScreenCaptureService::makeContext(*ScreenSpace::current().primary()).value();
    const Rect frame = context.screen.frame;
    const Rect upperLeft{frame.minX(), frame.midY(), frame.width / 2, frame.height / 2};
    Portal portal;
    // A desktop with a scale may give more pixels than X11 has.
    for (const int scale : {1, 2}) {
        portal.file = png(quarters(context.desktopPixels.size() * scale));
        const auto picture = elsewhere([&] { return ScreenCaptureService::capture(upperLeft, context); });
        ASSERT_TRUE(picture);
        EXPECT_EQ(picture->size(), context.desktopPixels.size() * scale / 2);
        QImage red(picture->size(), QImage::Format_RGB32);
        red.fill(Qt::red);
        EXPECT_EQ(*picture, red);
        EXPECT_FALSE(QFile::exists(portal.path()));
    }
}

TEST(Portal, NoPictureIsAFailure)
{
    const auto context = ScreenCaptureService::makeContext(*ScreenSpace::current().primary()).value();
    QImage black(context.desktopPixels.size(), QImage::Format_RGB32);
    black.fill(Qt::black);
    const struct {
        const char *what;
        QByteArray file;
        uint code;
    } cases[] = {{"black", png(black), 0}, {"no image", "text", 0}, {"refused by the user", png(black), 1}};
    for (const auto &[what, file, code] : cases) {
        Portal portal;
        portal.file = file;
        portal.code = code;
        const auto picture = elsewhere([&] { return ScreenCaptureService::capture(context.screen.frame, context); });
        ASSERT_FALSE(picture) << what;
        EXPECT_EQ(picture.error(), ScreenCaptureError::captureFailed) << what;
        EXPECT_FALSE(QFile::exists(portal.path())) << what;
    }
    const auto without = elsewhere([&] { return ScreenCaptureService::capture(context.screen.frame, context); });
    EXPECT_FALSE(without) << "no such service";
}

TEST(Portal, IsNotWaitedForLongerThanTheLimit)
{
    Portal portal;
    portal.answers = false;
    EXPECT_FALSE(elsewhere([] { return ScreenshotPortal::capture(std::chrono::milliseconds(200)); }));
    EXPECT_TRUE(waitUntil([&] { return portal.closed; }));
}

}
