#pragma once

#include <QString>

#include <initializer_list>
#include <vector>

class QLabel;
class QWidget;

namespace duzedi {

// The shapes that the panel's body is made of.

[[nodiscard]] QWidget *panelColumn(const std::vector<QWidget *> &parts, int spacing = 10);
/// Side by side; equally wide when `isEven`.
[[nodiscard]] QWidget *panelRow(const std::vector<QWidget *> &parts, int spacing = 8, bool isEven = false);
/// Rows of so many.
[[nodiscard]] QWidget *panelGrid(const std::vector<QWidget *> &parts, int columns, int spacing = 7);
[[nodiscard]] QWidget *panelSection(const QString &title, QWidget *content);
/// Explains a choice in as many lines as it needs.
[[nodiscard]] QLabel *panelNote();

}
