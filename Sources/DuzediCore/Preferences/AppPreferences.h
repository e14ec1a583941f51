#pragma once

#include "Background/BackgroundComposition.h"
#include "Hotkeys/HotkeyConfiguration.h"
#include "Memory/RetentionPeriod.h"
#include "Preferences/BehaviourChoices.h"
#include "Preferences/Languages.h"
#include "Preferences/SelectionPreferences.h"
#include "Recording/LongshotConfig.h"
#include "Recording/RecordingOptions.h"

#include <QStringList>

#include <optional>
#include <vector>

namespace duzedi {

/// The folder "Ruzidizo" in the user's pictures.
[[nodiscard]] QString defaultExportDirectory();

/// Every setting of the user. A new value holds the defaults.
struct AppPreferences {
    AppLanguage appLanguage = AppLanguage::system;
    VisualAppearanceMode visualAppearanceMode = VisualAppearanceMode::system;
    TranslationTargetLanguage translationTargetLanguage = TranslationTargetLanguage::automatic;
    HotkeyConfiguration screenshotHotkey{QStringLiteral("4"), HotkeyModifiers::command | HotkeyModifiers::option};
    HotkeyConfiguration floatingScreenshotHotkey{QStringLiteral("7"),
                                                 HotkeyModifiers::command | HotkeyModifiers::option};
    bool showsFloatingThumbnailAfterScreenshotExport = true;
    bool hidesFloatingThumbnailDuringScreenshot = true;
    bool showsPinnedScreenshotOpacityControl = false;
    bool closesPinnedScreenshotWithEscape = false;
    double floatingThumbnailDismissDelay = 10;
    FloatingThumbnailPosition floatingThumbnailPosition = FloatingThumbnailPosition::bottomRight;
    HotkeyConfiguration selectionFullScreenHotkey{QStringLiteral("A"), HotkeyModifiers::command};
    HotkeyConfiguration textRecognitionScreenshotHotkey{QStringLiteral("5"),
                                                        HotkeyModifiers::command | HotkeyModifiers::option};
    HotkeyConfiguration translateScreenshotHotkey{QStringLiteral("6"),
                                                  HotkeyModifiers::command | HotkeyModifiers::option};
    HotkeyConfiguration longshotHotkey{QStringLiteral("1"), HotkeyModifiers::command | HotkeyModifiers::option};
    HotkeyConfiguration gifRegionHotkey{QStringLiteral("2"), HotkeyModifiers::command | HotkeyModifiers::option};
    HotkeyConfiguration gifWindowHotkey{QStringLiteral("3"), HotkeyModifiers::command | HotkeyModifiers::option};
    HotkeyConfiguration appPanelHotkey{QStringLiteral("M"), HotkeyModifiers::command | HotkeyModifiers::option};
    HotkeyConfiguration visualLibraryHotkey{QStringLiteral("L"), HotkeyModifiers::command | HotkeyModifiers::option};
    HotkeyConfiguration pinClipboardTextHotkey{QStringLiteral("P"), HotkeyModifiers::command | HotkeyModifiers::option};
    HotkeyConfiguration editorPinHotkey{QStringLiteral("P"), HotkeyModifiers::command};
    HotkeyConfiguration editorCopyHotkey{QStringLiteral("C"), HotkeyModifiers::command};
    HotkeyConfiguration editorSaveHotkey{QStringLiteral("S"), HotkeyModifiers::command};
    HotkeyConfiguration editorOCRHotkey{QStringLiteral("O"), HotkeyModifiers::command | HotkeyModifiers::option};
    HotkeyConfiguration editorTranslateHotkey{QStringLiteral("T"), HotkeyModifiers::command | HotkeyModifiers::option};
    bool launchAtLoginEnabled = true;
    bool automaticUpdateChecksEnabled = true;
    QString exportDirectory = defaultExportDirectory(); // may begin with "~"
    LongshotCropOptions longshotCropOptions;
    LongshotConfig longshotConfig;
    SelectionAssistantPreferences selectionAssistant;
    std::optional<RememberedSelectionArea> lastScreenshotSelection;
    std::optional<RememberedSelectionArea> lastGIFRegionSelection;
    std::optional<BackgroundComposition> lastBackgroundComposition;
    std::vector<SavedBackgroundPreset> savedBackgroundPresets;
    std::optional<QString> defaultBackgroundPresetID;
    std::optional<QString> lastAnnotationColorHex;
    QStringList recentAnnotationColorHexes;
    std::optional<double> lastAnnotationStrokeWidth;
    std::optional<double> lastShapeAnnotationStrokeWidth;
    std::optional<double> lastArrowAnnotationStrokeWidth;
    std::optional<double> lastLineAnnotationStrokeWidth;
    std::optional<double> lastBrushAnnotationStrokeWidth;
    std::optional<double> lastAnnotationTextFontSize;
    bool enhanceAnnotationColors = false;
    bool backgroundToolEnabledByDefault = false;
    bool backgroundAutoApplyEnabled = false;
    bool allowNestedScreenshotHotkey = false;
    bool autoHideDesktopIconsForScreenshot = false;
    bool autoHideDesktopIconsForLongshot = false;
    bool autoHideDesktopIconsForGIFRegion = false;
    double gifFPS = 20;
    double gifMaxDuration = 15;
    RecordingOptions recordingOptions;
    bool exportAfterCopy = false;
    PinnedMouseDoubleClickAction pinnedLeftDoubleClickAction = PinnedMouseDoubleClickAction::close;
    PinnedMouseDoubleClickAction pinnedRightDoubleClickAction = PinnedMouseDoubleClickAction::copyAndClose;
    std::optional<QString> obsidianExportDirectory;
    bool saveScreenshotToVisualMemory = true;
    bool saveLongshotToVisualMemory = true;
    bool saveGIFToVisualMemory = true;
    bool saveVideoToVisualMemory = true;
    bool saveClipboardImageToVisualMemory = true;
    bool saveClipboardTextToVisualMemory = true;
    VisualMemoryRetentionPeriod screenshotRetentionPeriod = VisualMemoryRetentionPeriod::oneMonth;
    VisualMemoryRetentionPeriod longshotRetentionPeriod = VisualMemoryRetentionPeriod::oneMonth;
    VisualMemoryRetentionPeriod gifRetentionPeriod = VisualMemoryRetentionPeriod::oneMonth;
    VisualMemoryRetentionPeriod videoRetentionPeriod = VisualMemoryRetentionPeriod::oneMonth;
    VisualMemoryRetentionPeriod clipboardTextRetentionPeriod = VisualMemoryRetentionPeriod::oneWeek;
    VisualMemoryRetentionPeriod clipboardImageRetentionPeriod = VisualMemoryRetentionPeriod::oneMonth;
    VisualMemoryRetentionPeriod captureRetentionPeriod = VisualMemoryRetentionPeriod::oneMonth;
    bool saveLogsEnabled = true;
    VisualMemoryRetentionPeriod logRetentionPeriod = VisualMemoryRetentionPeriod::threeDays;
    VisualMemoryStorageLimit visualMemoryStorageLimit = VisualMemoryStorageLimit::threeGB;

    /// `exportDirectory` with a leading "~" or "~user" resolved.
    [[nodiscard]] QString exportDirectoryPath() const;

    bool operator==(const AppPreferences &) const = default;
};

}
