#include "Library/CopiedItems.h"

#include "Imaging/PngEncoder.h"
#include "Memory/ClipboardTextClassifier.h"
#include "Memory/ContentDigest.h"
#include "Memory/CopiedText.h"
#include "Memory/VisualMemorySummaryTagger.h"
#include "Storage/Files.h"

namespace duzedi {

namespace {

QString textFolder(const QString &rootDirectory)
{
    return rootDirectory + QStringLiteral("/Text");
}

QString imageFolder(const QString &rootDirectory)
{
    return rootDirectory + QStringLiteral("/ClipboardImages");
}

struct CopiedFile {
    QString folder;
    QString name;
    QByteArray data;
};

tl::expected<StagedItem, FileError> stage(const CopiedFile &file, VisualMemoryItem item)
{
    if (const auto folder = makePrivateFolder(file.folder); !folder)
        return tl::unexpected(folder.error());
    const QString path = file.folder + u'/' + file.name;
    const auto staged = stageFile(path, file.data);
    if (!staged)
        return tl::unexpected(staged.error());

    item.url = QUrl::fromLocalFile(path);
    item.createdAt = Date::now();
    item.byteCount = file.data.size();
    const VisualMemorySummaryTagger::Subject subject{
        file.name, item.ocrText, {item.sourceApp, item.sourceWindow, item.sourceURL}, item.kind};
    item.summary = VisualMemorySummaryTagger::makeSummary(subject);
    item.tags = VisualMemorySummaryTagger::makeTags(subject);
    return StagedItem{item, *staged};
}

VisualMemoryItem itemFrom(const VisualMemorySource &source, ExportKind kind)
{
    VisualMemoryItem item;
    item.kind = kind;
    item.sourceApp = source.appName;
    item.sourceWindow = source.windowTitle;
    item.sourceURL = source.url;
    return item;
}

}

tl::expected<StagedItem, FileError> stageCopiedText(const QString &text, const VisualMemorySource &source,
                                                    const QString &rootDirectory)
{
    const QByteArray data = text.toUtf8();
    VisualMemoryItem item = itemFrom(source, ExportKind::clipboardText);
    item.ocrText = CopiedText::beginning(text);
    item.clipboardContentKind = ClipboardTextClassifier::classify(item.ocrText);
    const QString name = QStringLiteral("clipboard-%1.txt").arg(stableBytesDigest(data));
    return stage({textFolder(rootDirectory), name, data}, item);
}

tl::expected<StagedItem, FileError> stageCopiedImage(const QByteArray &file, const VisualMemorySource &source,
                                                     const QString &rootDirectory)
{
    const QString name = QStringLiteral("clipboard-image-%1.png").arg(stableBytesDigest(file));
    const QByteArray png = file.startsWith("\x89PNG\r\n\x1a\n") ? file : encodedPng(QImage::fromData(file));
    if (png.isEmpty())
        return tl::unexpected(FileError{name, std::make_error_code(std::errc::illegal_byte_sequence)});
    VisualMemoryItem item = itemFrom(source, ExportKind::clipboardImage);
    item.clipboardContentKind = ClipboardContentKind::image;
    return stage({imageFolder(rootDirectory), name, png}, item);
}

void removeUnplacedItems(const QString &rootDirectory)
{
    removeStagedFiles(textFolder(rootDirectory));
    removeStagedFiles(imageFolder(rootDirectory));
}

}
