#include "Road.h"

#include <csignal>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

constexpr QRect part(260, 160, 400, 250); // of the document

/// How far the user has come when the program ends, and whether there is a picture by then.
struct Moment {
    const char *name;
    void (*reach)(Road &);
    bool hasPicture;
};

const Moment moments[] = {
    {"selecting",
     [](Road &road) {
         road.input.key("ctrl+alt+4");
         road.waitForSelection();
     },
     false},
    {"dragging",
     [](Road &road) {
         road.input.key("ctrl+alt+4");
         road.waitForSelection();
         road.input.move(part.topLeft());
         road.input.press();
         road.input.move(part.center());
     },
     false},
    {"confirmed",
     [](Road &road) {
         const auto before = road.logged("selection confirm action=");
         road.select("ctrl+alt+7", part);
         ASSERT_TRUE(waitUntil([&] { return road.logged("selection confirm action=") > before; }));
     },
     true},
    {"editing", [](Road &road) { road.openEditor(part); }, true},
    {"saving",
     [](Road &road) {
         road.openEditor(part);
         road.input.key("ctrl+s");
     },
     true},
    {"copying",
     [](Road &road) {
         road.openEditor(part);
         road.input.key("ctrl+c");
     },
     true},
    {"card",
     [](Road &road) {
         road.select("ctrl+alt+7", part);
         static_cast<void>(road.waitForCard());
     },
     true},
    {"pinned",
     [](Road &road) {
         road.select("ctrl+alt+7", part);
         road.clickCard(3);
         ASSERT_TRUE(waitUntil([&] {
             const auto shown = road.windows();
             return shown.size() == 1 && shown.front().frame.contains(part);
         }));
     },
     true},
    {"pinned from the editor",
     [](Road &road) {
         road.openEditor(part);
         road.input.key("ctrl+p");
         ASSERT_TRUE(waitUntil([&] { return !road.temporaryFiles().isEmpty(); }));
     },
     true},
};

struct EndOfRoad : Road { };

TEST_F(EndOfRoad, TheProgramEndsCleanlyAtAnyMomentAndKeepsThePicture)
{
    for (const Moment &moment : moments) {
        SCOPED_TRACE(moment.name);
        const auto before = exports().size();
        moment.reach(*this);
        EXPECT_EQ(end(SIGTERM), 0);
        input.release();
        EXPECT_TRUE(windows().empty());
        EXPECT_TRUE(temporaryFiles().isEmpty());
        if (moment.hasPicture) {
            ASSERT_EQ(exports().size(), before + 1) << exports().join(' ').toStdString();
            EXPECT_TRUE(isSame(exported(static_cast<int>(before)), document(part)));
            EXPECT_EQ(library().size(), exports().size());
            EXPECT_EQ(library().front().sourceApp, "Writer");
        } else {
            EXPECT_EQ(exports().size(), before);
        }
        start();
    }
}

TEST_F(EndOfRoad, QuittingKeepsThePictureThatIsBeingEdited)
{
    openEditor(part);
    choose("Quit Ruzidizo");
    ASSERT_TRUE(waitUntil([&] { return !ruzidizo.isRunning(); }));
    EXPECT_EQ(ruzidizo.result(), 0);
    ASSERT_EQ(exports().size(), 1);
    EXPECT_TRUE(isSame(exported(), document(part)));
}

TEST_F(EndOfRoad, OfACardThatWasInTheEditorOnlyTheResultIsKept)
{
    QRect shown = part;
    shown.moveCenter(VirtualDesktop::shared().screenshot().rect().center());
    for (const auto &[ending, isEdited] : {std::pair("ctrl+c", true), {"ctrl+c", false}, {"ctrl+p", true}}) {
        SCOPED_TRACE(ending);
        const auto before = exports().size();
        select("ctrl+alt+7", part);
        clickCard(2);
        waitForEditor();
        if (isEdited)
            drawArrow(shown, shown.topLeft() + QPoint(50, 50), shown.center());
        input.key(ending);
        ASSERT_TRUE(waitUntil([&] {
            return windows().size() == 1 && !windows().front().frame.contains(shown.adjusted(-200, -200, 200, 200));
        }));
        EXPECT_EQ(end(SIGTERM), 0);
        EXPECT_TRUE(temporaryFiles().isEmpty());
        ASSERT_EQ(exports().size(), before + 1);
        EXPECT_NE(isSame(exported(static_cast<int>(before)), document(part)), isEdited);
        start();
    }
}

TEST_F(EndOfRoad, OfAnEditedPinOnlyTheEditedPictureIsKept)
{
    select("ctrl+alt+7", part);
    clickCard(3);
    ASSERT_TRUE(waitUntil([&] { return windows().size() == 1 && windows().front().frame.contains(part); }));
    input.click(part.center(), Qt::RightButton);
    ASSERT_TRUE(waitUntil([&] { return windows().size() == 2; }));
    input.key("Down");
    input.key("Return"); // Annotate
    waitForEditor();
    QRect shown = part;
    shown.moveCenter(VirtualDesktop::shared().screenshot().rect().center());
    drawArrow(shown, shown.topLeft() + QPoint(40, 40), shown.center());
    const QStringList original = temporaryFiles();
    input.key("ctrl+p");
    ASSERT_TRUE(waitUntil([&] { return temporaryFiles().size() == 1 && temporaryFiles() != original; }));
    end(SIGTERM);
    ASSERT_EQ(exports().size(), 1);
    EXPECT_FALSE(isSame(exported(), document(part)));
    EXPECT_TRUE(isSame(exported().copy(0, 0, 400, 30), document(part).copy(0, 0, 400, 30)));
}

TEST_F(EndOfRoad, AfterAKillTheNextStartSavesWhatWasLeftBehind)
{
    select("ctrl+alt+7", part);
    static_cast<void>(waitForCard());
    end(SIGKILL);
    EXPECT_EQ(temporaryFiles().size(), 1);
    QDir().mkpath(home.path() + "/Pictures/Ruzidizo");
    QFile unfinished(home.path() + "/Pictures/Ruzidizo/.ruzidizo-1.part");
    ASSERT_TRUE(unfinished.open(QIODevice::WriteOnly) && unfinished.write("half a pict") > 0);
    unfinished.close();
    start();
    ASSERT_TRUE(waitUntil([&] { return recentExports().size() == 1; }));
    EXPECT_TRUE(temporaryFiles().isEmpty());
    ASSERT_EQ(exports().size(), 1);
    EXPECT_TRUE(isSame(exported(), document(part)));
}

}
