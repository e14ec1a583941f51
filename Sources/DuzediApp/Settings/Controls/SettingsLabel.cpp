#include "Settings/Controls/SettingsLabel.h"

#include "Shell/Texts/LocalizationStore.h"

#include <QAbstractButton>
#include <QLabel>

namespace duzedi {

QLabel *settingsLabel(L10nKey key, double size, QFont::Weight weight, GlassTextLevel level)
{
    QLabel *label = glassLabel({}, size, weight, level);
    label->setWordWrap(true);
    followLanguage(label, [label, key] { label->setText(text(key)); });
    return label;
}

QLabel *settingsHint(L10nKey key)
{
    return settingsLabel(key, 11.5, QFont::Medium, GlassTextLevel::secondary);
}

void showText(QAbstractButton &button, L10nKey key)
{
    followLanguage(&button, [&button, key] { button.setText(text(key)); });
}

}
