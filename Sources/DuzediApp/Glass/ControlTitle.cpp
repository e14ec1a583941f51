#include "Glass/ControlTitle.h"

#include "Shell/Texts/LocalizationStore.h"

#include <QWidget>

namespace duzedi {

void setControlTitle(QWidget *control, L10nKey title)
{
    followLanguage(control, [control, title] {
        control->setToolTip(text(title));
        control->setAccessibleName(text(title));
    });
}

}
