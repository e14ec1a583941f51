#include "LibraryWindow/ShortText.h"

#include "Glass/GlassFont.h"
#include "Library/PreviewText.h"

#include <QPainter>

namespace duzedi {

ShortText::ShortText(double size, QFont::Weight weight, int lineLimit)
    : m_lineLimit(lineLimit)
{
    setFont(glassFont(size, weight));
    QSizePolicy policy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    policy.setHeightForWidth(true);
    setSizePolicy(policy);
}

void ShortText::setText(const QString &text)
{
    m_text = text.simplified();
    setAccessibleName(m_text);
    updateGeometry();
    update();
}

QSize ShortText::sizeHint() const
{
    constexpr int usualWidth = 200;
    return {usualWidth, heightForWidth(usualWidth)};
}

int ShortText::heightForWidth(int width) const
{
    return qCeil(previewTextHeight(m_text, font(), width, m_lineLimit, 0));
}

void ShortText::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    paintPreviewText(painter, rect(), m_text, font(), palette().color(foregroundRole()), m_lineLimit, 0);
}

}
