#include "Menu/MainMenuButtonKinds.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassShape.h"
#include "Glass/SymbolImageResolver.h"
#include "Menu/MainMenuButton.h"
#include "Menu/MainMenuPanelLinePalette.h"

#include <QPainter>

namespace duzedi {

namespace {

constexpr int headerSide = 28;
constexpr int tileSide = 38;
constexpr double symbolFont = 11.5;
constexpr double captureFont = 10;

MainMenuButton::Look headerLook(const QString &symbol)
{
    return [symbol](QPainter &painter, const MainMenuButton &button) {
        paintPressedTile(painter, button, 0.2);
        SymbolImageResolver::paint(painter, button.rect(), symbol, SymbolImageResolver::sizeForFont(symbolFont),
                                   glassTheme(button).primaryText);
    };
}

QSize wrappedSize(const QFontMetrics &metrics, const QString &title, int width)
{
    return metrics.boundingRect(0, 0, width, 100, Qt::TextWordWrap, title).size();
}

/// The smallest width that takes no more lines than `width`, so that the lines are about equally long.
int balancedWidth(const QFontMetrics &metrics, const QString &title, int width)
{
    const int height = wrappedSize(metrics, title, width).height();
    while (true) {
        const QSize size = wrappedSize(metrics, title, width - 1);
        if (size.height() > height || size.width() > width - 1)
            return width;
        --width;
    }
}

/// A drawing on a tile, and its title below.
MainMenuButton::Look captureLook(MainMenuActionGlyph glyph, int titleWidth)
{
    return [glyph, titleWidth](QPainter &painter, const MainMenuButton &button) {
        const auto &theme = glassTheme(button);
        const QColor control = button.palette().color(QPalette::Base);
        paintPressedTile(painter, button, 0.22);

        const QRectF tile((button.width() - tileSide) / 2, 4, tileSide, tileSide);
        painter.fillPath(glassRoundedRect(tile, 9), withOpacity(control, 0.68));
        painter.strokePath(glassRoundedRect(tile.adjusted(0.5, 0.5, -0.5, -0.5), 8.5),
                           QPen(MainMenuPanelLinePalette::borderLineColor(theme.colorScheme), 1));
        paintMainMenuActionGlyph(painter, tile, glyph, {theme.colorScheme, menuAccentColor(button), control});

        painter.setFont(glassFont(captureFont, QFont::Medium));
        painter.setPen(withOpacity(theme.primaryText, 0.9));
        painter.drawText(QRectF((button.width() - titleWidth) / 2, tile.bottom() + 6, titleWidth,
                                button.height() - tile.bottom() - 8),
                         Qt::AlignHCenter | Qt::AlignTop | Qt::TextWordWrap, button.text());
    };
}

void paintFilter(QPainter &painter, const MainMenuButton &button)
{
    const auto &theme = glassTheme(button);
    const QRectF capsule = button.rect();
    painter.fillPath(glassRoundedRect(capsule, capsule.height() / 2),
                     button.isChecked() ? withOpacity(menuAccentColor(button), 0.22)
                                        : withOpacity(theme.isDark() ? Qt::white : Qt::black, 0.06));
    painter.setFont(button.font());
    painter.setPen(theme.primaryText);
    painter.drawText(capsule, Qt::AlignCenter, button.text());
}

void paintFooter(QPainter &painter, const MainMenuButton &button, const QString &symbol)
{
    const auto &theme = glassTheme(button);
    const QRectF row = button.rect();
    if (button.underMouse())
        painter.fillPath(glassRoundedRect(row, 8), withOpacity(button.palette().color(QPalette::Highlight), 0.14));
    constexpr double symbolWidth = 28;
    const QRectF icon(8, 0, symbolWidth, row.height());
    SymbolImageResolver::paint(painter, icon, symbol, SymbolImageResolver::sizeForFont(symbolFont),
                               theme.secondaryText);
    SymbolImageResolver::paint(painter, QRectF(row.right() - 20, 0, 12, row.height()), QStringLiteral("chevron.right"),
                               SymbolImageResolver::sizeForFont(10), theme.secondaryText);

    const QRectF title = row.adjusted(icon.right() + 8, 0, -24, 0);
    QFont font = glassFont(symbolFont, QFont::DemiBold);
    const double needed = QFontMetricsF(font).horizontalAdvance(button.text());
    if (needed > title.width())
        font = glassFont(symbolFont * qMax(0.8, title.width() / needed), QFont::DemiBold);
    painter.setFont(font);
    painter.setPen(withOpacity(theme.primaryText, 0.82));
    painter.drawText(title, Qt::AlignVCenter | Qt::AlignLeft,
                     QFontMetricsF(font).elidedText(button.text(), Qt::ElideRight, title.width()));
}

}

MainMenuButton *mainMenuHeaderButton(const QString &title, const QString &symbol)
{
    auto *button = new MainMenuButton(title, headerLook(symbol));
    button->setFixedSize(headerSide, headerSide);
    button->setFocusPolicy(Qt::NoFocus);
    return button;
}

QList<MainMenuButton *> mainMenuCaptureButtons(const QList<MainMenuCapture> &captures, int width)
{
    constexpr int gap = 6; // between titles
    const int buttonWidth = width / qMax(1, static_cast<int>(captures.size()));
    const int titleWidth = buttonWidth - gap;
    const QFontMetrics metrics(glassFont(captureFont, QFont::Medium));
    int titleHeight = 0; // two lines where a language needs them
    for (const MainMenuCapture &capture : captures)
        titleHeight = qMax(titleHeight, wrappedSize(metrics, capture.title, titleWidth).height());

    QList<MainMenuButton *> buttons;
    for (const MainMenuCapture &capture : captures) {
        auto *button = new MainMenuButton(
            capture.title, captureLook(capture.glyph, balancedWidth(metrics, capture.title, titleWidth)));
        button->setPressedFade(120);
        button->setSizeHint({buttonWidth, 4 + tileSide + 6 + titleHeight + 4});
        buttons += button;
    }
    return buttons;
}

MainMenuButton *mainMenuFilterButton(const QString &title)
{
    const QFont font = glassFont(10, QFont::DemiBold);
    auto *button = new MainMenuButton(title, &paintFilter);
    button->setFont(font);
    button->setCheckable(true);
    button->setFixedSize(QFontMetrics(font).horizontalAdvance(title) + 14, 22);
    return button;
}

MainMenuButton *mainMenuFooterButton(const QString &title, const QString &symbol)
{
    auto *button = new MainMenuButton(
        title, [symbol](QPainter &painter, const MainMenuButton &self) { paintFooter(painter, self, symbol); });
    button->setFixedHeight(36);
    button->setFocusPolicy(Qt::NoFocus);
    return button;
}

}
