#pragma once

#include "Thumbnails/FloatingThumbnailPanel.h"

class QLabel;

namespace duzedi {

/// Drags all cards of a screen at once. Lies at the end of the stack.
class FloatingThumbnailStackHandle : public FloatingThumbnailPanel {
    Q_OBJECT

public:
    FloatingThumbnailStackHandle();
};

}
