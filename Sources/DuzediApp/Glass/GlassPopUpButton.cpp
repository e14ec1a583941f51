#include "Glass/GlassPopUpButton.h"

#include "Glass/GlassMenuPainter.h"
#include "Glass/GlassMenuPlacement.h"

#include <QKeyEvent>
#include <QMenu>
#include <QWheelEvent>

#include <algorithm>

namespace duzedi {

void GlassPopUpButton::showPopup()
{
    auto *menu = new QMenu(this);
    connect(menu, &QMenu::aboutToHide, menu, &QObject::deleteLater);
    menu->setFont(font());
    QAction *chosen = nullptr;
    for (int i = 0; i < count(); ++i) {
        // A single "&" would mark a key.
        QAction *action = menu->addAction(itemIcon(i), itemText(i).replace(QLatin1Char('&'), QLatin1String("&&")));
        action->setCheckable(true);
        action->setChecked(i == currentIndex());
        if (action->isChecked())
            chosen = action;
        connect(action, &QAction::triggered, this, [this, i] {
            setCurrentIndex(i);
            Q_EMIT activated(i);
        });
    }
    const int shadow = GlassMenuPainter::shadowWidth();
    menu->setMinimumWidth(std::max(menu->sizeHint().width(), width() + 2 * shadow));
    const int itemTop = chosen ? menu->actionGeometry(chosen).center().y() - shadow : 0;
    openMenuAt(*menu, mapToGlobal(QPoint(0, height() / 2 - itemTop)));
    if (chosen)
        menu->setActiveAction(chosen);
}

/// Nothing is chosen that the user hasn't seen among the others.
void GlassPopUpButton::keyPressEvent(QKeyEvent *event)
{
    switch (event->key()) {
    case Qt::Key_Up:
    case Qt::Key_Down:
    case Qt::Key_Space:
    case Qt::Key_F4:
        showPopup();
        break;
    default:
        event->ignore();
    }
}

void GlassPopUpButton::wheelEvent(QWheelEvent *event)
{
    event->ignore(); // scrolling the window must not change a setting on the way
}

}
