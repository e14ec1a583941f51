#include "Accessibility/WindowContents.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QLabel>
#include <QLineEdit>
#include <QVBoxLayout>

#include <gtest/gtest.h>

#include <future>

using namespace duzedi;
using namespace duzedi::testing;
using namespace std::chrono_literals;

namespace {

/// Windows of this very program: the accessibility bus makes no difference.
struct OtherWindows : ::testing::Test {
    static void SetUpTestSuite()
    {
        bus = VirtualDesktop::shared().start({"/usr/libexec/at-spi-bus-launcher", "--launch-immediately"});
    }
    static void TearDownTestSuite() { bus.stop(); }
    static inline OwnedProcess bus;

    QWidget first;
    QWidget second;

    void SetUp() override
    {
        first.setWindowTitle("Sign in");
        auto *layout = new QVBoxLayout(&first);
        auto *greeting = new QLabel("Welcome back");
        greeting->setAccessibleDescription("<b>Hello</b> again");
        layout->addWidget(greeting);
        layout->addWidget(new QLineEdit("ann@example.org"));
        auto *secret = new QLineEdit("hunter2");
        secret->setEchoMode(QLineEdit::Password);
        layout->addWidget(secret);
        auto *hidden = new QLabel("Not in sight");
        layout->addWidget(hidden);
        hidden->hide();
        second.setWindowTitle("Another");
        (new QVBoxLayout(&second))->addWidget(new QLabel("Elsewhere"));
        first.show();
        second.show();
        ASSERT_TRUE(waitUntil([&] { return read("Sign in").root.has_value(); }));
    }

    static WindowContents read(const QString &title, const QRect &pixels = {})
    {
        const WindowToRead window{static_cast<int>(QCoreApplication::applicationPid()), title, pixels};
        auto contents = std::async(std::launch::async, readWindow, window, 10s);
        EXPECT_TRUE(waitUntil([&] { return contents.wait_for(0s) == std::future_status::ready; }));
        return contents.get();
    }

    static std::string text(const WindowContents &contents)
    {
        return AccessibilitySnapshotFormatter::format(contents.root).text.toStdString();
    }
};

}

TEST_F(OtherWindows, TellTheirTextsButNoPasswords)
{
    EXPECT_EQ(text(read("Sign in")), "Sign in\n  Welcome back Hello again\n  ann@example.org");
    EXPECT_TRUE(waitUntil([&] {
        first.findChild<QLineEdit *>()->setSelection(0, 3); // the one that gets the keyboard loses what it has
        return text(read("Sign in")).ends_with("\n  ann@example.org ann");
    }));
}

TEST_F(OtherWindows, AreFoundByTitleOrElseByPlace)
{
    EXPECT_EQ(text(read("Another")), "Another\n  Elsewhere");
    first.move(700, 100);
    second.move(100, 500);
    const auto place = [](const QWidget &window) { return QRect(window.mapToGlobal(QPoint()), window.size()); };
    EXPECT_TRUE(waitUntil([&] { return text(read("Renamed meanwhile", place(second))) == "Another\n  Elsewhere"; }));
    EXPECT_TRUE(waitUntil([&] { return text(read("", place(first))).starts_with("Sign in"); }));
}

TEST_F(OtherWindows, CostTheirTimeOnceWhenTheyHang)
{
    // This thread is the one that would answer.
    QElapsedTimer time;
    time.start();
    const WindowContents contents =
        readWindow({static_cast<int>(QCoreApplication::applicationPid()), "Sign in", {}}, 300ms);
    EXPECT_TRUE(contents.isCutShort);
    EXPECT_FALSE(contents.root);
    EXPECT_LT(time.elapsed(), 3000); // a busy machine takes its time
}
