#include "Editor/Canvas/CanvasAnnotations.h"
#include "Editor/Painting/AnnotatedImage.h"
#include "Editor/Painting/CanvasPainter.h"
#include "Editor/Painting/RepaintedRegion.h"

#include <QApplication>
#include <QPainter>

#include <benchmark/benchmark.h>

#include <cmath>
#include <random>

using namespace duzedi;

namespace {

constexpr Size imageSize{3840, 2160};

template <typename Kind>
void add(CanvasState &state, Kind kind)
{
    kind.id = QUuid::createUuid();
    if constexpr (requires { kind.color; })
        kind.color = Qt::red;
    state.annotations.push_back({kind});
}

StrokeAnnotation curve(Point start)
{
    StrokeAnnotation stroke{.lineWidth = 5};
    for (int i = 0; i < 200; ++i)
        stroke.points.push_back({start.x + 2 * i, start.y + 60 * std::sin(i / 20.0)});
    return stroke;
}

/// A large screenshot with 200 annotations of all kinds.
CanvasState crowdedCanvas()
{
    CanvasState state;
    state.baseImage = QImage(int(imageSize.width), int(imageSize.height), QImage::Format_RGB32);
    state.baseImage.fill(Qt::white);
    state.fullSnapshotImage = state.baseImage;
    state.viewSize = imageSize;
    state.displayedImageRect = Rect::at({}, imageSize);
    state.phase = EditorPhase::annotating;
    std::mt19937 random(1);
    std::uniform_real_distribution<double> x(0, 3400);
    std::uniform_real_distribution<double> y(0, 1900);
    for (int i = 0; i < 25; ++i) {
        const auto place = [&] { return Point{x(random), y(random)}; };
        add(state, RectangleAnnotation{.rect = Rect::at(place(), {300, 200}), .lineWidth = 4});
        const Point tail = place();
        add(state, ArrowAnnotation{.start = tail, .end = tail + Point{300, 150}, .lineWidth = 6});
        const Point start = place();
        add(state, LineAnnotation{.start = start, .end = start + Point{400, 30}, .lineWidth = 4});
        add(state, RedactionAnnotation{.rect = Rect::at(place(), {400, 200})});
        add(state, RedactionAnnotation{.rect = Rect::at(place(), {400, 200}), .mode = RedactionMode::mosaic});
        add(state, curve(place()));
        add(state, TextAnnotation{.origin = place(), .text = QStringLiteral("Text number %1").arg(i), .fontSize = 48});
        add(state, NumberAnnotation{.center = place(), .value = i, .diameter = 48});
    }
    return state;
}

/// Drags one annotation of a kind to and fro.
void dragStep(benchmark::State &benchmark)
{
    CanvasState state = crowdedCanvas();
    const AnnotationItem original = state.annotations[std::size_t(benchmark.range(0))];
    benchmark.SetLabel(std::array{"rectangle", "arrow", "line", "blur", "mosaic", "stroke", "text",
                                  "number"}[std::size_t(benchmark.range(0))]);
    QImage view(int(imageSize.width), int(imageSize.height), QImage::Format_RGB32);
    CanvasPainter canvas;
    {
        QPainter painter(&view);
        canvas.paint(painter, state, view.rect());
    }
    double offset = 0;
    for (auto _ : benchmark) {
        const CanvasState before = state;
        offset += 1.5;
        updateAnnotation(state, original.offsetBy(std::fmod(offset, 400), 0));
        const QRegion region = repaintedRegion(before, state);
        QPainter painter(&view);
        painter.setClipRegion(region);
        canvas.paint(painter, state, region);
    }
}
BENCHMARK(dragStep)->DenseRange(0, 7)->Unit(benchmark::kMillisecond);

void wholeCanvas(benchmark::State &benchmark)
{
    const CanvasState state = crowdedCanvas();
    QImage view(int(imageSize.width), int(imageSize.height), QImage::Format_RGB32);
    CanvasPainter canvas;
    for (auto _ : benchmark) {
        QPainter painter(&view);
        canvas.paint(painter, state, view.rect());
    }
}
BENCHMARK(wholeCanvas)->Unit(benchmark::kMillisecond);

/// Moves the captured rectangle, with the whole screen behind it.
void adjustStep(benchmark::State &benchmark)
{
    CanvasState state = crowdedCanvas();
    state.annotations.clear();
    state.phase = EditorPhase::adjustingSelection;
    state.displayedImageRect = {200, 200, 2000, 1200};
    QImage view(int(imageSize.width), int(imageSize.height), QImage::Format_RGB32);
    CanvasPainter canvas;
    double offset = 0;
    for (auto _ : benchmark) {
        const CanvasState before = state;
        offset += 3;
        state.displayedImageRect.x = 200 + std::fmod(offset, 400);
        const QRegion region = repaintedRegion(before, state);
        QPainter painter(&view);
        painter.setClipRegion(region);
        canvas.paint(painter, state, region);
    }
}
BENCHMARK(adjustStep)->Unit(benchmark::kMillisecond);

void savedPicture(benchmark::State &benchmark)
{
    const CanvasState state = crowdedCanvas();
    for (auto _ : benchmark)
        benchmark::DoNotOptimize(renderAnnotatedImage(state));
}
BENCHMARK(savedPicture)->Unit(benchmark::kMillisecond);

}

int main(int argc, char **argv)
{
    if (qEnvironmentVariableIsEmpty("QT_QPA_PLATFORM"))
        qputenv("QT_QPA_PLATFORM", "offscreen");
    const QApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
