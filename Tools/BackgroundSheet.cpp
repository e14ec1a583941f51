// Puts screenshots of several shapes on every background, in every frame, template and window mode, to be looked at
// while working on the painters. With a wallpaper of your own, or a drawn one:
//     build/dev/Tests/background-sheet FOLDER [WALLPAPER]
#include "Background/BackgroundPicture.h"
#include "Background/BackgroundPreset.h"
#include "Background/BackgroundScene.h"
#include "Background/BackgroundSuggestions.h"
#include "Background/BackgroundTemplate.h"
#include "Background/WindowPresentation.h"
#include "Geometry/UpwardSpace.h"
#include "SamplePicture.h"

#include <QDir>
#include <QGuiApplication>
#include <QPainter>
#include <QRegularExpression>

#include <cmath>

using namespace duzedi;

namespace {

struct Shape {
    const char *name;
    QSize size;
};

constexpr Shape shapes[] = {
    {"window", {1180, 820}}, {"small", {320, 180}}, {"wide", {1800, 420}}, {"tall", {420, 1500}}};

struct Sample {
    QString name;
    BackgroundComposition composition;
};

QImage drawnWallpaper()
{
    QImage image(2560, 1440, QImage::Format_RGB32);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    QLinearGradient sky(0, 0, 0, 1440);
    sky.setColorAt(0, QColor(0x1D, 0x2B, 0x64));
    sky.setColorAt(0.6, QColor(0xF8, 0x8E, 0x6B));
    sky.setColorAt(1, QColor(0xFF, 0xD9, 0x9A));
    painter.fillRect(image.rect(), sky);
    painter.setPen(Qt::NoPen);
    for (int ridge = 0; ridge < 4; ++ridge) {
        QPainterPath hills(QPointF(0, 1440));
        for (int x = 0; x <= 2560; x += 20)
            hills.lineTo(x, 820 + ridge * 150 + 90 * std::sin(x / (260.0 - 30 * ridge) + ridge * 2));
        hills.lineTo(2560, 1440);
        painter.fillPath(hills, QColor(0x5A - ridge * 18, 0x3A - ridge * 8, 0x6E - ridge * 14));
    }
    return image;
}

std::vector<Sample> samples(const BackgroundSubject &subject)
{
    std::vector<Sample> samples;
    const BackgroundComposition suited = balancedComposition({}, subject);
    for (const BackgroundFrameStyle style : allCases<BackgroundFrameStyle>()) {
        samples.push_back({QStringLiteral("frame-") + rawValue(style), suited});
        samples.back().composition.frameStyle = style;
        samples.back().composition.source = {BackgroundSource::Preset{QStringLiteral("mist-lilac")}};
    }
    for (const BackgroundTemplate &shown : BackgroundTemplate::all())
        samples.push_back({QStringLiteral("template-") + rawValue(shown.id), applied(shown.id, suited)});
    for (const BackgroundPreset &preset : BackgroundPreset::all()) {
        samples.push_back({QStringLiteral("preset-") + preset.id, suited});
        samples.back().composition.source = {BackgroundSource::Preset{preset.id}};
    }
    const std::pair<const char *, BackgroundSource> sources[] = {{"solid-blue", {StoredColor{0.16, 0.52, 0.96, 1}}},
                                                                 {"solid-white", {StoredColor::white}},
                                                                 {"solid-black", {StoredColor{0, 0, 0, 1}}},
                                                                 {"transparent", {BackgroundSource::Transparent{}}},
                                                                 {"wallpaper", {BackgroundSource::DesktopWallpaper{}}}};
    for (const auto &[name, source] : sources) {
        BackgroundComposition composition;
        composition.source = source;
        samples.push_back({QStringLiteral("source-") + QLatin1String(name), balancedComposition(composition, subject)});
    }
    if (subject.context == CaptureContext::window) {
        for (const auto mode : allCases<BackgroundWindowQuickMode>())
            samples.push_back({QStringLiteral("window-") + rawValue(mode), applied(mode, suited, subject.size)});
        for (const auto mode : allCases<WindowPresentationMode>())
            samples.push_back({QStringLiteral("window-on-") + rawValue(mode), applied(mode, suited)});
    }
    return samples;
}

}

int main(int argc, char **argv)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication application(argc, argv);
    const QDir folder(argc > 1 ? QString::fromLocal8Bit(argv[1]) : QStringLiteral("."));
    folder.mkpath(QStringLiteral("."));
    const auto wallpaper =
        std::make_shared<BackgroundPicture>(argc > 2 ? QImage(QString::fromLocal8Bit(argv[2])) : drawnWallpaper());
    const QString only = qEnvironmentVariable("ONLY");
    for (const Shape &shape : shapes) {
        for (const bool isDark : {false, true}) {
            const QImage picture = samplePicture(shape.size, isDark);
            const bool isWindow = &shape == shapes;
            const BackgroundSubject subject{sizeOf(picture.size()),
                                            isWindow ? CaptureContext::window : CaptureContext::region};
            for (const Sample &sample : samples(subject)) {
                const BackgroundScene scene{.composition = sample.composition,
                                            .layout = BackgroundLayout::make(subject.size, sample.composition),
                                            .picture = wallpaper,
                                            .windowScale = isWindow ? std::optional(1.0) : std::nullopt};
                const QString name = QStringLiteral("%1-%2-%3.png")
                                         .arg(QLatin1String(shape.name),
                                              isDark ? QStringLiteral("dark") : QStringLiteral("light"), sample.name);
                if (!name.contains(QRegularExpression(only)))
                    continue;
                if (const auto image = composeBackgroundImage(picture, scene))
                    image->save(folder.filePath(name));
            }
        }
    }
    return 0;
}
