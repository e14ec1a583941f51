#include "Recording/RecordingOptionsBarView.h"

#include "Geometry/OverlayAccessoryLayout.h"
#include "Geometry/UpwardSpace.h"
#include "Glass/GlassContainer.h"
#include "Glass/GlassIconButton.h"
#include "Glass/GlassSegmentButton.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QButtonGroup>
#include <QHBoxLayout>
#include <QKeyEvent>
#include <QPainter>

namespace duzedi {

namespace {

constexpr double barHeight = 48;
constexpr OverlayAccessoryLayout::Distances distances{.toSelection = 10, .toEdges = 16};

void paintRecordButton(QPainter &painter, const QRectF &rect, const QColor &)
{
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(255, 59, 48));
    painter.drawEllipse(rect.center(), 9, 9);
    painter.setBrush(Qt::NoBrush);
    painter.setPen(QPen(QColor(255, 255, 255, 230), 1.5));
    painter.drawEllipse(rect.center(), 4, 4);
}

}

RecordingOptionsBarView::RecordingOptionsBarView(const Rect &selection, const ScreenInfo &screen,
                                                 const RecordingOptions &options)
    : OverlayControlPanel(14)
    , m_bounds(screen.frame)
    , m_selection(selection)
    , m_options(options)
    , m_row(new QHBoxLayout(this))
{
    using Format = RecordingOutputFormat;
    using Audio = RecordingAudioMode;
    using Quality = RecordingQuality;
    const auto isGIF = [this] { return m_options.outputFormat == Format::gif; };
    if (isGIF())
        m_options.audioMode = Audio::none;
    const auto one = [this](L10nKey title, const char *symbol, auto RecordingOptions::*member, auto value) {
        return Choice{title, symbol, [=, this] { return m_options.*member == value; },
                      [=, this] { m_options.*member = value; }};
    };

    m_row->setContentsMargins(12, 7, 12, 7);
    m_row->setSpacing(6);
    m_row->addWidget(group({{L10nKey::recordingOptionsGIF, "photo.stack", isGIF,
                             [this] {
                                 m_options.outputFormat = Format::gif;
                                 m_options.audioMode = Audio::none;
                             }},
                            {L10nKey::recordingOptionsVideo, "video.fill", [isGIF] { return !isGIF(); },
                             [this, isGIF] {
                                 if (isGIF())
                                     m_options.outputFormat = Format::mp4;
                             }}}));
    const auto addForVideo = [&](const std::vector<Choice> &choices) {
        m_forVideo += group(choices);
        m_row->addWidget(m_forVideo.last());
    };
    addForVideo({one(L10nKey::recordingOptionsMP4, nullptr, &RecordingOptions::outputFormat, Format::mp4),
                 one(L10nKey::recordingOptionsMOV, nullptr, &RecordingOptions::outputFormat, Format::mov)});
    addForVideo(
        {one(L10nKey::recordingOptionsAudioNone, "speaker.slash.fill", &RecordingOptions::audioMode, Audio::none),
         one(L10nKey::recordingOptionsAudioSystem, "speaker.wave.2.fill", &RecordingOptions::audioMode,
             Audio::system)});
    m_row->addWidget(
        group({one(L10nKey::recordingOptionsQualityLow, nullptr, &RecordingOptions::quality, Quality::low),
               one(L10nKey::recordingOptionsQualityMedium, nullptr, &RecordingOptions::quality, Quality::medium),
               one(L10nKey::recordingOptionsQualityHigh, nullptr, &RecordingOptions::quality, Quality::high)}));
    addOption("cursorarrow", L10nKey::recordingOptionsCursor, &RecordingOptions::showsCursor);
    addOption("cursorarrow.click", L10nKey::recordingOptionsClick, &RecordingOptions::showsClickEffects);
    m_row->addSpacing(10);
    auto *cancel = new GlassIconButton(QStringLiteral("xmark"), L10nKey::genericCancel);
    cancel->setSymbolSize(15);
    connect(cancel, &QAbstractButton::clicked, this, &RecordingOptionsBarView::cancelChosen);
    m_row->addWidget(cancel);
    addStartButton();
    if (sizeOf(panelSizeHint()).width > m_bounds.width - 2 * distances.toEdges) {
        for (QAbstractButton *button : m_withSymbols)
            button->setText({});
    }
    choose([] {});
}

void RecordingOptionsBarView::accompany(const Rect &selection)
{
    m_selection = selection;
    const Size size{sizeOf(panelSizeHint()).width, barHeight};
    place(OverlayAccessoryLayout::frameBelowOrAbove(selection, m_bounds, size, distances));
}

QWidget *RecordingOptionsBarView::group(const std::vector<Choice> &choices)
{
    auto *box = new GlassContainer(glassControlGroupStyle(10));
    auto *row = new QHBoxLayout(box);
    row->setContentsMargins(2, 2, 2, 2);
    row->setSpacing(2);
    for (const Choice &choice : choices) {
        auto *button = new GlassSegmentButton(text(choice.title), QString::fromLatin1(choice.symbol));
        button->setMetrics({.horizontalPadding = 8, .verticalPadding = 5, .spacing = 4, .symbolSize = 13});
        button->setToolTip(button->text());
        button->setCheckable(true);
        button->setFocusPolicy(Qt::NoFocus);
        if (choice.symbol)
            m_withSymbols += button;
        connect(button, &QAbstractButton::clicked, this, [this, change = choice.choose] { choose(change); });
        m_refresh.emplace_back([button, isChosen = choice.isChosen] { button->setChecked(isChosen()); });
        row->addWidget(button);
    }
    return box;
}

void RecordingOptionsBarView::addOption(const char *symbol, L10nKey title, bool RecordingOptions::*option)
{
    auto *button = new GlassIconButton(QString::fromLatin1(symbol), title);
    button->setSymbolSize(15);
    button->setCheckable(true);
    connect(button, &QAbstractButton::clicked, this,
            [this, option] { choose([this, option] { m_options.*option = !(m_options.*option); }); });
    m_refresh.emplace_back([this, button, title, option] {
        button->setChecked(m_options.*option);
        button->setToolTip(text(title) + QStringLiteral(": ")
                           + text(m_options.*option ? L10nKey::recordingOptionsOn : L10nKey::recordingOptionsOff));
    });
    m_row->addWidget(button);
}

void RecordingOptionsBarView::addStartButton()
{
    auto *start = new GlassIconButton(&paintRecordButton, L10nKey::genericStart);
    connect(start, &QAbstractButton::clicked, this, &RecordingOptionsBarView::startChosen);
    m_row->addWidget(start);
}

void RecordingOptionsBarView::choose(const std::function<void()> &change)
{
    change();
    for (const auto &refresh : m_refresh)
        refresh();
    for (QWidget *widget : m_forVideo)
        widget->setVisible(m_options.outputFormat != RecordingOutputFormat::gif);
    accompany(m_selection); // it is wider for a video
}

void RecordingOptionsBarView::keyPressEvent(QKeyEvent *event)
{
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter)
        Q_EMIT startChosen();
    else if (event->key() == Qt::Key_Escape)
        Q_EMIT cancelChosen();
    else
        OverlayControlPanel::keyPressEvent(event);
}

}
