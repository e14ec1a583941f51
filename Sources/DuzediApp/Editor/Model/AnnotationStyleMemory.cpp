#include "Editor/Model/AnnotationStyleMemory.h"

#include "Annotations/AnnotationColorPalette.h"
#include "Editor/Model/AnnotationColorHistory.h"
#include "Editor/Model/AnnotationSizes.h"
#include "Glass/BackgroundColorPickerLogic.h"

namespace duzedi::AnnotationStyleMemory {

namespace {

using StoredWidth = std::optional<double> AppPreferences::*;

StoredWidth storedWidth(AnnotationTool tool)
{
    switch (tool) {
    case AnnotationTool::shape:
        return &AppPreferences::lastShapeAnnotationStrokeWidth;
    case AnnotationTool::arrow:
        return &AppPreferences::lastArrowAnnotationStrokeWidth;
    case AnnotationTool::line:
        return &AppPreferences::lastLineAnnotationStrokeWidth;
    case AnnotationTool::brush:
        return &AppPreferences::lastBrushAnnotationStrokeWidth;
    case AnnotationTool::highlighter:
    case AnnotationTool::redaction:
    case AnnotationTool::text:
    case AnnotationTool::number:
        break;
    }
    return nullptr;
}

double rememberedWidth(const AppPreferences &preferences, AnnotationTool tool, double fallback)
{
    if (const auto own = preferences.*storedWidth(tool))
        return validStrokeWidth(*own);
    if (const auto general = preferences.lastAnnotationStrokeWidth)
        return validStrokeWidth(*general);
    return fallback;
}

QColor rememberedColor(const AppPreferences &preferences)
{
    const auto hex = AnnotationColorHistory::normalizedHex(preferences.lastAnnotationColorHex.value_or(QString()));
    return hex ? QColor(*hex) : AnnotationColorPalette::fixedColors.front();
}

}

AnnotationStyle rememberedStyle(const AppPreferences &preferences)
{
    AnnotationStyle style;
    style.color = rememberedColor(preferences);
    style.shapeStrokeWidth = rememberedWidth(preferences, AnnotationTool::shape, style.shapeStrokeWidth);
    style.arrowStrokeWidth = rememberedWidth(preferences, AnnotationTool::arrow, style.arrowStrokeWidth);
    style.lineStrokeWidth = rememberedWidth(preferences, AnnotationTool::line, style.lineStrokeWidth);
    style.brushStrokeWidth = rememberedWidth(preferences, AnnotationTool::brush, style.brushStrokeWidth);
    style.textFontSize = nearestTextFontSize(preferences.lastAnnotationTextFontSize.value_or(style.textFontSize));
    return style;
}

void rememberColor(AppPreferences &preferences, const QColor &color)
{
    preferences.lastAnnotationColorHex = BackgroundColorPickerLogic::hexString(color);
    preferences.recentAnnotationColorHexes =
        AnnotationColorHistory::updatedRecentHexes(preferences.recentAnnotationColorHexes, color);
}

void rememberStrokeWidth(AppPreferences &preferences, double width, AnnotationTool tool)
{
    preferences.lastAnnotationStrokeWidth = width;
    if (const StoredWidth own = storedWidth(tool))
        preferences.*own = width;
}

void rememberTextFontSize(AppPreferences &preferences, double size)
{
    preferences.lastAnnotationTextFontSize = size;
}

}
