#pragma once

#include "Editor/Model/Annotation.h"

#include <cstddef>
#include <variant>

namespace duzedi {

/// One step that can be taken back.
struct AnnotationCommand {
    struct Add {
        QUuid id;
    };
    struct Remove {
        AnnotationItem item;
        std::size_t index = 0;
    };
    struct Replace {
        AnnotationItem before;
        AnnotationItem after;
    };

    std::variant<Add, Remove, Replace> value;
};

}
