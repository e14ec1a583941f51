#pragma once

#include "Glass/GlassContainer.h"
#include "Shell/Texts/L10nKey.h"

class QLayout;
class QVBoxLayout;

namespace duzedi {

/// The frame of a group of settings: an icon and a title, and the settings below.
class SettingsCard : public GlassContainer {
    Q_OBJECT

public:
    SettingsCard(L10nKey title, const QString &symbol, int spacing = 12);
    /// Without a title.
    SettingsCard();

    void add(QWidget *widget);
    void add(QLayout *layout);

private:
    QVBoxLayout *m_column;
};

}
