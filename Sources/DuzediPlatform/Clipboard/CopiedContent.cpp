#include "Clipboard/CopiedContent.h"

#include "Clipboard/OfferedContents.h"
#include "Clipboard/SelectionReader.h"
#include "Storage/Files.h"

#include <QBuffer>
#include <QFileInfo>
#include <QImageReader>
#include <QMimeDatabase>

#include <algorithm>
#include <chrono>

namespace duzedi {

namespace {

using namespace std::chrono_literals;

constexpr auto patienceForAnswer = 2s;
constexpr auto patienceForContents = 15s; // large pictures come in many pieces
constexpr qint64 largestImageFile = 200 * 1024 * 1024;

/// Whoever offers the hint but not its value has something to hide as well.
bool isSecret(SelectionReader &reader, const QList<QByteArray> &offered)
{
    const QByteArray hint = "x-kde-passwordManagerHint";
    return offered.contains(hint) && reader.read(hint).value_or("secret") == "secret";
}

/// The beginning is enough to tell: the whole picture is decoded only once, by whoever looks into it.
bool isPicture(QByteArray data)
{
    QBuffer buffer(&data);
    return QImageReader(&buffer).canRead();
}

bool isPictureFile(const QUrl &url)
{
    return QMimeDatabase()
        .mimeTypeForFile(url.toLocalFile(), QMimeDatabase::MatchExtension)
        .name()
        .startsWith(QLatin1String("image/"));
}

QByteArray pictureOfFile(const QList<QUrl> &files)
{
    const auto file = std::find_if(files.begin(), files.end(), &isPictureFile);
    if (file == files.end() || QFileInfo(file->toLocalFile()).size() > largestImageFile)
        return {};
    const auto content = readFile(file->toLocalFile()); // only of regular files
    return content && isPicture(content->data) ? content->data : QByteArray();
}

}

CopiedContent readCopiedContent(ClipboardKinds wanted)
{
    SelectionReader reader{QDeadlineTimer(patienceForAnswer)};
    const QList<QByteArray> offered = reader.formats();
    if (offered.isEmpty() || isSecret(reader, offered))
        return {};
    reader.setDeadline(QDeadlineTimer(patienceForContents));

    const bool wantsImage = wanted.testFlag(ClipboardKind::image);
    for (const QByteArray &format : offeredImageFormats(offered)) {
        if (!wantsImage)
            return {};
        if (const QByteArray image = reader.read(format).value_or(QByteArray()); isPicture(image))
            return {{}, image};
    }
    if (offered.contains("text/uri-list")) {
        const QList<QUrl> files = filesOfUriList(reader.read("text/uri-list").value_or(QByteArray()));
        if (!wantsImage && std::any_of(files.begin(), files.end(), &isPictureFile))
            return {};
        if (const QByteArray image = pictureOfFile(files); !image.isEmpty())
            return {{}, image};
    }
    return {wanted.testFlag(ClipboardKind::text) ? readOfferedText(reader, offered) : QString(), {}};
}

}
