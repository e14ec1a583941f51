#include "Thumbnails/DraggedFiles.h"

#include "Storage/Files.h"

#include <QMimeDatabase>
#include <QUrl>

namespace duzedi {

DraggedFiles::DraggedFiles(const QList<QUrl> &files)
{
    setUrls(files);
    if (files.size() != 1)
        return;
    const QString path = files.first().toLocalFile();
    const QString type = QMimeDatabase().mimeTypeForFile(path, QMimeDatabase::MatchExtension).name();
    if (type.startsWith(QLatin1String("image/"))) {
        m_picture = path;
        m_pictureType = type;
    }
}

QStringList DraggedFiles::formats() const
{
    QStringList formats = QMimeData::formats();
    if (!m_pictureType.isEmpty())
        formats.append(m_pictureType);
    return formats;
}

bool DraggedFiles::hasFormat(const QString &format) const
{
    return formats().contains(format);
}

QVariant DraggedFiles::retrieveData(const QString &format, QMetaType preferred) const
{
    if (format != m_pictureType || format.isEmpty())
        return QMimeData::retrieveData(format, preferred);
    const auto content = readFile(m_picture);
    return content ? content->data : QByteArray();
}

}
