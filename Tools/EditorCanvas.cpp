// Opens the editor's canvas over a prepared screen, to be used by hand while working on it:
//     build/dev/Tests/editor-canvas [--rect=x,y,width,height] [--classic] [--image=FILE] [--dark]
// The rectangle counts from the lower left. Save, copy and pin write canvas.png to the current folder.
#include "Clipboard/Clipboard.h"
#include "Editor/Painting/AnnotatedImage.h"
#include "Editor/Window/ScreenshotEditorContentView.h"
#include "Glass/GlassAppearance.h"
#include "Screen/ScreenSpace.h"

#include <QApplication>
#include <QCommandLineParser>
#include <QPainter>

#include <cstdio>

using namespace duzedi;

namespace {

/// A desktop with an open document, in device pixels.
QImage preparedScreen(const ScreenInfo &screen, bool isDark)
{
    QImage image(screen.pixels.size(), QImage::Format_RGB32);
    QPainter painter(&image);
    QLinearGradient wallpaper(0, 0, image.width(), image.height());
    wallpaper.setColorAt(0, isDark ? QColor(0x16, 0x1B, 0x33) : QColor(0x9C, 0xC4, 0xE8));
    wallpaper.setColorAt(1, isDark ? QColor(0x3B, 0x1F, 0x4A) : QColor(0xF2, 0xD8, 0xC4));
    painter.fillRect(image.rect(), wallpaper);
    const QRect document = image.rect().marginsRemoved({image.width() / 12, 60, image.width() / 12, 60});
    painter.fillRect(document, isDark ? QColor(0x20, 0x22, 0x2A) : QColor(Qt::white));
    painter.setPen(isDark ? QColor(0xC8, 0xCC, 0xD6) : QColor(0x2B, 0x2E, 0x36));
    QFont font;
    font.setPixelSize(qRound(15 * screen.scale));
    painter.setFont(font);
    painter.setClipRect(document);
    for (int y = document.top() + 40; y < document.bottom(); y += qRound(24 * screen.scale))
        painter.drawText(document.left() + 30, y,
                         QStringLiteral("The report of the quarter grew by 12 %, and the team of Ms Meier answered 340 "
                                        "letters in four days. ")
                             .repeated(3));
    return image;
}

Rect rectFrom(const QString &text, const Rect &fallback)
{
    const QStringList numbers = text.split(u',');
    if (numbers.size() != 4)
        return fallback;
    return {numbers[0].toDouble(), numbers[1].toDouble(), numbers[2].toDouble(), numbers[3].toDouble()};
}

}

int main(int argc, char **argv)
{
    QApplication application(argc, argv);
    GlassAppearance::shared().install();
    QCommandLineParser parser;
    parser.addOptions({{QStringLiteral("rect"), {}, QStringLiteral("rect")},
                       {QStringLiteral("classic"), {}},
                       {QStringLiteral("image"), {}, QStringLiteral("file")},
                       {QStringLiteral("dark"), {}}});
    parser.process(application);

    const ScreenInfo screen = *ScreenSpace::current().primary();
    const Rect middle = screen.frame.insetBy(screen.frame.width / 5, screen.frame.height / 5);
    ScreenshotEditorOptions options{.content = {.fullSnapshotImage = preparedScreen(screen, parser.isSet("dark")),
                                                .captureRect = rectFrom(parser.value("rect"), middle),
                                                .screenFrame = screen.frame,
                                                .pixelScale = screen.scale},
                                    .visibleFrame = screen.visibleFrame};
    if (parser.isSet("image")) {
        options.content.selectionImage = QImage(parser.value("image"));
        options.content.isExistingImage = true;
    }
    if (parser.isSet("classic"))
        options.toolbarImplementation = allCases<ScreenshotToolbarImplementation>().front();

    Clipboard clipboard;
    ScreenshotEditorContentView canvas(options, clipboard);
    const auto report = [&canvas](const char *request) {
        return [&canvas, request] {
            const auto picture = renderAnnotatedImage(canvas.finishEditing());
            const bool isSaved = picture && picture->save(QStringLiteral("canvas.png"));
            std::printf("%s %s\n", request, isSaved ? "canvas.png" : "failed");
            std::fflush(stdout);
        };
    };
    canvas.onSave = report("save");
    canvas.onCopy = report("copy");
    canvas.onPin = report("pin");
    canvas.onCancel = [] { QApplication::quit(); };
    canvas.setWindowFlags(Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint);
    canvas.showFullScreen();
    canvas.activateWindow();
    return QApplication::exec();
}
