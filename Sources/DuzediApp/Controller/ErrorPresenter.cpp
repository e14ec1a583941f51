#include "Controller/ErrorPresenter.h"

#include <QMessageBox>

namespace duzedi {

ErrorPresenter::~ErrorPresenter()
{
    delete m_box;
}

void ErrorPresenter::show(const QString &message)
{
    if (!m_box) {
        m_box = new QMessageBox(QMessageBox::Warning, QStringLiteral("Ruzidizo"), {}, QMessageBox::Ok);
        m_box->setAttribute(Qt::WA_DeleteOnClose);
        m_box->setModal(false);
        m_box->setWindowFlag(Qt::WindowStaysOnTopHint); // the settings do as well
        m_box->setTextFormat(Qt::PlainText); // messages quote names from outside
    }
    m_box->setText(message);
    m_box->show();
    m_box->raise();
    m_box->activateWindow();
}

}
