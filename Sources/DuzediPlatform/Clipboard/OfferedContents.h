#pragma once

#include <QByteArray>
#include <QList>
#include <QString>
#include <QUrl>

/// How contents are offered by other programs, whoever reads them.
namespace duzedi {

class SelectionReader;

/// Those of the offered formats that are pictures and can be decoded here, the lossless ones that programs prefer
/// first.
[[nodiscard]] QList<QByteArray> offeredImageFormats(const QList<QByteArray> &offered);
[[nodiscard]] QString readOfferedText(SelectionReader &reader, const QList<QByteArray> &offered);

/// The ones that lie on this computer.
[[nodiscard]] QList<QUrl> localFiles(const QList<QUrl> &urls);
[[nodiscard]] QList<QUrl> filesOfUriList(const QByteArray &list);

}
