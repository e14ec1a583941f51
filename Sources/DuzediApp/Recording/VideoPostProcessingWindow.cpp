#include "Recording/VideoPostProcessingWindow.h"

#include "Glass/GlassLabel.h"
#include "Media/MovieReader.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Threads/Background.h"

#include <QFileInfo>
#include <QLabel>
#include <QPainter>
#include <QVBoxLayout>

namespace duzedi {

namespace {

constexpr int controlsWidth = 300;

/// Its format and its name.
QWidget *description(const QFileInfo &movie)
{
    auto *box = new QWidget;
    auto *items = new QVBoxLayout(box);
    items->setContentsMargins(0, 0, 0, 0);
    items->setSpacing(6);
    items->addWidget(glassLabel(movie.suffix().toUpper(), 13, QFont::DemiBold));
    QString lines = movie.fileName();
    lines.replace(u'-', QStringLiteral("-\u200B")); // may be broken there, also between digits
    QLabel *name = glassLabel(lines, 11, QFont::Normal, GlassTextLevel::secondary);
    name->setWordWrap(true);
    items->addWidget(name);
    return box;
}

}

/// The first picture, as large as it fits.
class VideoPostProcessingWindow::Preview : public QWidget {
public:
    explicit Preview(const QString &moviePath)
    {
        inBackground(
            this, [moviePath] { return firstMoviePicture(moviePath).value_or(QImage()); },
            [this](const QImage &picture) {
                m_picture = picture;
                m_isMissing = picture.isNull();
                update();
            });
    }

protected:
    void paintEvent(QPaintEvent *) override
    {
        QPainter painter(this);
        painter.fillRect(rect(), Qt::black);
        if (m_isMissing) {
            painter.setPen(QColor(255, 255, 255, 140));
            painter.drawText(rect(), Qt::AlignCenter | Qt::TextWordWrap, text(L10nKey::videoEditorNoPreview));
        }
        if (m_picture.isNull())
            return;
        const QSize shown = m_picture.size().scaled(size(), Qt::KeepAspectRatio);
        painter.setRenderHint(QPainter::SmoothPixmapTransform);
        painter.drawImage(QRect(QPoint(width() - shown.width(), height() - shown.height()) / 2, shown), m_picture);
    }

private:
    QImage m_picture;
    bool m_isMissing = false;
};

VideoPostProcessingWindow::VideoPostProcessingWindow(const QString &moviePath)
    : PostProcessingWindow(L10nKey::videoEditorTitle, L10nKey::videoEditorTitle)
{
    setContent({.width = controlsWidth,
                .heading = L10nKey::videoEditorHeading,
                .widgets = {description(QFileInfo(moviePath))}},
               new Preview(moviePath));
}

}
