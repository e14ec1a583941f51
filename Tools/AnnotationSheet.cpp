// Paints every kind of annotation in every colour on a light and a dark picture, to be looked at while working on the
// painters. Writes how the canvas shows them and what is saved:
//     build/dev/Tests/annotation-sheet FOLDER
#include "Annotations/AnnotationColorPalette.h"
#include "Editor/Canvas/CanvasAnnotations.h"
#include "Editor/Model/AnnotationSizes.h"
#include "Editor/Painting/AnnotatedImage.h"
#include "Editor/Painting/CanvasPainter.h"
#include "SamplePicture.h"

#include <QDir>
#include <QGuiApplication>
#include <QPainter>

#include <cmath>

using namespace duzedi;

namespace {

constexpr QSize pictureSize(1180, 820);

class Sheet {
public:
    Sheet(const QImage &image, bool enhancesColors)
    {
        m_state.baseImage = image;
        m_state.enhancesColors = enhancesColors;
        m_state.phase = EditorPhase::annotating;
        m_state.displayedImageRect = {0, 0, double(image.width()), double(image.height())};
    }

    CanvasState filled()
    {
        double x = 40;
        for (const QColor &color : AnnotationColorPalette::fixedColors) {
            addColumn(x, color);
            x += 225;
        }
        return m_state;
    }

private:
    template <typename Kind>
    void add(Kind kind)
    {
        kind.id = QUuid::createUuid();
        m_state.annotations.push_back({kind});
    }

    void addColumn(double x, const QColor &color)
    {
        double y = 730;
        for (const double width : {2.0, 4.0, 9.0}) {
            add(ArrowAnnotation{.start = {x, y - 20}, .end = {x + 85, y + 20}, .color = color, .lineWidth = width});
            add(ArrowAnnotation{.start = {x + 110, y - 20},
                                .end = {x + 195, y + 20},
                                .style = ArrowStyle::geometric,
                                .color = color,
                                .lineWidth = width});
            y -= 62;
        }
        add(RectangleAnnotation{.rect = {x, y - 10, 60, 40}, .color = color, .lineWidth = 3});
        add(RectangleAnnotation{
            .rect = {x + 70, y - 10, 60, 40}, .kind = ShapeKind::ellipse, .color = color, .lineWidth = 3});
        add(RectangleAnnotation{
            .rect = {x + 140, y - 10, 25, 40}, .fillMode = ShapeFillMode::fill, .color = color, .lineWidth = 3});
        add(RectangleAnnotation{.rect = {x + 175, y - 10, 25, 40},
                                .kind = ShapeKind::ellipse,
                                .fillMode = ShapeFillMode::fill,
                                .color = color,
                                .lineWidth = 3});
        y -= 50;
        add(LineAnnotation{.start = {x, y}, .end = {x + 90, y + 16}, .color = color, .lineWidth = 4});
        StrokeAnnotation stroke{.color = color, .lineWidth = 4};
        for (int i = 0; i < 45; ++i)
            stroke.points.push_back({x + 105 + 2.0 * i, y + 8 + 14 * std::sin(i / 5.0)});
        add(stroke);
        y -= 42;
        add(StrokeAnnotation{.points = {{x, y}, {x + 90, y + 1}, {x + 195, y}},
                             .mode = StrokeMode::highlighter,
                             .color = color,
                             .lineWidth = highlighterWidth});
        y -= 50;
        double marker = x + 14;
        for (const std::int64_t value : {1, 7, 12, 128}) {
            add(NumberAnnotation{.center = {marker, y + 14}, .value = value, .color = color, .diameter = 28});
            marker += 36;
        }
        add(NumberAnnotation{.center = {marker + 12, y + 14}, .value = 3, .color = color, .diameter = 48});
        y -= 64;
        add(TextAnnotation{
            .origin = {x, y}, .text = QString::fromUtf8("Look here 看这里"), .color = color, .fontSize = 24});
        add(TextAnnotation{.origin = {x, y - 75},
                           .text = QStringLiteral("Wrapped in lines that fit"),
                           .color = color,
                           .fontSize = 16,
                           .layoutWidth = 100});
        add(TextAnnotation{.origin = {x + 115, y - 55},
                           .text = QStringLiteral("Turned"),
                           .color = color,
                           .fontSize = 24,
                           .rotation = 0.5});
        y -= 130;
        add(RedactionAnnotation{.rect = {x, y, 95, 40}});
        add(RedactionAnnotation{.rect = {x + 105, y, 95, 40}, .mode = RedactionMode::mosaic});
    }

