// Shows the cards of captures of every shape in one corner, to be clicked and dragged:
//     build/dev/Tests/thumbnail-gallery [light|dark] [topLeft|topRight|bottomLeft|bottomRight] [seconds] [pictures …]
#include "Glass/GlassAppearance.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Thumbnails/FloatingThumbnailManager.h"
#include "Values/TextEnum.h"

#include <QApplication>
#include <QLinearGradient>
#include <QPainter>

#include <cstdio>

using namespace duzedi;

namespace {

QImage sampleCapture(QSize size)
{
    QImage image(size, QImage::Format_RGB32);
    QPainter painter(&image);
    QLinearGradient sky(0, 0, size.width(), size.height());
    sky.setColorAt(0, QColor(250, 250, 252));
    sky.setColorAt(1, QColor(206, 222, 245));
    painter.fillRect(image.rect(), sky);
    painter.setPen(QColor(40, 50, 70));
    QFont font;
    font.setPixelSize(28);
    painter.setFont(font);
    for (int line = 0; line * 44 < size.height(); ++line)
        painter.drawText(24, 48 + line * 44, QStringLiteral("Line %1 of a captured page with some text").arg(line + 1));
    return image;
}

}

int main(int argc, char **argv)
{
    QApplication app(argc, argv);
    QStringList arguments = QApplication::arguments().mid(1);
    const auto next = [&] { return arguments.isEmpty() ? QString() : arguments.takeFirst(); };
    GlassAppearance::shared().setMode(next() == QLatin1String("dark") ? VisualAppearanceMode::dark
                                                                      : VisualAppearanceMode::light);
    GlassAppearance::shared().install();

    FloatingThumbnailManager manager;
    manager.setPosition(
        fromRawValue<FloatingThumbnailPosition>(next()).value_or(FloatingThumbnailPosition::bottomRight));
    manager.setDismissDelay(next().toDouble());
    manager.onAction = [&](FloatingThumbnailAction action, FloatingThumbnailItem item) {
        std::printf("action %d\n", static_cast<int>(action));
        std::fflush(stdout);
        switch (action) {
        case FloatingThumbnailAction::saveOrReveal:
            item.ownership = FloatingThumbnailOwnership::exported;
            manager.update(item);
            break;
        case FloatingThumbnailAction::copy:
        case FloatingThumbnailAction::open:
        case FloatingThumbnailAction::reveal:
            break;
        default:
            manager.dismiss(item.id);
        }
    };

    FloatingThumbnailItem item;
    item.ownership = FloatingThumbnailOwnership::temporary;
    for (const QString &path : std::as_const(arguments)) {
        item.id = QUuid::createUuid();
        item.url = QUrl::fromLocalFile(path);
        item.kind = path.endsWith(QLatin1String(".gif")) ? ExportKind::gif
            : path.endsWith(QLatin1String(".mp4"))       ? ExportKind::videoMP4
                                                         : ExportKind::screenshot;
        manager.show(item);
    }
    if (arguments.isEmpty()) {
        for (const QSize size : {QSize(1280, 800), QSize(24, 24), QSize(2400, 90), QSize(600, 9000), QSize(420, 800)}) {
            item.id = QUuid::createUuid();
            item.image = sampleCapture(size);
            manager.show(item);
        }
    }
    return QApplication::exec();
}
