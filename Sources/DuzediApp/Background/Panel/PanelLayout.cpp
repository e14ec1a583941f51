#include "Background/Panel/PanelLayout.h"

#include "Glass/GlassLabel.h"

#include <QGridLayout>
#include <QHBoxLayout>
#include <QLabel>
#include <QVBoxLayout>

namespace duzedi {

QWidget *panelColumn(const std::vector<QWidget *> &parts, int spacing)
{
    auto *column = new QWidget;
    auto *layout = new QVBoxLayout(column);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(spacing);
    for (QWidget *part : parts)
        layout->addWidget(part);
    return column;
}

QWidget *panelRow(const std::vector<QWidget *> &parts, int spacing, bool isEven)
{
    auto *row = new QWidget;
    auto *layout = new QHBoxLayout(row);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(spacing);
    for (QWidget *part : parts)
        layout->addWidget(part, isEven ? 1 : 0);
    if (!isEven)
        layout->addStretch();
    return row;
}

QWidget *panelGrid(const std::vector<QWidget *> &parts, int columns, int spacing)
{
    auto *grid = new QWidget;
    auto *layout = new QGridLayout(grid);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(spacing);
    for (int i = 0; i < static_cast<int>(parts.size()); ++i)
        layout->addWidget(parts[static_cast<std::size_t>(i)], i / columns, i % columns);
    layout->setColumnStretch(columns, 1);
    return grid;
}

QWidget *panelSection(const QString &title, QWidget *content)
{
    return panelColumn({glassLabel(title, 11, QFont::DemiBold, GlassTextLevel::secondary), content}, 8);
}

QLabel *panelNote()
{
    QLabel *note = glassLabel({}, 11.5, QFont::Medium, GlassTextLevel::secondary);
    note->setWordWrap(true);
    return note;
}

}
