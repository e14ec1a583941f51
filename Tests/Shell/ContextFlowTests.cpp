#include "Clipboard/Clipboard.h"
#include "Controller/ContextFlow.h"
#include "Hotkeys/HotkeyRegistry.h"
#include "Library/VisualMemoryLibrary.h"
#include "Selection/SelectionOverlayCoordinator.h"
#include "Shell/IdleHost.h"
#include "Storage/UserDefaults.h"
#include "Support/KeyHolder.h"
#include "Support/OtherProgram.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QFile>
#include <QJsonDocument>

using namespace duzedi;
using namespace duzedi::testing;

TEST(ContextFlow, KeepsARegionWithTheWindowUnderIt)
{
    const OtherProgram report({.pixels = {100, 100, 500, 300}, .title = "Annual report", .name = "Writer"});
    const OtherProgram front({.pixels = {700, 100, 300, 300}, .title = "Chat", .name = "Chat"});
    IdleHost host;
    HotkeyRegistry hotkeys;
    Clipboard clipboard;
    SelectionOverlayCoordinator overlay(hotkeys, clipboard);
    DesktopVisibilityController desktop(DesktopVisibilitySystem::ofThisDesktop(UserDefaults::standard()),
                                        UserDefaults::standard());
    RegionRequests regions(host, overlay, desktop);
    VisualMemoryLibrary library;
    ContextFlow flow(host, regions, library);
    KeyHolder other;

    const auto select = [&](QPoint from, QPoint to) {
        const qsizetype count = library.items().size();
        flow.startRegion();
        EXPECT_TRUE(waitUntil([&] { return !other.canTakeKeyboard(); }));
        VirtualDesktop::shared().input().drag(from, to);
        EXPECT_TRUE(waitUntil([&] { return library.items().size() == count + 1; }));
        EXPECT_TRUE(waitUntil([&] { return host.state() == AppViewState::idle; }));
        return library.items().value(0);
    };
    const VisualMemoryItem item = select({200, 150}, {400, 250});
    EXPECT_EQ(item.sourceWindow, "Annual report");
    EXPECT_EQ(QImage(item.url.toLocalFile()).convertToFormat(QImage::Format_RGB32),
              report.content().copy(100, 50, 200, 100).convertToFormat(QImage::Format_RGB32));
    QFile metadata(item.packagePath.value_or(QString()) + "/metadata.json");
    ASSERT_TRUE(metadata.open(QIODevice::ReadOnly));
    EXPECT_EQ(QJsonDocument::fromJson(metadata.readAll())["capture"]["mode"], "region");

    const VisualMemoryItem bare = select({200, 600}, {400, 700});
    EXPECT_EQ(bare.sourceApp, "Chat") << "the program in use";
    EXPECT_FALSE(bare.sourceWindow);
}
