#include "Imaging/PictureFile.h"

#include "Exports/FileNameBuilder.h"
#include "Imaging/PngEncoder.h"
#include "Storage/UnfinishedFile.h"
#include "Storage/UserFiles.h"

#include <QFileInfo>
#include <QImageReader>

namespace duzedi {

namespace {

bool hasPalette(QImage::Format format)
{
    return format == QImage::Format_Indexed8 || format == QImage::Format_Mono || format == QImage::Format_MonoLSB;
}

}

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

QSize pictureSize(const QString &path)
{
    if (!QFileInfo(path).isFile()) // a pipe or device would block or never end
        return {};
    const QImageReader reader(path);
    const QSize size = reader.size();
    return reader.transformation() & QImageIOHandler::TransformationRotate90 ? size.transposed() : size;
}

QImage readPicture(const QString &path, QSize box)
{
    if (!QFileInfo(path).isFile()) // as above
        return {};
    QImageReader reader(path);
    reader.setAutoTransform(true);
    const auto exceeds = [&box](QSize size) {
        return box.isValid() && (size.width() > box.width() || size.height() > box.height());
    };
    const auto fitted = [&box](QSize size) { return size.scaled(box, Qt::KeepAspectRatio).expandedTo({1, 1}); };
    // The reader would make do with the colours of the palette, and hatch the rest.
    if (hasPalette(reader.imageFormat())) {
        const QImage image = reader.read().convertToFormat(QImage::Format_ARGB32_Premultiplied);
        return exceeds(image.size())
            ? image.scaled(fitted(image.size()), Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
            : image;
    }
    // Rotated pictures have their sides the other way round in the file.
    if (reader.transformation() & QImageIOHandler::TransformationRotate90)
        box.transpose();
    if (exceeds(reader.size()))
        reader.setScaledSize(fitted(reader.size()));
    return reader.read();
}

}
