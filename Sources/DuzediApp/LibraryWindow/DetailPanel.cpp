#include "LibraryWindow/DetailPanel.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassCapsuleBadge.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassLabel.h"
#include "Glass/GlassSegmentButton.h"
#include "Library/ItemDescription.h"
#include "Library/ItemTitle.h"
#include "LibraryWindow/ItemPreview.h"
#include "LibraryWindow/LongText.h"
#include "LibraryWindow/OverlayScroller.h"
#include "LibraryWindow/ShortText.h"
#include "LibraryWindow/TagEditor.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QLabel>
#include <QLocale>
#include <QPainter>
#include <QScrollArea>
#include <QStackedLayout>

namespace duzedi {

namespace {

constexpr int horizontalPadding = 14;
constexpr int actionSpacing = 4;

QString contentTypeTitle(const VisualMemoryItem &item)
{
    switch (item.kind) {
    case ExportKind::screenshot:
        return text(L10nKey::visualMemoryContentTypeScreenshot);
    case ExportKind::zivudev:
        return QStringLiteral("Zivudev");
    case ExportKind::longshot:
        return text(L10nKey::visualMemoryContentTypeLongshot);
    case ExportKind::gif:
        return QStringLiteral("GIF");
    case ExportKind::clipboardText:
        break;
    case ExportKind::clipboardImage:
        return text(L10nKey::visualMemoryContentTypeCopiedImage);
    case ExportKind::videoMP4:
        return QStringLiteral("MP4 Video");
    case ExportKind::videoMOV:
        return QStringLiteral("MOV Video");
    }
    if (item.clipboardContentKind == ClipboardContentKind::link)
        return text(L10nKey::visualMemoryContentTypeCopiedLink);
    if (item.clipboardContentKind == ClipboardContentKind::codeSnippet)
        return text(L10nKey::visualMemoryContentTypeCodeSnippet);
    return text(L10nKey::visualMemoryContentTypeCopiedText);
}

L10nKey textSectionTitle(ExportKind kind)
{
    if (kind == ExportKind::zivudev)
        return L10nKey::visualMemoryContextSection;
    return kind == ExportKind::clipboardText ? L10nKey::visualMemoryTextSection : L10nKey::visualMemoryOCRSection;
}

QString detailText(const VisualMemoryItem &item)
{
    if (const QString context = item.contextText.trimmed(); item.kind == ExportKind::zivudev && !context.isEmpty())
        return context;
    if (!item.ocrText.isEmpty())
        return item.ocrText;
    return item.kind == ExportKind::clipboardText ? item.summary : text(L10nKey::visualMemoryNoOCRText);
}

QString sourceText(const VisualMemoryItem &item)
{
    QStringList parts;
    for (const auto &part : {item.sourceApp, item.sourceWindow})
        if (part)
            parts += *part;
    return parts.join(QStringLiteral(" / "));
}

QString creationText(Date date)
{
    const QDateTime time = date.toDateTime();
    return QLocale().toString(time.date(), QLocale::ShortFormat) + QStringLiteral(", ")
        + QLocale().toString(time.time(), QLocale::ShortFormat);
}

QLabel *sectionTitle()
{
    return glassLabel({}, 11, QFont::DemiBold, GlassTextLevel::secondary);
}

class Divider : public QWidget {
public:
    Divider() { setFixedHeight(1); }

protected:
    void paintEvent(QPaintEvent *) override { QPainter(this).fillRect(rect(), glassTheme(*this).separator); }
};

}

LibraryDetailPanel::LibraryDetailPanel(LibraryContents &contents, VisualMemoryImages &images, const LibraryHost &host)
    : m_contents(contents)
    , m_host(host)
    , m_pages(new QStackedLayout(this))
{
    setFixedWidth(panelWidth);
    m_pages->addWidget(emptyState());
    m_pages->addWidget(details(images));
    connect(&contents, &LibraryContents::shownItemsChanged, this, &LibraryDetailPanel::showItem);
    connect(&contents, &LibraryContents::selectionChanged, this, &LibraryDetailPanel::showItem);
    followLanguage(this, [this] { fill(); });
}

QWidget *LibraryDetailPanel::emptyState() const
{
    QLabel *label = glassLabel({}, 15, QFont::Medium, GlassTextLevel::secondary);
    label->setAlignment(Qt::AlignCenter);
    label->setWordWrap(true);
    label->setContentsMargins(horizontalPadding, 12, horizontalPadding, 12);
    followLanguage(label, [label] { label->setText(text(L10nKey::menuVisualMemoryEmptyTitle)); });
    return label;
}

QWidget *LibraryDetailPanel::details(VisualMemoryImages &images)
{
    m_preview = new ItemPreview(images);
    connect(m_preview, &ItemPreview::clicked, this, [this] { m_contents.select(m_item.id); });
    connect(m_preview, &ItemPreview::doubleClicked, this, [this] {
        if (m_item.kind != ExportKind::clipboardText)
            m_host.open(VisualMemoryItem(m_item));
    });
    m_summary = new ShortText(18, QFont::DemiBold, 3);

    auto *page = new QWidget;
    auto *column = new QVBoxLayout(page);
    column->setContentsMargins(horizontalPadding, 14, horizontalPadding, 10);
    column->setSpacing(12);
    auto *header = new QVBoxLayout;
    header->setSpacing(10);
    header->addWidget(new GlassCapsuleBadge(QStringLiteral("AI Understanding"), QStringLiteral("sparkles"), {}), 0,
                      Qt::AlignLeft);
    header->addWidget(m_preview);
    header->addWidget(m_summary);
    header->addWidget(actions());
    column->addLayout(header);
    column->addWidget(new Divider);
    column->addWidget(scrolledDetails(), 1);
    return page;
}

QWidget *LibraryDetailPanel::actions()
{
    auto *bar = new QWidget;
    auto *row = new QHBoxLayout(bar);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(actionSpacing);
    struct Entry {
        L10nKey title;
        QString symbol;
        const LibraryHost::ItemAction &action;
    };
    QList<std::pair<GlassSegmentButton *, L10nKey>> buttons;
    for (const Entry &entry :
         {Entry{L10nKey::alertCopy, QStringLiteral("doc.on.doc"), m_host.copyText},
          Entry{L10nKey::visualMemoryImportKnowledgeBase, QStringLiteral("book.closed"), m_host.exportToNotes}}) {
        auto *button = new GlassSegmentButton({}, entry.symbol);
        button->setCheckable(false);
        button->setMetrics({14, 4, 5, 3, 14});
        button->setFixedHeight(36);
        button->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
        connect(button, &QAbstractButton::clicked, this,
                [this, &action = entry.action] { action(VisualMemoryItem(m_item)); });
        row->addWidget(button, 1);
        buttons += {button, entry.title};
    }
    followLanguage(bar, [buttons] {
        for (const auto &[button, title] : buttons) {
            button->setText(text(title));
            button->setToolTip(button->text());
        }
        // Some languages need smaller letters.
        for (double size = 11; size >= 8; size -= 0.5) {
            int width = actionSpacing;
            for (const auto &[button, title] : buttons) {
                button->setFont(glassFont(size, QFont::DemiBold));
                width += button->sizeHint().width();
            }
            if (width <= LibraryDetailPanel::panelWidth - 2 * horizontalPadding)
                break;
        }
    });
    return bar;
}

QWidget *LibraryDetailPanel::scrolledDetails()
{
    // Whoever changes something here means the item that is shown, though a newer one may arrive any time.
    const auto hold = [this] { m_contents.select(m_item.id); };
    const auto editTag = [this, hold](const LibraryHost::TagAction &action) {
        return [this, hold, action](const QString &tag) {
            hold();
            action(m_item.id, tag);
        };
    };
    m_autoTags = new EditableTagWrap(&GlassTagPill::automatic, editTag(m_host.removeAutoTag));
    m_manualTags = new ManualTagEditor({hold, editTag(m_host.addManualTag), editTag(m_host.removeManualTag)});
    m_textTitle = sectionTitle();
    m_text = new LongText;
    QLabel *tagsTitle = sectionTitle();
    followLanguage(tagsTitle, [tagsTitle] { tagsTitle->setText(text(L10nKey::visualMemoryAutoTags).toUpper()); });

    auto *content = new QWidget;
    auto *column = new QVBoxLayout(content);
    column->setContentsMargins(0, 0, 0, 12);
    column->setSpacing(14);
    column->addWidget(tagsTitle);
    column->addWidget(m_autoTags);
    column->addWidget(m_manualTags);
    column->addLayout(metadataRow(L10nKey::visualMemoryMetadataType, m_type));
    column->addLayout(metadataRow(L10nKey::visualMemoryMetadataSource, m_source));
    column->addLayout(metadataRow(L10nKey::visualMemoryMetadataCreated, m_created));
    column->addWidget(m_textTitle);
    column->addWidget(m_text);
    column->addStretch();

    m_scrollArea = new QScrollArea;
    m_scrollArea->setFrameShape(QFrame::NoFrame);
    m_scrollArea->setWidgetResizable(true);
    m_scrollArea->setWidget(content);
    m_scrollArea->viewport()->setAutoFillBackground(false);
    content->setAutoFillBackground(false);
    new OverlayScroller(*m_scrollArea);
    const auto showMore = [this, bar = m_scrollArea->verticalScrollBar()] {
        constexpr int ahead = 400;
        if (bar->value() > bar->maximum() - ahead)
            m_text->showMore();
    };
    connect(m_scrollArea->verticalScrollBar(), &QScrollBar::valueChanged, m_text, showMore);
    return m_scrollArea;
}

QLayout *LibraryDetailPanel::metadataRow(L10nKey title, ShortText *&value) const
{
    QLabel *label = sectionTitle();
    followLanguage(label, [label, title] { label->setText(text(title).toUpper()); });
    value = new ShortText(13, QFont::Medium, 2);
    auto *row = new QVBoxLayout;
    row->setSpacing(4);
    row->addWidget(label);
    row->addWidget(value);
    return row;
}

void LibraryDetailPanel::showItem()
{
    const VisualMemoryItem *item = m_contents.detailedItem();
    m_pages->setCurrentIndex(item ? 1 : 0);
    if (!item || *item == m_item)
        return;
    const bool isOther = item->id != m_item.id;
    m_item = *item;
    fill();
    if (isOther)
        m_scrollArea->verticalScrollBar()->setValue(0);
}

void LibraryDetailPanel::fill()
{
    const auto orDash = [](const QString &value) { return value.isEmpty() ? QStringLiteral("-") : value; };
    m_preview->setItem(m_item);
    m_summary->setText(itemTitle(m_item));
    m_autoTags->setTags(m_item.visibleAutoTags());
    m_manualTags->setTags(m_item.manualTags);
    m_type->setText(contentTypeTitle(m_item));
    m_source->setText(orDash(sourceText(m_item)));
    m_created->setText(creationText(m_item.createdAt));
    m_textTitle->setText(text(textSectionTitle(m_item.kind)).toUpper());
    m_text->showText(m_item, detailText(m_item));
}

}
