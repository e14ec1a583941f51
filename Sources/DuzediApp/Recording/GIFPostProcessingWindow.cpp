#include "Recording/GIFPostProcessingWindow.h"

#include "Background/BackgroundPreset.h"
#include "Background/Panel/PanelMiniatures.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassIconButton.h"
#include "Glass/GlassLabel.h"
#include "Glass/GlassSegmentButton.h"
#include "Glass/GlassShape.h"
#include "Glass/RuzidizoPalette.h"
#include "Glass/SymbolImageResolver.h"
#include "Recording/RecordingTime.h"
#include "Recording/TimelineTrimControl.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QGridLayout>
#include <QHBoxLayout>
#include <QLabel>
#include <QPainter>

#include <algorithm>

namespace duzedi {

namespace {

constexpr int controlsWidth = 330;
constexpr int previewMargin = 24;

QLabel *timeLabel()
{
    QLabel *label = glassLabel({}, 12, QFont::Normal, GlassTextLevel::secondary);
    label->setFont(glassMonospacedFont(12));
    return label;
}

QHBoxLayout *row(std::initializer_list<QWidget *> left, std::initializer_list<QWidget *> right)
{
    auto *items = new QHBoxLayout;
    for (QWidget *widget : left)
        items->addWidget(widget);
    items->addStretch();
    for (QWidget *widget : right)
        items->addWidget(widget);
    return items;
}

}

/// The picture at the playhead, as large as it fits.
class GIFPostProcessingWindow::Preview : public QWidget {
public:
    explicit Preview(GIFPostProcessingModel &model)
        : m_model(model)
    {
        setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
        connect(&model, &GIFPostProcessingModel::playheadChanged, this, qOverload<>(&QWidget::update));
        connect(&model, &GIFPostProcessingModel::backgroundChanged, this, qOverload<>(&QWidget::update));
    }

protected:
    void paintEvent(QPaintEvent *) override
    {
        constexpr int margin = 18;
        QPainter painter(this);
        painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
        const QPainterPath stage = glassRoundedRect(QRectF(rect()).adjusted(0.5, 0.5, -0.5, -0.5), 18);
        painter.fillPath(stage, glassTheme(*this).imageWellFill);
        painter.strokePath(stage, QPen(glassTheme(*this).hairline, 1));
        const QImage picture = m_model.renderedPicture();
        if (picture.isNull())
            return;
        const QSizeF room = size().shrunkBy({margin, margin, margin, margin});
        const QSizeF shown = QSizeF(picture.size()).scaled(room, Qt::KeepAspectRatio);
        const QRectF frame(QPointF(width() - shown.width(), height() - shown.height()) / 2, shown);
        painter.setClipPath(glassRoundedRect(frame, 8));
        painter.drawImage(frame, picture);
    }

private:
    GIFPostProcessingModel &m_model;
};

GIFPostProcessingWindow::GIFPostProcessingWindow(FrameFileReader frames, const GIFRecordingDraft &draft)
    : PostProcessingWindow(L10nKey::gifEditorTitle, L10nKey::gifEditorExport)
    , m_model(std::move(frames), draft)
{
    setContent({.width = controlsWidth, .heading = L10nKey::gifEditorHeading, .widgets = {segment(), background()}},
               preview());
    connect(this, &PostProcessingWindow::exportChosen, &m_model, &GIFPostProcessingModel::stopPlayback);
    connect(&m_model, &GIFPostProcessingModel::selectionChanged, this, &GIFPostProcessingWindow::showSelection);
    showSelection();
}

QWidget *GIFPostProcessingWindow::segment()
{
    auto *box = new QWidget;
    auto *items = new QVBoxLayout(box);
    items->setContentsMargins(0, 0, 0, 0);
    items->setSpacing(10);
    items->addWidget(glassLabel(text(L10nKey::gifEditorSegment), 13, QFont::DemiBold));
    m_start = timeLabel();
    m_end = timeLabel();
    auto *whole = new GlassIconButton(QStringLiteral("xmark"), L10nKey::gifEditorWhole);
    whole->setTileSize(24);
    whole->setSymbolSize(11);
    connect(whole, &QAbstractButton::clicked, this, [this] { m_model.setSelection(0, m_model.duration()); });
    items->addLayout(
        row({m_start, glassLabel(QStringLiteral("–"), 12, QFont::Normal, GlassTextLevel::secondary), m_end}, {whole}));
    return box;
}

QWidget *GIFPostProcessingWindow::background()
{
    constexpr int columns = 4;
    constexpr int spacing = 8;
    constexpr QSize tileSize(64, 42);
    auto *box = new QWidget;
    auto *items = new QVBoxLayout(box);
    items->setContentsMargins(0, 0, 0, 0);
    items->setSpacing(10);
    items->addWidget(glassLabel(text(L10nKey::toolbarBackground), 13, QFont::DemiBold));
    const auto follow = [this](QAbstractButton *button, const std::optional<QString> &preset) {
        button->setChecked(m_model.background() == preset);
        connect(button, &QAbstractButton::clicked, &m_model, [this, preset] { m_model.setBackground(preset); });
        connect(&m_model, &GIFPostProcessingModel::backgroundChanged, button,
                [this, button, preset] { button->setChecked(m_model.background() == preset); });
    };
    auto *none = new GlassSegmentButton(text(L10nKey::gifEditorNoBackground), {});
    none->setCheckable(true);
    follow(none, std::nullopt);
    items->addLayout(row({none}, {}));
    items->addWidget(glassLabel(text(L10nKey::gifEditorColors), 12, QFont::DemiBold, GlassTextLevel::secondary));
    auto *grid = new QGridLayout;
    grid->setSpacing(spacing);
    int place = 0;
    for (const BackgroundPreset &preset : BackgroundPreset::all()) {
        auto *tile = new PanelTile(tileSize, 8, PanelMiniatures::preset(preset.id));
        tile->setCheckable(true);
        tile->setToolTip(preset.name);
        follow(tile, preset.id);
        grid->addWidget(tile, place / columns, place % columns);
        ++place;
    }
    items->addLayout(grid);
    return box;
}

QWidget *GIFPostProcessingWindow::preview()
{
    auto *column = new QWidget;
    auto *items = new QVBoxLayout(column);
    items->setContentsMargins(previewMargin, previewMargin, previewMargin, previewMargin);
    items->setSpacing(14);
    items->addLayout(row({glassLabel(text(L10nKey::gifEditorPreview), 17, QFont::DemiBold)},
                         {playheadLabel(L10nKey::gifEditorCurrentFrame)}));
    items->addWidget(new Preview(m_model), 1);
    items->addLayout(timeline());
    return column;
}

QLabel *GIFPostProcessingWindow::playheadLabel(L10nKey title)
{
    QLabel *label = timeLabel();
    const auto showTime = [this, label, title] {
        label->setText(LocalizationStore::shared().format(title, {recordingTime(m_model.playheadTime())}));
    };
    connect(&m_model, &GIFPostProcessingModel::playheadChanged, label, showTime);
    showTime();
    return label;
}

QLayout *GIFPostProcessingWindow::timeline()
{
    auto *items = new QVBoxLayout;
    items->setSpacing(8);
    m_range = timeLabel();
    items->addLayout(row({glassLabel(text(L10nKey::gifEditorTimeline), 13, QFont::DemiBold)},
                         {playheadLabel(L10nKey::gifEditorPlayhead), m_range}));
    auto *strip = new QHBoxLayout;
    strip->setSpacing(10);
    strip->addWidget(playButton(), 0, Qt::AlignBottom);
    strip->addWidget(new TimelineTrimControl(m_model), 1);
    items->addLayout(strip);
    QLabel *hint = glassLabel(text(L10nKey::gifEditorHint), 12, QFont::Normal, GlassTextLevel::secondary);
    hint->setWordWrap(true);
    items->addWidget(hint);
    return items;
}

QWidget *GIFPostProcessingWindow::playButton()
{
    const auto look = [this](QPainter &painter, const QRectF &rect, const QColor &) {
        painter.fillPath(glassRoundedRect(rect, 8), RuzidizoPalette::selectionBlue);
        const QString symbol = m_model.isPlaying() ? QStringLiteral("pause.fill") : QStringLiteral("play.fill");
        SymbolImageResolver::paint(painter, rect, symbol, 20, Qt::white);
    };
    auto *button = new GlassIconButton(look, L10nKey::gifEditorPlay);
    button->setTileSize(44);
    button->setFocusPolicy(Qt::NoFocus);
    connect(button, &QAbstractButton::clicked, &m_model, &GIFPostProcessingModel::togglePlayback);
    connect(&m_model, &GIFPostProcessingModel::playbackChanged, button, qOverload<>(&QWidget::update));
    auto *holder = new QWidget; // as high above the bottom as the strip
    auto *items = new QVBoxLayout(holder);
    items->setContentsMargins(0, 0, 0, 6);
    items->addWidget(button);
    return holder;
}

void GIFPostProcessingWindow::showSelection()
{
    m_start->setText(recordingTime(m_model.startTime()));
    m_end->setText(recordingTime(m_model.endTime()));
    m_range->setText(QStringLiteral("| %1 – %2").arg(m_start->text(), m_end->text()));
}

}
