#include "Capture/WindowPickerView.h"

#include "Capture/WindowPickerRow.h"
#include "Glass/GlassLabel.h"
#include "Glass/GlassScrollArea.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QButtonGroup>
#include <QKeyEvent>
#include <QLabel>
#include <QPushButton>
#include <QScrollArea>
#include <QScrollBar>
#include <QVBoxLayout>

namespace duzedi {

namespace {

constexpr int padding = 20;
constexpr int sectionSpacing = 16;
constexpr int rowSpacing = 8;
constexpr int scrollBarGap = 8;

}

WindowPickerView::WindowPickerView(const std::vector<CapturedWindowInfo> &windows,
                                   std::function<void(const CapturedWindowInfo &)> onSelect,
                                   std::function<void()> onCancel)
    : m_onSelect(std::move(onSelect))
    , m_rows(new QButtonGroup(this))
    , m_heading(glassLabel({}, 18, QFont::DemiBold))
    , m_description(glassLabel({}, 13, QFont::Normal, GlassTextLevel::secondary))
    , m_cancel(new QPushButton)
    , m_start(new QPushButton)
{
    m_description->setWordWrap(true);
    m_cancel->setAutoDefault(false);
    m_start->setDefault(true);
    m_start->setEnabled(false);

    auto *buttons = new QHBoxLayout;
    buttons->addWidget(m_cancel);
    buttons->addStretch();
    buttons->addWidget(m_start);

    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(padding, padding, padding, padding);
    column->setSpacing(sectionSpacing);
    column->addWidget(m_heading);
    column->addWidget(m_description);
    column->addWidget(makeList(windows), 1);
    column->addLayout(buttons);

    connect(m_rows, &QButtonGroup::buttonToggled, this,
            [this] { m_start->setEnabled(m_rows->checkedButton() != nullptr); });
    connect(m_start, &QPushButton::clicked, this, &WindowPickerView::confirm);
    connect(m_cancel, &QPushButton::clicked, this, std::move(onCancel));
    followLanguage(this, [this] { readTexts(); });
    setFocusPolicy(Qt::ClickFocus); // no stop for the Tab key
}

void WindowPickerView::keyPressEvent(QKeyEvent *event)
{
    const bool isArrow = event->key() == Qt::Key_Down || event->key() == Qt::Key_Up;
    if (!isArrow || m_rows->checkedButton() || m_rows->buttons().isEmpty()) {
        QWidget::keyPressEvent(event);
        return;
    }
    m_rows->buttons().first()->setFocus(Qt::TabFocusReason);
    m_rows->buttons().first()->click();
}

QWidget *WindowPickerView::makeList(const std::vector<CapturedWindowInfo> &windows)
{
    auto *list = new QWidget;
    auto *column = new QVBoxLayout(list);
    column->setContentsMargins(0, 0, scrollBarGap, 0);
    column->setSpacing(rowSpacing);
    for (const CapturedWindowInfo &window : windows) {
        auto *row = new WindowPickerRow(window);
        m_rows->addButton(row);
        column->addWidget(row);
    }
    column->addStretch();

    QScrollArea *area = glassScrollArea(list);
    connect(m_rows, &QButtonGroup::buttonClicked, area,
            [area](QAbstractButton *row) { area->ensureWidgetVisible(row); });
    return area;
}

void WindowPickerView::readTexts()
{
    m_heading->setText(text(L10nKey::windowPickerHeading));
    m_description->setText(text(L10nKey::windowPickerDescription));
    m_cancel->setText(text(L10nKey::windowPickerCancel));
    m_start->setText(text(L10nKey::windowPickerStartRecording));
}

void WindowPickerView::confirm()
{
    if (const auto *row = qobject_cast<WindowPickerRow *>(m_rows->checkedButton()))
        m_onSelect(row->info());
}

}
