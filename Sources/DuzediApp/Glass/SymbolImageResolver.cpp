#include "Glass/SymbolImageResolver.h"

#include <QCache>
#include <QFile>
#include <QGuiApplication>
#include <QIconEngine>
#include <QPainter>
#include <QPalette>
#include <QSvgRenderer>

#include <algorithm>
#include <cmath>

namespace duzedi::SymbolImageResolver {

namespace {

struct Request {
    QString name;
    int pixels = 0;
    QRgb color = 0;

    bool operator==(const Request &) const = default;
};

size_t qHash(const Request &request, size_t seed)
{
    return qHashMulti(seed, request.name, request.pixels, request.color);
}

QString resourcePath(const QString &name)
{
    return QStringLiteral(":/icons/%1.svg").arg(name);
}

/// In the drawings black is ink and white cuts a hole into the ink below it.
void tint(QImage &drawing, const QColor &color)
{
    const int opacity = color.alpha();
    for (int y = 0; y < drawing.height(); ++y) {
        auto *row = reinterpret_cast<QRgb *>(drawing.scanLine(y));
        std::transform(row, row + drawing.width(), row, [&](QRgb pixel) {
            const int ink = std::max(0, qAlpha(pixel) - qRed(pixel));
            return qPremultiply(qRgba(color.red(), color.green(), color.blue(), ink * opacity / 255));
        });
    }
}

QImage render(const Request &request)
{
    QSvgRenderer renderer(resourcePath(request.name));
    QImage image(request.pixels, request.pixels, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    renderer.render(&painter, image.rect());
    painter.end();
    tint(image, QColor::fromRgba(request.color));
    return image;
}

class SymbolIconEngine : public QIconEngine {
public:
    SymbolIconEngine(QString name, const QColor &color)
        : m_name(std::move(name))
        , m_color(color)
    {
    }

    QIconEngine *clone() const override { return new SymbolIconEngine(*this); }

    void paint(QPainter *painter, const QRect &rect, QIcon::Mode mode, QIcon::State) override
    {
        SymbolImageResolver::paint(*painter, rect, m_name, std::min(rect.width(), rect.height()), colorFor(mode));
    }

    QPixmap pixmap(const QSize &size, QIcon::Mode mode, QIcon::State state) override
    {
        return scaledPixmap(size, mode, state, 1);
    }

    QPixmap scaledPixmap(const QSize &size, QIcon::Mode mode, QIcon::State, qreal scale) override
    {
        // `size` is in device pixels already; the caller sets the ratio.
        Q_UNUSED(scale)
        return QPixmap::fromImage(
            SymbolImageResolver::image(m_name, std::min(size.width(), size.height()), colorFor(mode), 1));
    }

private:
    [[nodiscard]] QColor colorFor(QIcon::Mode mode) const
    {
        const QPalette palette = QGuiApplication::palette();
        if (mode == QIcon::Disabled)
            return palette.color(QPalette::Disabled, QPalette::ButtonText);
        if (mode == QIcon::Selected)
            return palette.color(QPalette::HighlightedText);
        return m_color.isValid() ? m_color : palette.color(QPalette::ButtonText);
    }

    QString m_name;
    QColor m_color;
};

bool exists(const QString &name)
{
    return !name.isEmpty() && QFile::exists(resourcePath(name));
}

}

QImage image(const QString &name, double size, const QColor &color, double devicePixelRatio)
{
    constexpr int cacheKilobytes = 8 * 1024;
    static QCache<Request, QImage> cache(cacheKilobytes);

    const Request request{name, static_cast<int>(std::lround(size * devicePixelRatio)), color.rgba()};
    if (request.pixels <= 0 || !exists(name))
        return {};
    QImage result;
    if (const QImage *known = cache.object(request)) {
        result = *known;
    } else {
        result = render(request);
        cache.insert(request, new QImage(result), std::max<qsizetype>(1, result.sizeInBytes() / 1024));
    }
    result.setDevicePixelRatio(devicePixelRatio);
    return result;
}

void paint(QPainter &painter, const QRectF &rect, const QString &name, double size, const QColor &color)
{
    const double scale = painter.device()->devicePixelRatioF();
    const QImage symbol = image(name, size, color, scale);
    if (symbol.isNull())
        return;
    const QTransform &transform = painter.deviceTransform();
    const QPointF wished = rect.center() - QPointF(symbol.width(), symbol.height()) / (2 * scale);
    const QPointF device = transform.map(wished);
    const QPointF whole(std::round(device.x()), std::round(device.y()));
    painter.drawImage(transform.inverted().map(whole), symbol);
}

QIcon icon(const QString &name)
{
    return icon(name, QColor());
}

QIcon icon(const QString &name, const QColor &color)
{
    return exists(name) ? QIcon(new SymbolIconEngine(name, color)) : QIcon();
}

double sizeForFont(double fontPointSize)
{
    return std::round(fontPointSize * 1.3);
}

}
