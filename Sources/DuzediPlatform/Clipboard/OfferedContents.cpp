#include "Clipboard/OfferedContents.h"

#include "Clipboard/SelectionReader.h"

#include <QImageReader>

#include <algorithm>

namespace duzedi {

QList<QByteArray> offeredImageFormats(const QList<QByteArray> &offered)
{
    QList<QByteArray> formats{"image/png", "image/tiff"};
    for (const QByteArray &type : QImageReader::supportedMimeTypes()) {
        if (!formats.contains(type))
            formats.append(type);
    }
    formats.removeIf([&](const QByteArray &format) { return !offered.contains(format); });
    return formats;
}

QString readOfferedText(SelectionReader &reader, const QList<QByteArray> &offered)
{
    for (const char *format : {"UTF8_STRING", "text/plain;charset=utf-8", "text/plain"}) {
        if (offered.contains(format))
            return QString::fromUtf8(reader.read(format).value_or(QByteArray()));
    }
    return offered.contains("STRING") ? QString::fromLatin1(reader.read("STRING").value_or(QByteArray())) : QString();
}

QList<QUrl> localFiles(const QList<QUrl> &urls)
{
    QList<QUrl> files;
    std::copy_if(urls.begin(), urls.end(), std::back_inserter(files),
                 [](const QUrl &url) { return url.isLocalFile(); });
    return files;
}

QList<QUrl> filesOfUriList(const QByteArray &list)
{
    QList<QUrl> urls;
    for (const QByteArray &line : list.split('\n')) {
        if (const QByteArray uri = line.trimmed(); !uri.isEmpty() && !uri.startsWith('#'))
            urls.append(QUrl::fromEncoded(uri));
    }
    return localFiles(urls);
}

}
