#pragma once

#include <QAbstractButton>

namespace duzedi {

class ElidedPath;

/// Shows a folder over the whole width and lets the user choose another one.
class PathRowButton : public QAbstractButton {
    Q_OBJECT

public:
    PathRowButton();

    void setPath(const QString &path);

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    ElidedPath *m_path;
};

}
