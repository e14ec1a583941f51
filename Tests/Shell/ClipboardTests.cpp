#include "Clipboard/Clipboard.h"
#include "Glass/GlassTextField.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QKeyEvent>
#include <QProcess>

#include <csignal>
#include <gmock/gmock.h>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

using Policy = AppClipboardWriteTracker::Policy;

QImage picture()
{
    QImage image(640, 400, QImage::Format_RGB32);
    image.fill(Qt::darkCyan);
    image.setPixelColor(3, 5, Qt::yellow);
    return image;
}

/// Another program that copies a text and stays to answer.
class OtherProgram {
public:
    explicit OtherProgram(const QByteArray &text)
    {
        m_process.start("xclip", {"-quiet", "-selection", "clipboard"});
        m_process.write(text);
        m_process.closeWriteChannel();
        m_process.waitForStarted();
    }
    ~OtherProgram()
    {
        m_process.kill();
        m_process.waitForFinished();
    }
    void hang() { kill(static_cast<pid_t>(m_process.processId()), SIGSTOP); }

private:
    QProcess m_process;
};

/// What another program gets when it pastes. This one goes on meanwhile, as it has to answer.
QByteArray pasted(const QString &format)
{
    QProcess process;
    process.start("xclip", {"-o", "-selection", "clipboard", "-t", format});
    EXPECT_TRUE(waitUntil([&] { return process.state() == QProcess::NotRunning; }));
    return process.readAllStandardOutput();
}

std::optional<ClipboardContents> contentsOf(Clipboard &clipboard, ClipboardKinds wanted)
{
    std::optional<ClipboardContents> contents;
    QObject context;
    clipboard.read(wanted, &context, [&](const ClipboardContents &read) { contents = read; });
    EXPECT_TRUE(waitUntil([&] { return contents.has_value(); }));
    return contents;
}

TEST(Clipboard, OurOwnWriteCountsOnceAndAtOnceAndIsMarked)
{
    Clipboard clipboard;
    const qint64 before = clipboard.changeCount();
    clipboard.copyText("Grüße");
    EXPECT_EQ(clipboard.changeCount(), before + 1);
    EXPECT_EQ(pasted("UTF8_STRING"), "Grüße");
    EXPECT_EQ(clipboard.changeCount(), before + 1) << "the echo of our own write was counted";
    EXPECT_EQ(clipboard.writeTracker().consumePolicy(before + 1), Policy::ignore);
    EXPECT_EQ(clipboard.writeTracker().consumePolicy(before + 1), std::nullopt);
}

TEST(Clipboard, AnotherProgramsTextIsCountedUnmarkedAndRead)
{
    Clipboard clipboard;
    clipboard.copyText("ours");
    const qint64 before = clipboard.changeCount();
    const OtherProgram other("theirs, 屏幕");
    ASSERT_TRUE(waitUntil([&] { return clipboard.changeCount() == before + 1; }));
    EXPECT_EQ(clipboard.writeTracker().consumePolicy(before + 1), std::nullopt);
    EXPECT_EQ(contentsOf(clipboard, ClipboardKind::text)->text, "theirs, 屏幕");
}

TEST(Clipboard, APictureIsPastedAsPng)
{
    Clipboard clipboard;
    clipboard.copyImage(picture());
    EXPECT_EQ(QImage::fromData(pasted("image/png"), "png").convertToFormat(QImage::Format_RGB32), picture());
}

TEST(Clipboard, FilesArePastedInBothFormsThatFileManagersRead)
{
    Clipboard clipboard;
    clipboard.copyFiles({QUrl::fromLocalFile("/tmp/a b.gif")});
    EXPECT_EQ(pasted("text/uri-list").trimmed(), "file:///tmp/a%20b.gif");
    EXPECT_EQ(pasted("x-special/gnome-copied-files"), "copy\nfile:///tmp/a%20b.gif");
    EXPECT_EQ(contentsOf(clipboard, ClipboardKind::files)->files, QList{QUrl::fromLocalFile("/tmp/a b.gif")});
}

TEST(Clipboard, AHungProgramNeverHoldsUsUp)
{
    Clipboard clipboard;
    const qint64 before = clipboard.changeCount();
    OtherProgram other("never read");
    ASSERT_TRUE(waitUntil([&] { return clipboard.changeCount() > before; }));
    other.hang();

    QElapsedTimer blocked;
    blocked.start();
    std::optional<ClipboardContents> contents;
    clipboard.read(ClipboardKind::text, &clipboard, [&](const ClipboardContents &read) { contents = read; });
    EXPECT_LT(blocked.elapsed(), 500);
    ASSERT_TRUE(waitUntil([&] { return contents.has_value(); }));
    EXPECT_EQ(contents->text, "");
}

TEST(Clipboard, ATextFieldPastesWithoutWaiting)
{
    OtherProgram other("theirs");
    GlassTextField field;
    const auto paste = [&] {
        QKeyEvent stroke(QEvent::KeyPress, Qt::Key_V, Qt::ControlModifier);
        QApplication::sendEvent(&field, &stroke);
        return field.text();
    };
    ASSERT_TRUE(waitUntil([&] { return paste().startsWith("theirs"); }));
    other.hang();
    QElapsedTimer blocked;
    blocked.start();
    paste();
    EXPECT_LT(blocked.elapsed(), 500);
}

}
