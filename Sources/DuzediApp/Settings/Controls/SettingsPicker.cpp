#include "Settings/Controls/SettingsPicker.h"

#include "Glass/GlassFont.h"
#include "Shell/Texts/LocalizationStore.h"

namespace duzedi {

namespace {

constexpr int pickerWidth = 190;

}

SettingsPicker::SettingsPicker(const ChoiceTitles &titles)
{
    setFont(glassFont(12.5, QFont::Medium));
    setFixedWidth(pickerWidth);
    for (std::size_t i = 0; i < titles.size(); ++i)
        addItem({});
    followLanguage(this, [this, titles] {
        for (std::size_t i = 0; i < titles.size(); ++i)
            setItemText(static_cast<int>(i), titles[i]());
    });
    connect(this, &QComboBox::activated, this, &SettingsPicker::chosen);
}

}
