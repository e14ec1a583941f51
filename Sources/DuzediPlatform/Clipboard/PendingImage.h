#pragma once

#include <QImage>
#include <QMimeData>

namespace duzedi {

/// A picture on the clipboard that becomes a PNG only when somebody asks for it.
class PendingImage : public QMimeData {
    Q_OBJECT

public:
    explicit PendingImage(const QImage &image)
        : m_image(image)
    {
    }

    [[nodiscard]] QStringList formats() const override;
    [[nodiscard]] bool hasFormat(const QString &format) const override;

protected:
    [[nodiscard]] QVariant retrieveData(const QString &format, QMetaType preferred) const override;

private:
    QImage m_image;
    mutable QByteArray m_png;
};

}
