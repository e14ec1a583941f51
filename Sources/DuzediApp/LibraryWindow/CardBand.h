#pragma once

#include "Memory/VisualMemoryItem.h"
#include "Shell/Texts/L10nKey.h"

#include <QVariantAnimation>
#include <QWidget>

#include <functional>

namespace duzedi {

/// What comes up over the lower part of the card under the pointer: what the item is, and what can be done to it.
class CardBand : public QWidget {
    Q_OBJECT

public:
    struct Actions {
        std::function<void(const VisualMemoryItem &)> favorite;
        std::function<void(const VisualMemoryItem &)> pin;
        std::function<void(const VisualMemoryItem &)> open;
    };

    CardBand(Actions actions, QWidget *parent);

    void showFor(const VisualMemoryItem &item, const QRect &card);
    void fadeAway();

    [[nodiscard]] double opacity() const { return m_fade.currentValue().toDouble(); }

protected:
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;

private:
    void addButton(L10nKey title, std::function<QString()> symbol,
                   std::function<void(const VisualMemoryItem &)> action);

    VisualMemoryItem m_item;
    QRect m_card;
    QList<QWidget *> m_buttons;
    QVariantAnimation m_fade; // from 0 to 1
};

}
