#include "Memory/CopiedText.h"

#include "Memory/VisualMemoryItem.h"
#include "Storage/Files.h"

#include <QFileInfo>

namespace duzedi::CopiedText {

QString beginning(const QString &text)
{
    if (text.size() <= longestEntry)
        return text;
    const bool cutsCharacter = text.at(longestEntry - 1).isHighSurrogate();
    return text.left(cutsCharacter ? longestEntry + 1 : longestEntry);
}

bool isLong(const VisualMemoryItem &item)
{
    return item.kind == ExportKind::clipboardText && item.ocrText.size() >= longestEntry;
}

QString whole(const VisualMemoryItem &item)
{
    const QString path = item.url.toLocalFile();
    if (!isLong(item) || !QFileInfo(path).isFile()) // a pipe or device would block
        return item.ocrText;
    const auto file = readFile(path);
    return file ? QString::fromUtf8(file->data) : item.ocrText;
}

}
