#include "Capture/DesktopVisibilityController.h"
#include "Desktop/SettingsDesktopIcons.h"
#include "Desktop/XfceDesktopIcons.h"
#include "Storage/UserDefaults.h"

#include <QDBusArgument>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusVariant>
#include <QDBusVirtualObject>
#include <QFile>
#include <QProcess>
#include <QTemporaryDir>

#include <gtest/gtest.h>

using namespace duzedi;

namespace {

struct Desktop {
    std::optional<bool> shown = true;
    int changes = 0;
};

class TestSystem : public DesktopVisibilitySystem {
public:
    explicit TestSystem(Desktop &desktop)
        : m_desktop(desktop)
    {
    }
    std::optional<bool> desktopIconsPreference() override { return m_desktop.shown; }
    bool setDesktopIconsPreference(bool shown) override
    {
        if (!m_desktop.shown)
            return false;
        m_desktop.shown = shown;
        ++m_desktop.changes;
        return true;
    }

private:
    Desktop &m_desktop;
};

class DesktopVisibility : public ::testing::Test {
protected:
    std::unique_ptr<DesktopVisibilityController> start()
    {
        return std::make_unique<DesktopVisibilityController>(std::make_unique<TestSystem>(desktop), defaults, [] {});
    }

    QTemporaryDir folder;
    UserDefaults defaults{folder.filePath("defaults")};
    Desktop desktop;
};

TEST_F(DesktopVisibility, IconsReturnAsTheyWereAfterTheLastCapture)
{
    for (const bool before : {true, false}) {
        desktop = {before};
        const auto icons = start();
        const auto first = icons->beginAutomaticHide();
        const auto second = icons->beginAutomaticHide();
        icons->endAutomaticHide(first);
        icons->endAutomaticHide(first);
        EXPECT_EQ(desktop.shown, false);
        icons->endAutomaticHide(second);
        EXPECT_EQ(desktop.shown, before);
        EXPECT_EQ(desktop.changes, before ? 2 : 0);
    }
}

TEST_F(DesktopVisibility, TheUsersChoiceDuringACaptureStays)
{
    const auto icons = start();
    auto token = icons->beginAutomaticHide();
    icons->setDesktopIconsState(DesktopIconsState::visible);
    EXPECT_EQ(desktop.shown, true);
    icons->endAutomaticHide(token);
    EXPECT_EQ(desktop.shown, true);
    token = icons->beginAutomaticHide();
    icons->setDesktopIconsState(DesktopIconsState::hidden);
    icons->endAutomaticHide(token);
    EXPECT_EQ(icons->currentDesktopIconsState(), DesktopIconsState::hidden);
}

TEST_F(DesktopVisibility, IconsReturnWhenTheProgramEndsOrCrashesDuringACapture)
{
    auto icons = start();
    (void)icons->beginAutomaticHide();
    icons.reset();
    EXPECT_EQ(desktop.shown, true);

    icons = start();
    (void)icons->beginAutomaticHide();
    // What a crash leaves: the setting, and the file as it is now.
    QFile::copy(folder.filePath("defaults"), folder.filePath("after crash"));
    Desktop next{false};
    UserDefaults left(folder.filePath("after crash"));
    const DesktopVisibilityController restarted(std::make_unique<TestSystem>(next), left, [] {});
    EXPECT_EQ(next.shown, true);
    next.shown = false; // by the user, later
    const DesktopVisibilityController again(std::make_unique<TestSystem>(next), left, [] {});
    EXPECT_EQ(next.shown, false);
}

TEST_F(DesktopVisibility, IconsReturnLaterWhenTheDesktopDidNotAnswer)
{
    auto icons = start();
    const auto token = icons->beginAutomaticHide();
    desktop.shown.reset();
    icons->endAutomaticHide(token);
    icons.reset();
    desktop.shown = false;
    icons = start();
    EXPECT_EQ(desktop.shown, true);
}

TEST_F(DesktopVisibility, DoesNothingWhereTheDesktopHasNoSuchSetting)
{
    desktop.shown.reset();
    const auto icons = start();
    const auto token = icons->beginAutomaticHide();
    EXPECT_EQ(icons->currentDesktopIconsState(), DesktopIconsState::visible);
    icons->endAutomaticHide(token);
    EXPECT_EQ(desktop.changes, 0);
}

/// Xfce's settings service.
class Xfconf : public QDBusVirtualObject {
public:
    std::optional<int> style;

    QString introspect(const QString &) const override { return {}; }
    bool handleMessage(const QDBusMessage &message, const QDBusConnection &bus) override
    {
        const QVariantList arguments = message.arguments();
        if (arguments.value(0) != "xfce4-desktop" || arguments.value(1) != "/desktop-icons/style")
            return false;
        if (message.member() == "SetProperty") {
            style = qdbus_cast<QDBusVariant>(arguments.at(2)).variant().toInt();
            return bus.send(message.createReply());
        }
        if (!style)
            return bus.send(message.createErrorReply("org.xfce.Xfconf.Error.PropertyNotFound", "not set"));
        return bus.send(message.createReply(QVariant::fromValue(QDBusVariant(*style))));
    }
};

TEST_F(DesktopVisibility, XfceGetsBackTheKindOfIconsThatItHad)
{
    Xfconf service;
    QDBusConnection bus = QDBusConnection::sessionBus();
    ASSERT_TRUE(bus.registerVirtualObject("/org/xfce/Xfconf", &service) && bus.registerService("org.xfce.Xfconf"));
    XfceDesktopIcons icons(defaults);
    EXPECT_EQ(icons.desktopIconsPreference(), true);
    for (const int style : {1, 2}) {
        service.style = style;
        EXPECT_TRUE(icons.setDesktopIconsPreference(false));
        EXPECT_EQ(service.style, 0);
        EXPECT_EQ(icons.desktopIconsPreference(), false);
        EXPECT_TRUE(XfceDesktopIcons(defaults).setDesktopIconsPreference(true));
        EXPECT_EQ(service.style, style);
    }
    bus.unregisterObject("/org/xfce/Xfconf");
    bus.unregisterService("org.xfce.Xfconf");
}

TEST_F(DesktopVisibility, DesktopsWithASwitchInGSettingsKeepIt)
{
    QFile schema(folder.filePath("test.gschema.xml"));
    ASSERT_TRUE(schema.open(QIODevice::WriteOnly));
    schema.write(R"(<schemalist><schema id="test.desktop" path="/test/"><key name="icons" type="b">
                    <default>true</default></key></schema></schemalist>)");
    schema.close();
    ASSERT_EQ(QProcess::execute("glib-compile-schemas", {folder.path()}), 0);
    qputenv("GSETTINGS_SCHEMA_DIR", folder.path().toUtf8());
    qputenv("GSETTINGS_BACKEND", "memory");

    SettingsDesktopIcons icons("test.desktop", "icons");
    EXPECT_EQ(icons.desktopIconsPreference(), true);
    EXPECT_TRUE(icons.setDesktopIconsPreference(false));
    EXPECT_EQ(icons.desktopIconsPreference(), false);
    EXPECT_EQ(SettingsDesktopIcons("test.desktop", "no such key").desktopIconsPreference(), std::nullopt);
    EXPECT_FALSE(SettingsDesktopIcons("no.such.desktop", "icons").setDesktopIconsPreference(true));
}

}
