#include "Pins/PinnedTextContentView.h"

#include "Clipboard/Clipboard.h"
#include "Glass/ColorSafety.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassIconButton.h"
#include "Glass/GlassShape.h"
#include "Pins/PinnedScreenshotWindow.h"
#include "Pins/PinnedTextResizeHandleView.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QHBoxLayout>
#include <QMouseEvent>
#include <QPainter>
#include <QPlainTextEdit>
#include <QPushButton>

#include <algorithm>

namespace duzedi {

namespace {

constexpr int barHeight = 42;

/// Somebody may have copied a whole log, which would take minutes to be set in lines.
QString shownPart(const QString &text)
{
    constexpr qsizetype most = 100'000;
    return text.size() > most ? text.left(most) + QChar(0x2026) : text;
}

QPlainTextEdit *makeTextView(const QString &text)
{
    auto *view = new QPlainTextEdit(shownPart(text));
    view->setReadOnly(true);
    view->setTextInteractionFlags(Qt::TextSelectableByMouse | Qt::TextSelectableByKeyboard);
    view->setFrameShape(QFrame::NoFrame);
    view->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    view->setFont(glassFont(14));
    view->document()->setDocumentMargin(11);
    view->viewport()->setAutoFillBackground(false); // the note shows its own round corners
    return view;
}

}

PinnedTextContentView::PinnedTextContentView(const PinnedTextOptions &options, Clipboard &clipboard)
    : m_options(options)
    , m_clipboard(clipboard)
    , m_text(makeTextView(options.text))
    , m_resizeHandle(new PinnedTextResizeHandleView(this))
{
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 1);
    layout->setSpacing(0);
    layout->addLayout(makeBar());
    layout->addWidget(m_text);
    m_resizeHandle->raise();
}

PinnedScreenshotWindow &PinnedTextContentView::pin() const
{
    return static_cast<PinnedScreenshotWindow &>(*window());
}

QLayout *PinnedTextContentView::makeBar()
{
    auto *copy = new QPushButton;
    copy->setFont(glassFont(11, QFont::DemiBold));
    followLanguage(copy, [copy] {
        copy->setText(text(L10nKey::pinnedTextCopyAll));
        copy->setFixedHeight(std::max(24, copy->fontMetrics().size(0, copy->text()).height() + 4)); // Tibetan is high
    });
    copy->setMinimumWidth(86);
    copy->setFocusPolicy(Qt::TabFocus);
    connect(copy, &QPushButton::clicked, this, &PinnedTextContentView::copyAll);

    auto *close = new GlassIconButton(QStringLiteral("xmark"), L10nKey::alertClose);
    close->setTileSize(20);
    close->setSymbolSize(11);
    connect(close, &QAbstractButton::clicked, this, [this] { pin().closeOnce(); });

    auto *bar = new QHBoxLayout;
    bar->setContentsMargins(10, 9, 10, 9);
    bar->addWidget(copy);
    bar->addStretch();
    bar->addWidget(close);
    return bar;
}

void PinnedTextContentView::copyAll() const
{
    m_clipboard.copyText(m_options.text);
}

void PinnedTextContentView::paintEvent(QPaintEvent *)
{
    const RuzidizoGlassTheme &theme = glassTheme(*this);
    const QColor paper = composedOver(theme.elevatedSurfaceFill, theme.windowBackgroundTop);
    const double radius = pin().shownCornerRadius();
    const QRectF bounds = rect();

    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.fillPath(glassRoundedRect(bounds, radius), paper);
    painter.save();
    painter.setClipRect(QRect(0, 0, width(), barHeight));
    painter.fillPath(glassRoundedRect(bounds, radius), composedOver(theme.controlFill, paper));
    painter.restore();
    painter.fillRect(QRect(0, barHeight - 1, width(), 1), theme.separator);
    painter.setPen(QPen(QColor(128, 128, 128, 110), 1));
    painter.drawPath(glassRoundedRect(bounds.adjusted(0.5, 0.5, -0.5, -0.5), radius - 0.5));
}

void PinnedTextContentView::resizeEvent(QResizeEvent *event)
{
    QWidget::resizeEvent(event);
    m_resizeHandle->move(width() - m_resizeHandle->width(), height() - m_resizeHandle->height());
}

void PinnedTextContentView::mousePressEvent(QMouseEvent *event)
{
    if (event->button() == Qt::LeftButton)
        pin().beginMove(event->globalPosition());
}

void PinnedTextContentView::mouseMoveEvent(QMouseEvent *event)
{
    pin().continueMove(event->globalPosition());
}

void PinnedTextContentView::mouseReleaseEvent(QMouseEvent *)
{
    pin().endMove();
}

void PinnedTextContentView::mouseDoubleClickEvent(QMouseEvent *event)
{
    if (event->button() != Qt::LeftButton && event->button() != Qt::RightButton)
        return;
    const auto action =
        event->button() == Qt::RightButton ? m_options.rightDoubleClickAction : m_options.leftDoubleClickAction;
    if (action == PinnedMouseDoubleClickAction::copyAndClose)
        copyAll();
    if (action != PinnedMouseDoubleClickAction::none)
        pin().closeOnce();
}

}
