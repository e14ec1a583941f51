#include "Exports/ObsidianExportService.h"

#include "Exports/MarkdownNote.h"
#include "Memory/VisualMemoryItem.h"
#include "Storage/UnfinishedFile.h"
#include "Storage/UserFiles.h"

#include <QDir>
#include <QFile>
#include <QFileDialog>

namespace duzedi {

namespace {

const QString assetsFolder = QStringLiteral("Ruzidizo Assets");

/// "name.suffix", "name 2.suffix", …
std::function<QString(int)> paths(const QString &folder, const QString &name, const QString &suffix)
{
    return [=](int earlier) {
        const QString number = earlier == 0 ? QString() : QStringLiteral(" %1").arg(earlier + 1);
        return QStringLiteral("%1/%2%3.%4").arg(folder, name, number, suffix);
    };
}

tl::expected<QString, FileError> copyAsset(const QString &source, const QString &vault)
{
    const QString folder = vault + QLatin1Char('/') + assetsFolder;
    const QFileInfo file(source);
    return makeFolder(folder)
        .and_then([&] { return UnfinishedFile::copyOf(source, folder); })
        .and_then([&](const UnfinishedFile &copy) {
            return moveToFreePath(copy.path(), paths(folder, file.completeBaseName(), file.suffix()));
        });
}

tl::expected<QUrl, FileError> writeNote(const VisualMemoryItem &item, const QString &vault, const QString &asset)
{
    return UnfinishedFile::create(vault)
        .and_then([&](const UnfinishedFile &note) {
            return note.write(markdownNote(item, asset).toUtf8()).and_then([&] {
                return moveToFreePath(note.path(), paths(vault, markdownNoteName(item), QStringLiteral("md")));
            });
        })
        .map(&QUrl::fromLocalFile);
}

}

std::optional<QUrl> ObsidianExportService::chooseDirectory(QWidget *parent) const
{
    QFileDialog dialog(parent);
    dialog.setFileMode(QFileDialog::Directory);
    dialog.setOption(QFileDialog::ShowDirsOnly);
    dialog.setLabelText(QFileDialog::Accept, QStringLiteral("Use Folder"));
    if (dialog.exec() != QDialog::Accepted || dialog.selectedUrls().isEmpty())
        return std::nullopt;
    return dialog.selectedUrls().first();
}

tl::expected<QUrl, FileError> ObsidianExportService::exportItem(const VisualMemoryItem &item,
                                                                const QString &preferredDirectory) const
{
    const QString vault = QDir::cleanPath(preferredDirectory);
    if (const auto folder = makeFolder(vault); !folder)
        return tl::unexpected(folder.error());
    if (item.kind == ExportKind::clipboardText)
        return writeNote(item, vault, {});

    const auto asset = copyAsset(item.url.toLocalFile(), vault);
    if (!asset)
        return tl::unexpected(asset.error());
    const auto note = writeNote(item, vault, QDir(vault).relativeFilePath(*asset));
    if (!note)
        QFile::remove(*asset);
    return note;
}

}
