#include "Clipboard/Clipboard.h"
#include "Editor/Toolbars/ScreenshotToolbarView.h"
#include "Editor/Window/ScreenshotEditorContentView.h"

#include <QApplication>
#include <QMouseEvent>
#include <QWindow>

#include <benchmark/benchmark.h>

#include <cmath>

using namespace duzedi;

namespace {

constexpr Size screenSize{3840, 2160};

/// The editor on a large screen, drawn full with the mouse.
class CrowdedEditor {
public:
    CrowdedEditor()
        : canvas(options(), clipboard)
    {
        canvas.show();
        while (!canvas.windowHandle()->isExposed()) // nothing is painted before
            QApplication::processEvents();
        const std::vector tools = allCases<AnnotationTool>();
        for (int i = 0; i < 200; ++i) {
            choose(tools[std::size_t(i) % tools.size()]);
            const Point start{60.0 + 185 * (i % 20), 150.0 + 195 * (i / 20)};
            drag({start, start + Point{60, 30}, start + Point{150, 110}});
            if (canvas.state().activeText) {
                QKeyEvent key(QEvent::KeyPress, Qt::Key_A, {}, QStringLiteral("Text"));
                QApplication::sendEvent(&canvas, &key);
            }
        }
        canvas.finishEditing();
    }

    void choose(AnnotationTool tool)
    {
        if (canvas.state().selectedTool != tool)
            canvas.findChild<ScreenshotToolbarView *>()->onSelectTool(tool);
    }

    void drag(const std::vector<Point> &points)
    {
        send(QEvent::MouseButtonPress, points.front());
        for (const Point point : points)
            send(QEvent::MouseMove, point);
        send(QEvent::MouseButtonRelease, points.back());
    }

    void send(QEvent::Type type, Point point)
    {
        const QPointF position = canvas.space().down(point);
        QMouseEvent event(type, position, position, position, Qt::LeftButton, Qt::LeftButton, {});
        QApplication::sendEvent(&canvas, &event);
    }

    static ScreenshotEditorOptions options()
    {
        QImage screen(int(screenSize.width), int(screenSize.height), QImage::Format_RGB32);
        screen.fill(Qt::white);
        const Rect frame = Rect::at({}, screenSize);
        return {.content = {.fullSnapshotImage = screen, .captureRect = frame, .screenFrame = frame},
                .visibleFrame = frame};
    }

    Clipboard clipboard;
    ScreenshotEditorContentView canvas;
};

/// From the pointer's event to the painted window.
void dragInEditor(benchmark::State &benchmark)
{
    CrowdedEditor editor;
    const auto tool = static_cast<AnnotationTool>(benchmark.range(0));
    benchmark.SetLabel(std::string(rawName(tool)));
    editor.choose(tool);
    editor.drag({{1900, 290}, {2000, 310}, {2200, 330}});
    const std::size_t count = editor.canvas.state().annotations.size();
    const AnnotationItem drawn = editor.canvas.state().annotations.back();
    editor.choose(AnnotationTool::number); // a redaction would begin another one
    editor.send(QEvent::MouseButtonPress, {1900, 290});
    double offset = 0;
    for (auto _ : benchmark)
        editor.send(QEvent::MouseMove, Point{1900 + std::fmod(offset += 3.01, 600), 290});
    if (count != 201 || editor.canvas.state().annotations.size() != count
        || editor.canvas.state().annotations.back() == drawn)
        benchmark.SkipWithError("dragged something else");
}
BENCHMARK(dragInEditor)->DenseRange(0, 5)->Unit(benchmark::kMillisecond);

void adjustInEditor(benchmark::State &benchmark)
{
    CrowdedEditor editor;
    editor.choose(AnnotationTool::shape);
    editor.canvas.findChild<ScreenshotToolbarView *>()->onSelectTool(AnnotationTool::shape); // away again
    editor.send(QEvent::MouseButtonPress, {0, 0}); // the corner
    double offset = 0;
    for (auto _ : benchmark) {
        offset = std::fmod(offset + 3, 600);
        editor.send(QEvent::MouseMove, Point{offset, offset});
    }
}
BENCHMARK(adjustInEditor)->Unit(benchmark::kMillisecond);

}
