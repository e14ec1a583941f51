#include "Glass/GlassAppearance.h"
#include "Support/WaitUntil.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusVariant>

#include <gtest/gtest.h>

using namespace duzedi;
using namespace duzedi::testing;

TEST(DesktopScheme, IsFollowedWhileTheProgramRuns)
{
    const GlassAppearance &appearance = GlassAppearance::shared();
    auto bus = QDBusConnection::connectToBus(QDBusConnection::SessionBus, "portal");
    ASSERT_TRUE(bus.registerService("org.freedesktop.portal.Desktop"));
    const auto change = [&](uint scheme) {
        auto message = QDBusMessage::createSignal("/org/freedesktop/portal/desktop", "org.freedesktop.portal.Settings",
                                                  "SettingChanged");
        message.setArguments({"org.freedesktop.appearance", "color-scheme", QVariant::fromValue(QDBusVariant(scheme))});
        bus.send(message);
    };
    change(1);
    EXPECT_TRUE(waitUntil([&] { return appearance.desktopScheme() == ColorScheme::dark; }));
    change(2);
    EXPECT_TRUE(waitUntil([&] { return appearance.desktopScheme() == ColorScheme::light; }));
    QDBusConnection::disconnectFromBus("portal");
}
