#pragma once

#include "Selection/RegionSelection.h"
#include "Selection/SelectionOverlayConfiguration.h"
#include "Selection/SelectionOverlayPainter.h"

#include "Screen/OverlayWindow.h"

namespace duzedi {

class Clipboard;
class SelectionActionBarView;

/// The overlay on the covered screen: turns keys and the pointer into changes of the selection, and shows them at once.
class SelectionOverlayContentView : public OverlayWindow {
    Q_OBJECT

public:
    /// `picture` is what the screen shows now, in its own pixels; null when it can't be had.
    SelectionOverlayContentView(const SelectionOverlayConfiguration &configuration, const ScreenInfo &screen,
                                const QImage &picture, Clipboard &clipboard);

    [[nodiscard]] const RegionSelection &selection() const { return m_selection; }
    void setWindowCandidates(std::vector<SelectionSnapCandidate> candidates);
    void setRectangleCandidates(std::vector<SelectionSnapCandidate> candidates);
    /// `source`, how the user asked for it, goes to the log.
    void selectFullScreenAndConfirm(const QString &source);
    /// Takes away what is only there for choosing.
    void hideVisualAids();

Q_SIGNALS:
    /// The user sees it: time for what would only have held it up.
    void appeared();
    /// A click would select this one, of which the screen shows only a part.
    void coveredWindowOffered(std::int64_t windowID);
    /// The selection is valid.
    void confirmed();
    void cancelled();

protected:
    void paintEvent(QPaintEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override { mousePressEvent(event); }
    void enterEvent(QEnterEvent *event) override;
    void leaveEvent(QEvent *event) override;
    bool eventFilter(QObject *watched, QEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;

private:
    [[nodiscard]] Rect pixelBounds() const;
    [[nodiscard]] Point selectionPoint(const QMouseEvent *event) const;
    void confirm();
    void pointerMoved(std::optional<Point> pointer);
    void refresh();
    void placeActionBar();
    void copyColor();
    void logConfirmedCandidate() const;

    Clipboard &m_clipboard;
    bool m_hasAppeared = false;
    bool m_confirmsOnRelease;
    QString m_fullScreenShortcut; // for the log
    RegionSelection m_selection;
    std::optional<Magnifier> m_magnifier;
    SelectionOverlayPainter m_painter;
    std::optional<Point> m_pointer; // while it is on this screen
    MagnifierColorFormat m_colorFormat = MagnifierColorFormat::hex;
    SelectionScene m_scene; // as it is shown
    SelectionActionBarView *m_actionBar = nullptr;
};

}
