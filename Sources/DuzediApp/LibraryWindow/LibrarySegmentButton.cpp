#include "LibraryWindow/LibrarySegmentButton.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassShape.h"
#include "Glass/RuzidizoPalette.h"
#include "Glass/ShadowLayer.h"
#include "Glass/SymbolImageResolver.h"
#include "LibraryWindow/LibrarySegmentSurface.h"

#include <QEvent>
#include <QPainter>

namespace duzedi {

namespace {

constexpr int raisingTime = 120; // ms
constexpr int symbolBox = 18;
constexpr double symbolFontSize = 12.5;
constexpr double pressedScale = 0.985;

}

LibrarySegmentButton::LibrarySegmentButton(double cornerRadius, QWidget *parent)
    : QAbstractButton(parent)
    , m_cornerRadius(cornerRadius)
    , m_shadow(new ShadowLayer(this))
{
    setCheckable(true);
    setFocusPolicy(Qt::TabFocus);
    setFont(glassFont(13, QFont::DemiBold));
    m_raising.setStartValue(0.0);
    m_raising.setEndValue(1.0);
    m_raising.setDuration(raisingTime);
    m_raising.setEasingCurve(QEasingCurve::OutQuad);
    connect(&m_raising, &QVariantAnimation::valueChanged, this, qOverload<>(&QWidget::update));
    connect(this, &QAbstractButton::pressed, this, &LibrarySegmentButton::updateShadow);
    connect(this, &QAbstractButton::released, this, &LibrarySegmentButton::updateShadow);
}

void LibrarySegmentButton::setSymbol(const QString &name)
{
    m_symbol = name;
    update();
}

void LibrarySegmentButton::setTextHidden(bool isHidden)
{
    m_isTextHidden = isHidden;
    updateGeometry();
}

QSize LibrarySegmentButton::sizeHint() const
{
    constexpr int narrowestText = 30;
    const int label = m_isTextHidden ? symbolBox : qMax(narrowestText, fontMetrics().horizontalAdvance(text()) + 1);
    return {label + 2 * horizontalPadding, 30};
}

void LibrarySegmentButton::paintEvent(QPaintEvent *)
{
    const RuzidizoGlassTheme &theme = glassTheme(*this);
    QPainter painter(this);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    const QRectF area = rect();
    if (isDown()) {
        painter.translate(area.center());
        painter.scale(pressedScale, pressedScale);
        painter.translate(-area.center());
    }
    LibrarySegmentSurface{m_cornerRadius, isPressedIn(), m_raising.currentValue().toDouble()}.paint(painter, area,
                                                                                                    theme);
    if (hasFocus() && window()->testAttribute(Qt::WA_KeyboardFocusChange)) {
        painter.setPen(QPen(withOpacity(RuzidizoPalette::selectionBlue, 0.7), 2));
        painter.drawPath(glassRoundedRect(area.adjusted(1, 1, -1, -1), m_cornerRadius - 1));
    }
    paintLabel(painter, theme);
}

void LibrarySegmentButton::paintLabel(QPainter &painter, const RuzidizoGlassTheme &theme)
{
    if (m_isTextHidden) {
        SymbolImageResolver::paint(painter, rect(), m_symbol, SymbolImageResolver::sizeForFont(symbolFontSize),
                                   theme.primaryText);
        return;
    }
    painter.setPen(theme.primaryText);
    painter.drawText(rect(), Qt::AlignCenter | Qt::TextSingleLine, text());
}

void LibrarySegmentButton::enterEvent(QEnterEvent *event)
{
    raise(true);
    QAbstractButton::enterEvent(event);
}

void LibrarySegmentButton::leaveEvent(QEvent *event)
{
    raise(false);
    QAbstractButton::leaveEvent(event);
}

void LibrarySegmentButton::changeEvent(QEvent *event)
{
    QAbstractButton::changeEvent(event);
    if (event->type() == QEvent::PaletteChange)
        updateShadow();
}

void LibrarySegmentButton::checkStateSet()
{
    QAbstractButton::checkStateSet();
    updateShadow();
}

/// The choice follows what the window shows, not the click.
void LibrarySegmentButton::nextCheckState() { }

void LibrarySegmentButton::raise(bool isRaised)
{
    m_raising.setDirection(isRaised ? QAbstractAnimation::Forward : QAbstractAnimation::Backward);
    m_raising.start();
    updateShadow();
}

void LibrarySegmentButton::updateShadow()
{
    const bool isRaised = underMouse() && m_raising.direction() == QAbstractAnimation::Forward;
    const LibrarySegmentSurface surface{m_cornerRadius, isPressedIn(), isRaised ? 1.0 : 0.0};
    m_shadow->setShadow(surface.shadow(glassTheme(*this)), m_cornerRadius);
}

}
