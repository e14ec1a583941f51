#pragma once

#include "Annotations/AnnotationColorPalette.h"
#include "Recording/GIFAnnotationTimeline.h"

#include <QObject>

#include <functional>
#include <optional>

namespace duzedi {

[[nodiscard]] QColor toQColor(const GIFPrototypeColor &color);
[[nodiscard]] GIFPrototypeColor fromQColor(const QColor &color);

/// What is drawn on a region while it is recorded, and with which tool. Undoing deletes nothing: the GIF shows an
/// annotation until the moment in which it was undone.
class GIFAnnotationPrototypeSession : public QObject {
    Q_OBJECT

public:
    /// `timeProvider` answers the seconds of the recording.
    explicit GIFAnnotationPrototypeSession(std::function<double()> timeProvider);

    [[nodiscard]] GIFPrototypeTool selectedTool() const { return m_selectedTool; }
    [[nodiscard]] const QColor &selectedColor() const { return m_selectedColor; }
    void setSelectedColor(const QColor &color);
    /// While it is, the mouse draws instead of reaching the programs below.
    [[nodiscard]] bool isAnnotationModeLocked() const { return m_isAnnotationModeLocked; }
    /// Takes the tool and begins to annotate; ends it when the tool was in use.
    void toggleTool(GIFPrototypeTool tool);

    [[nodiscard]] bool canUndo() const { return !m_active.empty(); }
    [[nodiscard]] bool canRedo() const { return !m_undone.empty(); }
    /// `since`: the second from which the GIF shows it, if that isn't now.
    void commit(const GIFPrototypeAnnotationPayload &payload, std::optional<double> since = std::nullopt);
    void undo();
    void redo();

    [[nodiscard]] double time() const { return m_timeProvider(); }

    /// The first to be drawn first.
    [[nodiscard]] const std::vector<GIFPrototypeAnnotation> &activeAnnotations() const { return m_active; }
    [[nodiscard]] const GIFAnnotationTimeline &timeline() const { return m_timeline; }

Q_SIGNALS:
    void annotationsChanged();
    void toolChanged(); // or the colour, or whether annotations are drawn

private:
    void record(GIFAnnotationEvent::Kind kind, const GIFPrototypeAnnotation &annotation, double time);

    std::function<double()> m_timeProvider;
    GIFPrototypeTool m_selectedTool = GIFPrototypeTool::arrow;
    QColor m_selectedColor = AnnotationColorPalette::fixedColors[1];
    bool m_isAnnotationModeLocked = false;
    std::vector<GIFPrototypeAnnotation> m_active;
    std::vector<GIFPrototypeAnnotation> m_undone; // the last one undone at the end
    GIFAnnotationTimeline m_timeline;
};

}
