#include "Controller/UpdateFlow.h"
#include "Shell/IdleHost.h"
#include "Support/OtherProgram.h"
#include "Support/WaitUntil.h"
#include "Updater/ReleaseServer.h"
#include "Updater/UpdateAvailableWindow.h"
#include "Windows/ProgramWindows.h"

#include <QApplication>
#include <QPushButton>

#include <gmock/gmock.h>

using namespace duzedi;
using namespace duzedi::testing;
using Phase = UpdaterStatus::Phase;

namespace {

/// Version 1.0 runs on days that pass when the test says so.
struct UpdateDays : ::testing::Test {
    UpdateDays() { announce("2.0"); }

    void announce(const QByteArray &version)
    {
        server.serve("latest", R"({"assets": [], "tag_name": ")" + version + "\"}");
    }
    [[nodiscard]] AppUpdater::Installation installation() const
    {
        AppUpdaterConfiguration configuration;
        configuration.updateFeedURL = server.address("latest");
        return {configuration, {"1.0"}, {}, server.trust()};
    }
    /// Answers whether the program has looked for a new version by itself.
    bool pass(double hours)
    {
        now.seconds += hours * 3600;
        flow.update();
        return finishCheck();
    }
    bool finishCheck()
    {
        const bool isChecking = flow.updater().status().phase == Phase::checking;
        EXPECT_TRUE(waitUntil([&] { return !flow.updater().status().isWorking(); }));
        return isChecking;
    }
    static UpdateAvailableWindow *window()
    {
        for (QWidget *widget : QApplication::topLevelWidgets()) {
            auto *found = qobject_cast<UpdateAvailableWindow *>(widget);
            if (found && found->isVisible())
                return found;
        }
        return nullptr;
    }

    ReleaseServer server;
    QTemporaryDir folder;
    UserDefaults defaults{folder.filePath("defaults.json")};
    IdleHost host;
    Date now = Date::now();
    UpdateFlow flow{host, installation(), defaults, [this] { return now; }};
};

}

TEST_F(UpdateDays, BringAnOfferThatWaitsForTheUser)
{
    Activity editing = host.activities().begin(AppViewState::editingScreenshot);
    EXPECT_TRUE(pass(0));
    EXPECT_FALSE(window()) << "the user is busy";
    editing.reset();
    flow.update();
    ASSERT_TRUE(window());
    EXPECT_FALSE(window()->isActiveWindow());

    window()->close(); // that is: later
    EXPECT_FALSE(pass(23));
    EXPECT_FALSE(window());
    EXPECT_TRUE(pass(1));
    ASSERT_TRUE(window());

    Q_EMIT window()->skipChosen();
    EXPECT_TRUE(pass(24));
    EXPECT_FALSE(window());
    flow.checkForUpdates();
    finishCheck();
    ASSERT_TRUE(window()) << "who asks gets an answer";
    EXPECT_TRUE(waitUntil([] { return window()->isActiveWindow(); }));
    Q_EMIT window()->skipChosen();
    EXPECT_TRUE(waitUntil([] { return !QApplication::activeWindow(); }));

    announce("2.1");
    OtherProgram slides({.title = "Slides"});
    slides.setCardinals("_NET_WM_STATE", {XConnection::ofThisThread()->atom("_NET_WM_STATE_FULLSCREEN")});
    ASSERT_TRUE(waitUntil([] { return isFullScreen(activeWindow()); }));
    EXPECT_TRUE(pass(24));
    EXPECT_FALSE(window()) << "the user shows something to others";
    slides.close();
    ASSERT_TRUE(waitUntil([] { return !isFullScreen(activeWindow()); }));
    flow.update();
    ASSERT_TRUE(window());
    EXPECT_EQ(window()->version(), "2.1");
}

TEST_F(UpdateDays, BringAnotherTrySoonAfterAFailure)
{
    server.serveRaw("latest", "503 Service Unavailable\r\nContent-Length: 0");
    EXPECT_TRUE(pass(0));
    EXPECT_FALSE(pass(0.2));
    announce("1.0");
    EXPECT_TRUE(pass(0.1));
    EXPECT_EQ(flow.updater().status().phase, Phase::upToDate);
    EXPECT_FALSE(pass(23));
    EXPECT_TRUE(pass(1));
}
