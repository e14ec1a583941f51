#include "Pins/HiddenPins.h"

#include "Pins/PinnedScreenshotWindow.h"

#include <QApplication>
#include <QPointer>

#include <vector>

namespace duzedi {

std::shared_ptr<const void> hidePinsOn(const Rect &region)
{
    using Pins = std::vector<QPointer<PinnedScreenshotWindow>>;
    const std::shared_ptr<Pins> hidden(new Pins, [](Pins *pins) {
        for (const auto &pin : *pins) {
            if (pin)
                pin->show();
        }
        delete pins;
    });
    for (QWidget *window : QApplication::topLevelWidgets()) {
        auto *pin = qobject_cast<PinnedScreenshotWindow *>(window);
        if (!pin || !pin->isVisible() || !pin->frame().intersects(region))
            continue;
        pin->hide();
        hidden->emplace_back(pin);
    }
    return hidden;
}

}
