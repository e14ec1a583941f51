#pragma once

#include "Background/BackgroundJson.h"
#include "Hotkeys/HotkeyJson.h"
#include "Preferences/AppPreferences.h"
#include "Recording/RecordingJson.h"

namespace duzedi {

constexpr auto jsonFields(const SelectionAssistantPreferences *)
{
    using Assistant = SelectionAssistantPreferences;
    return std::tuple{required("showsCrosshair", &Assistant::showsCrosshair),
                      required("showsMagnifier", &Assistant::showsMagnifier),
                      required("remembersLastSelection", &Assistant::remembersLastSelection),
                      optional("smartSnapEnabled", &Assistant::smartSnapEnabled)};
}

constexpr auto jsonFields(const RememberedSelectionArea *)
{
    return std::tuple{optional("screenDisplayID", &RememberedSelectionArea::screenDisplayID),
                      required("globalRect", &RememberedSelectionArea::globalRect)};
}

#define FIELD(name) optional(#name, &AppPreferences::name)
constexpr auto jsonFields(const AppPreferences *)
{
    return std::tuple{FIELD(appLanguage),
                      FIELD(visualAppearanceMode),
                      FIELD(translationTargetLanguage),
                      FIELD(screenshotHotkey),
                      FIELD(floatingScreenshotHotkey),
                      FIELD(showsFloatingThumbnailAfterScreenshotExport),
                      FIELD(hidesFloatingThumbnailDuringScreenshot),
                      FIELD(showsPinnedScreenshotOpacityControl),
                      FIELD(closesPinnedScreenshotWithEscape),
                      FIELD(floatingThumbnailDismissDelay),
                      FIELD(floatingThumbnailPosition),
                      FIELD(selectionFullScreenHotkey),
                      FIELD(textRecognitionScreenshotHotkey),
                      FIELD(translateScreenshotHotkey),
                      FIELD(longshotHotkey),
                      FIELD(gifRegionHotkey),
                      FIELD(gifWindowHotkey),
                      FIELD(appPanelHotkey),
                      FIELD(visualLibraryHotkey),
                      FIELD(pinClipboardTextHotkey),
                      FIELD(editorPinHotkey),
                      FIELD(editorCopyHotkey),
                      FIELD(editorSaveHotkey),
                      FIELD(editorOCRHotkey),
                      FIELD(editorTranslateHotkey),
                      FIELD(launchAtLoginEnabled),
                      FIELD(automaticUpdateChecksEnabled),
                      FIELD(exportDirectory),
                      FIELD(longshotCropOptions),
                      FIELD(longshotConfig),
                      FIELD(selectionAssistant),
                      FIELD(lastScreenshotSelection),
                      FIELD(lastGIFRegionSelection),
                      FIELD(lastBackgroundComposition),
                      FIELD(savedBackgroundPresets),
                      FIELD(defaultBackgroundPresetID),
                      FIELD(lastAnnotationColorHex),
                      FIELD(recentAnnotationColorHexes),
                      FIELD(lastAnnotationStrokeWidth),
                      FIELD(lastShapeAnnotationStrokeWidth),
                      FIELD(lastArrowAnnotationStrokeWidth),
                      FIELD(lastLineAnnotationStrokeWidth),
                      FIELD(lastBrushAnnotationStrokeWidth),
                      FIELD(lastAnnotationTextFontSize),
                      FIELD(enhanceAnnotationColors),
                      FIELD(backgroundToolEnabledByDefault),
                      FIELD(backgroundAutoApplyEnabled),
                      FIELD(allowNestedScreenshotHotkey),
                      FIELD(autoHideDesktopIconsForScreenshot),
                      FIELD(autoHideDesktopIconsForLongshot),
                      FIELD(autoHideDesktopIconsForGIFRegion),
                      FIELD(gifFPS),
                      FIELD(gifMaxDuration),
                      FIELD(recordingOptions),
                      FIELD(exportAfterCopy),
                      FIELD(pinnedLeftDoubleClickAction),
                      FIELD(pinnedRightDoubleClickAction),
                      FIELD(obsidianExportDirectory),
                      FIELD(saveScreenshotToVisualMemory),
                      FIELD(saveLongshotToVisualMemory),
                      FIELD(saveGIFToVisualMemory),
                      FIELD(saveVideoToVisualMemory),
                      FIELD(saveClipboardImageToVisualMemory),
                      FIELD(saveClipboardTextToVisualMemory),
                      FIELD(screenshotRetentionPeriod),
                      FIELD(longshotRetentionPeriod),
                      FIELD(gifRetentionPeriod),
                      FIELD(videoRetentionPeriod),
                      FIELD(clipboardTextRetentionPeriod),
                      FIELD(clipboardImageRetentionPeriod),
                      FIELD(captureRetentionPeriod),
                      FIELD(saveLogsEnabled),
                      FIELD(logRetentionPeriod),
                      FIELD(visualMemoryStorageLimit)};
}
#undef FIELD
bool readJson(JsonReader &reader, const QJsonValue &json, AppPreferences &preferences);

}
