#pragma once

#include <QString>

#include <functional>

class QWidget;

namespace duzedi {

// Questions about presets, over the editor's window. Each calls back once, unless the user gives up.

void askForPresetName(QWidget *window, const QString &title, const QString &proposal,
                      std::function<void(const QString &)> done);

enum class SameName { replace, keepBoth };
void askAboutSameName(QWidget *window, const QString &name, std::function<void(SameName)> done);

}
