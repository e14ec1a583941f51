#pragma once

#include "Recording/PostProcessingWindow.h"

namespace duzedi {

/// Makes a file of a recorded movie, or drops it.
class VideoPostProcessingWindow : public PostProcessingWindow {
    Q_OBJECT

public:
    explicit VideoPostProcessingWindow(const QString &moviePath);

private:
    class Preview;
};

}
