#pragma once

#include <QImage>

/// Something like a window with text and a sidebar.
QImage samplePicture(QSize size, bool isDark);
