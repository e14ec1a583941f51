#pragma once

#include "Menu/MainMenuActionGlyph.h"

#include <QList>
#include <QString>

namespace duzedi {

class MainMenuButton;

// The kinds of buttons in the main menu, each with its size and its look.

/// A symbol alone.
[[nodiscard]] MainMenuButton *mainMenuHeaderButton(const QString &title, const QString &symbol);

struct MainMenuCapture {
    QString title;
    MainMenuActionGlyph glyph;
};
/// Drawings on tiles, with their titles below. Together they take `width`.
[[nodiscard]] QList<MainMenuButton *> mainMenuCaptureButtons(const QList<MainMenuCapture> &captures, int width);

/// One of several choices side by side, checked while it is the choice.
[[nodiscard]] MainMenuButton *mainMenuFilterButton(const QString &title);

/// A row that leads to more.
[[nodiscard]] MainMenuButton *mainMenuFooterButton(const QString &title, const QString &symbol);

}
