#include "Media/GifChange.h"

#include <algorithm>
#include <cstring>

namespace duzedi {

namespace {

const QRgb *row(const QImage &image, int y)
{
    return reinterpret_cast<const QRgb *>(image.constScanLine(y));
}

QRect changedRect(const QImage &picture, const QImage &before)
{
    if (before.isNull())
        return picture.rect();
    const int width = picture.width();
    int left = width, right = -1, top = -1, bottom = -1;
    for (int y = 0; y < picture.height(); ++y) {
        const QRgb *now = row(picture, y);
        const QRgb *then = row(before, y);
        if (std::memcmp(now, then, static_cast<std::size_t>(width) * sizeof(QRgb)) == 0)
            continue;
        if (top < 0)
            top = y;
        bottom = y;
        left = static_cast<int>(std::mismatch(now, now + left, then).first - now);
        int end = width - 1;
        while (end > right && now[end] == then[end])
            --end;
        right = end;
    }
    return top < 0 ? QRect() : QRect(QPoint(left, top), QPoint(right, bottom));
}

/// Numbers colours in the order in which they come. A table of open places, since nearly every pixel asks.
class ColorNumbers {
public:
    explicit ColorNumbers(GifColors &colors)
        : m_colors(colors)
        , m_places(1024, none)
    {
    }

    unsigned number(QRgb color)
    {
        if (!m_colors.colors.empty() && color == m_last)
            return m_lastNumber;
        std::size_t place = placeOf(color);
        if (m_places[place] == none) {
            if (2 * m_colors.colors.size() >= m_places.size()) {
                grow();
                place = placeOf(color);
            }
            m_places[place] = static_cast<unsigned>(m_colors.colors.size());
            m_colors.colors.push_back(color);
            m_colors.counts.push_back(0);
        }
        m_last = color;
        return m_lastNumber = m_places[place];
    }

private:
    static constexpr unsigned none = ~0U;

    [[nodiscard]] std::size_t placeOf(QRgb color) const
    {
        std::size_t place = (color * 2654435761U >> 8) & (m_places.size() - 1);
        while (m_places[place] != none && m_colors.colors[m_places[place]] != color)
            place = (place + 1) & (m_places.size() - 1);
        return place;
    }

    void grow()
    {
        m_places.assign(4 * m_places.size(), none);
        for (std::size_t i = 0; i < m_colors.colors.size(); ++i)
            m_places[placeOf(m_colors.colors[i])] = static_cast<unsigned>(i);
    }

    GifColors &m_colors;
    std::vector<unsigned> m_places; // numbers of colours
    QRgb m_last = 0;
    unsigned m_lastNumber = 0;
};

}

GifChange changeOf(const QImage &picture, const QImage &before)
{
    GifChange change{.rect = changedRect(picture, before), .colors = {}, .pixels = {}};
    change.pixels.reserve(static_cast<std::size_t>(change.rect.width())
                          * static_cast<std::size_t>(change.rect.height()));
    ColorNumbers numbers(change.colors);
    for (int y = change.rect.top(); y <= change.rect.bottom(); ++y) {
        const QRgb *now = row(picture, y);
        const QRgb *then = before.isNull() ? nullptr : row(before, y);
        for (int x = change.rect.left(); x <= change.rect.right(); ++x) {
            if (then && now[x] == then[x]) {
                change.pixels.push_back(GifChange::unchanged);
                continue;
            }
            const unsigned number = numbers.number(now[x] | 0xff000000);
            ++change.colors.counts[number];
            change.pixels.push_back(number);
        }
    }
    return change;
}

}
