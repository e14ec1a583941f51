#include "Glass/GlassWindow.h"

#include "Glass/ColorSafety.h"
#include "Glass/ControlTitle.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassBackdrop.h"
#include "Glass/GlassShape.h"
#include "Glass/SymbolImageResolver.h"

#include <QAbstractButton>
#include <QApplication>
#include <QHBoxLayout>
#include <QMouseEvent>
#include <QPainter>
#include <QWindow>

namespace duzedi {

namespace {

constexpr double cornerRadius = 18;
constexpr int border = 6; // that resizes
constexpr int corner = 18;
constexpr QPoint buttonsPosition(17, 15);

/// One of the three dots. All show what they do while the pointer is over one of them.
class WindowButton : public QAbstractButton {
public:
    WindowButton(const QColor &color, QString symbol, L10nKey title)
        : m_color(color)
        , m_symbol(std::move(symbol))
    {
        setFixedSize(20, 22);
        setFocusPolicy(Qt::NoFocus);
        setAttribute(Qt::WA_Hover);
        setControlTitle(this, title);
    }

protected:
    void paintEvent(QPaintEvent *) override
    {
        const bool isNear = parentWidget()->underMouse();
        const RuzidizoGlassTheme &theme = glassTheme(*this);
        QPainter painter(this);
        painter.setRenderHint(QPainter::Antialiasing);
        QRectF dot(0, 0, 13, 13);
        dot.moveCenter(QRectF(rect()).center());
        const QColor plain = withOpacity(theme.secondaryText, theme.isDark() ? 0.45 : 0.4);
        painter.setBrush(isActiveWindow() || isNear ? (isDown() ? m_color.darker(120) : m_color) : plain);
        painter.setPen(QPen(clearBlack(0.12), 1));
        painter.drawEllipse(dot.adjusted(0.5, 0.5, -0.5, -0.5));
        if (isNear)
            SymbolImageResolver::paint(painter, dot, m_symbol, 9, clearBlack(0.6));
    }

private:
    QColor m_color;
    QString m_symbol;
};

}

GlassWindow::GlassWindow(Qt::WindowFlags flags)
    : GlassFloatingPanel(nullptr, Qt::Window | flags)
    , m_buttons(new QWidget(this))
{
    setAttribute(Qt::WA_QuitOnClose, false);
    setMouseTracking(true);
    setSurface({cornerRadius, 26, 12, std::nullopt});

    auto *layout = new QHBoxLayout(m_buttons);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    m_buttons->setAttribute(Qt::WA_Hover);
    const auto add = [&](const QColor &color, const QString &symbol, L10nKey title, auto action) {
        auto *button = new WindowButton(color, symbol, title);
        connect(button, &QAbstractButton::clicked, this, action);
        layout->addWidget(button);
    };
    add({255, 95, 87}, QStringLiteral("xmark"), L10nKey::alertClose, [this] { close(); });
    add({254, 188, 46}, QStringLiteral("minus"), L10nKey::windowMinimize, [this] { showMinimized(); });
    add({40, 200, 64}, QStringLiteral("plus"), L10nKey::windowZoom, [this] { toggleMaximized(); });
    m_buttons->adjustSize();
}

void GlassWindow::paintEvent(QPaintEvent *event)
{
    if (m_background.isNull() || m_background.devicePixelRatio() != devicePixelRatioF())
        m_background = background();
    QPainter painter(this);
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    const double scale = devicePixelRatioF();
    for (const QRect &part : event->region())
        painter.drawPixmap(QRectF(part), m_background, QRectF(part.topLeft() * scale, QSizeF(part.size()) * scale));
}

QPixmap GlassWindow::background() const
{
    QPixmap picture(size() * devicePixelRatioF());
    picture.setDevicePixelRatio(devicePixelRatioF());
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    const RuzidizoGlassTheme &theme = glassTheme(*this);
    const QRectF panel = panelRect();
    if (panelRect() == rect()) { // nothing shines through the corners
        paintGlassBackdrop(painter, panel, theme);
        return picture;
    }
    surface().box(theme).shadow.paintAround(painter, panel, cornerRadius);
    QPainterPath shape = glassRoundedRect(panel, cornerRadius);
    painter.save();
    painter.setClipPath(shape);
    paintGlassBackdrop(painter, panel, theme);
    painter.restore();
    painter.setPen(QPen(clearWhite(theme.isDark() ? 0.14 : 0.3), 1));
    painter.drawPath(glassRoundedRect(panel.adjusted(0.5, 0.5, -0.5, -0.5), cornerRadius - 0.5));
    painter.setPen(QPen(clearBlack(theme.isDark() ? 0.5 : 0.14), 1));
    painter.drawPath(glassRoundedRect(panel.adjusted(-0.5, -0.5, 0.5, 0.5), cornerRadius + 0.5));
    return picture;
}

void GlassWindow::resizeEvent(QResizeEvent *event)
{
    GlassFloatingPanel::resizeEvent(event);
    m_background = {};
    m_buttons->move(panelRect().topLeft() + buttonsPosition);
    m_buttons->raise();
}

bool GlassWindow::event(QEvent *event)
{
    switch (event->type()) {
    case QEvent::PaletteChange:
    case QEvent::ContentsRectChange:
        m_background = {};
        m_buttons->move(panelRect().topLeft() + buttonsPosition);
        break;
    case QEvent::WindowActivate:
    case QEvent::WindowDeactivate:
        m_buttons->update();
        break;
    case QEvent::Leave:
        unsetCursor();
        break;
    default:
        break;
    }
    return GlassFloatingPanel::event(event);
}

void GlassWindow::mousePressEvent(QMouseEvent *event)
{
    const QPoint position = event->position().toPoint();
    m_titlePress.reset();
    if (event->button() != Qt::LeftButton || !windowHandle())
        return;
    if (const Qt::Edges edges = edgesAt(position))
        windowHandle()->startSystemResize(edges);
    else if (isTitle(position))
        m_titlePress = position;
}

void GlassWindow::mouseDoubleClickEvent(QMouseEvent *event)
{
    m_titlePress.reset();
    if (event->button() == Qt::LeftButton && isTitle(event->position().toPoint()))
        toggleMaximized();
}

void GlassWindow::mouseMoveEvent(QMouseEvent *event)
{
    // The window manager takes over the pointer, so a double click would never arrive if this came with the press.
    if (m_titlePress && (event->buttons() & Qt::LeftButton)) {
        if ((event->position().toPoint() - *m_titlePress).manhattanLength() >= QApplication::startDragDistance()) {
            m_titlePress.reset();
            windowHandle()->startSystemMove();
        }
        return;
    }
    const Qt::Edges edges = edgesAt(event->position().toPoint());
    if (!edges)
        unsetCursor();
    else if (edges == (Qt::LeftEdge | Qt::TopEdge) || edges == (Qt::RightEdge | Qt::BottomEdge))
        setCursor(Qt::SizeFDiagCursor);
    else if (edges == (Qt::RightEdge | Qt::TopEdge) || edges == (Qt::LeftEdge | Qt::BottomEdge))
        setCursor(Qt::SizeBDiagCursor);
    else
        setCursor(edges & (Qt::LeftEdge | Qt::RightEdge) ? Qt::SizeHorCursor : Qt::SizeVerCursor);
}

Qt::Edges GlassWindow::edgesAt(QPoint position) const
{
    if (isMaximized() || isFullScreen())
        return {};
    const QRect panel = panelRect();
    const auto near = [&](int distance) {
        Qt::Edges edges;
        edges.setFlag(Qt::LeftEdge, position.x() < panel.left() + distance);
        edges.setFlag(Qt::RightEdge, position.x() > panel.right() - distance);
        edges.setFlag(Qt::TopEdge, position.y() < panel.top() + distance);
        edges.setFlag(Qt::BottomEdge, position.y() > panel.bottom() - distance);
        return edges;
    };
    return near(border) ? near(corner) : Qt::Edges();
}

bool GlassWindow::isTitle(QPoint position) const
{
    return position.y() < panelRect().top() + titleHeight;
}

void GlassWindow::toggleMaximized()
{
    setWindowState(windowState() ^ Qt::WindowMaximized);
}

}
