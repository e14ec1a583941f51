#pragma once

#include "Glass/GlassContainer.h"

class QString;

namespace duzedi {

/// A card that shows its contents when one clicks its title.
class DisclosureSection : public GlassContainer {
    Q_OBJECT

public:
    DisclosureSection(const QString &title, QWidget *content);
};

}
