#include "Glass/SoftShadow.h"
#include "Glass/SymbolImageResolver.h"

#include <QDir>
#include <QPainter>

#include <gtest/gtest.h>

#include <algorithm>

using namespace duzedi;

namespace {

/// The pixels that carry any ink.
QRect inkBounds(const QImage &image)
{
    QRect bounds;
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x)
            if (qAlpha(image.pixel(x, y)) > 20)
                bounds |= QRect(x, y, 1, 1);
    return bounds;
}

}

TEST(Symbols, EachIsDrawnWholeAndCentred)
{
    const QStringList files = QDir(QStringLiteral(":/icons")).entryList();
    ASSERT_GT(files.size(), 100);
    for (const QString &file : files) {
        const QString name = file.chopped(4);
        const QImage image = SymbolImageResolver::image(name, 24, Qt::red, 4);
        const QRect ink = inkBounds(image);
        EXPECT_TRUE(image.rect().adjusted(1, 1, -1, -1).contains(ink)) << name.toStdString() << " is cut off";
        EXPECT_GE(std::max(ink.width(), ink.height()), 40) << name.toStdString() << " is hardly there";
        const QPoint offset = ink.center() - image.rect().center();
        EXPECT_LE(std::max(std::abs(offset.x()), std::abs(offset.y())), 9) << name.toStdString() << " is off centre";
    }
}

TEST(Symbols, AreEmptyForAnUnknownName)
{
    EXPECT_TRUE(SymbolImageResolver::image("no.such", 16, Qt::red, 1).isNull());
    EXPECT_TRUE(SymbolImageResolver::icon("no.such").isNull());
}

TEST(SoftShadow, LiesAroundAShape)
{
    QImage image(400, 300, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    const QRect shape(60, 60, 280, 180);
    QPainter painter(&image);
    SoftShadow{Qt::black, 18, 8}.paintAround(painter, shape, 16);
    painter.end();

    EXPECT_EQ(qAlpha(image.pixel(shape.center())), 0);
    EXPECT_EQ(qAlpha(image.pixel(shape.center().x(), shape.bottom() - 2)), 0);
    const int below = qAlpha(image.pixel(shape.center().x(), shape.bottom() + 4));
    const int above = qAlpha(image.pixel(shape.center().x(), shape.top() - 4));
    EXPECT_GT(below, above);
    EXPECT_GT(above, 0);
    EXPECT_TRUE(QRect(shape).marginsAdded(SoftShadow{Qt::black, 18, 8}.margins()).contains(inkBounds(image)));
}

/// Along a straight side it is even, also where the stretched part begins.
TEST(SoftShadow, HasNoSeamsOnScaledScreens)
{
    for (const double scale : {1.25, 1.5, 1.75}) {
        for (int i = 0; i < 160; ++i) {
            const int place = i % 4; // of a widget, which may lie between pixels
            const int width = 300 + i / 4;
            const QRect shape(60, 60, width, 40);
            QImage image(QSize(470, 160) * scale, QImage::Format_ARGB32_Premultiplied);
            image.setDevicePixelRatio(scale);
            image.fill(Qt::transparent);
            QPainter painter(&image);
            painter.translate(place, 0);
            SoftShadow{Qt::black, 18, 8}.paintAround(painter, shape, 14);
            painter.end();

            const auto row = static_cast<int>((shape.bottom() + 5) * scale);
            const int middle = qAlpha(image.pixel(static_cast<int>(shape.center().x() * scale), row));
            for (int x = static_cast<int>(108 * scale); x < (width + 12) * scale; ++x)
                ASSERT_NEAR(qAlpha(image.pixel(x, row)), middle, 3) << scale << ", " << place << ", " << width;
        }
    }
}
