#include "Editor/Toolbars/ToolbarToolTip.h"

#include "Editor/Toolbars/EditorToolbar.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassShape.h"

#include <QEvent>
#include <QPainter>

#include <algorithm>

namespace duzedi {

namespace {

constexpr int gap = 7; // to the bar
constexpr QSize padding(9, 5);
constexpr double cornerRadius = 6;

}

ToolbarToolTip::ToolbarToolTip(QWidget *toolbar)
    : QWidget(toolbar->parentWidget())
    , m_toolbar(toolbar)
{
    setAttribute(Qt::WA_TransparentForMouseEvents);
    setFont(glassFont(12, QFont::Medium));
    hide();
    connect(toolbar, &QObject::destroyed, this, &QObject::deleteLater);
}

void ToolbarToolTip::watch(QWidget *control)
{
    control->installEventFilter(this);
}

bool ToolbarToolTip::eventFilter(QObject *watched, QEvent *event)
{
    switch (event->type()) {
    case QEvent::ToolTip:
        showFor(*static_cast<QWidget *>(watched));
        event->setAccepted(isVisible()); // then the next control's comes at once
        return true;
    case QEvent::Leave:
    case QEvent::Hide:
    case QEvent::MouseButtonPress:
    case QEvent::Wheel:
        hide();
        return false;
    default:
        return false;
    }
}

void ToolbarToolTip::showFor(const QWidget &control)
{
    m_text = control.toolTip();
    if (m_text.isEmpty()) {
        hide();
        return;
    }
    const QSize size = fontMetrics().size(Qt::TextSingleLine, m_text) + 2 * padding;
    const QRect bar = m_toolbar->geometry();
    const QRect room = parentWidget()->rect();
    const int middle = control.mapTo(m_toolbar, control.rect().center()).x() + bar.x();
    const int left = std::clamp(middle - size.width() / 2, 0, std::max(0, room.width() - size.width()));
    const QRect above(QPoint(left, bar.top() - gap - size.height()), size);
    const QRect below(QPoint(left, bar.bottom() + 1 + gap), size);
    setGeometry(faults(below) < faults(above) ? below : above);
    update();
    show();
    raise();
}

/// What speaks against a place. Each of these outweighs those after it.
int ToolbarToolTip::faults(const QRect &place) const
{
    const auto bars = parentWidget()->findChildren<EditorToolbar *>(Qt::FindDirectChildrenOnly);
    const bool isCut = !parentWidget()->rect().contains(place);
    const bool coversBar = std::any_of(bars.begin(), bars.end(), [&](const auto *bar) {
        return bar->isVisible() && bar->geometry().intersects(place);
    });
    return 4 * isCut + 2 * coversBar + m_picture.intersects(place);
}

void ToolbarToolTip::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.fillPath(glassRoundedRect(rect(), cornerRadius), QColor(34, 36, 42, 240));
    painter.setPen(QColor(255, 255, 255, 56)); // seen on a black picture
    painter.drawPath(glassRoundedRect(QRectF(rect()).adjusted(0.5, 0.5, -0.5, -0.5), cornerRadius - 0.5));
    painter.setPen(Qt::white);
    painter.drawText(rect(), Qt::AlignCenter | Qt::TextSingleLine, m_text);
}

}
