#pragma once

#include "LibraryWindow/LibraryContents.h"

#include <QWidget>

#include <functional>

namespace duzedi {

/// Above the library's cards: what kind of them is shown, how large, and the search.
class LibraryToolbar : public QWidget {
    Q_OBJECT

public:
    LibraryToolbar(LibraryContents &contents, std::function<void()> onOpenFolder);

    static constexpr int initialCardWidth = 210;

Q_SIGNALS:
    void cardWidthChanged(int width);

private:
    [[nodiscard]] QWidget *contentFilterControl();
    [[nodiscard]] QWidget *cardSizeSlider();
    [[nodiscard]] QWidget *searchField();

    LibraryContents &m_contents;
};

}
