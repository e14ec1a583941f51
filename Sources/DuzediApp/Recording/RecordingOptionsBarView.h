#pragma once

#include "Overlays/OverlayControlPanel.h"
#include "Recording/RecordingOptions.h"
#include "Screen/ScreenSpace.h"
#include "Shell/Texts/L10nKey.h"

#include <functional>
#include <vector>

class QAbstractButton;
class QHBoxLayout;

namespace duzedi {

/// The bar beside a selected region on which the user chooses how it is recorded.
class RecordingOptionsBarView : public OverlayControlPanel {
    Q_OBJECT

public:
    RecordingOptionsBarView(const Rect &selection, const ScreenInfo &screen, const RecordingOptions &options);

    /// The region has moved.
    void accompany(const Rect &selection);
    [[nodiscard]] const RecordingOptions &options() const { return m_options; }

Q_SIGNALS:
    void startChosen();
    void cancelChosen();

protected:
    void keyPressEvent(QKeyEvent *event) override;

private:
    struct Choice {
        L10nKey title;
        const char *symbol; // null for none
        std::function<bool()> isChosen;
        std::function<void()> choose;
    };
    [[nodiscard]] QWidget *group(const std::vector<Choice> &choices);
    void addOption(const char *symbol, L10nKey title, bool RecordingOptions::*option);
    void addStartButton();
    void choose(const std::function<void()> &change);

    Rect m_bounds; // of the screen
    Rect m_selection;
    RecordingOptions m_options;
    QHBoxLayout *m_row;
    QList<QWidget *> m_forVideo;
    QList<QAbstractButton *> m_withSymbols; // say enough without their texts where the screen is narrow
    std::vector<std::function<void()>> m_refresh; // each shows one choice as it is
};

}
