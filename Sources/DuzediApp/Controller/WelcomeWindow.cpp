#include "Controller/WelcomeWindow.h"

#include "Glass/GlassLabel.h"
#include "Preferences/AppPreferences.h"
#include "Shell/Bundle/AppIconImage.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QLabel>
#include <QPushButton>
#include <QVBoxLayout>

namespace duzedi {

namespace {

constexpr int padding = 28;
constexpr int spacing = 14;
constexpr int windowWidth = 420;
constexpr int iconSize = 72;

QLabel *paragraph(const QString &content, double size, QFont::Weight weight, GlassTextLevel level)
{
    QLabel *label = glassLabel(content, size, weight, level);
    label->setWordWrap(true);
    label->setAlignment(Qt::AlignHCenter);
    return label;
}

QString shortcut(L10nKey action, const HotkeyConfiguration &hotkey)
{
    return text(action) + QStringLiteral("  ") + hotkey.displayValue();
}

}

WelcomeWindow::WelcomeWindow(const AppPreferences &preferences, bool hasIcon)
    : QDialog(nullptr, Qt::Window | Qt::WindowTitleHint | Qt::WindowCloseButtonHint)
{
    setWindowTitle(text(L10nKey::welcomeWindowTitle));

    auto *icon = new QLabel;
    icon->setPixmap(AppIconImage::standard().pixmap({iconSize, iconSize}, devicePixelRatioF()));
    QStringList shortcuts{shortcut(L10nKey::actionScreenshot, preferences.screenshotHotkey)};
    if (!hasIcon)
        shortcuts += shortcut(L10nKey::actionOpenAppPanel, preferences.appPanelHotkey);

    auto *quit = new QPushButton(text(L10nKey::welcomeQuit));
    quit->setAutoDefault(false);
    connect(quit, &QPushButton::clicked, this, &WelcomeWindow::quitChosen);
    auto *settings = new QPushButton(text(L10nKey::welcomeOpenSettings));
    settings->setAutoDefault(false);
    connect(settings, &QPushButton::clicked, this, &WelcomeWindow::settingsChosen);
    auto *start = new QPushButton(text(L10nKey::welcomeStartUsing));
    start->setDefault(true);
    connect(start, &QPushButton::clicked, this, &QDialog::accept);
    auto *buttons = new QHBoxLayout;
    buttons->addWidget(quit);
    buttons->addStretch();
    buttons->addWidget(settings);
    buttons->addWidget(start);

    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(padding, padding, padding, padding);
    column->setSpacing(spacing);
    column->addWidget(icon, 0, Qt::AlignHCenter);
    column->addWidget(paragraph(text(L10nKey::welcomeHeading), 20, QFont::DemiBold, GlassTextLevel::primary));
    column->addWidget(paragraph(text(hasIcon ? L10nKey::welcomeBody : L10nKey::welcomeBodyWithoutIcon), 13,
                                QFont::Normal, GlassTextLevel::secondary));
    for (const QString &line : shortcuts)
        column->addWidget(glassLabel(line, 13, QFont::DemiBold), 0, Qt::AlignHCenter);
    if (hasIcon)
        column->addWidget(paragraph(text(L10nKey::welcomeCloseHint), 11, QFont::Normal, GlassTextLevel::tertiary));
    column->addSpacing(spacing);
    column->addLayout(buttons);
    setFixedSize(windowWidth, column->totalHeightForWidth(windowWidth));
}

}
