#include "LibraryWindow/LongText.h"

#include "Glass/GlassFont.h"
#include "Glass/GlassPalette.h"
#include "Memory/CopiedText.h"
#include "Threads/Background.h"

#include <QAbstractTextDocumentLayout>

namespace duzedi {

namespace {

constexpr qsizetype portion = 3000;

}

LongText::LongText()
{
    setReadOnly(true);
    setAcceptRichText(false);
    setUndoRedoEnabled(false);
    setFrameShape(QFrame::NoFrame);
    setFont(glassFont(12.5, QFont::Medium));
    setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setWordWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
    setFocusPolicy(Qt::ClickFocus);
    viewport()->setAutoFillBackground(false);
    document()->setDocumentMargin(0);
    connect(document()->documentLayout(), &QAbstractTextDocumentLayout::documentSizeChanged, this,
            [this](const QSizeF &size) { setFixedHeight(qCeil(size.height()) + 2); });
}

void LongText::showText(const VisualMemoryItem &item, const QString &text)
{
    m_item = item;
    m_text = text;
    m_shown = 0;
    m_mayHaveMore = CopiedText::isLong(item);
    clear();
    showMore();
}

void LongText::showMore()
{
    if (m_shown >= m_text.size()) {
        if (m_mayHaveMore)
            readRest();
        return;
    }
    qsizetype end = qMin(m_shown + portion, m_text.size());
    if (end < m_text.size() && m_text.at(end - 1).isHighSurrogate())
        ++end;
    QTextCharFormat format;
    format.setForeground(palette().color(glassSecondaryTextRole));
    QTextCursor cursor(document());
    cursor.movePosition(QTextCursor::End);
    cursor.insertText(m_text.mid(m_shown, end - m_shown), format);
    m_shown = end;
}

void LongText::readRest()
{
    m_mayHaveMore = false;
    inBackground(
        this, [item = m_item] { return CopiedText::whole(item); },
        [this, id = m_item.id](const QString &text) {
            if (id != m_item.id || !text.startsWith(m_text))
                return;
            m_text = text;
            showMore();
        });
}

}
