#include "Library/ItemTitle.h"
#include "Memory/VisualMemorySummaryTagger.h"
#include "Menu/MainMenuVisualMemoryFilterPolicy.h"
#include "Menu/PopoverPlacement.h"
#include "Menu/StatusBarContextMenu.h"
#include "Menu/StatusItemBehavior.h"
#include "Menu/VisualMemoryQuickThumbnail.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Shell/Texts/RelativeTime.h"

#include <gmock/gmock.h>

using namespace duzedi;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

namespace {

std::vector<QString> ids(VisualMemoryQuickFilter filter, const QString &query = {})
{
    const auto make = [](const char *id, ExportKind kind, double time, bool favorite, bool pinned) {
        VisualMemoryItem item;
        item.id = id;
        item.kind = kind;
        item.createdAt = {time};
        item.isFavorite = favorite;
        item.isPinned = pinned;
        item.summary = QString("About ") + id;
        return item;
    };
    QList<VisualMemoryItem> items{make("old picture", ExportKind::screenshot, 1, true, true),
                                  make("text", ExportKind::clipboardText, 2, false, true),
                                  make("video", ExportKind::videoMP4, 3, false, false),
                                  make("new picture", ExportKind::clipboardImage, 4, true, false)};
    items[0].pinnedAt = Date{99}; // pinned last, but still the oldest
    std::vector<QString> found;
    for (const auto &match : MainMenuVisualMemoryFilterPolicy::apply(filter, query, items))
        found.push_back(match.id);
    return found;
}

}

TEST(MainMenuVisualMemoryFilterPolicy, ListsWhatMatchesNewestFirst)
{
    using Filter = VisualMemoryQuickFilter;
    EXPECT_THAT(ids(Filter::recent), ElementsAre("new picture", "video", "text", "old picture"));
    EXPECT_THAT(ids(Filter::favorite), ElementsAre("new picture", "old picture"));
    EXPECT_THAT(ids(Filter::pinned), ElementsAre("text", "old picture"));
    EXPECT_THAT(ids(Filter::images), ElementsAre("new picture", "video", "old picture"));
    EXPECT_THAT(ids(Filter::text), ElementsAre("text"));
    EXPECT_THAT(ids(Filter::images, " PICTURE "), ElementsAre("new picture", "old picture"));
    EXPECT_THAT(ids(Filter::text, "picture"), IsEmpty());
}

TEST(PopoverFrame, IsBesideItsIconAndWhollyVisible)
{
    const Size menu{300, 400};
    struct {
        const char *what;
        Rect anchor, visible, expected;
    } const cases[] = {
        {"panel above", {700, 880, 20, 20}, {0, 0, 1440, 870}, {560, 462, 300, 400}},
        {"at its right end", {1410, 880, 20, 20}, {0, 0, 1440, 870}, {1132, 462, 300, 400}},
        {"panel below", {700, 10, 20, 20}, {0, 30, 1440, 870}, {560, 38, 300, 400}},
        {"panel on the left", {5, 500, 20, 20}, {30, 0, 1410, 900}, {38, 98, 300, 400}},
        {"panel on the right", {1415, 100, 20, 20}, {0, 0, 1410, 900}, {1102, 8, 300, 400}},
        {"panel below that windows may cover", {700, 5, 20, 20}, {0, 0, 1440, 900}, {560, 27, 300, 400}},
        {"a screen too small for it", {100, 180, 20, 20}, {0, 0, 200, 200}, {-40, 8, 300, 400}},
    };
    for (const auto &test : cases)
        EXPECT_EQ(popoverFrame(test.anchor, menu, test.visible), test.expected) << test.what;
}

TEST(MenuPlacement, LooksForTheIconsWhereThePanelHasThem)
{
    const Rect screen{0, 0, 1440, 900};
    const struct {
        const char *panel;
        Rect visible;
        Point corner;
    } cases[] = {
        {"none", screen, {1439, 899}},
        {"at the top", {0, 0, 1440, 870}, {1439, 869}},
        {"at the bottom", {0, 40, 1440, 860}, {1439, 40}},
        {"on the left", {60, 0, 1380, 900}, {60, 0}},
        {"on the right", {0, 0, 1380, 900}, {1379, 0}},
        {"at the top, and a dock on the left", {60, 0, 1380, 870}, {1439, 869}},
    };
    for (const auto &test : cases) {
        const Rect found = panelCorner(screen, test.visible);
        EXPECT_EQ(found, Rect::at(test.corner, {1, 1})) << test.panel;
    }
}

