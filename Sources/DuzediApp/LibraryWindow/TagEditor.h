#pragma once

#include "Glass/GlassTagPill.h"

#include <functional>

namespace duzedi {

class FlowLayout;

/// Tags as pills, in as many rows as they need. Each can be taken away.
class EditableTagWrap : public QWidget {
    Q_OBJECT

public:
    EditableTagWrap(GlassTagPill::Style style, std::function<void(const QString &)> onRemove);

    void setTags(const QStringList &tags);

private:
    GlassTagPill::Style m_style;
    std::function<void(const QString &)> m_onRemove;
    QStringList m_tags;
    FlowLayout *m_layout;
};

/// The user's own tags, and a line in which to type another one.
class ManualTagEditor : public QWidget {
    Q_OBJECT

public:
    struct Actions {
        std::function<void()> beginEditing; // what is typed from now on belongs to the item that is shown
        std::function<void(const QString &)> add;
        std::function<void(const QString &)> remove;
    };

    explicit ManualTagEditor(Actions actions);

    void setTags(const QStringList &tags) { m_tags->setTags(tags); }

private:
    EditableTagWrap *m_tags;
};

}
