#include "Settings/Cards/SettingsCards.h"
#include "Settings/Controls/SettingsBadge.h"
#include "Settings/Controls/SettingsLabel.h"
#include "Settings/SettingsCard.h"
#include "Settings/SettingsContext.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QBoxLayout>
#include <QLabel>
#include <QPushButton>

namespace duzedi {

namespace {

QLayout *permissionRow(SettingsContext &context, AppPermission permission, const QString &symbol, L10nKey title)
{
    auto *badge = new SettingsBadge(symbol);
    auto *status = glassLabel({}, 11.5, QFont::Medium, GlassTextLevel::secondary);
    auto *button = new QPushButton;
    QObject::connect(button, &QPushButton::clicked, &context,
                     [&context, permission] { context.host().performPermissionAction(permission); });

    const auto show = [&context, permission, badge, status, button] {
        const bool granted = context.host().permissions().isGranted(permission);
        badge->setTint(granted ? SettingsTint::good : SettingsTint::warning);
        status->setText(text(granted ? L10nKey::settingsPermissionGranted : L10nKey::settingsPermissionNotGranted));
        button->setText(text(granted ? L10nKey::settingsPermissionOpenSettings : L10nKey::settingsPermissionGrant));
        button->setDefault(!granted);
    };
    context.follow(button, show);
    followLanguage(button, show);

    auto *texts = new QVBoxLayout;
    texts->setSpacing(2);
    texts->addWidget(settingsLabel(title, 13));
    texts->addWidget(status);
    auto *row = new QHBoxLayout;
    row->setSpacing(12);
    row->addWidget(badge);
    row->addLayout(texts, 1);
    row->addWidget(button);
    return row;
}

}

SettingsCard *permissionsCard(SettingsContext &context)
{
    auto *card = new SettingsCard(L10nKey::settingsPermissionsCard, QStringLiteral("checkmark.shield"));
    card->add(permissionRow(context, AppPermission::screenRecording,
                            QStringLiteral("rectangle.inset.filled.and.person.filled"),
                            L10nKey::settingsScreenRecordingPermission));
    card->add(permissionRow(context, AppPermission::accessibility, QStringLiteral("accessibility"),
                            L10nKey::settingsAccessibilityPermission));
    card->add(settingsHint(L10nKey::settingsPermissionsHint));
    return card;
}

}
