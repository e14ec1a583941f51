#pragma once

#include "Input/InputArea.h"
#include "Recording/GIFAnnotationDraft.h"
#include "Recording/GIFAnnotationPrototypeSession.h"
#include "Screen/UpwardView.h"

#include <memory>

namespace duzedi {

class GIFAnnotationTextField;

/// What is drawn on a region while it is recorded. The window has the shape of the drawings alone, so that the region
/// stays free for whatever lies there, and an area without any pixels takes the mouse while the user annotates. It is
/// in no recording: the annotations come into the GIF afterwards.
class GIFAnnotationCanvasView : public UpwardView {
    Q_OBJECT

public:
    GIFAnnotationCanvasView(const Rect &region, GIFAnnotationPrototypeSession &session);
    ~GIFAnnotationCanvasView() override;

    /// Before the recording ends: a text that is still being typed belongs to it.
    void finish();

protected:
    void paintEvent(QPaintEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;

private:
    void applyAnnotationMode();
    void press(Point global);
    void drag(Point global);
    void release();
    void typeAt(Point place);
    void commitText(std::optional<double> since = std::nullopt);
    void placeNumber(Point center);
    void showAnnotations();
    [[nodiscard]] Point inRegion(Point global) const;

    Rect m_region; // global points
    GIFAnnotationPrototypeSession &m_session;
    InputArea m_mouse;
    std::optional<GIFAnnotationDraft> m_draft;
    std::unique_ptr<GIFAnnotationTextField> m_text;
    Point m_textOrigin;
    double m_textBegan = 0;
    QImage m_picture; // of all that is drawn
    bool m_isAnnotating = false;
    XWindow m_windowBefore = 0; // has the keyboard again afterwards
};

}
