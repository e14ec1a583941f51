#include "Scrolling/LongshotPreviewView.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassLabel.h"
#include "Glass/GlassShape.h"
#include "Glass/RuzidizoGlassThemeResolver.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QLabel>
#include <QPainter>
#include <QVBoxLayout>

namespace duzedi {

class LongshotPreviewView::Picture : public QWidget {
public:
    void show(const QImage &image)
    {
        m_image = image;
        QWidget::update();
    }

protected:
    void paintEvent(QPaintEvent *) override
    {
        QPainter painter(this);
        painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
        painter.fillPath(glassRoundedRect(rect(), 10), withOpacity(Qt::black, 0.1));
        if (m_image.isNull()) {
            painter.setFont(glassFont(11));
            painter.setPen(palette().color(glassTextRole(GlassTextLevel::secondary)));
            painter.drawText(rect(), Qt::AlignCenter | Qt::TextWordWrap, text(L10nKey::longshotPreviewWaiting));
            return;
        }
        constexpr int inset = 8;
        const QSizeF room = QSizeF(size()).shrunkBy(QMarginsF(inset, inset, inset, inset));
        QRectF place({}, QSizeF(m_image.size()).scaled(room, Qt::KeepAspectRatio));
        place.moveCenter(QRectF(rect()).center());
        painter.drawImage(place, m_image);
    }

private:
    QImage m_image;
};

LongshotPreviewView::LongshotPreviewView(const Rect &frame)
    : OverlayControlPanel(18)
    , m_picture(new Picture)
    , m_title(glassLabel({}, 13, QFont::DemiBold))
    , m_frames(glassLabel({}, 11, QFont::Normal, GlassTextLevel::secondary))
    , m_height(glassLabel({}, 11, QFont::Normal, GlassTextLevel::secondary))
{
    fixGlassTheme(*this, RuzidizoGlassThemeResolver::theme(ColorScheme::light));
    m_height->setAlignment(Qt::AlignRight);
    auto *items = new QVBoxLayout(this);
    items->setContentsMargins(14, 14, 14, 14);
    items->setSpacing(10);
    items->addWidget(m_title);
    items->addWidget(m_picture, 1);
    auto *counters = new QHBoxLayout;
    counters->addWidget(m_frames);
    counters->addWidget(m_height);
    items->addLayout(counters);
    followLanguage(this, [this] { showTexts(); });
    place(frame);
}

void LongshotPreviewView::update(const LongshotPreviewSnapshot &snapshot)
{
    m_snapshot = snapshot;
    m_picture->show(snapshot.image);
    showTexts();
}

void LongshotPreviewView::showTexts()
{
    const LocalizationStore &texts = LocalizationStore::shared();
    m_title->setText(texts.text(L10nKey::longshotPreviewTitle));
    m_frames->setText(texts.format(L10nKey::longshotPreviewFrames, {m_snapshot.frameCount}));
    m_height->setText(texts.format(L10nKey::longshotPreviewHeight, {m_snapshot.pixelHeight}));
}

}
