#include "Library/ItemDescription.h"

#include "Glass/SymbolImageResolver.h"
#include "Library/ItemTitle.h"
#include "Memory/VisualMemoryItem.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QMenu>
#include <QTextBoundaryFinder>

namespace duzedi {

namespace {

/// The first characters as people count them.
QString beginning(const QString &text, int characters)
{
    // Only so much is looked at: a character is seldom longer.
    const QString start = text.left(8 * characters);
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, start);
    while (characters-- > 0 && finder.toNextBoundary() >= 0) { }
    return finder.position() < 0 ? start : start.left(finder.position());
}

}

QString tagsLine(const QStringList &tags)
{
    QStringList shown;
    for (const QString &tag : tags)
        shown += u'#' + tag;
    return shown.join(u' ');
}

QString itemToolTip(const VisualMemoryItem &item, int shownCharacters)
{
    QStringList source;
    for (const auto &part : {item.sourceApp, item.sourceWindow})
        if (part)
            source += *part;
    QStringList lines{itemTitle(item), item.isPinned ? text(L10nKey::visualMemoryCollectionPinned) : QString(),
                      tagsLine(item.visibleTags()), source.join(QStringLiteral(" / ")),
                      item.ocrText.isEmpty() ? text(L10nKey::menuNoOCRText) : beginning(item.ocrText, shownCharacters)};
    lines.removeAll(QString());
    return QStringLiteral("<span>%1</span>")
        .arg(lines.join(u'\n').toHtmlEscaped().replace(u'\n', QStringLiteral("<br>")));
}

bool canBeAnnotated(ExportKind kind)
{
    return kind == ExportKind::screenshot || kind == ExportKind::zivudev || kind == ExportKind::longshot
        || kind == ExportKind::clipboardImage;
}

void popUpItemMenu(const VisualMemoryItem &item, const ItemMenuActions &actions, QPoint position, QWidget &window)
{
    auto *menu = new QMenu(&window);
    menu->setAttribute(Qt::WA_DeleteOnClose);
    if (actions.annotate && canBeAnnotated(item.kind)) {
        menu->addAction(SymbolImageResolver::icon(QStringLiteral("pencil")), text(L10nKey::visualMemoryAnnotate),
                        &window, [annotate = actions.annotate, item] { annotate(item); });
        menu->addSeparator();
    }
    menu->addAction(SymbolImageResolver::icon(QStringLiteral("trash")), text(L10nKey::alertDelete), &window,
                    [remove = actions.remove, item] { remove(item); });
    menu->popup(position);
}

}
