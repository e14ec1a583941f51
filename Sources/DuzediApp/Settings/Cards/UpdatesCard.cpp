#include "Glass/GlassFont.h"
#include "Glass/GlassSwitch.h"
#include "Settings/ByteCountText.h"
#include "Settings/Cards/SettingsCards.h"
#include "Settings/Controls/SettingsLabel.h"
#include "Settings/Controls/SettingsRows.h"
#include "Settings/SettingsCard.h"
#include "Shell/Bundle/AppBundle.h"

#include <QGridLayout>
#include <QLabel>
#include <QProgressBar>
#include <QPushButton>

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

constexpr int lineSpacing = 8;

/// A title and a value to be copied, on a line of their own while there is a value.
class VersionLine {
public:
    VersionLine(QGridLayout &grid, L10nKey title)
        : m_title(settingsLabel(title, 12, QFont::DemiBold, GlassTextLevel::secondary))
        , m_value(glassLabel({}, 12.5))
    {
        m_value->setFont(glassMonospacedFont(12.5, QFont::Medium));
        m_value->setTextInteractionFlags(Qt::TextSelectableByMouse);
        const int line = grid.rowCount();
        grid.addWidget(m_title, line, 0);
        grid.addWidget(m_value, line, 1);
    }

    void show(const std::optional<QString> &value) const
    {
        m_value->setText(value.value_or(QString()));
        m_title->setVisible(value.has_value());
        m_value->setVisible(value.has_value());
    }

private:
    QLabel *m_title;
    QLabel *m_value;
};

QString downloadText(const UpdateState &state)
{
    if (!state.downloadedBytes)
        return {};
    const LocalizationStore &store = LocalizationStore::shared();
    const QLocale locale(localizationIdentifier(store.resolvedAppLanguage()));
    const QString downloaded = byteCountText(*state.downloadedBytes, ByteUnit::kilobyte, locale);
    if (state.totalBytes.value_or(0) < 1)
        return store.format(L10nKey::settingsUpdateDownloaded, {downloaded});
    return store.format(L10nKey::settingsUpdateDownloadedOfTotal,
                        {downloaded, byteCountText(*state.totalBytes, ByteUnit::kilobyte, locale)});
}

/// How far an update is. The bar runs to and fro while nobody knows.
class UpdateProgress : public QWidget {
public:
    UpdateProgress()
        : m_bar(new QProgressBar)
        , m_text(glassLabel({}, 11, QFont::Medium, GlassTextLevel::secondary))
    {
        m_bar->setTextVisible(false);
        auto *column = new QVBoxLayout(this);
        column->setContentsMargins(0, 0, 0, 0);
        column->setSpacing(6);
        column->addWidget(m_bar);
        column->addWidget(m_text);
    }

    void show(const UpdateState &state)
    {
        setVisible(state.isWorking);
        QStringList texts;
        const bool isKnown = state.progress.value_or(0) > 0;
        m_bar->setRange(0, isKnown ? 100 : 0);
        if (isKnown) {
            const int percent = static_cast<int>(std::round(std::min(*state.progress, 1.0) * 100));
            m_bar->setValue(percent);
            texts.append(QStringLiteral("%1%").arg(percent));
        }
        texts.append(downloadText(state));
        texts.removeAll(QString());
        m_text->setText(texts.join(QStringLiteral(" · ")));
        m_text->setVisible(!texts.isEmpty());
    }

private:
    QProgressBar *m_bar;
    QLabel *m_text;
};

}

SettingsCard *updatesCard(SettingsContext &context)
{
    const SettingsHost &host = context.host();
    auto *title = glassLabel({}, 13, QFont::DemiBold);
    auto *detail = glassLabel({}, 11.5, QFont::Medium, GlassTextLevel::secondary);
    title->setWordWrap(true);
    detail->setWordWrap(true);

    auto *versions = new QGridLayout;
    versions->setHorizontalSpacing(12);
    versions->setVerticalSpacing(lineSpacing);
    versions->setColumnStretch(1, 1);
    const VersionLine current(*versions, L10nKey::settingsCurrentVersion);
    const VersionLine latest(*versions, L10nKey::settingsLatestVersion);
    const VersionLine installed(*versions, L10nKey::settingsUpdateResult);

    auto *progress = new UpdateProgress;
    auto *check = new QPushButton;
    showText(*check, L10nKey::settingsCheckForUpdates);
    QObject::connect(check, &QPushButton::clicked, &context, host.checkForUpdates);
    auto *install = new QPushButton;
    showText(*install, L10nKey::settingsInstallUpdateNow);
    install->setDefault(true);
    QObject::connect(install, &QPushButton::clicked, &context, host.installUpdate);
    auto *buttons = new QHBoxLayout;
    buttons->setSpacing(10);
    buttons->addWidget(check);
    buttons->addWidget(install);
    buttons->addStretch();

    auto *card = new SettingsCard(L10nKey::settingsUpdatesCard, QStringLiteral("arrow.triangle.2.circlepath.circle"));
    card->add(
        toggleRow(context, L10nKey::settingsAutomaticUpdateChecks, &AppPreferences::automaticUpdateChecksEnabled));
    card->add(settingsHint(L10nKey::settingsAutomaticUpdateChecksHint));
    card->add(title);
    card->add(detail);
    card->add(versions);
    card->add(progress);
    card->add(buttons);

    current.show(AppBundle::main().version());
    context.follow(card, [=, &context] {
        const UpdateState state = context.host().updates();
        title->setText(state.title);
        detail->setText(state.detail);
        latest.show(state.latestVersion);
        installed.show(state.installedVersion);
        progress->show(state);
        check->setEnabled(state.canCheck);
        install->setVisible(state.canInstall);
    });
    return card;
}

}
