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
        // Above the settings, which stay on top as well. Not a dialog's flags: once it closes, KDE would give the
        // keyboard to another window of this program.
        m_box->setWindowFlags(Qt::Window | Qt::WindowTitleHint | Qt::WindowCloseButtonHint | Qt::WindowStaysOnTopHint);
        m_box->setTextFormat(Qt::PlainText); // messages quote names from outside
    }
    m_box->setText(message);
    m_box->show();
    m_box->raise();
    m_box->activateWindow();
}

}
