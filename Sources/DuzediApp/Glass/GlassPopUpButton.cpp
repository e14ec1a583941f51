#include "Glass/GlassPopUpButton.h"

#include <QMenu>
#include <QScreen>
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
    const int frame = 2 * menu->style()->pixelMetric(QStyle::PM_MenuPanelWidth, nullptr, menu);
    menu->setMinimumWidth(std::max(menu->sizeHint().width(), width() + frame));
    const int itemTop = chosen ? menu->actionGeometry(chosen).center().y() - frame / 2 : 0;
    const QPoint corner = mapToGlobal(QPoint(0, height() / 2 - itemTop));
    menu->popup(corner);
    // Qt keeps the shadow on the screen, too, and so would move the chosen item away from the button.
    const int shadow = frame / 2;
    const QRect room = screen()->availableGeometry();
    const int lowest = room.bottom() + 1 - (menu->height() - frame);
    menu->move(corner.x() - shadow, std::max(room.top(), std::min(corner.y(), lowest)) - shadow);
    if (chosen)
        menu->setActiveAction(chosen);
}

void GlassPopUpButton::wheelEvent(QWheelEvent *event)
{
    event->ignore(); // scrolling the window must not change a setting on the way
}

}
