#pragma once

#include "Pins/PinnedTextContentView.h"

#include <QObject>

namespace duzedi {

/// A text that stays on the screen above other windows. Its owner may delete it in the signal.
class PinnedTextWindowController : public QObject {
    Q_OBJECT

public:
    /// The note opens beside the pointer.
    PinnedTextWindowController(const PinnedTextOptions &options, Clipboard &clipboard);
    ~PinnedTextWindowController() override;

    /// Without taking the keyboard from the program that has it.
    void showWindow();

Q_SIGNALS:
    void closed();

private:
    PinnedScreenshotWindow *m_window;
};

}
