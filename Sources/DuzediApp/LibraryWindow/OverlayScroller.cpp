#include "LibraryWindow/OverlayScroller.h"

#include "Glass/GlassSliderPainter.h"

#include <QAbstractScrollArea>
#include <QEvent>

#include <chrono>

namespace duzedi {

using namespace std::chrono_literals;

OverlayScroller::OverlayScroller(QAbstractScrollArea &area)
    : QScrollBar(Qt::Vertical, &area)
    , m_area(area)
{
    area.setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    area.setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    area.installEventFilter(this);
    setRange(0, 0);
    hide();
    m_hiding.setSingleShot(true);
    m_hiding.setInterval(900ms);
    connect(&m_hiding, &QTimer::timeout, this, &QWidget::hide);

    QScrollBar *content = area.verticalScrollBar();
    connect(content, &QScrollBar::rangeChanged, this, [this, content](int minimum, int maximum) {
        setRange(minimum, maximum);
        setPageStep(content->pageStep());
        setSingleStep(content->singleStep());
        if (maximum <= minimum)
            hide();
    });
    connect(content, &QScrollBar::valueChanged, this, [this](int value) {
        setValue(value);
        reveal();
        m_hiding.start();
    });
    connect(this, &QScrollBar::valueChanged, content, &QScrollBar::setValue);
}

bool OverlayScroller::eventFilter(QObject *watched, QEvent *event)
{
    switch (event->type()) {
    case QEvent::Resize:
        place();
        break;
    case QEvent::Enter:
        m_hiding.stop();
        reveal();
        break;
    case QEvent::Leave:
        m_hiding.start();
        break;
    default:
        break;
    }
    return QScrollBar::eventFilter(watched, event);
}

void OverlayScroller::place()
{
    constexpr int width = GlassSliderPainter::scrollBarWidth;
    setGeometry(m_area.width() - width, 0, width, m_area.height());
}

void OverlayScroller::reveal()
{
    if (maximum() <= minimum() + 1)
        return;
    place();
    raise();
    show();
}

}
