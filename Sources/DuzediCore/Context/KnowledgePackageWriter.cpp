#include "Context/KnowledgePackageWriter.h"

#include "Context/SuperScreenshotContextFormatter.h"
#include "Storage/Files.h"
#include "Text/Graphemes.h"

#include <QFile>
#include <QRegularExpression>

#include <sys/stat.h>

namespace duzedi {

namespace {

constexpr qsizetype longestTitle = 64; // in characters
constexpr qsizetype longestName = 255 - 10; // in bytes, with room for a counter

QString safeFilename(const QString &title)
{
    static const QRegularExpression forbidden(QStringLiteral("[/\\\\?%*|\"<>:\\x00]"));
    const QString name =
        QString(title).replace(forbidden, QStringLiteral("-")).simplified().replace(u' ', QStringLiteral("-"));
    return name.isEmpty() ? QStringLiteral("zivudev") : firstCharacters(name, longestTitle);
}

QString folderName(const QString &title, Date now)
{
    const QString start = now.toDateTime().toLocalTime().toString(QStringLiteral("yyyyMMdd-HHmmss")) + u'-';
    QString name = safeFilename(title);
    while (QFile::encodeName(start + name).size() > longestName)
        name = firstCharacters(name, characterCount(name) - 1);
    return start + name;
}

QString documentTitle(const KnowledgePackageContent &content)
{
    for (const auto &title : {content.browser ? content.browser->title : std::nullopt, content.source.windowTitle}) {
        if (const QString trimmed = title.value_or(QString()).trimmed(); !trimmed.isEmpty())
            return trimmed;
    }
    return content.source.appName;
}

KnowledgePackageMetadata describe(const KnowledgePackageContent &content, Date now)
{
    const AccessibilitySnapshotText &told = content.accessibility;
    return {.createdAt = now,
            .capture = content.capture,
            .source = content.source,
            .browser = content.browser,
            .files = {},
            .text = {characterCount(content.ocrText), characterCount(told.text), told.nodeCount, told.wasTruncated}};
}

}

KnowledgePackageWriter::KnowledgePackageWriter(QString rootDirectory)
    : m_rootDirectory(std::move(rootDirectory))
{
}

tl::expected<QString, FileError> KnowledgePackageWriter::createFolder(const QString &title, Date now) const
{
    const QString packages = m_rootDirectory + QStringLiteral("/Packages");
    if (const auto made = makePrivateFolder(packages); !made)
        return tl::unexpected(made.error());
    const QString wanted = packages + u'/' + folderName(title, now);
    QString path = wanted;
    for (int counter = 2; ::mkdir(QFile::encodeName(path).constData(), S_IRWXU) != 0; ++counter) {
        if (errno != EEXIST)
            return tl::unexpected(FileError::last(path));
        path = wanted + u'-' + QString::number(counter);
    }
    return path;
}

tl::expected<KnowledgePackageResult, FileError>
KnowledgePackageWriter::writePackage(const KnowledgePackageContent &content, Date now) const
{
    const auto browserTitle = content.browser ? content.browser->title : std::nullopt;
    const auto folder =
        createFolder(browserTitle.value_or(content.source.windowTitle.value_or(content.source.appName)), now);
    if (!folder)
        return tl::unexpected(folder.error());

    KnowledgePackageResult result{.packageDirectory = *folder,
                                  .screenshotPath = {},
                                  .contextText = SuperScreenshotContextFormatter::format(
                                      {documentTitle(content), content.source.sourceURL, content.browser,
                                       content.ocrText, content.accessibility.text}),
                                  .metadata = describe(content, now)};
    const auto path = [&](const QString &name) { return *folder + u'/' + name; };
    const KnowledgePackageFiles &names = result.metadata.files;
    result.screenshotPath = path(names.screenshot);
    const auto metadata = metadataJson(result.metadata);
    if (content.png.isEmpty() || !metadata)
        return tl::unexpected(FileError{*folder, std::make_error_code(std::errc::invalid_argument)});

    return replaceFile(result.screenshotPath, content.png)
        .and_then([&](const auto &) { return replaceFile(path(names.contextMarkdown), result.contextText.toUtf8()); })
        .and_then([&](const auto &) { return replaceFile(path(names.metadata), *metadata); })
        .map([&](const auto &) { return result; });
}

}
