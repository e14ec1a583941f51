#include "Recording/PostProcessingWindow.h"

#include "Glass/GlassAppearance.h"
#include "Glass/GlassBackdrop.h"
#include "Glass/GlassContainer.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassLabel.h"
#include "Glass/GlassScrollArea.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Windows/WindowPresence.h"

#include <QApplication>
#include <QHBoxLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QPainter>
#include <QProgressBar>
#include <QPushButton>
#include <QScreen>
#include <QScrollArea>
#include <QWindow>

#include <algorithm>
#include <cmath>
#include <utility>

namespace duzedi {

namespace {

constexpr QSize smallest(920, 560);
constexpr QSize standard(1040, 640);
constexpr QMargins windowFrame(4, 36, 4, 4); // at least what window managers draw around a window
constexpr int controlsMargin = 18;
constexpr int controlsSpacing = 18;

/// On a small screen they don't fit.
QWidget *scrolled(const std::vector<QWidget *> &widgets)
{
    auto *content = new QWidget;
    auto *items = new QVBoxLayout(content);
    items->setContentsMargins(0, 0, controlsMargin, 0); // where the scroll bar stands
    items->setSpacing(controlsSpacing);
    for (QWidget *widget : widgets)
        items->addWidget(widget);
    items->addStretch();
    return glassScrollArea(content);
}

}

PostProcessingWindow::PostProcessingWindow(L10nKey title, L10nKey exportTitle)
    : QWidget(nullptr, Qt::Window | Qt::CustomizeWindowHint | Qt::WindowTitleHint | Qt::WindowMinimizeButtonHint)
    , m_exportTitle(exportTitle)
{
    setAttribute(Qt::WA_QuitOnClose, false);
    followLanguage(this, [this, title] { setWindowTitle(text(title)); });
}

void PostProcessingWindow::setContent(const Controls &controls, QWidget *preview)
{
    auto *columns = new QHBoxLayout(this);
    columns->setContentsMargins(0, 0, 0, 0);
    columns->setSpacing(0);
    auto *column = new GlassContainer(glassControlGroupStyle(0));
    column->setFixedWidth(controls.width);
    auto *items = new QVBoxLayout(column);
    items->setContentsMargins(controlsMargin, controlsMargin, 0, controlsMargin);
    items->setSpacing(controlsSpacing);
    items->addWidget(glassLabel(text(controls.heading), 17, QFont::DemiBold));
    items->addWidget(scrolled(controls.widgets), 1);
    auto *end = new QVBoxLayout;
    end->setContentsMargins(0, 0, controlsMargin, 0);
    end->setSpacing(controlsSpacing);
    addExport(*end);
    items->addLayout(end);
    columns->addWidget(column);
    columns->addWidget(preview, 1);
    setExporting(false);
}

void PostProcessingWindow::addExport(QVBoxLayout &items)
{
    m_progress = new QWidget;
    auto *progress = new QVBoxLayout(m_progress);
    progress->setContentsMargins(0, 0, 0, 0);
    progress->setSpacing(6);
    m_percentage = glassLabel({}, 12, QFont::Normal, GlassTextLevel::secondary);
    m_percentage->setFont(glassMonospacedFont(12));
    m_bar = new QProgressBar;
    m_bar->setRange(0, 1000);
    m_bar->setTextVisible(false);
    m_bar->setFixedHeight(6);
    auto *state = new QHBoxLayout;
    state->addWidget(glassLabel(text(L10nKey::recordingExporting), 12, QFont::Normal, GlassTextLevel::secondary));
    state->addStretch();
    state->addWidget(m_percentage);
    progress->addLayout(state);
    progress->addWidget(m_bar);
    items.addWidget(m_progress);

    m_cancel = new QPushButton(text(L10nKey::genericCancel));
    m_export = new QPushButton;
    m_export->setDefault(true);
    m_export->setAutoDefault(false); // else it no longer looks like it when something else has the focus
    connect(m_cancel, &QPushButton::clicked, this, &PostProcessingWindow::cancelChosen);
    connect(m_export, &QPushButton::clicked, this, [this] {
        m_error->hide();
        setExporting(true);
        Q_EMIT exportChosen();
    });
    auto *buttons = new QHBoxLayout;
    buttons->addWidget(m_cancel);
    buttons->addStretch();
    buttons->addWidget(m_export);
    items.addLayout(buttons);
    m_error = glassLabel({}, 12);
    m_error->setWordWrap(true);
    m_error->setStyleSheet(QStringLiteral("color: #ff3b30"));
    m_error->hide();
    items.addWidget(m_error);
}

void PostProcessingWindow::setExportProgress(double progress)
{
    const double shown = std::clamp(progress, 0.0, 1.0);
    m_bar->setValue(static_cast<int>(shown * m_bar->maximum()));
    m_percentage->setText(QStringLiteral("%1%").arg(std::lround(100 * shown)));
}

void PostProcessingWindow::showFailure(const QString &message)
{
    setExporting(false);
    m_error->setText(message);
    m_error->show();
}

void PostProcessingWindow::setExporting(bool isExporting)
{
    setExportProgress(0);
    m_progress->setVisible(isExporting);
    m_cancel->setDisabled(isExporting);
    m_export->setDisabled(isExporting);
    m_export->setDefault(!isExporting);
    m_export->setFocus(); // who goes on typing when the window opens doesn't drop the recording
    m_export->setText(text(isExporting ? L10nKey::recordingExportRunning : m_exportTitle));
}

void PostProcessingWindow::presentToFront()
{
    if (!std::exchange(m_hasPlace, true)) {
        const QScreen *screen = QApplication::screenAt(QCursor::pos());
        if (!screen)
            screen = QApplication::primaryScreen();
        const QRect room = screen->availableGeometry().marginsRemoved(windowFrame);
        setMinimumSize(smallest.boundedTo(room.size()));
        resize(standard.boundedTo(room.size()));
        move(room.center() - rect().center() - QPoint(windowFrame.left(), windowFrame.top())); // places the frame
    } else if (isVisible()) {
        moveToCurrentWorkspace(*windowHandle());
    }
    claimUserAction();
    showNormal();
    raise();
    activateWindow();
}

void PostProcessingWindow::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    paintGlassBackdrop(painter, rect(), glassTheme(*this));
}

void PostProcessingWindow::keyPressEvent(QKeyEvent *event)
{
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter)
        m_export->click();
    else
        QWidget::keyPressEvent(event);
}

}
