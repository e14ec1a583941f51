#pragma once

#include "Memory/VisualMemoryItem.h"
#include "Shell/Texts/L10nKey.h"

#include <QImage>
#include <QWidget>

#include <functional>

namespace duzedi {

class MainMenuButton;
class VisualMemoryImages;

/// One item of the library in the menu, with what can be done to it.
class VisualMemoryQuickRow : public QWidget {
    Q_OBJECT

public:
    struct Actions {
        std::function<void(const VisualMemoryItem &)> open;
        std::function<void(const VisualMemoryItem &)> annotate; // may be missing
        std::function<bool(const VisualMemoryItem &)> copy; // false when nothing was copied
        std::function<void(const VisualMemoryItem &)> favorite;
        std::function<void(const VisualMemoryItem &)> pin;
        std::function<void(const VisualMemoryItem &)> remove;
        std::function<void(const VisualMemoryItem &, const QPixmap &)> drag; // the row may be gone when it returns
    };

    VisualMemoryQuickRow(const VisualMemoryItem &item, Actions actions, VisualMemoryImages &images);

    [[nodiscard]] const VisualMemoryItem &item() const { return m_item; }
    void setItem(const VisualMemoryItem &item);

    [[nodiscard]] QSize sizeHint() const override;

protected:
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;
    void contextMenuEvent(QContextMenuEvent *event) override;

private:
    [[nodiscard]] MainMenuButton *addButton(L10nKey title, std::function<QString()> symbol);
    [[nodiscard]] QRect thumbnailRect() const;
    [[nodiscard]] QPixmap thumbnailPicture() const;
    [[nodiscard]] bool showsButtons() const;
    [[nodiscard]] QString metadataText() const;
    void copy();

    VisualMemoryItem m_item;
    Actions m_actions;
    QImage m_image;
    QList<MainMenuButton *> m_buttons;
    std::optional<QPoint> m_pressedAt;
    bool m_didCopy = false;
};

}
