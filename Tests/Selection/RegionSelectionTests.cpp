#include "Selection/RegionSelection.h"

#include "Geometry/OverlayAccessoryLayout.h"

#include <gtest/gtest.h>

using namespace duzedi;
using Outcome = RegionSelection::Outcome;

namespace {

const Rect screen{0, 0, 1000, 800};

Outcome drag(RegionSelection &selection, Point from, Point to)
{
    selection.press(from);
    selection.drag(to);
    return selection.release(to);
}

TEST(RegionSelection, IsConfirmedOnReleaseOnlyWhenItIsLargeEnough)
{
    const struct {
        Size size;
        Outcome outcome;
    } cases[] = {{{30, 3}, Outcome::goesOn}, {{20, 20}, Outcome::goesOn}, {{24, 4}, Outcome::confirmed}};
    for (const auto &[size, outcome] : cases) {
        RegionSelection selection({.bounds = screen});
        EXPECT_EQ(drag(selection, {100, 100}, {100 + size.width, 100 + size.height}), outcome) << size.width;
        EXPECT_EQ(selection.rect(), Rect::at({100, 100}, size));
    }
    RegionSelection adjusted({.bounds = screen, .confirmsOnRelease = false});
    EXPECT_EQ(drag(adjusted, {100, 100}, {300, 300}), Outcome::goesOn);
    EXPECT_TRUE(adjusted.isValid());
}

TEST(RegionSelection, EachHandleMovesItsOwnEdgesAndStopsBeforeTheOthers)
{
    const struct {
        Point handle;
        Rect grown; // by 10 points outwards
        Rect crossed; // dragged to the far corner of the screen and beyond
    } cases[] = {
        {{200, 200}, {190, 190, 110, 110}, {280, 280, 20, 20}}, {{250, 200}, {200, 190, 100, 110}, {200, 280, 100, 20}},
        {{300, 200}, {200, 190, 110, 110}, {200, 280, 20, 20}}, {{300, 250}, {200, 200, 110, 100}, {200, 200, 20, 100}},
        {{200, 300}, {190, 200, 110, 110}, {280, 200, 20, 20}}, {{250, 300}, {200, 200, 100, 110}, {200, 200, 100, 20}},
        {{300, 300}, {200, 200, 110, 110}, {200, 200, 20, 20}}, {{200, 250}, {190, 200, 110, 100}, {280, 200, 20, 100}},
    };
    for (const auto &[handle, grown, crossed] : cases) {
        RegionSelection selection({.bounds = screen, .confirmsOnRelease = false});
        (void)drag(selection, {200, 200}, {300, 300});
        const Point outwards = handle - Point{250, 250};
        (void)drag(selection, handle, {handle.x + outwards.x / 5, handle.y + outwards.y / 5});
        EXPECT_EQ(selection.rect(), grown) << handle.x << ' ' << handle.y;

        RegionSelection other({.bounds = screen, .confirmsOnRelease = false});
        (void)drag(other, {200, 200}, {300, 300});
        (void)drag(other, handle, {250 - outwards.x * 20, 250 - outwards.y * 20});
        EXPECT_EQ(other.rect(), crossed) << handle.x << ' ' << handle.y;
    }
}

TEST(RegionSelection, MovesWithinTheScreenAndAPressBesideItStartsANewOne)
{
    RegionSelection selection({.bounds = screen, .confirmsOnRelease = false});
    (void)drag(selection, {200, 200}, {300, 300});
    (void)drag(selection, {250, 260}, {2000, -50});
    EXPECT_EQ(selection.rect(), Rect(900, 0, 100, 100));
    (void)drag(selection, {100, 100}, {150, 160});
    EXPECT_EQ(selection.rect(), Rect(100, 100, 50, 60));
}

TEST(RegionSelection, AClickTakesTheCandidateAndADragStartsARectangleThere)
{
    const SelectionSnapCandidate window{{100, 100, 400, 300}, {42}};
    RegionSelection selection({.bounds = screen, .confirmsOnRelease = false});
    selection.candidates.windows = {window};
    EXPECT_EQ(selection.offered(Point{200, 200}), window);
    EXPECT_EQ(selection.offered(Point{50, 50}), std::nullopt);

    RegionSelection clicked = selection;
    EXPECT_EQ(drag(clicked, {200, 200}, {204, 203}), Outcome::candidateConfirmed);
    EXPECT_EQ(clicked.rect(), window.rect);
    EXPECT_EQ(clicked.source(), window.source);

    EXPECT_EQ(drag(selection, {200, 200}, {260, 240}), Outcome::goesOn);
    EXPECT_EQ(selection.rect(), Rect(200, 200, 60, 40));
    EXPECT_FALSE(selection.source().isWindow());
}

TEST(RegionSelection, AClickInACornerChoosesTheScreenWhereThatIsOffered)
{
    for (const Point corner : {Point{3, 3}, Point{995, 5}, Point{5, 770}, Point{1000, 800}}) {
        RegionSelection selection({.bounds = screen, .cornersSelectScreen = true});
        EXPECT_EQ(drag(selection, corner, corner), Outcome::screenChosen) << corner.x << ' ' << corner.y;
        EXPECT_EQ(drag(selection, corner, {400, 400}), Outcome::confirmed);
        EXPECT_EQ(selection.rect(), Rect::between(corner, {400, 400}));
        RegionSelection plain({.bounds = screen});
        EXPECT_EQ(drag(plain, corner, corner), Outcome::goesOn);
    }
}

TEST(RegionSelection, ARememberedOneIsConfirmedByAClickMovedByADragAndDroppedByAPressBesideIt)
{
    const RegionSelection offered({.bounds = screen, .remembered = {200, 200, 100, 100}});
    EXPECT_TRUE(offered.isRemembered());
    EXPECT_TRUE(offered.isValid());

    RegionSelection selection = offered;
    EXPECT_EQ(drag(selection, {250, 250}, {253, 252}), Outcome::confirmed);
    EXPECT_EQ(selection.rect(), Rect(200, 200, 100, 100));

    selection = offered;
    EXPECT_EQ(drag(selection, {250, 250}, {300, 260}), Outcome::confirmed);
    EXPECT_EQ(selection.rect(), Rect(250, 210, 100, 100));

    selection = offered;
    EXPECT_EQ(drag(selection, {600, 600}, {602, 601}), Outcome::goesOn);
    EXPECT_FALSE(selection.isRemembered());

    EXPECT_TRUE(RegionSelection({.bounds = screen, .remembered = {990, 790, 100, 100}}).rect().isEmpty());
}

TEST(SelectionSnapCandidates, WhatLiesFreeInAWindowComesBeforeItAndNoneFillsTheScreen)
{
    const SelectionSnapCandidate whole{{0, 0, 1000, 780}, {1}};
    const SelectionSnapCandidate front{{100, 100, 500, 500}, {2}};
    const SelectionSnapCandidate panel{{120, 120, 300, 300}, {}};
    const SelectionSnapCandidate card{{150, 150, 100, 100}, {}};
    const SelectionSnapCandidate list{{100, 100, 500, 340}, {}}; // from border to border of the front window
    const SelectionSnapCandidates candidates{{front, whole}, {list, panel, card}};
    EXPECT_EQ(candidates.at({200, 200}, screen), card);
    EXPECT_EQ(candidates.at({400, 400}, screen), panel);
    EXPECT_EQ(candidates.at({550, 350}, screen), front);
    EXPECT_EQ(candidates.at({700, 700}, screen), std::nullopt);
}

TEST(OverlayAccessoryLayout, PutsTheBarBelowElseBesideElseOverTheSelection)
{
    const struct {
        Rect selection;
        Rect bar;
    } cases[] = {
        {{400, 54, 200, 100}, {412, 0, 176, 42}}, // the lowest one with room below
        {{0, 300, 50, 50}, {0, 246, 176, 42}}, // kept on the screen
        {{400, 10, 200, 100}, {612, 10, 176, 42}},
        {{400, 10, 600, 100}, {212, 10, 176, 42}},
        {screen, {412, 0, 176, 42}},
    };
    for (const auto &[selection, bar] : cases)
        EXPECT_EQ(OverlayAccessoryLayout::frame(selection, screen, {176, 42}), bar) << selection.x << selection.y;
}

TEST(OverlayAccessoryLayout, PutsAWideBarBelowElseAboveTheSelection)
{
    const struct {
        Rect selection;
        Point bar;
    } cases[] = {
        {{400, 68, 200, 100}, {200, 8}},
        {{400, 67, 200, 100}, {200, 179}},
        {{900, 300, 100, 100}, {392, 240}}, // kept away from the edges
        {screen, {200, 744}},
    };
    for (const auto &[selection, bar] : cases) {
        EXPECT_EQ(OverlayAccessoryLayout::frameBelowOrAbove(selection, screen, {600, 48}, {12, 8}),
                  Rect::at(bar, {600, 48}))
            << selection.x << selection.y;
    }
}

}
