#include "CanvasUser.h"

#include "Shell/Texts/LocalizationStore.h"

#include <QAbstractButton>
#include <QApplication>
#include <QMouseEvent>

#include <gtest/gtest.h>

namespace duzedi::testing {

ScreenshotEditorOptions CanvasUser::screenCapture()
{
    QImage screen(1000, 800, QImage::Format_RGB32);
    for (int y = 0; y < screen.height(); ++y) {
        for (int x = 0; x < screen.width(); ++x)
            screen.setPixel(x, y, qRgb(x % 256, y % 256, 16 * (x / 256) + y / 256));
    }
    const Rect frame{0, 0, 1000, 800};
    return {.content = {.fullSnapshotImage = screen, .captureRect = {100, 100, 400, 300}, .screenFrame = frame},
            .visibleFrame = frame};
}

CanvasUser::CanvasUser(ScreenshotEditorOptions options)
    : canvas(options, clipboard)
{
    canvas.show();
    canvas.activateWindow();
    canvas.setFocus();
}

void CanvasUser::send(QEvent::Type type, Point point, Qt::MouseButton button, Qt::MouseButtons buttons)
{
    const QPointF position = canvas.space().down(point);
    QMouseEvent event(type, position, position, canvas.mapToGlobal(position), button, buttons, {});
    QApplication::sendEvent(&canvas, &event);
}

void CanvasUser::press(Point point, int clicks, Qt::MouseButton button)
{
    for (int i = 1; i <= clicks; ++i) {
        send(i == 2 ? QEvent::MouseButtonDblClick : QEvent::MouseButtonPress, point, button, button);
        if (i < clicks)
            send(QEvent::MouseButtonRelease, point, button, {});
    }
}

void CanvasUser::move(Point point)
{
    send(QEvent::MouseMove, point, Qt::NoButton, Qt::LeftButton);
}

void CanvasUser::release(Point point)
{
    send(QEvent::MouseButtonRelease, point, Qt::LeftButton, {});
}

void CanvasUser::doubleClick(Point point)
{
    press(point, 2);
    release(point);
}

void CanvasUser::drag(const std::vector<Point> &points)
{
    press(points.front());
    for (const Point point : points)
        move(point);
    release(points.back());
}

void CanvasUser::keys(const std::vector<const char *> &strokes)
{
    for (const char *stroke : strokes) {
        const QKeyCombination keys = QKeySequence::fromString(QLatin1String(stroke))[0];
        for (const QEvent::Type type : {QEvent::KeyPress, QEvent::KeyRelease}) {
            QKeyEvent event(type, keys.key(), keys.keyboardModifiers());
            QApplication::sendEvent(&canvas, &event);
        }
    }
}

void CanvasUser::type(const QString &text)
{
    for (const QChar letter : text) {
        QKeyEvent event(QEvent::KeyPress, letter == u'\n' ? Qt::Key_Return : Qt::Key_unknown, {}, letter);
        QApplication::sendEvent(&canvas, &event);
    }
}

void CanvasUser::choose(const QString &toolTip)
{
    for (auto *button : canvas.findChildren<QAbstractButton *>()) {
        if (button->toolTip() == toolTip && button->isVisible()) {
            button->click();
            return;
        }
    }
    ADD_FAILURE() << "no button " << toolTip.toStdString();
}

void CanvasUser::choose(AnnotationTool tool)
{
    const QString names[]{text(L10nKey::toolShape),     text(L10nKey::toolArrow), text(L10nKey::toolLine),
                          text(L10nKey::toolRedaction), text(L10nKey::toolBrush), text(L10nKey::toolHighlighter),
                          text(L10nKey::toolText),      text(L10nKey::toolNumber)};
    choose(names[static_cast<int>(tool)]);
}

}
