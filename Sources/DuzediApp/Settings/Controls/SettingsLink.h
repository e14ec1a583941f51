#pragma once

#include "Shell/Texts/L10nKey.h"

#include <QAbstractButton>

namespace duzedi {

/// A button that looks like a link in a text.
class SettingsLink : public QAbstractButton {
    Q_OBJECT

public:
    explicit SettingsLink(L10nKey title);

    [[nodiscard]] QSize sizeHint() const override;

protected:
    void paintEvent(QPaintEvent *event) override;
};

}
