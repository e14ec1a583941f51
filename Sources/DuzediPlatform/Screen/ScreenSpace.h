#pragma once

#include "Geometry/Rect.h"

#include <QPoint>
#include <QRect>
#include <QString>

#include <cstdint>
#include <optional>
#include <vector>

class QScreen;

namespace duzedi {

/// One screen. Global rectangles are points with the origin at the lower left of the primary screen.
struct ScreenInfo {
    std::uint32_t displayID = 0; // the same for the same monitor in every session
    QString name;
    Rect frame;
    Rect visibleFrame; // without panels
    double scale = 1; // device pixels a point
    QRect pixels; // of the X root window

    /// What its pixels cover. The frame's size is rounded to whole points.
    [[nodiscard]] Rect exactFrame() const;
    bool operator==(const ScreenInfo &) const = default;
};

/// The global space and its ways to and from Qt's points and the pixels of the X root window.
/// Each screen is mapped by itself: Qt leaves gaps between scaled screens.
class ScreenSpace {
public:
    /// The first screen is the primary one.
    explicit ScreenSpace(std::vector<ScreenInfo> screens);
    /// The screens as they are now. Main thread only; the value itself may go anywhere.
    static ScreenSpace current();

    [[nodiscard]] const std::vector<ScreenInfo> &screens() const { return m_screens; }
    [[nodiscard]] const ScreenInfo *primary() const { return m_screens.empty() ? nullptr : &m_screens.front(); }
    [[nodiscard]] const ScreenInfo *screenAt(Point global) const;
    /// The screen that shows most of the rectangle, else the nearest one.
    [[nodiscard]] const ScreenInfo *screenFor(const Rect &global) const;
    [[nodiscard]] const ScreenInfo *screenWithID(std::uint32_t displayID) const;
    /// The rectangle around all screens.
    [[nodiscard]] Rect desktopFrame() const;

    // Qt's own points, as QWidget and QCursor have them.
    [[nodiscard]] QRectF toQt(const Rect &global) const;
    [[nodiscard]] QPointF toQt(Point global) const;
    [[nodiscard]] Rect fromQt(const QRectF &rect) const;
    [[nodiscard]] Point fromQt(QPointF point) const;

    // Pixels of the root window, as X11 has them.
    [[nodiscard]] QRectF toPixels(const Rect &global) const;
    [[nodiscard]] QPointF toPixels(Point global) const;
    [[nodiscard]] Rect fromPixels(const QRectF &pixels) const;
    [[nodiscard]] Point fromPixels(QPointF pixel) const;

private:
    [[nodiscard]] double primaryHeight() const;
    [[nodiscard]] const ScreenInfo *screenForPixels(const QRectF &pixels) const;

    std::vector<ScreenInfo> m_screens;
};

/// Qt's screen for an entry of `ScreenSpace`, while it is plugged in.
[[nodiscard]] QScreen *qtScreen(std::uint32_t displayID);

/// The pointer in the global space.
[[nodiscard]] Point globalPointer();

}
