#include "Settings/Hotkeys/HotkeyRecordTarget.h"

#include <array>

namespace duzedi {

namespace {

struct Field {
    HotkeyField operator()(GlobalHotkeyAction action) const { return hotkeyField(action); }
    HotkeyField operator()(EditorHotkeyAction action) const { return hotkeyField(action); }
    HotkeyField operator()(SelectionFullScreen) const { return &AppPreferences::selectionFullScreenHotkey; }
};

struct Title {
    L10nKey operator()(GlobalHotkeyAction action) const
    {
        constexpr std::array titles{L10nKey::actionScreenshot,
                                    L10nKey::actionFloatingScreenshot,
                                    L10nKey::actionTextRecognitionScreenshot,
                                    L10nKey::actionTranslateScreenshot,
                                    L10nKey::actionPinClipboardText,
                                    L10nKey::actionLongshot,
                                    L10nKey::actionGifRegion,
                                    L10nKey::actionGifWindow,
                                    L10nKey::actionOpenAppPanel,
                                    L10nKey::actionOpenVisualLibrary};
        return titles.at(static_cast<std::size_t>(action));
    }
    L10nKey operator()(EditorHotkeyAction action) const
    {
        constexpr std::array titles{L10nKey::actionEditorPin, L10nKey::actionEditorCopy, L10nKey::actionEditorSave,
                                    L10nKey::actionEditorOCR, L10nKey::actionEditorTranslate};
        return titles.at(static_cast<std::size_t>(action));
    }
    L10nKey operator()(SelectionFullScreen) const { return L10nKey::actionSelectionFullScreen; }
};

}

HotkeyField hotkeyField(const HotkeyRecordTarget &target)
{
    return std::visit(Field(), target);
}

L10nKey hotkeyTitle(const HotkeyRecordTarget &target)
{
    return std::visit(Title(), target);
}

}
