#pragma once

#include "Context/AccessibilitySnapshot.h"

#include <QRect>
#include <QUrl>

#include <chrono>

namespace duzedi {

/// What is known of the window from outside.
struct WindowToRead {
    int pid = 0;
    QString title;
    QRect pixels; // in the root window
};

/// What its program tells of it.
struct WindowContents {
    struct Page {
        QUrl url; // empty when the browser doesn't tell
        QString title;
    };

    std::optional<AccessibilitySnapshotNode> root; // nothing: the program tells nothing
    std::optional<Page> page; // in front, of a browser
    bool isCutShort = false; // there was more, or the time was over
};

/// Reads the texts of another program's window, but never those of password fields. It blocks for at most the budget,
/// also when the program hangs, so it isn't for the main thread.
[[nodiscard]] WindowContents readWindow(const WindowToRead &window, std::chrono::milliseconds budget);

}
