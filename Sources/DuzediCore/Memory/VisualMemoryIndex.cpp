#include "Memory/VisualMemoryIndex.h"

#include "Memory/VisualMemoryJson.h"
#include "Storage/Files.h"
#include "Storage/JsonElements.h"
#include "Storage/JsonReader.h"
#include "Storage/JsonWriter.h"

#include <QHash>

namespace duzedi {

namespace {

QByteArray joined(const QList<QByteArray> &texts)
{
    qsizetype length = 8;
    for (const auto &text : texts)
        length += text.size() + 2;

    QByteArray list;
    list.reserve(length);
    for (const auto &text : texts)
        list.append(list.isEmpty() ? "[\n" : ",\n").append(text);
    return list.append(list.isEmpty() ? "[]\n" : "\n]\n");
}

}

VisualMemoryIndex::State VisualMemoryIndex::refresh()
{
    const auto stamp = fileStamp(m_path);
    if (!stamp)
        return forget(stamp.error().isMissing() ? State::missing : State::unreadable, stamp.error().text());
    return m_stamp == *stamp ? m_state : read();
}

VisualMemoryIndex::State VisualMemoryIndex::read()
{
    const auto content = readFile(m_path);
    if (!content)
        return forget(content.error().isTooLarge() ? State::damaged : State::unreadable, content.error().text());

    forget(State::damaged, m_path + QStringLiteral(" holds no list of items"));
    m_stamp = content->stamp;
    const auto texts = splitJsonObjects(content->data);
    if (!texts)
        return m_state;

    QList<VisualMemoryItem> items;
    items.reserve(texts->size());
    for (const auto &text : *texts) {
        auto item = decodeJson<VisualMemoryItem>(text, JsonDates::iso8601);
        if (!item) {
            m_problem = QStringLiteral("%1, item %2: %3").arg(m_path).arg(items.size()).arg(item.error().message);
            return m_state;
        }
        items += *std::move(item);
    }
    m_items = items;
    m_texts = *texts;
    m_problem.clear();
    return m_state = State::readable;
}

VisualMemoryIndex::State VisualMemoryIndex::forget(State state, const QString &problem)
{
    m_stamp.reset();
    m_items.clear();
    m_texts.clear();
    m_problem = problem;
    return m_state = state;
}

tl::expected<void, QString> VisualMemoryIndex::write(const QList<VisualMemoryItem> &items)
{
    QHash<QString, qsizetype> positions;
    positions.reserve(m_items.size());
    for (qsizetype i = 0; i < m_items.size(); ++i)
        positions.insert(m_items[i].id, i);

    QList<VisualMemoryItem> stored;
    QList<QByteArray> texts;
    stored.reserve(items.size());
    texts.reserve(items.size());
    for (const auto &item : items) {
        const auto known = positions.constFind(item.id);
        if (known != positions.constEnd() && m_items[*known] == item) {
            stored += item;
            texts += m_texts[*known];
            continue;
        }
        // Read back at once: an item that can't be would take all others with it at the next start.
        const auto text = encodeJson(item, JsonDates::iso8601, QJsonDocument::Indented);
        const auto readBack = text.and_then(
            [](const QByteArray &json) { return decodeJson<VisualMemoryItem>(json, JsonDates::iso8601); });
        if (!readBack)
            return tl::unexpected(QStringLiteral("%1: %2").arg(item.id, readBack.error().message));
        stored += *readBack;
        texts += text->trimmed();
    }

    const auto stamp = replaceFile(m_path, joined(texts));
    if (!stamp)
        return tl::unexpected(stamp.error().text());
    m_stamp = *stamp;
    m_state = State::readable;
    m_items = stored;
    m_texts = texts;
    m_problem.clear();
    return {};
}

}