    CanvasState m_state;
};

QImage canvas(CanvasState state, double scale)
{
    const double margin = 12;
    const Size size = state.baseImageSize();
    state.displayScale = scale;
    state.displayedImageRect = {margin, margin, size.width * scale, size.height * scale};
    state.viewSize = {size.width * scale + 2 * margin, size.height * scale + 2 * margin};
    state.fullSnapshotImage = QImage(8, 8, QImage::Format_RGB32);
    state.fullSnapshotImage.fill(Qt::lightGray);
    QImage view(int(state.viewSize.width), int(state.viewSize.height), QImage::Format_RGB32);
    QPainter painter(&view);
    CanvasPainter().paint(painter, state, view.rect());
    return view;
}

/// What helps to edit: handles, frames, a text being typed, a draft, the loupe.
CanvasState editing(CanvasState state, int step)
{
    const auto select = [&](auto matches) {
        for (const AnnotationItem &item : state.annotations) {
            if (matches(item)) {
                state.selectedAnnotationID = item.id();
                return;
            }
        }
    };
    switch (step) {
    case 0:
        select([](const AnnotationItem &item) { return item.as<RectangleAnnotation>(); });
        state.draft = AnnotationItem{RedactionAnnotation{.rect = {600, 500, 220, 90}}};
        break;
    case 1:
        select([](const AnnotationItem &item) { return item.as<NumberAnnotation>(); });
        state.draft = AnnotationItem{
            ArrowAnnotation{.start = {600, 500}, .end = {800, 600}, .color = state.style.color, .lineWidth = 6}};
        break;
    case 2:
        select([](const AnnotationItem &item) {
            const auto *text = item.as<TextAnnotation>();
            return text && text->rotation != 0;
        });
        state.activeText = ActiveTextEdit{.item = {.origin = {500, 480},
                                                   .text = QStringLiteral("Being typed\nin two lines"),
                                                   .color = AnnotationColorPalette::fixedColors[0],
                                                   .fontSize = 36},
                                          .caret = 17,
                                          .selectionAnchor = 6};
        break;
    default:
        state.phase = EditorPhase::adjustingSelection;
    }
    return state;
}

}

int main(int argc, char **argv)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication application(argc, argv);
    const QDir folder(argc > 1 ? QString::fromLocal8Bit(argv[1]) : QStringLiteral("."));
    for (const bool isDark : {false, true}) {
        for (const bool isEnhanced : {false, true}) {
            CanvasState state = Sheet(samplePicture(pictureSize, isDark), isEnhanced).filled();
            const QString name =
                QStringLiteral("%1-%2-").arg(isDark ? QStringLiteral("dark") : QStringLiteral("light"),
                                             isEnhanced ? QStringLiteral("enhanced") : QStringLiteral("plain"));
            for (const double scale : {0.5, 1.0, 2.0})
                canvas(state, scale).save(folder.filePath(name + QStringLiteral("canvas%1.png").arg(scale)));
            for (int step = 0; step < 4 && !isEnhanced; ++step)
                canvas(editing(state, step), 1).save(folder.filePath(name + QStringLiteral("editing%1.png").arg(step)));
            renderAnnotatedImage(state)->save(folder.filePath(name + QStringLiteral("file.png")));
        }
    }
}
