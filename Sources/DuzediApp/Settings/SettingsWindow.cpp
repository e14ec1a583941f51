#include "Settings/SettingsWindow.h"

#include "Glass/GlassSymbolView.h"
#include "Settings/Cards/SettingsCards.h"
#include "Settings/Controls/SettingsLabel.h"
#include "Settings/SettingsCard.h"
#include "Settings/SettingsHeader.h"
#include "Settings/SettingsSearchPolicy.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QEvent>
#include <QLabel>
#include <QScrollArea>
#include <QScrollBar>
#include <QTimer>
#include <QVBoxLayout>

#include <algorithm>

namespace duzedi {

namespace {

constexpr QSize windowSize{700, 680};
constexpr int margin = 24;
constexpr int headerSpacing = 14;
constexpr int cardSpacing = 16;

QWidget *nothingFoundNotice()
{
    auto *box = new GlassContainer(glassPanelStyle({22, 12, 6, std::nullopt}));
    box->setMinimumHeight(260);
    auto *column = new QVBoxLayout(box);
    column->setSpacing(10);
    column->addStretch();
    column->addWidget(new GlassSymbolView(QStringLiteral("magnifyingglass"), 30, GlassTextLevel::tertiary), 0,
                      Qt::AlignCenter);
    QLabel *notice = settingsLabel(L10nKey::settingsSearchNoResults, 14, QFont::DemiBold, GlassTextLevel::secondary);
    notice->setAlignment(Qt::AlignCenter);
    column->addWidget(notice);
    column->addStretch();
    return box;
}

}

SettingsWindow::SettingsWindow(SettingsHost host)
    : FloatingWindow(windowSize)
    , m_context(std::move(host))
    , m_header(new SettingsHeader)
    , m_scroller(new QScrollArea)
    , m_column(new QVBoxLayout)
    , m_nothingFound(nothingFoundNotice())
{
    auto *content = new QWidget;
    content->setLayout(m_column);
    // The scroll bar stands in the margin.
    m_column->setContentsMargins(margin, 4, margin - m_scroller->verticalScrollBar()->sizeHint().width(), margin);
    m_column->setSpacing(cardSpacing);
    m_column->addWidget(m_nothingFound);
    m_column->addStretch();

    m_scroller->setFrameShape(QFrame::NoFrame);
    m_scroller->setWidgetResizable(true);
    m_scroller->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    m_scroller->setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOn);
    m_scroller->setWidget(content);
    m_scroller->viewport()->setAutoFillBackground(false);
    content->setAutoFillBackground(false);

    auto *top = new QVBoxLayout;
    top->setContentsMargins(margin, margin, margin, 0);
    top->addWidget(m_header);
    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(0, 0, 0, 0);
    column->setSpacing(headerSpacing);
    column->addLayout(top);
    column->addWidget(m_scroller, 1);

    connect(m_header, &SettingsHeader::changed, this, [this] {
        showCards();
        m_scroller->verticalScrollBar()->setValue(0);
    });
    followLanguage(this, [this] {
        setWindowTitle(text(L10nKey::settingsWindowTitle));
        showCards(); // a search finds others
    });
}

SettingsWindow::~SettingsWindow()
{
    delete m_scroller; // the cards need their context to the end
}

void SettingsWindow::open()
{
    present();
    m_header->setFocus();
}

void SettingsWindow::open(SettingsCardKind kind)
{
    m_header->showCategory(SettingsSearchPolicy::category(kind));
    showCards();
    open();
    // Once the cards have their places
    QTimer::singleShot(0, this, [this, kind] { m_scroller->verticalScrollBar()->setValue(card(kind)->y()); });
}

void SettingsWindow::changeEvent(QEvent *event)
{
    FloatingWindow::changeEvent(event);
    // The user may have been in the desktop's settings.
    if (event->type() == QEvent::ActivationChange && isActiveWindow())
        QTimer::singleShot(0, this, m_context.host().refreshPermissions);
}

void SettingsWindow::showCards()
{
    setUpdatesEnabled(false);
    while (m_column->count() > 0)
        delete m_column->takeAt(0);
    const auto visible = SettingsSearchPolicy::visibleCards(m_header->category(), m_header->query());
    for (const auto &[kind, card] : m_cards)
        card->setVisible(std::find(visible.begin(), visible.end(), kind) != visible.end());
    for (const SettingsCardKind kind : visible) {
        if (kind == SettingsCardKind::updates && !m_context.host().updates)
            continue;
        m_column->addWidget(card(kind));
        card(kind)->show(); // a new one would take its place only later
    }
    m_nothingFound->setVisible(m_column->isEmpty());
    orderTabs();
    m_column->addWidget(m_nothingFound);
    m_column->addStretch();
    setUpdatesEnabled(true);
}

/// The Tab key goes from card to card as they stand, in whatever order they were made.
void SettingsWindow::orderTabs()
{
    QWidget *last = nullptr;
    for (int i = 0; i < m_column->count(); ++i) {
        for (QWidget *widget : m_column->itemAt(i)->widget()->findChildren<QWidget *>()) {
            if (!(widget->focusPolicy() & Qt::TabFocus) || widget->window() != this) // but in a list that opens
                continue;
            if (last)
                setTabOrder(last, widget);
            last = widget;
        }
    }
}

SettingsCard *SettingsWindow::card(SettingsCardKind kind)
{
    SettingsCard *&card = m_cards[kind];
    if (!card)
        card = makeSettingsCard(kind, m_context);
    return card;
}

}
