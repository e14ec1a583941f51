#include "ShowcaseDesktop.h"

#include <QPainter>
#include <QPainterPath>

#include <algorithm>

namespace {

constexpr QColor ink(38, 50, 56);
constexpr QColor paleInk(120, 134, 142);
constexpr QColor accent(0, 121, 107);

void write(QPainter &painter, QRect rect, const QString &text, int pixels, const QColor &color,
           int flags = Qt::AlignLeft | Qt::AlignVCenter, QFont::Weight weight = QFont::Normal)
{
    QFont font(QStringLiteral("Noto Sans"), -1, weight);
    font.setPixelSize(pixels);
    painter.setFont(font);
    painter.setPen(color);
    painter.drawText(rect, flags, text);
}

void drawHill(QPainter &painter, QSize size, double top, double swing, const QColor &color)
{
    QPainterPath hill(QPointF(0, size.height() * top));
    hill.cubicTo(size.width() * 0.3, size.height() * (top - swing), size.width() * 0.6, size.height() * (top + swing),
                 size.width(), size.height() * (top - swing / 2));
    hill.lineTo(size.width(), size.height());
    hill.lineTo(0, size.height());
    painter.fillPath(hill, color);
}

void drawGuests(QPainter &painter, QRect area)
{
    const std::pair<const char *, int> days[] = {{"Mon", 112}, {"Tue", 98},  {"Wed", 131}, {"Thu", 124},
                                                 {"Fri", 168}, {"Sat", 236}, {"Sun", 187}};
    const int step = area.width() / static_cast<int>(std::size(days));
    int x = area.left();
    for (const auto &[day, guests] : days) {
        const int height = guests * (area.height() - 50) / 240;
        const QRect bar(x + step / 5, area.bottom() - 26 - height, step * 3 / 5, height);
        painter.fillRect(bar, guests > 200 ? accent : QColor(128, 203, 196));
        write(painter, {x, bar.top() - 22, step, 20}, QString::number(guests), 13, ink, Qt::AlignCenter);
        write(painter, {x, area.bottom() - 22, step, 20}, QLatin1String(day), 13, paleInk, Qt::AlignCenter);
        x += step;
    }
    painter.fillRect(area.left(), area.bottom() - 26, area.width(), 1, QColor(207, 216, 220));
}

}

ShowcaseDesktop::ShowcaseDesktop(QSize screen)
{
    m_wallpaper.setWindowFlags(Qt::BypassWindowManagerHint);
    m_wallpaper.setGeometry(QRect({}, screen));
    m_wallpaper.show();
    m_wallpaper.lower();
    m_page.setWindowTitle(QStringLiteral("Harbour Coffee"));
    m_page.setGeometry(screen.width() / 2 - 380, 90, 760, 500);
    m_page.show();
}

void ShowcaseDesktop::Wallpaper::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.fillRect(rect(), QColor(179, 216, 226));
    drawHill(painter, size(), 0.55, 0.25, QColor(126, 178, 190));
    drawHill(painter, size(), 0.72, -0.2, QColor(84, 143, 153));
    drawHill(painter, size(), 0.86, 0.15, QColor(52, 104, 114));
}

void ShowcaseDesktop::Page::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    painter.fillRect(rect(), Qt::white);
    write(painter, {40, 26, 500, 40}, QStringLiteral("Harbour Coffee"), 28, ink, Qt::AlignLeft, QFont::Bold);
    write(painter, {40, 70, 500, 24}, QStringLiteral("Guests per day, first week of June"), 15, paleInk);
    drawGuests(painter, {40, 110, 680, 270});
    write(painter, {40, 404, 680, 24}, QStringLiteral("Would you like to work with us at the weekend?"), 15, ink,
          Qt::AlignLeft, QFont::DemiBold);
    write(painter, {40, 432, 680, 24}, QStringLiteral("Call Marta Holm:  555 0142 87"), 15, ink);
}
