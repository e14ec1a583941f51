#include "Imaging/PictureFile.h"

#include "Exports/FileNameBuilder.h"
#include "Imaging/PngEncoder.h"
#include "Storage/UnfinishedFile.h"
#include "Storage/UserFiles.h"

#include <QFileInfo>
#include <QImageReader>

namespace duzedi {

tl::expected<QUrl, FileError> savePicture(const QImage &picture, ExportKind kind, const QString &folder, Date date)
{
    const QByteArray png = encodedPng(picture);
    if (png.isEmpty())
        return tl::unexpected(FileError{folder, std::make_error_code(std::errc::not_enough_memory)});
    return makeFolder(folder)
        .and_then([&] { return UnfinishedFile::create(folder); })
        .and_then([&](const UnfinishedFile &file) {
            return file.write(png).and_then(
                [&] { return FileNameBuilder::moveToFreeName(file.path(), kind, folder, date); });
        });
}

QImage readPicture(const QString &path, QSize box)
{
    if (!QFileInfo(path).isFile()) // a pipe or device would block or never end
        return {};
    QImageReader reader(path);
    reader.setAutoTransform(true);
    if (box.isValid()) {
        // Rotated pictures have their sides the other way round in the file.
        if (reader.transformation() & QImageIOHandler::TransformationRotate90)
            box.transpose();
        const QSize size = reader.size();
        if (size.width() > box.width() || size.height() > box.height())
            reader.setScaledSize(size.scaled(box, Qt::KeepAspectRatio).expandedTo({1, 1}));
    }
    return reader.read();
}

}
