#include "Recording/GIFAnnotationPrototypeSession.h"

#include <utility>

namespace duzedi {

QColor toQColor(const GIFPrototypeColor &color)
{
    return QColor::fromRgbF(static_cast<float>(color.red), static_cast<float>(color.green),
                            static_cast<float>(color.blue), static_cast<float>(color.alpha));
}

GIFPrototypeColor fromQColor(const QColor &color)
{
    return {color.redF(), color.greenF(), color.blueF(), color.alphaF()};
}

GIFAnnotationPrototypeSession::GIFAnnotationPrototypeSession(std::function<double()> timeProvider)
    : m_timeProvider(std::move(timeProvider))
{
}

void GIFAnnotationPrototypeSession::setSelectedColor(const QColor &color)
{
    m_selectedColor = color;
    Q_EMIT toolChanged();
}

void GIFAnnotationPrototypeSession::toggleTool(GIFPrototypeTool tool)
{
    m_isAnnotationModeLocked = !m_isAnnotationModeLocked || tool != m_selectedTool;
    m_selectedTool = tool;
    Q_EMIT toolChanged();
}

void GIFAnnotationPrototypeSession::commit(const GIFPrototypeAnnotationPayload &payload, std::optional<double> since)
{
    m_active.push_back({.payload = payload});
    m_undone.clear();
    record(GIFAnnotationEvent::Kind::add, m_active.back(), since.value_or(time()));
}

void GIFAnnotationPrototypeSession::undo()
{
    if (!canUndo())
        return;
    m_undone.push_back(std::move(m_active.back()));
    m_active.pop_back();
    record(GIFAnnotationEvent::Kind::deactivate, m_undone.back(), time());
}

void GIFAnnotationPrototypeSession::redo()
{
    if (!canRedo())
        return;
    m_active.push_back(std::move(m_undone.back()));
    m_undone.pop_back();
    record(GIFAnnotationEvent::Kind::reactivate, m_active.back(), time());
}

void GIFAnnotationPrototypeSession::record(GIFAnnotationEvent::Kind kind, const GIFPrototypeAnnotation &annotation,
                                           double time)
{
    m_timeline.events.push_back({kind, time, annotation});
    Q_EMIT annotationsChanged();
}

}
