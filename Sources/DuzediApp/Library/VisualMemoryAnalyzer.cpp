#include "Library/VisualMemoryAnalyzer.h"

#include "Media/FilePicture.h"
#include "Memory/ContentDigest.h"
#include "Memory/VisualMemorySummaryTagger.h"
#include "Recognition/TextRecognition.h"
#include "Storage/Files.h"
#include "Text/OCRMarkdownFormatter.h"

#include <QBuffer>
#include <QFileInfo>
#include <QPainter>

namespace duzedi {

namespace {

constexpr QSize thumbnailBox(420, 420);
constexpr int thumbnailQuality = 82;

bool hasTextToRead(ExportKind kind)
{
    return kind != ExportKind::gif && kind != ExportKind::clipboardText && !isVideo(kind);
}

/// The same whenever the file is looked at again, and never that of another file with its name.
QString thumbnailPath(const VisualMemoryItem &item, const QString &directory)
{
    const QString file = item.url.toLocalFile();
    return item.thumbnailPath.value_or(
        QStringLiteral("%1/%2-%3-thumb.jpg")
            .arg(directory, QFileInfo(file).completeBaseName(), stableBytesDigest(file.toUtf8())));
}

QByteArray thumbnail(const QImage &picture)
{
    const QSize size = picture.size().boundedTo(thumbnailBox) == picture.size()
        ? picture.size()
        : picture.size().scaled(thumbnailBox, Qt::KeepAspectRatio).expandedTo({1, 1});
    QImage small(size, QImage::Format_RGB32);
    small.fill(Qt::white); // what shines through
    QPainter painter(&small);
    painter.drawImage(0, 0, picture.scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
    painter.end();
    QByteArray file;
    QBuffer buffer(&file);
    return small.save(&buffer, "JPG", thumbnailQuality) ? file : QByteArray();
}

}

tl::expected<VisualMemoryAnalysis, FileError> LocalVisualMemoryAnalyzer::analyze(const VisualMemoryItem &item,
                                                                                 const std::stop_token &stop) const
{
    VisualMemoryAnalysis analysis;
    const QImage picture = item.kind == ExportKind::clipboardText ? QImage() : filePicture(item.url.toLocalFile());
    if (!picture.isNull()) {
        if (const auto folder = makePrivateFolder(m_thumbnailDirectory); !folder)
            return tl::unexpected(folder.error());
        const QString path = thumbnailPath(item, m_thumbnailDirectory);
        if (const QByteArray file = thumbnail(picture); !file.isEmpty() && replaceFile(path, file))
            analysis.thumbnailPath = path;
    }

    VisualMemorySummaryTagger::Subject subject{
        item.url.fileName(), {}, {item.sourceApp, item.sourceWindow, item.sourceURL}, item.kind};
    if (!picture.isNull() && hasTextToRead(item.kind)) {
        if (const auto lines = recognizeText(picture, stop)) {
            QStringList plain;
            for (const RecognizedTextLine &line : *lines)
                plain += line.text;
            subject.ocrText = plain.join(u'\n');
            analysis.ocrText = OCRMarkdownFormatter::markdown(*lines);
        }
    }
    analysis.summary = VisualMemorySummaryTagger::makeSummary(subject);
    analysis.tags = VisualMemorySummaryTagger::makeTags(subject);
    return analysis;
}

}
