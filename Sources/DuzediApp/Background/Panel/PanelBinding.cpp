#include "Background/Panel/PanelBinding.h"

namespace duzedi {

void PanelBinding::show(const BackgroundPanelState &state)
{
    m_state = state;
    m_isShowing = true;
    for (const Show &control : m_controls)
        control(m_state);
    m_isShowing = false;
}

void PanelBinding::changeSource(const Change &change)
{
    BackgroundComposition composition = m_state.composition;
    change(composition);
    if (composition.frameStyle != BackgroundFrameStyle::none)
        composition.windowShadowMode = WindowShadowMode::keep;
    replace(composition);
}

void PanelBinding::changeArrangement(const Change &change)
{
    changeSource([&](BackgroundComposition &composition) {
        change(composition);
        composition.appliedTemplateID.reset();
    });
}

void PanelBinding::replace(const BackgroundComposition &composition)
{
    if (!m_isShowing && onChange)
        onChange(composition);
}

}
