#include "Overlays/FocusBorderWindowController.h"

#include "Input/InputArea.h"
#include "Overlays/BorderHighlightView.h"
#include "Screen/ScreenSpace.h"

#include <optional>

namespace duzedi {

FocusBorderWindowController::FocusBorderWindowController(const Rect &selection, OnMove onMove)
    : m_view(std::make_unique<BorderHighlightView>())
{
    if (onMove)
        makeMovable(onMove);
    place(selection);
    m_view->show();
    if (m_handle)
        m_handle->show();
}

FocusBorderWindowController::~FocusBorderWindowController() = default;

void FocusBorderWindowController::makeMovable(const OnMove &onMove)
{
    struct Drag {
        Point pointer;
        Rect selection;
    };
    m_handle = std::make_unique<InputArea>();
    m_handle->setCursor("grab");
    const auto drag = std::make_shared<std::optional<Drag>>();
    connect(m_handle.get(), &InputArea::pressed, this, [this, drag](Point position) {
        *drag = Drag{position, m_selection};
        m_handle->setCursor("grabbing");
    });
    connect(m_handle.get(), &InputArea::dragged, this, [this, drag, onMove](Point position) {
        if (!*drag)
            return;
        // From where the drag began, so that no error adds up.
        const Point way = position - (*drag)->pointer;
        place((*drag)->selection.offsetBy(roundAway(way.x), roundAway(way.y)));
        onMove(m_selection);
    });
    connect(m_handle.get(), &InputArea::released, this, [this, drag] {
        drag->reset();
        m_handle->setCursor("grab");
    });
}

void FocusBorderWindowController::place(const Rect &selection)
{
    m_selection = selection;
    m_view->surround(selection);
    if (m_handle) {
        constexpr double inset = -BorderHighlightView::selectionInset;
        m_handle->setPixels(ScreenSpace::current().toPixels(selection.insetBy(inset, inset)).toAlignedRect());
    }
}

}
