#include "Background/Panel/ScreenshotBackgroundPanelView.h"
#include "Clipboard/Clipboard.h"
#include "Editor/Painting/AnnotatedImage.h"
#include "Editor/Toolbars/ScreenshotToolbarView.h"
#include "Editor/Window/ScreenshotEditorContentView.h"
#include "Imaging/PngEncoder.h"

#include <QApplication>
#include <QPainter>
#include <QScrollArea>
#include <QSlider>
#include <QTemporaryDir>
#include <QWindow>

#include <benchmark/benchmark.h>

using namespace duzedi;

namespace {

constexpr QSize screenSize{3840, 2160};

/// Something with edges and colours everywhere.
QImage picture(int step)
{
    QImage image(screenSize, QImage::Format_RGB32);
    QPainter painter(&image);
    for (int y = 0; y < image.height(); y += step) {
        for (int x = 0; x < image.width(); x += step)
            painter.fillRect(x, y, step, step, QColor::fromHsv((x + y) / step % 360, 90, 255 - y / step % 120));
    }
    return image;
}

/// The editor on a large screen, all of it captured, on a blurred wallpaper.
class EditorOnWallpaper {
public:
    EditorOnWallpaper()
        : canvas(options(), clipboard)
    {
        canvas.show();
        while (!canvas.windowHandle()->isExposed())
            QApplication::processEvents();
        canvas.findChild<ScreenshotToolbarView *>()->onToggleBackground();
        while (!canvas.state().background)
            QApplication::processEvents();
    }

    QSlider *slider(int index)
    {
        auto *panel = canvas.findChild<ScreenshotBackgroundPanelView *>();
        return panel->findChild<QScrollArea *>()->widget()->findChildren<QSlider *>().at(index);
    }

    ScreenshotEditorOptions options() const
    {
        const QString wallpaper = folder.filePath(QStringLiteral("wallpaper.png"));
        picture(40).save(wallpaper);
        const Rect frame = Rect::at({}, sizeOf(screenSize));
        ScreenshotEditorOptions options{
            .content = {.fullSnapshotImage = picture(24), .captureRect = frame, .screenFrame = frame},
            .visibleFrame = frame};
        BackgroundComposition composition;
        composition.source = {BackgroundSource::CustomImage{wallpaper}};
        composition.imageAdjustment = {0.9, 12, 1.05};
        composition.aspectPreset = {CanvasAspectPreset::Shape::landscape};
        options.preferences.lastBackgroundComposition = composition;
        return options;
    }

    QTemporaryDir folder;
    Clipboard clipboard;
    ScreenshotEditorContentView canvas;
};

/// From the slider's step to the painted window.
void slideInPanel(benchmark::State &benchmark)
{
    EditorOnWallpaper editor;
    constexpr const char *names[] = {"margin", "shadow", "corners", "brightness", "blur", "size"};
    benchmark.SetLabel(names[benchmark.range(0)]);
    QSlider *slider = editor.slider(static_cast<int>(benchmark.range(0)));
    const int range = slider->maximum() - slider->minimum();
    int step = 0;
    for (auto _ : benchmark)
        slider->setValue(slider->minimum() + ++step * 7 % range);
}
BENCHMARK(slideInPanel)->DenseRange(0, 5)->Unit(benchmark::kMillisecond);

/// To compare: a picture of the same size without a background takes at least half as long.
void saveOnWallpaper(benchmark::State &benchmark)
{
    EditorOnWallpaper editor;
    const CanvasState &state = editor.canvas.finishEditing();
    for (auto _ : benchmark)
        benchmark::DoNotOptimize(encodedPng(*renderFinishedImage(state)));
}
BENCHMARK(saveOnWallpaper)->Unit(benchmark::kMillisecond);

void savePlain(benchmark::State &benchmark)
{
    EditorOnWallpaper editor;
    CanvasState state = editor.canvas.finishEditing();
    state.baseImage = *renderFinishedImage(state);
    state.background.reset();
    for (auto _ : benchmark)
        benchmark::DoNotOptimize(encodedPng(*renderFinishedImage(state)));
}
BENCHMARK(savePlain)->Unit(benchmark::kMillisecond);

}