TEST(RelativeTime, IsWrittenAsEachLanguageDoes)
{
    const Date now{1'000'000'000};
    const auto ago = [&](double seconds, AppLanguage language = AppLanguage::english) {
        return relativeTime({now.seconds - seconds}, now, language).toStdString();
    };
    EXPECT_EQ(ago(0), "0 sec. ago");
    EXPECT_EQ(ago(59.9), "59 sec. ago");
    EXPECT_EQ(ago(60), "1 min. ago");
    EXPECT_EQ(ago(23.9 * 3600), "23 hr. ago");
    EXPECT_EQ(ago(13 * 86400), "1 wk. ago");
    EXPECT_EQ(ago(400 * 86400), "1 yr. ago");
    EXPECT_EQ(ago(-90), "in 1 min.") << "the clock was set back";
    EXPECT_EQ(ago(300, AppLanguage::german), "vor 5 Min.");
    EXPECT_EQ(ago(300, AppLanguage::simplifiedChinese), "5分钟前");
    EXPECT_EQ(ago(300, AppLanguage::tibetan), "5 min. ago");
}

TEST(ItemTitle, SaysInTheUsersLanguageWhatAnItemWithoutContentIs)
{
    LocalizationStore::shared().apply(AppLanguage::japanese);
    for (const auto kind :
         {ExportKind::screenshot, ExportKind::longshot, ExportKind::clipboardText, ExportKind::clipboardImage}) {
        VisualMemoryItem item;
        item.summary =
            VisualMemorySummaryTagger::makeSummary({.fileName = {}, .ocrText = {}, .source = {}, .kind = kind});
        EXPECT_NE(itemTitle(item), item.summary) << item.summary.toStdString();
        item.summary = "Quarterly report";
        EXPECT_EQ(itemTitle(item), item.summary);
    }
    LocalizationStore::shared().apply(AppLanguage::system);
}

TEST(VisualMemoryQuickThumbnail, ShowsCopiedTextAsOneParagraph)
{
    VisualMemoryItem item;
    item.summary = "Summary";
    item.ocrText = "first\n\n  second  ";
    EXPECT_EQ(VisualMemoryQuickThumbnail{item}.previewText(), "first second");
    item.contextText = " \n ";
    EXPECT_EQ(VisualMemoryQuickThumbnail{item}.previewText(), "Summary");
}

TEST(StatusItem, ShowsThatItStopsARecording)
{
    EXPECT_EQ(statusItemIconStyle(AppViewState::recordingGif), StatusItemIconStyle::stop);
    EXPECT_EQ(statusItemClick(AppViewState::recordingGif), StatusItemClick::stopActiveOperation);
}

TEST(StatusBarContextMenu, OffersWhatCanBeDoneNow)
{
    using Action = StatusBarContextMenuAction;
    LocalizationStore::shared().apply(AppLanguage::english);
    AppViewState state = AppViewState::idle;
    bool canStart = true;
    StatusBarHost host;
    host.state = [&] { return state; };
    host.preferences = [] {
        AppPreferences preferences;
        preferences.screenshotHotkey = {" a ", HotkeyModifiers::command | HotkeyModifiers::shift};
        preferences.longshotHotkey = {" ", HotkeyModifiers::command};
        return preferences;
    };
    host.canStartCaptureAction = [&] { return canStart; };
    for (const Action action :
         {Action::startScreenshot, Action::startLongshot, Action::stopActiveOperation, Action::quit})
        host.actions[action] = [] {};

    const auto entries = [&] {
        std::vector<std::string> lines;
        for (const auto &item : statusBarContextMenuItems(host))
            if (item.action)
                lines.push_back((item.title + (item.isEnabled ? "" : " (off)") + ' ' + item.shortcut).toStdString());
        return lines;
    };
    EXPECT_THAT(entries(), ElementsAre("Screenshot Ctrl+Shift+A", "Scrolling Screenshot ", "Quit Ruzidizo Ctrl+Q"));
    canStart = false;
    EXPECT_THAT(entries(),
                ElementsAre("Screenshot (off) Ctrl+Shift+A", "Scrolling Screenshot (off) ", "Quit Ruzidizo Ctrl+Q"));
    state = AppViewState::pausedGif;
    EXPECT_THAT(entries(), ElementsAre("Stop Capture ", "Quit Ruzidizo Ctrl+Q"));

    host.actions = {{Action::openMainMenu, [] {}}};
    host.canOpenMainMenu = [] { return false; };
    EXPECT_THAT(entries(), ElementsAre("Recent Files (off) Ctrl+Alt+M"));
}
