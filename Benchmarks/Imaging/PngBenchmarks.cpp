#include "Imaging/PngEncoder.h"

#include <QBuffer>
#include <QGuiApplication>
#include <QPainter>

#include <benchmark/benchmark.h>

using namespace duzedi;

namespace {

/// A screen full of text, as of an editor with coloured words.
QImage screenshot()
{
    static int argc = 1;
    static char name[] = "bench";
    static char *argv[] = {name, nullptr};
    qputenv("QT_QPA_PLATFORM", "offscreen");
    static const QGuiApplication application(argc, argv);

    const QStringList words =
        QStringLiteral("for each window that was opened { return const auto value = names.find(key); } // until later")
            .split(u' ');
    const QList<QColor> colors{QColor(40, 42, 54), QColor(0, 92, 197), QColor(34, 134, 58), QColor(111, 66, 193)};
    QImage image(2560, 1440, QImage::Format_RGB32);
    image.fill(Qt::white);
    QPainter painter(&image);
    QFont font(QStringLiteral("Noto Sans"));
    font.setPixelSize(15);
    painter.setFont(font);
    int word = 0;
    for (int y = 20; y < image.height(); y += 20) {
        for (int x = 10; x < image.width(); ++word) {
            const QString &text = words[(word * 7 + y / 20) % words.size()];
            painter.setPen(colors[word * 5 % colors.size()]);
            painter.drawText(x, y, text);
            x += painter.fontMetrics().horizontalAdvance(text) + 5;
        }
    }
    return image;
}

const QImage &page()
{
    static const QImage image = screenshot();
    return image;
}

void qtDefault(benchmark::State &state)
{
    QByteArray file;
    for (auto _ : state) {
        file.clear();
        QBuffer buffer(&file);
        page().save(&buffer, "png");
    }
    state.counters["bytes"] = static_cast<double>(file.size());
}

void ours(benchmark::State &state)
{
    qsizetype size = 0;
    for (auto _ : state)
        size = encodedPng(page()).size();
    state.counters["bytes"] = static_cast<double>(size);
}

}

// To compare: ours takes at most 0.6 times as long, and no more bytes.
BENCHMARK(qtDefault)->Unit(benchmark::kMillisecond);
BENCHMARK(ours)->Unit(benchmark::kMillisecond);
