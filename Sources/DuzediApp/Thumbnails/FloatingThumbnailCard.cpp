#include "Thumbnails/FloatingThumbnailCard.h"

#include "Glass/GlassAppearance.h"
#include "Glass/GlassContainer.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassIconButton.h"
#include "Glass/GlassShape.h"
#include "Glass/SymbolImageResolver.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QHBoxLayout>
#include <QMenu>
#include <QMouseEvent>
#include <QPainter>
#include <QTimer>
#include <QToolTip>

#include <algorithm>
#include <chrono>

namespace duzedi {

namespace {

using Action = FloatingThumbnailAction;

constexpr int frameWidth = 5; // of glass around the picture
constexpr double cornerRadius = 14;
constexpr double pictureRadius = cornerRadius - frameWidth + 1;
constexpr int buttonSize = 30;
constexpr int closeButtonSize = 20;
constexpr QColor wellShade(10, 25, 50, 26);
constexpr int barPadding = 3;
constexpr int barDistance = 6; // from the picture's edges
constexpr std::chrono::milliseconds copiedTime{1200};

struct ActionLook {
    L10nKey title;
    const char *symbol;
};

ActionLook lookOf(Action action, const FloatingThumbnailItem &item)
{
    switch (action) {
    case Action::copy:
        return {L10nKey::floatingThumbnailCopy, "doc.on.doc"};
    case Action::saveOrReveal:
        if (item.ownership == FloatingThumbnailOwnership::temporary)
            return {L10nKey::floatingThumbnailSave, "square.and.arrow.down"};
        return {L10nKey::floatingThumbnailReveal, "folder"};
    case Action::reveal:
        return {L10nKey::floatingThumbnailReveal, "folder"};
    case Action::open:
        return {L10nKey::floatingThumbnailOpen, "arrow.up.right.square"};
    case Action::pin:
        return {L10nKey::floatingThumbnailPin, "pin"};
    case Action::annotate:
        return {L10nKey::floatingThumbnailAnnotate, "pencil.tip"};
    case Action::deleteFile:
        return {L10nKey::floatingThumbnailDelete, "trash"};
    case Action::hide:
    case Action::retainedAfterDrag:
        break;
    }
    return {L10nKey::floatingThumbnailHide, "xmark"};
}

/// How the badge names what isn't a still picture.
const char *badgeOf(ExportKind kind)
{
    switch (kind) {
    case ExportKind::gif:
        return "GIF";
    case ExportKind::videoMP4:
        return "MP4";
    case ExportKind::videoMOV:
        return "MOV";
    default:
        return nullptr;
    }
}

bool fits(Action action, const FloatingThumbnailItem &item)
{
    const bool needsPicture = action == Action::pin || action == Action::annotate;
    return !needsPicture || !badgeOf(item.kind);
}

QWidget *makeBar(int height, QWidget *parent)
{
    const double radius = std::min(height / 2.0 + barPadding, 12.0);
    auto *bar = new GlassContainer(
        [radius](const RuzidizoGlassTheme &theme) { return glassPill(theme, radius, true).box(theme); }, parent);
    auto *layout = new QHBoxLayout(bar);
    layout->setContentsMargins(barPadding, barPadding, barPadding, barPadding);
    layout->setSpacing(1);
    return bar;
}

}

FloatingThumbnailCard::FloatingThumbnailCard(const FloatingThumbnailItem &item, FloatingThumbnailPicture picture)
    : m_item(item)
    , m_picture(std::move(picture))
    , m_bar(makeBar(buttonSize, this))
    , m_corner(makeBar(closeButtonSize, this))
{
    GlassPanelSurface surface;
    surface.cornerRadius = cornerRadius;
    setSurface(surface);
    m_corner->layout()->addWidget(makeButton(Action::hide, closeButtonSize));
    fillBar();
    setControlsShown(false);
}

void FloatingThumbnailCard::setItem(const FloatingThumbnailItem &item)
{
    m_item = item;
    fillBar();
}

QSize FloatingThumbnailCard::cardSize() const
{
    return m_picture.area.grownBy({frameWidth, frameWidth, frameWidth, frameWidth});
}

void FloatingThumbnailCard::fillBar()
{
    // A button may be the one that is being clicked.
    const auto old = m_bar->findChildren<GlassIconButton *>(Qt::FindDirectChildrenOnly);
    for (GlassIconButton *button : old) {
        button->hide();
        m_bar->layout()->removeWidget(button);
        button->deleteLater();
    }
    for (const Action action :
         {Action::copy, Action::saveOrReveal, Action::annotate, Action::pin, Action::deleteFile}) {
        if (fits(action, m_item))
            m_bar->layout()->addWidget(makeButton(action, buttonSize));
    }
}

GlassIconButton *FloatingThumbnailCard::makeButton(Action action, int size)
{
    const ActionLook look = lookOf(action, m_item);
    auto *button = new GlassIconButton(QString::fromLatin1(look.symbol), look.title);
    button->setTileSize(size);
    button->setSymbolSize(size * 0.54);
    button->setFocusPolicy(Qt::NoFocus);
    button->installEventFilter(this);
    connect(button, &GlassIconButton::clicked, this, [this, action, button] {
        if (action == Action::copy) {
            button->setSymbol(QStringLiteral("checkmark"));
            QTimer::singleShot(copiedTime, button, [button] { button->setSymbol(QStringLiteral("doc.on.doc")); });
        }
        Q_EMIT chosen(action);
    });
    return button;
}

/// Names a button below it, where the text covers no other one.
bool FloatingThumbnailCard::eventFilter(QObject *watched, QEvent *event)
{
    if (event->type() != QEvent::ToolTip)
        return FloatingThumbnailPanel::eventFilter(watched, event);
    auto *button = static_cast<QWidget *>(watched);
    constexpr int ownDistance = 16; // that Qt keeps below the pointer
    QToolTip::showText(button->mapToGlobal(QPoint(0, button->height() + barPadding + barDistance - ownDistance)),
                       button->toolTip(), button);
    return true;
}

void FloatingThumbnailCard::setControlsShown(bool shown)
{
    m_bar->setVisible(shown);
    m_corner->setVisible(shown);
    update();
}

QRect FloatingThumbnailCard::pictureRect() const
{
    return panelRect().marginsRemoved({frameWidth, frameWidth, frameWidth, frameWidth});
}

void FloatingThumbnailCard::resizeEvent(QResizeEvent *event)
{
    FloatingThumbnailPanel::resizeEvent(event);
    const QRect picture = pictureRect();
    m_bar->adjustSize();
    m_bar->move(picture.center().x() - m_bar->width() / 2, picture.bottom() + 1 - barDistance - m_bar->height());
    m_corner->adjustSize();
    m_corner->move(picture.right() + 1 - barDistance - m_corner->width(), picture.top() + barDistance);
}

void FloatingThumbnailCard::paintEvent(QPaintEvent *event)
{
    FloatingThumbnailPanel::paintEvent(event);
    const RuzidizoGlassTheme &theme = glassTheme(*this);
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    const QRectF field = pictureRect();
    painter.save();
    painter.setClipPath(glassRoundedRect(field, pictureRadius));
    painter.fillRect(field, theme.imageWellFill);
    painter.fillRect(field, wellShade); // so that a white page can be told from it
    paintPicture(painter);
    painter.restore();
    if (badgeOf(m_item.kind))
        paintKind(painter);
    painter.setPen(QPen(QColor(0, 0, 0, 40), 1));
    painter.setBrush(Qt::NoBrush);
    painter.drawPath(glassRoundedRect(field.adjusted(0.5, 0.5, -0.5, -0.5), pictureRadius - 0.5));
}

void FloatingThumbnailCard::paintPicture(QPainter &painter) const
{
    const QRectF field = pictureRect();
    if (m_picture.image.isNull()) {
        SymbolImageResolver::paint(painter, field,
                                   isVideo(m_item.kind) ? QStringLiteral("video") : QStringLiteral("photo"), 34,
                                   glassTheme(*this).tertiaryText);
        return;
    }
    const double scale = devicePixelRatio();
    const QSizeF size = m_picture.image.deviceIndependentSize();
    const QPointF corner = field.center() - QPointF(size.width(), size.height()) / 2;
    painter.drawImage(QPointF(std::round(corner.x() * scale), std::round(corner.y() * scale)) / scale, m_picture.image);
}

void FloatingThumbnailCard::paintKind(QPainter &painter) const
{
    const QString kind = QString::fromLatin1(badgeOf(m_item.kind));
    painter.setFont(glassFont(10, QFont::Bold));
    const QSizeF size(painter.fontMetrics().horizontalAdvance(kind) + 12, 17);
    const QRectF badge(QPointF(pictureRect().topLeft()) + QPointF(barDistance, barDistance), size);
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(0, 0, 0, 150));
    painter.drawPath(glassRoundedRect(badge, 5));
    painter.setPen(Qt::white);
    painter.drawText(badge, Qt::AlignCenter, kind);
}

