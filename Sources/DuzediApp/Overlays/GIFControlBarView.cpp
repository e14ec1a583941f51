#include "Overlays/GIFControlBarView.h"

#include "Geometry/OverlayAccessoryLayout.h"
#include "Geometry/UpwardSpace.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassIconButton.h"
#include "Glass/GlassLabel.h"

#include <QHBoxLayout>
#include <QLabel>
#include <QPainter>

namespace duzedi {

namespace {

constexpr Size barSize{306, 48};
constexpr int timeWidth = 88;
constexpr double symbolSize = 15;

const QColor recordingRed{255, 59, 48};
const QColor pausedOrange{255, 149, 0};

}

class GIFControlBarView::StatusDot : public QWidget {
public:
    StatusDot() { setFixedSize(8, 8); }
    void setPaused(bool paused)
    {
        m_color = paused ? pausedOrange : recordingRed;
        update();
    }

protected:
    void paintEvent(QPaintEvent *) override
    {
        QPainter painter(this);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(Qt::NoPen);
        painter.setBrush(m_color);
        painter.drawEllipse(rect());
    }

private:
    QColor m_color = recordingRed;
};

GIFControlBarView::GIFControlBarView(const Rect &selection, const ScreenInfo &screen, bool canPause, QWidget *tools)
    : OverlayControlPanel(14)
    , m_dot(new StatusDot)
    , m_time(glassLabel({}, 12, QFont::DemiBold))
{
    m_time->setFont(glassMonospacedFont(12, QFont::DemiBold));
    m_time->setMinimumWidth(timeWidth);

    auto *items = new QHBoxLayout(this);
    items->setContentsMargins(12, 7, 12, 7);
    items->setSpacing(6);
    items->addWidget(m_dot);
    items->addWidget(m_time);
    if (tools)
        items->addWidget(tools);
    else
        items->addStretch();
    const auto add = [&](const QString &symbol, L10nKey title, void (GIFControlBarView::*chosen)()) {
        auto *button = new GlassIconButton(symbol, title);
        button->setSymbolSize(symbolSize);
        connect(button, &GlassIconButton::clicked, this, chosen);
        items->addWidget(button);
        return button;
    };
    if (canPause) {
        m_pause = add(QStringLiteral("pause.fill"), L10nKey::controlPause, &GIFControlBarView::pauseToggled);
        m_continue = add(QStringLiteral("play.fill"), L10nKey::controlContinue, &GIFControlBarView::pauseToggled);
        m_continue->hide();
    }
    add(QStringLiteral("stop.fill"), L10nKey::controlStop, &GIFControlBarView::stopChosen)
        ->setSymbolColor(recordingRed);
    add(QStringLiteral("xmark"), L10nKey::controlCancel, &GIFControlBarView::cancelChosen);
    if (tools) {
        const Size size{sizeOf(panelSizeHint()).width, barSize.height};
        place(OverlayAccessoryLayout::frameBelowOrAbove(selection, screen.frame, size,
                                                        {.toSelection = 12, .toEdges = 8}));
    } else {
        place(OverlayAccessoryLayout::frame(selection, screen.frame, barSize));
    }
}

void GIFControlBarView::setTime(const QString &time)
{
    m_time->setText(time);
}

void GIFControlBarView::setPaused(bool paused)
{
    m_dot->setPaused(paused);
    if (m_pause) {
        // With both for a moment, the bar would grow and move its buttons away from the pointer.
        (paused ? m_pause : m_continue)->hide();
        (paused ? m_continue : m_pause)->show();
    }
}

}
