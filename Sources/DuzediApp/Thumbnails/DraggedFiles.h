#pragma once

#include <QMimeData>

namespace duzedi {

/// Files on their way into another program. A single picture is offered as a picture too, for programs that take no
/// files; it is read only when one asks for it.
class DraggedFiles : public QMimeData {
    Q_OBJECT

public:
    explicit DraggedFiles(const QList<QUrl> &files);

    [[nodiscard]] QStringList formats() const override;
    [[nodiscard]] bool hasFormat(const QString &format) const override;

protected:
    [[nodiscard]] QVariant retrieveData(const QString &format, QMetaType preferred) const override;

private:
    QString m_picture; // the path
    QString m_pictureType;
};

}
