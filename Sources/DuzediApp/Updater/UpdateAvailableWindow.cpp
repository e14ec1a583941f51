#include "Updater/UpdateAvailableWindow.h"

#include "Glass/DocumentView.h"
#include "Glass/GlassContainer.h"
#include "Glass/GlassLabel.h"
#include "Glass/GlassSymbolView.h"
#include "Glass/SymbolImageResolver.h"
#include "Shell/Bundle/AppIconImage.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Updater/AppUpdater.h"

#include <QCloseEvent>
#include <QLabel>
#include <QProgressBar>
#include <QPushButton>
#include <QVBoxLayout>

#include <cmath>

namespace duzedi {

using Phase = UpdaterStatus::Phase;

namespace {

constexpr QSize windowSize{680, 520};
constexpr int iconSize = 72;
constexpr int padding = 24;
constexpr int progressWidth = 360;
constexpr int detailWidth = 440;

QLabel *label(L10nKey key, double size, QFont::Weight weight)
{
    QLabel *result = glassLabel({}, size, weight);
    followLanguage(result, [result, key] { result->setText(text(key)); });
    return result;
}

QPushButton *button(L10nKey key)
{
    auto *result = new QPushButton;
    followLanguage(result, [result, key] { result->setText(text(key)); });
    return result;
}

/// One for which the Return key stands.
QPushButton *mainButton(L10nKey key)
{
    QPushButton *result = button(key);
    result->setDefault(true);
    return result;
}

QLabel *warningSign()
{
    constexpr int size = 30;
    const QColor orange(255, 149, 0);
    auto *sign = new QLabel;
    sign->setPixmap(SymbolImageResolver::icon(QStringLiteral("exclamationmark.triangle.fill"), orange)
                        .pixmap({size, size}, sign->devicePixelRatioF()));
    return sign;
}

}

UpdateAvailableWindow::UpdateAvailableWindow(const AppUpdater &updater)
    : FloatingWindow(windowSize)
    , m_updater(updater)
    , m_version(updater.status().latestVersion.value_or(QString()))
{
    setAttribute(Qt::WA_DeleteOnClose);
    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(padding, padding, padding, 16);
    column->setSpacing(20);
    column->addWidget(header());
    column->addWidget(notesPage(), 1);
    column->addWidget(statusPage(), 1);
    column->addWidget(buttons());

    followLanguage(this, [this] {
        setWindowTitle(text(L10nKey::updatePromptWindowTitle));
        show(m_updater.status());
    });
    connect(&updater, &AppUpdater::statusChanged, this, [this] { show(m_updater.status()); });
}

QWidget *UpdateAvailableWindow::header()
{
    auto *icon = new QLabel;
    icon->setPixmap(AppIconImage::standard().pixmap({iconSize, iconSize}, devicePixelRatioF()));
    m_versionDetail = glassLabel({}, 12.5, QFont::Medium, GlassTextLevel::secondary);
    m_versionDetail->setWordWrap(true);
    QLabel *heading = label(L10nKey::updatePromptHeading, 22, QFont::DemiBold);
    heading->setWordWrap(true);

    auto *texts = new QVBoxLayout;
    texts->setSpacing(7);
    texts->addStretch();
    texts->addWidget(heading);
    texts->addWidget(m_versionDetail);
    texts->addStretch();
    auto *result = new QWidget;
    auto *row = new QHBoxLayout(result);
    row->setContentsMargins(6, 0, 6, 0);
    row->setSpacing(20);
    row->addWidget(icon);
    row->addLayout(texts, 1);
    return result;
}

QWidget *UpdateAvailableWindow::notesPage()
{
    m_notes = new DocumentView(13);
    auto *box = new GlassContainer(glassControlGroupStyle(12));
    auto *inside = new QVBoxLayout(box);
    inside->setContentsMargins(16, 12, 4, 12);
    inside->addWidget(m_notes);

    auto *title = new QHBoxLayout;
    title->setSpacing(8);
    title->addWidget(new GlassSymbolView(QStringLiteral("sparkles"), 18));
    title->addWidget(label(L10nKey::updatePromptReleaseNotes, 16, QFont::DemiBold));
    title->addStretch();
    m_notesPage = new QWidget;
    auto *column = new QVBoxLayout(m_notesPage);
    column->setContentsMargins(0, 0, 0, 0);
    column->setSpacing(12);
    column->addLayout(title);
    column->addWidget(box, 1);
    return m_notesPage;
}

QWidget *UpdateAvailableWindow::statusPage()
{
    m_warning = warningSign();
    m_progress = new QProgressBar;
    m_progress->setTextVisible(false);
    m_progress->setFixedWidth(progressWidth);
    m_title = glassLabel({}, 16, QFont::DemiBold);
    m_detail = glassLabel({}, 12.5, QFont::Medium, GlassTextLevel::secondary);
    m_detail->setWordWrap(true);
    m_detail->setAlignment(Qt::AlignHCenter);
    m_detail->setFixedWidth(detailWidth);

    m_statusPage = new QWidget;
    auto *column = new QVBoxLayout(m_statusPage);
    column->setSpacing(14);
    column->addStretch();
    for (QWidget *part : std::initializer_list<QWidget *>{m_warning, m_progress, m_title, m_detail})
        column->addWidget(part, 0, Qt::AlignHCenter);
    column->addStretch();
    return m_statusPage;
}

QWidget *UpdateAvailableWindow::buttons()
{
    m_skip = button(L10nKey::updatePromptSkipVersion);
    m_remind = button(L10nKey::updatePromptRemindLater);
    m_install = mainButton(L10nKey::updatePromptInstallNow);
    m_close = button(L10nKey::updatePromptClose);
    m_retry = mainButton(L10nKey::updatePromptRetry);
    connect(m_skip, &QPushButton::clicked, this, &UpdateAvailableWindow::skipChosen);
    connect(m_remind, &QPushButton::clicked, this, &UpdateAvailableWindow::remindChosen);
    connect(m_install, &QPushButton::clicked, this, &UpdateAvailableWindow::installChosen);
    connect(m_close, &QPushButton::clicked, this, &QWidget::close);
    connect(m_retry, &QPushButton::clicked, this, &UpdateAvailableWindow::retryChosen);

    auto *result = new QWidget;
    auto *row = new QHBoxLayout(result);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(10);
    row->addWidget(m_skip);
    row->addStretch();
    for (QPushButton *other : {m_remind, m_install, m_close, m_retry})
        row->addWidget(other);
    return result;
}

void UpdateAvailableWindow::show(const UpdaterStatus &status)
{
    const bool isOffer = status.phase == Phase::updateAvailable;
    const bool isError = status.phase == Phase::error;
    const bool wasOffer = !m_notesPage->isHidden();
    m_versionDetail->setText(LocalizationStore::shared().format(
        L10nKey::updatePromptVersionDetail, {status.latestVersion.value_or(m_version), status.currentVersion}));
    if (isOffer) {
        const QString notes = status.releaseNotes.value_or(QString()).trimmed();
        m_notes->showMarkdown(notes.isEmpty() ? text(L10nKey::updatePromptReleaseNotesFallback) : notes);
    }
    m_notesPage->setVisible(isOffer);
    m_statusPage->setVisible(!isOffer);

    const int percent = static_cast<int>(std::round(status.progress.fraction() * 100));
    m_progress->setRange(0, percent > 0 ? 100 : 0); // else it runs to and fro
    m_progress->setValue(percent);
    m_progress->setVisible(status.isWorking());
    m_warning->setVisible(!status.isWorking());
    m_title->setText(status.title());
    m_detail->setText(status.detail());

    m_skip->setVisible(isOffer);
    m_remind->setVisible(isOffer);
    m_install->setVisible(isOffer);
    m_install->setEnabled(m_updater.canInstall());
    m_close->setVisible(!isOffer && !status.isWorking());
    m_retry->setVisible(isError);
    m_retry->setEnabled(m_updater.canCheck());
    if (isOffer && !wasOffer)
        m_install->setFocus();
    else if (isError)
        m_retry->setFocus();
}

void UpdateAvailableWindow::closeEvent(QCloseEvent *event)
{
    FloatingWindow::closeEvent(event);
    if (m_updater.status().phase == Phase::updateAvailable)
        Q_EMIT remindChosen();
}

}
