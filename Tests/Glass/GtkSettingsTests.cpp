#include "Appearance/GtkSettings.h"
#include "Support/WaitUntil.h"
#include "X11/XConnection.h"

#include <QByteArray>
#include <QtEndian>

#include <gtest/gtest.h>

using namespace duzedi;
using duzedi::testing::waitUntil;

namespace {

QByteArray word(quint32 value)
{
    const quint32 little = qToLittleEndian(value);
    return {reinterpret_cast<const char *>(&little), sizeof little};
}

QByteArray padded(const QByteArray &text)
{
    return text + QByteArray((4 - text.size() % 4) % 4, '\0');
}

/// One of a desktop's settings, in its own format. `type`: 0 for a number, 1 for a text, whose length is the value.
QByteArray setting(const QByteArray &name, quint32 value, quint32 type = 0)
{
    return word(type | static_cast<quint32>(name.size()) << 16) + padded(name) + word(0) + word(value);
}

void publish(quint32 count, const QByteArray &settings)
{
    XConnection &x = *XConnection::ofThisThread();
    static const XWindow owner = [&] {
        const XWindow window = xcb_generate_id(x);
        xcb_create_window(x, 0, window, x.root(), 0, 0, 1, 1, 0, XCB_WINDOW_CLASS_INPUT_ONLY, 0, 0, nullptr);
        xcb_set_selection_owner(x, window, x.atom("_XSETTINGS_S0"), XCB_CURRENT_TIME);
        return window;
    }();
    const QByteArray all = word(0) + word(1) + word(count) + settings;
    const xcb_atom_t name = x.atom("_XSETTINGS_SETTINGS");
    xcb_change_property(x, XCB_PROP_MODE_REPLACE, owner, name, name, 8, static_cast<std::uint32_t>(all.size()),
                        all.constData());
}

}

TEST(GtkSettings, TellWhatQtDoesNotKnow)
{
    EXPECT_EQ(GtkSettings::current().windowScalingFactor, 1) << "no settings at all";
    const QByteArray theme = setting("Net/ThemeName", 12, 1) + padded("Adwaita-dark");
    const QByteArray factor = setting("Gdk/WindowScalingFactor", 2);
    publish(2, theme + factor);
    EXPECT_EQ(GtkSettings::current().windowScalingFactor, 2);
    EXPECT_TRUE(GtkSettings::current().hasDarkTheme);

    const GtkSettingsWatch watch;
    bool hasChanged = false;
    QObject::connect(&watch, &GtkSettingsWatch::changed, [&] { hasChanged = true; });
    publish(3, setting("Net/ThemeName", 10, 1) + padded("Arc-Darker") + factor + setting("Gdk/UnscaledDPI", 98304));
    EXPECT_EQ(GtkSettings::current().windowScalingFactor, 1) << "Qt finds it in the resolution of fonts";
    EXPECT_FALSE(GtkSettings::current().hasDarkTheme);
    EXPECT_TRUE(waitUntil([&] { return hasChanged; }));

    publish(0xffffffff, theme + factor.chopped(2));
    EXPECT_EQ(GtkSettings::current().windowScalingFactor, 1) << "cut off";
}
