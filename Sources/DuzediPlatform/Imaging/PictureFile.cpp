#include "Imaging/PictureFile.h"

#include "Exports/FileNameBuilder.h"
#include "Imaging/PngEncoder.h"

#include <QFileInfo>
#include <QImageReader>
#include <QTemporaryFile>

#include <unistd.h>

namespace duzedi {

namespace {

/// `errno` tells why it failed.
bool write(QTemporaryFile &file, const QByteArray &data)
{
    errno = 0;
    return file.open() && file.write(data) == data.size() && file.flush() && ::fsync(file.handle()) == 0;
}

}

tl::expected<QUrl, FileError> savePicture(const QImage &picture, ExportKind kind, const QString &folder, Date date)
{
    const QByteArray png = encodedPng(picture);
    if (png.isEmpty())
        return tl::unexpected(FileError{folder, std::make_error_code(std::errc::not_enough_memory)});
    if (const auto free = FileNameBuilder::makeFileURL(kind, folder, date); !free) // makes the folder, too
        return free;

    QTemporaryFile file(folder + QStringLiteral("/.XXXXXX.part"));
    if (!write(file, png)) {
        const int reason = errno ? errno : EIO;
        return tl::unexpected(FileError{folder, {reason, std::generic_category()}});
    }
    const auto saved = FileNameBuilder::moveToFreeName(file.fileName(), kind, folder, date);
    file.setAutoRemove(!saved);
    return saved;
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
