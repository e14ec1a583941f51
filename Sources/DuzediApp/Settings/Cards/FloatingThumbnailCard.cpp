#include "Glass/GlassSwitch.h"
#include "Settings/Cards/SettingsCards.h"
#include "Settings/Controls/SettingsRows.h"
#include "Settings/Controls/SettingsSegments.h"
#include "Settings/SettingsCard.h"

namespace duzedi {

namespace {

SettingsChoice<double> seconds(int count)
{
    return {static_cast<double>(count), [count] { return QStringLiteral("%1s").arg(count); }};
}

}

SettingsCard *floatingThumbnailCard(SettingsContext &context)
{
    using Position = FloatingThumbnailPosition;
    auto *card = new SettingsCard(L10nKey::settingsFloatingThumbnailCard, QStringLiteral("rectangle.stack"));
    card->add(toggleRow(context, L10nKey::settingsFloatingThumbnailAfterScreenshotExport,
                        &AppPreferences::showsFloatingThumbnailAfterScreenshotExport));
    card->add(toggleRow(context, L10nKey::settingsHideFloatingThumbnailDuringScreenshot,
                        &AppPreferences::hidesFloatingThumbnailDuringScreenshot));
    card->add(captionedRow(L10nKey::settingsFloatingThumbnailPosition,
                           choiceControl<SettingsSegments, Position>(
                               context, &AppPreferences::floatingThumbnailPosition,
                               {{Position::topLeft, L10nKey::floatingThumbnailPositionTopLeft},
                                {Position::topRight, L10nKey::floatingThumbnailPositionTopRight},
                                {Position::bottomLeft, L10nKey::floatingThumbnailPositionBottomLeft},
                                {Position::bottomRight, L10nKey::floatingThumbnailPositionBottomRight}})));
    card->add(
        captionedRow(L10nKey::settingsFloatingThumbnailDismissDelay,
                     choiceControl<SettingsSegments, double>(
                         context, &AppPreferences::floatingThumbnailDismissDelay,
                         {{0.0, L10nKey::settingsFloatingThumbnailNever}, seconds(5), seconds(10), seconds(20)})));
    return card;
}

}
