#include "Recording/GIFAnnotationFrameRenderer.h"

#include <QPainter>

#include <gtest/gtest.h>

#include <algorithm>

using namespace duzedi;

TEST(GIFAnnotationFrame, HidesALineOfTextSoThatNoWordCanBeGuessed)
{
    QImage picture(600, 200, QImage::Format_RGB32);
    picture.fill(Qt::white);
    QPainter painter(&picture);
    for (int x = 0; x < picture.width(); x += 24) // as coarse as short words
        painter.fillRect(x, 90, 12, 14, Qt::black);
    painter.end();

    GIFAnnotationExportPlan plan{.timeline = {}, .canvasSize = {600, 200}};
    plan.timeline.events.push_back(
        {GIFAnnotationEvent::Kind::add, 0, {.payload = GIFPrototypeRedactionAnnotation{.rect = {50, 70, 500, 60}}}});
    const QImage hidden = annotatedFrame(picture, plan, 1);
    int darkest = 255;
    int lightest = 0;
    for (int x = 150; x < 450; ++x) {
        const int gray = qGray(hidden.pixel(x, 97));
        darkest = std::min(darkest, gray);
        lightest = std::max(lightest, gray);
    }
    EXPECT_LT(lightest - darkest, 8);
}
