#pragma once

#include "Shell/Texts/L10nKey.h"

class QWidget;

namespace duzedi {

/// What the tooltip of a control without a text and assistive programs call it, in the language of the moment.
void setControlTitle(QWidget *control, L10nKey title);

}
