#include "LibraryWindow/TagEditor.h"

#include "Glass/GlassContainer.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassSymbolView.h"
#include "Glass/GlassTextField.h"
#include "Glass/SymbolImageResolver.h"
#include "LibraryWindow/FlowLayout.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QHBoxLayout>

namespace duzedi {

namespace {

constexpr int spacing = 8;

}

EditableTagWrap::EditableTagWrap(GlassTagPill::Style style, std::function<void(const QString &)> onRemove)
    : m_style(std::move(style))
    , m_onRemove(std::move(onRemove))
    , m_layout(new FlowLayout(spacing))
{
    setLayout(m_layout);
    QSizePolicy policy(QSizePolicy::Expanding, QSizePolicy::Minimum);
    policy.setHeightForWidth(true);
    setSizePolicy(policy);
}

void EditableTagWrap::setTags(const QStringList &tags)
{
    if (tags == m_tags)
        return;
    m_tags = tags;
    while (QLayoutItem *item = m_layout->takeAt(0)) {
        item->widget()->hide();
        item->widget()->deleteLater();
        delete item;
    }
    for (const QString &tag : tags)
        m_layout->addWidget(new GlassTagPill(u'#' + tag, m_style, [this, tag] { m_onRemove(tag); }));
    setVisible(!tags.isEmpty());
}

ManualTagEditor::ManualTagEditor(Actions actions)
    : m_tags(new EditableTagWrap(&GlassTagPill::manual, std::move(actions.remove)))
{
    auto *box = new GlassContainer(glassSearchFieldStyle(18));
    box->setFixedHeight(42);
    auto *row = new QHBoxLayout(box);
    row->setContentsMargins(14, 0, 14, 0);
    row->setSpacing(spacing);
    row->addWidget(
        new GlassSymbolView(QStringLiteral("plus"), SymbolImageResolver::sizeForFont(11), GlassTextLevel::secondary));
    auto *field = new GlassTextField;
    field->setFrame(false);
    field->setFont(glassFont(13));
    followLanguage(field, [field] { field->setPlaceholderText(text(L10nKey::visualMemoryAddTagPlaceholder)); });
    connect(field, &QLineEdit::textEdited, this, std::move(actions.beginEditing));
    connect(field, &QLineEdit::returnPressed, this, [field, add = std::move(actions.add)] {
        const QString tag = field->text();
        field->clear();
        add(tag);
    });
    row->addWidget(field);

    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(0, 0, 0, 0);
    column->setSpacing(spacing);
    column->addWidget(m_tags);
    column->addWidget(box);
    m_tags->hide();
}

}
