#include "Settings/Controls/PathRowButton.h"

#include "Glass/GlassControlPainter.h"
#include "Glass/GlassFont.h"
#include "Settings/Controls/ElidedPath.h"
#include "Settings/Controls/SettingsBadge.h"

#include <QHBoxLayout>
#include <QPainter>
#include <QStyleOptionButton>

namespace duzedi {

PathRowButton::PathRowButton()
    : m_path(new ElidedPath(glassFont(12.5, QFont::Medium)))
{
    setFocusPolicy(Qt::TabFocus);
    setAttribute(Qt::WA_Hover);
    auto *row = new QHBoxLayout(this);
    row->setContentsMargins(10, 7, 10, 8);
    row->setSpacing(10);
    row->addWidget(new SettingsBadge(QStringLiteral("folder"), SettingsTint::accent));
    row->addWidget(m_path, 1);
    for (QWidget *part : findChildren<QWidget *>())
        part->setAttribute(Qt::WA_TransparentForMouseEvents);
}

void PathRowButton::setPath(const QString &path)
{
    m_path->setPath(path);
    setAccessibleName(path);
}

void PathRowButton::paintEvent(QPaintEvent *)
{
    QStyleOptionButton option;
    option.initFrom(this);
    option.state.setFlag(QStyle::State_Sunken, isDown());
    QPainter painter(this);
    GlassControlPainter(painter, option).button(rect(), GlassControlPainter::State::of(option), false);
}

}
