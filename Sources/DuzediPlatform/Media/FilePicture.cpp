#include "Media/FilePicture.h"

#include "Imaging/PictureFile.h"
#include "Media/MovieReader.h"

namespace duzedi {

QImage filePicture(const QString &path, QSize box)
{
    const QImage picture = readPicture(path, box);
    return picture.isNull() ? firstMoviePicture(path, box).value_or(QImage()) : picture;
}

QSize filePictureSize(const QString &path)
{
    const QSize size = pictureSize(path);
    return size.isEmpty() ? movieSize(path) : size;
}

}
