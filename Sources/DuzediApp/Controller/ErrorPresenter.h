#pragma once

#include <QPointer>

class QMessageBox;

namespace duzedi {

/// Tells the user of a failure, in one small window that holds up nothing. A new failure takes the place of the last.
class ErrorPresenter {
public:
    ErrorPresenter() = default;
    ~ErrorPresenter();
    ErrorPresenter(const ErrorPresenter &) = delete;
    ErrorPresenter &operator=(const ErrorPresenter &) = delete;

    void show(const QString &message);

private:
    QPointer<QMessageBox> m_box;
};

}
