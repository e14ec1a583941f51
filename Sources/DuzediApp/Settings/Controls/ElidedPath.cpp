#include "Settings/Controls/ElidedPath.h"

#include <QPainter>

namespace duzedi {

ElidedPath::ElidedPath(const QFont &font)
{
    setFont(font);
    setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
}

void ElidedPath::setPath(const QString &path)
{
    if (path == m_path)
        return;
    m_path = path;
    setAccessibleName(path);
    setToolTip(path.toHtmlEscaped());
    update();
}

QSize ElidedPath::sizeHint() const
{
    return {fontMetrics().horizontalAdvance(m_path), fontMetrics().height()};
}

void ElidedPath::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    painter.setPen(palette().color(foregroundRole()));
    painter.drawText(rect(), Qt::AlignLeft | Qt::AlignVCenter | Qt::TextSingleLine,
                     fontMetrics().elidedText(m_path, Qt::ElideMiddle, width()));
}

}
