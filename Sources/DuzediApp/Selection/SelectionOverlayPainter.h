#pragma once

#include "Selection/Magnifier.h"
#include "Selection/SelectionScene.h"

#include <QRegion>

#include <optional>

namespace duzedi {

/// Draws the overlay: the frozen screen under a shade, and what lies on top of it.
class SelectionOverlayPainter {
public:
    struct Look {
        Rect bounds; // of the screen
        double scale = 1; // device pixels a point
        QImage picture; // of the screen, in its own pixels; null where the screen itself shines through
        QPointF corner; // the upper left one of what panels leave of the screen, where the prompt lies
        QString prompt;
        QString fullScreenHint; // only without a selection; may be empty
        bool showsCrosshair = true;
        std::optional<Magnifier> magnifier;
    };

    explicit SelectionOverlayPainter(Look look);

    /// Draws what lies in `dirty`, in the widget's own points.
    void paint(QPainter &painter, const QRegion &dirty, const SelectionScene &scene) const;
    /// The part that looks different in the two scenes.
    [[nodiscard]] QRegion difference(const SelectionScene &before, const SelectionScene &after) const;

private:
    struct Badge {
        QRectF rect;
        QString text;
    };

    [[nodiscard]] QRect devicePixels(const QRectF &rect) const;
    [[nodiscard]] QRegion selectionFrame(const SelectionScene &scene) const;
    [[nodiscard]] QRegion offerFrame(const SelectionScene &scene) const;
    [[nodiscard]] QRegion crosshair(const SelectionScene &scene) const;
    [[nodiscard]] QRect promptRect(const SelectionScene &scene) const;
    [[nodiscard]] QRect magnifierRect(const SelectionScene &scene) const;
    [[nodiscard]] Badge badge(const SelectionSnapCandidate &offered) const;

    void paintPart(QPainter &painter, const QRect &part, const SelectionScene &scene, const QImage &magnifier) const;
    void paintScreen(QPainter &painter, const QRect &part, const SelectionScene &scene) const;
    void paintSelectionFrame(QPainter &painter, const Rect &selection) const;
    void paintOffer(QPainter &painter, const SelectionSnapCandidate &offered) const;
    void paintCrosshair(QPainter &painter, Point pointer) const;
    void paintPrompt(QPainter &painter, const SelectionScene &scene) const;

    Look m_look;
    UpwardSpace m_space;
    QImage m_shadedPicture;
    QImage m_lightLine; // the crosshair's vertical lines
    QImage m_darkLine;
    QRect m_prompt; // the plate behind it
    QRect m_promptWithHint;
};

}
