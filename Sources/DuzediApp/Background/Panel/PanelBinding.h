#pragma once

#include "Background/Panel/BackgroundPanelState.h"

#include <functional>
#include <vector>

namespace duzedi {

/// Ties the panel's controls to the composition: they hear of every new state, and report what the user changes.
class PanelBinding {
public:
    using Show = std::function<void(const BackgroundPanelState &)>;
    using Change = std::function<void(BackgroundComposition &)>;

    std::function<void(const BackgroundComposition &)> onChange;

    void show(const BackgroundPanelState &state);
    [[nodiscard]] const BackgroundPanelState &state() const { return m_state; }

    /// For a control that lives as long as this.
    void follow(Show show) { m_controls.push_back(std::move(show)); }

    /// Of what lies behind the screenshot. An applied template stays.
    void changeSource(const Change &change);
    /// Of canvas, frame or finish: no template any more.
    void changeArrangement(const Change &change);
    void replace(const BackgroundComposition &composition);

private:
    BackgroundPanelState m_state;
    std::vector<Show> m_controls;
    bool m_isShowing = false; // the controls report that as well
};

}
