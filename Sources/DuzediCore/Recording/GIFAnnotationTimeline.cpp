#include "Recording/GIFAnnotationTimeline.h"

#include <algorithm>

namespace duzedi {

std::vector<GIFPrototypeAnnotation> GIFAnnotationTimeline::activeAnnotations(double time) const
{
    struct Added {
        GIFPrototypeAnnotation annotation;
        bool isVisible = true;
    };
    std::vector<Added> added;
    for (const GIFAnnotationEvent &event : events) {
        if (event.time > time)
            continue;
        const auto known = std::find_if(added.begin(), added.end(),
                                        [&](const Added &entry) { return entry.annotation.id == event.annotation.id; });
        if (event.kind == GIFAnnotationEvent::Kind::add) {
            if (known == added.end())
                added.push_back({event.annotation});
            else
                *known = {event.annotation};
        } else if (known != added.end()) {
            known->isVisible = event.kind == GIFAnnotationEvent::Kind::reactivate;
        }
    }
    std::vector<GIFPrototypeAnnotation> visible;
    for (Added &entry : added) {
        if (entry.isVisible)
            visible.push_back(std::move(entry.annotation));
    }
    return visible;
}

}
