#pragma once

#include "Glass/GlassContainer.h"
#include "Settings/Controls/SettingsPicker.h"

#include <vector>

namespace duzedi {

class GlassSegmentButton;

/// Offers a few choices side by side.
class SettingsSegments : public GlassContainer {
    Q_OBJECT

public:
    explicit SettingsSegments(const ChoiceTitles &titles);

    /// -1 shows none.
    void showChoice(int index);

Q_SIGNALS:
    void chosen(int index);

private:
    std::vector<GlassSegmentButton *> m_segments;
    int m_choice = -1;
};

}
