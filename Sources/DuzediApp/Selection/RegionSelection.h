#pragma once

#include "Selection/SelectionHandles.h"
#include "Selection/SelectionSnapCandidates.h"

#include <Qt>

namespace duzedi {

/// The selection on one screen, and what the presses, moves and releases of the pointer make of it.
/// All points have their origin at the lower left of the screen.
class RegionSelection {
public:
    struct Options {
        Rect bounds; // of the screen
        double scale = 1; // device pixels a point
        bool confirmsOnRelease = true; // of a new rectangle
        bool cornersSelectScreen = false;
        Rect remembered; // offered at the start; may be empty
    };

    enum class Outcome { goesOn, confirmed, candidateConfirmed, screenChosen };

    explicit RegionSelection(const Options &options);

    void press(Point point);
    void drag(Point point);
    [[nodiscard]] Outcome release(Point point);
    void selectScreen();

    /// In whole points; empty without a selection.
    [[nodiscard]] Rect rect() const;
    /// Large enough to be confirmed.
    [[nodiscard]] bool isValid() const;
    /// Whether it is only offered: the first click takes it up or drops it.
    [[nodiscard]] bool isRemembered() const { return m_isRemembered; }
    [[nodiscard]] const SelectionCaptureSource &source() const { return m_source; }

    SelectionSnapCandidates candidates;
    /// What a click at `point` would select, or the click in progress selects.
    [[nodiscard]] std::optional<SelectionSnapCandidate> offered(std::optional<Point> point) const;

    [[nodiscard]] Qt::CursorShape cursor(Point point) const;

private:
    enum class Drag { none, screenCorner, candidate, rememberedClick, creating, moving, resizing };

    void begin(Drag drag, Point point);
    [[nodiscard]] bool isInScreenCorner(Point point) const;
    [[nodiscard]] bool isOnSelection(Point point) const;
    [[nodiscard]] Point inside(Point point) const;

    Options m_options;
    Rect m_rect;
    SelectionCaptureSource m_source;
    bool m_isRemembered;
    bool m_confirmsOnRelease = false; // the drag in progress

    Drag m_drag = Drag::none;
    Point m_pressed;
    Rect m_pressedRect; // the selection before the drag
    SelectionHandles::Handle m_handle;
    std::optional<SelectionSnapCandidate> m_candidate;
};

}
