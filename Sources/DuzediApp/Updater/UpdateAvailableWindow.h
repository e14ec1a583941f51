#pragma once

#include "Glass/FloatingWindow.h"

class QLabel;
class QProgressBar;
class QPushButton;

namespace duzedi {

class AppUpdater;
class DocumentView;
struct UpdaterStatus;

/// Offers a newer version, then shows how its installation goes. Closing it while it offers something means: later.
class UpdateAvailableWindow : public FloatingWindow {
    Q_OBJECT

public:
    explicit UpdateAvailableWindow(const AppUpdater &updater);

    /// The one that it offered first.
    [[nodiscard]] const QString &version() const { return m_version; }

Q_SIGNALS:
    void skipChosen();
    void remindChosen();
    void installChosen();
    void retryChosen();

protected:
    void closeEvent(QCloseEvent *event) override;

private:
    [[nodiscard]] QWidget *header();
    [[nodiscard]] QWidget *notesPage();
    [[nodiscard]] QWidget *statusPage();
    [[nodiscard]] QWidget *buttons();
    void show(const UpdaterStatus &status);

    const AppUpdater &m_updater;
    const QString m_version;
    QLabel *m_versionDetail;
    QWidget *m_notesPage;
    DocumentView *m_notes;
    QWidget *m_statusPage;
    QLabel *m_warning;
    QProgressBar *m_progress;
    QLabel *m_title;
    QLabel *m_detail;
    QPushButton *m_skip;
    QPushButton *m_remind;
    QPushButton *m_install;
    QPushButton *m_close;
    QPushButton *m_retry;
};

}
