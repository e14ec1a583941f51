#pragma once

#include <QWidget>

namespace duzedi {

/// The path of a file or folder on one line. Where it is too long, its middle is left out.
class ElidedPath : public QWidget {
    Q_OBJECT

public:
    explicit ElidedPath(const QFont &font);

    void setPath(const QString &path);

    [[nodiscard]] QSize sizeHint() const override;

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    QString m_path;
};

}
