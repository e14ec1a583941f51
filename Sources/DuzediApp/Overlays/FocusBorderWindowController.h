#pragma once

#include "Geometry/Rect.h"

#include <QObject>

#include <functional>
#include <memory>

namespace duzedi {

class BorderHighlightView;
class InputArea;

/// A blue frame just outside a region while something is done with it. It takes no clicks, unless it can be moved, and
/// is in no capture.
class FocusBorderWindowController : public QObject {
    Q_OBJECT

public:
    /// With `onMove` the user can drag the border, and the region with it. It is told the region in global points, at
    /// every step.
    using OnMove = std::function<void(const Rect &selection)>;
    explicit FocusBorderWindowController(const Rect &selection, OnMove onMove = {});
    ~FocusBorderWindowController() override;

    [[nodiscard]] const Rect &selection() const { return m_selection; }

private:
    void makeMovable(const OnMove &onMove);
    void place(const Rect &selection);

    Rect m_selection;
    std::unique_ptr<BorderHighlightView> m_view;
    std::unique_ptr<InputArea> m_handle; // only for one that can be moved
};

}
