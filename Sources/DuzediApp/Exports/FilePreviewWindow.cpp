#include "Exports/FilePreviewWindow.h"

#include "Glass/GlassAppearance.h"
#include "Imaging/PictureFile.h"
#include "Threads/Jobs.h"

#include <QCursor>
#include <QFileInfo>
#include <QGuiApplication>
#include <QImageReader>
#include <QKeyEvent>
#include <QMovie>
#include <QPainter>
#include <QScreen>

namespace duzedi {

namespace {

constexpr QSize smallestWindow{320, 220};
constexpr double largestShareOfScreen = 0.8;

}

FilePreviewWindow::FilePreviewWindow(QWidget *parent)
    : QWidget(parent, Qt::Window)
{
    setAttribute(Qt::WA_QuitOnClose, false);
    setMinimumSize(smallestWindow);
}

bool FilePreviewWindow::open(const QString &path)
{
    const QImageReader reader(path);
    if (!QFileInfo(path).isFile() || !reader.canRead())
        return false;
    setWindowTitle(QFileInfo(path).fileName());
    fitTo(pictureSize(path));
    if (reader.supportsAnimation())
        play(path);
    else
        load(path);
    show();
    raise();
    activateWindow();
    return true;
}

void FilePreviewWindow::play(const QString &path)
{
    m_movie = new QMovie(path, {}, this);
    connect(m_movie, &QMovie::frameChanged, this, [this] { showPicture(m_movie->currentImage()); });
    m_movie->start();
}

void FilePreviewWindow::load(const QString &path)
{
    startJob(
        this, [path](const std::stop_token &) { return readPicture(path); },
        [this](const QImage &picture) { showPicture(picture); });
}

void FilePreviewWindow::showPicture(const QImage &picture)
{
    m_picture = picture;
    m_scaled = {};
    update();
}

/// Its own size in pixels, in the middle of the screen with the pointer.
void FilePreviewWindow::fitTo(QSize pixels)
{
    const QScreen *screen = QGuiApplication::screenAt(QCursor::pos());
    if (!screen)
        screen = QGuiApplication::primaryScreen();
    const QRect available = screen->availableGeometry();
    QSize size = pixels.isValid() ? (QSizeF(pixels) / screen->devicePixelRatio()).toSize() : smallestWindow;
    const QSize largest = available.size() * largestShareOfScreen;
    if (size.width() > largest.width() || size.height() > largest.height())
        size.scale(largest, Qt::KeepAspectRatio);
    QRect frame({}, size.expandedTo(smallestWindow));
    frame.moveCenter(available.center());
    setGeometry(frame);
}

void FilePreviewWindow::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    painter.fillRect(rect(), glassTheme(*this).windowBackgroundBottom);
    if (m_picture.isNull())
        return;

    const double scale = devicePixelRatio();
    const QSize room = (QSizeF(size()) * scale).toSize();
    if (m_scaled.isNull() || m_scaled.size().boundedTo(room) != m_scaled.size()
        || (m_scaled.width() != room.width() && m_scaled.height() != room.height())) {
        const bool fits = m_picture.size().boundedTo(room) == m_picture.size();
        m_scaled = fits ? m_picture : m_picture.scaled(room, Qt::KeepAspectRatio, Qt::SmoothTransformation);
        m_scaled.setDevicePixelRatio(scale);
    }
    const QSizeF shown = QSizeF(m_scaled.size()) / scale;
    const QPointF corner(std::round((width() - shown.width()) / 2 * scale) / scale,
                         std::round((height() - shown.height()) / 2 * scale) / scale);
    painter.drawImage(corner, m_scaled);
}

void FilePreviewWindow::keyPressEvent(QKeyEvent *event)
{
    switch (event->key()) {
    case Qt::Key_Escape:
    case Qt::Key_Space:
    case Qt::Key_Return:
    case Qt::Key_Enter:
        close();
        break;
    default:
        QWidget::keyPressEvent(event);
    }
}

}
