#pragma once

#include "Memory/VisualMemoryItem.h"

#include <QTextEdit>

namespace duzedi {

/// An item's text as high as it is, to be selected and copied. However long it is, only what was scrolled to is laid
/// out.
class LongText : public QTextEdit {
    Q_OBJECT

public:
    LongText();

    void showText(const VisualMemoryItem &item, const QString &text);
    /// To be called when the end of what is shown comes into sight.
    void showMore();

private:
    void readRest();

    VisualMemoryItem m_item;
    QString m_text;
    qsizetype m_shown = 0; // characters
    bool m_mayHaveMore = false; // in its file
};

}
