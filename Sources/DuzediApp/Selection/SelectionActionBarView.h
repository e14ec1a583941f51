#pragma once

#include "Glass/GlassContainer.h"

namespace duzedi {

struct SelectionOverlayConfiguration;

/// The two buttons beside a selection that is still being adjusted.
class SelectionActionBarView : public GlassContainer {
    Q_OBJECT

public:
    SelectionActionBarView(const SelectionOverlayConfiguration &configuration, QWidget *parent);

Q_SIGNALS:
    void confirmed();
    void cancelled();
};

}
