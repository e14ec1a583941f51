#pragma once

#include "Preferences/Languages.h"

#include <QTranslator>

namespace duzedi {

/// The texts that Qt's own dialogs and text menus bring along ("Open", "Paste", …), in the language of the rest.
class ToolkitTexts {
public:
    void show(AppLanguage language);

private:
    QTranslator m_translator;
    AppLanguage m_language = AppLanguage::english;
};

}
