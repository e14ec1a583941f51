#include "Exports/ObsidianExportService.h"

#include "Exports/MarkdownNote.h"
#include "Memory/VisualMemoryItem.h"
#include "Storage/UserFiles.h"

#include <QDir>
#include <QFile>
#include <QFileDialog>

namespace duzedi {

namespace {

const QString assetsFolder = QStringLiteral("Ruzidizo Assets");

/// A new empty file "name.suffix", "name 2.suffix", … that nobody else writes to.
tl::expected<QString, FileError> reserve(const QString &folder, const QString &name, const QString &suffix)
{
    return reserveFile([&](int earlier) {
        const QString number = earlier == 0 ? QString() : QStringLiteral(" %1").arg(earlier + 1);
        return QStringLiteral("%1/%2%3.%4").arg(folder, name, number, suffix);
    });
}

tl::expected<QString, FileError> copyAsset(const QString &source, const QString &vault)
{
    const QString folder = vault + QLatin1Char('/') + assetsFolder;
    const QFileInfo file(source);
    const auto copy =
        makeFolder(folder).and_then([&] { return reserve(folder, file.completeBaseName(), file.suffix()); });
    if (!copy)
        return copy;
    std::error_code error;
    std::filesystem::copy_file(nativePath(source), nativePath(*copy), std::filesystem::copy_options::overwrite_existing,
                               error);
    if (error) {
        QFile::remove(*copy);
        return tl::unexpected(FileError{source, error});
    }
    return copy;
}

tl::expected<QUrl, FileError> writeNote(const VisualMemoryItem &item, const QString &vault, const QString &asset)
{
    const auto note = reserve(vault, markdownNoteName(item), QStringLiteral("md"));
    if (!note)
        return tl::unexpected(note.error());
    QFile file(*note);
    const QByteArray text = markdownNote(item, asset).toUtf8();
    errno = 0;
    if (!file.open(QIODevice::WriteOnly) || file.write(text) != text.size() || !file.flush()) {
        const FileError error = FileError::last(*note);
        file.remove();
        return tl::unexpected(error);
    }
    return QUrl::fromLocalFile(*note);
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
