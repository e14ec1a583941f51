#include "Clipboard/Clipboard.h"
#include "Library/ClipboardVisualMemoryMonitor.h"
#include "Support/WaitUntil.h"
#include "Threads/Background.h"

#include <QBuffer>
#include <QClipboard>
#include <QFile>
#include <QGuiApplication>
#include <QMimeData>
#include <QProcess>
#include <QTemporaryDir>

#include <csignal>
#include <gmock/gmock.h>
#include <sys/stat.h>

using namespace duzedi;
using duzedi::testing::waitUntil;
using ::testing::ElementsAre;

namespace {

QByteArray png(QRgb color)
{
    QImage image(40, 30, QImage::Format_RGB32);
    image.fill(color);
    QByteArray data;
    QBuffer buffer(&data);
    image.save(&buffer, "PNG");
    return data;
}

class ClipboardMonitor : public ::testing::Test {
protected:
    /// As another program would: nothing tells that it was this one.
    static void copy(const std::map<QString, QByteArray> &formats)
    {
        auto *data = new QMimeData;
        for (const auto &[format, content] : formats)
            data->setData(format, content);
        QGuiApplication::clipboard()->setMimeData(data);
    }
    static void copyText(const QString &text) { copy({{"text/plain", text.toUtf8()}}); }

    /// Until everything that was copied is read.
    static void settle()
    {
        ASSERT_TRUE(waitUntil([] { return !ResultOnItsWay::isAny(); }));
    }

    Clipboard clipboard;
    QStringList copied; // pictures as "image" and their size
    ClipboardKinds wanted = ClipboardKind::text | ClipboardKind::image;
    QTemporaryDir folder;
    ClipboardVisualMemoryMonitor monitor{
        clipboard,
        {.wantedKinds = [this] { return wanted; },
         .onTextCopied = [this](const QString &text, const VisualMemorySource &) { copied += text; },
         .onImageCopied =
             [this](const QByteArray &file, const VisualMemorySource &) {
                 copied += QString("image %1").arg(QImage::fromData(file).width());
             }}};
};

}

TEST_F(ClipboardMonitor, ReportsEachCopiedTextOnceInOneForm)
{
    copyText("  first\r\nsecond\rthird \n");
    settle();
    for (const QString &text : {QString("first\nsecond\nthird"), QString("ab"), QString("my password: 1")}) {
        copyText(text);
        settle();
    }
    clipboard.copyText("written by the program itself");
    settle();
    EXPECT_THAT(copied, ElementsAre("first\nsecond\nthird"));
}

TEST_F(ClipboardMonitor, PrefersThePictureToTheTextBesideIt)
{
    copy({{"image/png", png(0xff0000)}, {"text/plain", "its name"}});
    settle();
    wanted = ClipboardKind::text;
    copy({{"image/png", png(0x00ff00)}, {"text/plain", "its other name"}});
    settle();
    EXPECT_THAT(copied, ElementsAre("image 40"));
}

TEST_F(ClipboardMonitor, LeavesSecretsUnread)
{
    copy({{"text/plain", "hunter2 and more"}, {"x-kde-passwordManagerHint", "secret"}});
    settle();
    EXPECT_THAT(copied, ElementsAre());
}

TEST_F(ClipboardMonitor, ReadsCopiedPictureFilesButNoPipes)
{
    QFile file(folder.filePath("a.png"));
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(png(0x0000ff));
    file.close();
    const QString pipe = folder.filePath("pipe.png");
    ASSERT_EQ(mkfifo(QFile::encodeName(pipe).constData(), 0600), 0);

    copy({{"text/uri-list", QUrl::fromLocalFile(pipe).toEncoded() + "\r\n"}});
    settle();
    copy({{"text/uri-list", QUrl::fromLocalFile(file.fileName()).toEncoded() + "\r\n"}, {"text/plain", "a.png"}});
    settle();
    EXPECT_THAT(copied, ElementsAre(QUrl::fromLocalFile(pipe).toString(), "image 40")); // its name is a text
}

TEST_F(ClipboardMonitor, ReadsTextsInWhicheverFormTheyAreOffered)
{
    for (const QString &format : QStringList{"UTF8_STRING", "text/plain;charset=utf-8", "text/plain"}) {
        QProcess other;
        other.start("xclip", {"-quiet", "-selection", "clipboard", "-target", format});
        other.write("Grüße as " + format.toUtf8());
        other.closeWriteChannel();
        EXPECT_TRUE(waitUntil([&] { return copied.contains("Grüße as " + format); })) << format.toStdString();
        other.kill();
        other.waitForFinished();
    }
}

TEST_F(ClipboardMonitor, GoesOnAfterAProgramThatNeverAnswers)
{
    QProcess other;
    other.start("xclip", {"-quiet", "-selection", "clipboard"});
    other.write("from a program that hangs");
    other.closeWriteChannel();
    ASSERT_TRUE(other.waitForStarted());
    const qint64 before = clipboard.changeCount();
    kill(static_cast<pid_t>(other.processId()), SIGSTOP);
    kill(static_cast<pid_t>(other.processId()), SIGCONT);
    ASSERT_TRUE(waitUntil([&] { return clipboard.changeCount() > before; }));
    kill(static_cast<pid_t>(other.processId()), SIGSTOP);
    copyText("from a healthy program");
    EXPECT_TRUE(waitUntil([&] { return copied.contains("from a healthy program"); }));
    other.kill();
    other.waitForFinished();
}
