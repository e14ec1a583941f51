#include "Glass/GlassFont.h"
#include "Glass/GlassSwitch.h"
#include "Settings/Cards/SettingsCards.h"
#include "Settings/Controls/ElidedPath.h"
#include "Settings/Controls/RetentionPicker.h"
#include "Settings/Controls/SettingsLabel.h"
#include "Settings/Controls/SettingsLink.h"
#include "Settings/Controls/SettingsRows.h"
#include "Settings/SettingsCard.h"
#include "Shell/Log/RuntimeLogger.h"

#include <QDesktopServices>
#include <QLabel>
#include <QUrl>

namespace duzedi {

SettingsCard *logsCard(SettingsContext &context)
{
    auto *card = new SettingsCard(L10nKey::settingsLogsCard, QStringLiteral("doc.text"), 16);
    card->add(settingsHint(L10nKey::settingsLogsHint));
    card->add(toggleRow(context, L10nKey::settingsSaveLogs, &AppPreferences::saveLogsEnabled));

    QLabel *retention = settingsLabel(L10nKey::settingsLogRetention);
    SettingsPicker *picker = retentionPicker(context, &AppPreferences::logRetentionPeriod);
    enableWhile(context, &AppPreferences::saveLogsEnabled, retention, picker);
    card->add(settingsRow(retention, picker));
    card->add(settingsDivider());

    auto *path = new ElidedPath(glassMonospacedFont(11.5, QFont::Medium));
    path->setForegroundRole(glassTextRole(GlassTextLevel::secondary));
    context.follow(path, [path] { path->setPath(RuntimeLogger::logsFolder()); });
    auto *open = new SettingsLink(L10nKey::settingsOpenLogsFolder);
    QObject::connect(open, &QAbstractButton::clicked, open,
                     [] { QDesktopServices::openUrl(QUrl::fromLocalFile(RuntimeLogger::logsFolder())); });
    card->add(settingsLabel(L10nKey::settingsLogLocation));
    card->add(settingsRow(path, open));
    return card;
}

}
