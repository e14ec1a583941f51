#include "Desktop/FileManager.h"
#include "Settings/Cards/SettingsCards.h"
#include "Settings/Controls/PathRowButton.h"
#include "Settings/Controls/SettingsLink.h"
#include "Settings/Controls/SettingsRows.h"
#include "Settings/SettingsCard.h"

#include <QBoxLayout>
#include <QFileDialog>
#include <QUrl>

namespace duzedi {

namespace {

/// Above the settings, which wait for the answer.
void chooseExportDirectory(SettingsContext &context, QWidget *window)
{
    auto *dialog = new QFileDialog(window, text(L10nKey::settingsDefaultExportDirectory),
                                   context.host().preferences().exportDirectoryPath());
    dialog->setAttribute(Qt::WA_DeleteOnClose);
    dialog->setFileMode(QFileDialog::Directory);
    dialog->setOption(QFileDialog::ShowDirsOnly);
    QObject::connect(dialog, &QFileDialog::fileSelected, &context, [&context](const QString &folder) {
        context.choose<QString>(&AppPreferences::exportDirectory, folder);
    });
    dialog->open();
}

}

SettingsCard *exportCard(SettingsContext &context)
{
    const PreferenceField<QString> folder = &AppPreferences::exportDirectory;
    auto *path = new PathRowButton;
    context.follow(path, [&context, path, folder] { path->setPath(context.value(folder)); });
    QObject::connect(path, &QAbstractButton::clicked, path,
                     [&context, path] { chooseExportDirectory(context, path->window()); });

    auto *open = new SettingsLink(L10nKey::settingsOpenDirectory);
    QObject::connect(open, &QAbstractButton::clicked, open, [&context] {
        revealInFileManager(QUrl::fromLocalFile(context.host().preferences().exportDirectoryPath()));
    });
    auto *restore = new SettingsLink(L10nKey::settingsRestoreDefault);
    QObject::connect(restore, &QAbstractButton::clicked, restore,
                     [&context, folder] { context.choose(folder, defaultExportDirectory()); });
    auto *links = new QHBoxLayout;
    links->setSpacing(16);
    links->addWidget(open);
    links->addWidget(restore);
    links->addStretch();

    auto *card = new SettingsCard(L10nKey::settingsExportCard, QStringLiteral("folder"));
    card->add(captionedRow(L10nKey::settingsDefaultExportDirectory, path));
    card->add(links);
    return card;
}

}
