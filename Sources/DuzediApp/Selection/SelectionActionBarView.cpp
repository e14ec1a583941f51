#include "Selection/SelectionActionBarView.h"

#include "Glass/GlassAppearance.h"
#include "Glass/SymbolImageResolver.h"
#include "Selection/SelectionOverlayConfiguration.h"

#include <QHBoxLayout>
#include <QPushButton>

namespace duzedi {

namespace {

constexpr QSize smallestSize{176, 42};
constexpr int padding = 8;

/// Shows the symbol alone where there is one; the title is then its tool tip.
QPushButton *makeButton(const QString &title, const QString &symbolName)
{
    auto *button = new QPushButton(symbolName.isEmpty() ? title : QString());
    button->setIcon(SymbolImageResolver::icon(symbolName));
    button->setToolTip(title);
    button->setAccessibleName(title);
    button->setFocusPolicy(Qt::NoFocus);
    button->setCursor(Qt::PointingHandCursor);
    button->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    return button;
}

}

SelectionActionBarView::SelectionActionBarView(const SelectionOverlayConfiguration &configuration, QWidget *parent)
    : GlassContainer([](const RuzidizoGlassTheme &theme) { return glassPill(theme, 12, true).box(theme); }, parent)
{
    setCursor(Qt::ArrowCursor);
    auto *cancel = makeButton(configuration.cancelTitle, configuration.cancelSymbolName);
    auto *confirm = makeButton(configuration.confirmTitle, configuration.confirmSymbolName);
    confirm->setDefault(true);
    connect(cancel, &QPushButton::clicked, this, &SelectionActionBarView::cancelled);
    connect(confirm, &QPushButton::clicked, this, &SelectionActionBarView::confirmed);

    auto *buttons = new QHBoxLayout(this);
    buttons->setContentsMargins(padding, padding, padding, padding);
    buttons->setSpacing(padding);
    buttons->addWidget(cancel, 1);
    buttons->addWidget(confirm, 1);
    resize(sizeHint().expandedTo(smallestSize));
}

}