void FloatingThumbnailCard::enterEvent(QEnterEvent *event)
{
    FloatingThumbnailPanel::enterEvent(event);
    setControlsShown(true);
}

void FloatingThumbnailCard::leaveEvent(QEvent *event)
{
    setControlsShown(false);
    FloatingThumbnailPanel::leaveEvent(event);
}

void FloatingThumbnailCard::mouseDoubleClickEvent(QMouseEvent *event)
{
    if (event->button() == Qt::LeftButton)
        Q_EMIT chosen(Action::open);
}

void FloatingThumbnailCard::contextMenuEvent(QContextMenuEvent *event)
{
    auto *menu = new QMenu(this);
    menu->setAttribute(Qt::WA_DeleteOnClose);
    const auto add = [&](Action action) {
        if (!fits(action, m_item))
            return;
        const ActionLook look = lookOf(action, m_item);
        menu->addAction(SymbolImageResolver::icon(QString::fromLatin1(look.symbol)), text(look.title), this,
                        [this, action] { Q_EMIT chosen(action); });
    };
    for (const Action action : {Action::copy, Action::saveOrReveal, Action::open, Action::annotate, Action::pin})
        add(action);
    menu->addSeparator();
    add(Action::hide);
    add(Action::deleteFile);
    menu->popup(event->globalPos());
}

void FloatingThumbnailCard::wheelEvent(QWheelEvent *event)
{
    event->accept();
    if (std::abs(event->angleDelta().x()) > std::abs(event->angleDelta().y()))
        Q_EMIT scrolledSideways(event->angleDelta().x(), std::chrono::milliseconds(event->timestamp()));
}

}
