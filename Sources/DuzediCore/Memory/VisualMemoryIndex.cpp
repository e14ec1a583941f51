#include "Memory/VisualMemoryIndex.h"

#include "Storage/Files.h"
#include "Storage/JsonElements.h"
#include "Storage/JsonReader.h"
#include "Storage/JsonWriter.h"

#include <QFile>
#include <QHash>

#include <algorithm>
#include <iterator>
#include <vector>

namespace duzedi {

namespace {

/// From here on the changes slow down a start more than writing everything anew does.
constexpr std::int64_t manyChanges = 1024 * 1024;
/// Until here a change never waits for that.
constexpr std::int64_t mostChanges = 32 * manyChanges;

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

/// "{"put":{…}}" holds the text of its item.
QByteArray innerObject(const QByteArray &line)
{
    const auto start = line.indexOf('{', line.indexOf('{') + 1);
    return start < 0 ? QByteArray() : line.mid(start, line.lastIndexOf('}') - start).trimmed();
}

tl::expected<std::optional<FileStamp>, FileError> stampOrMissing(const QString &path)
{
    const auto stamp = fileStamp(path);
    if (!stamp && !stamp.error().isMissing())
        return tl::unexpected(stamp.error());
    return stamp ? std::optional(*stamp) : std::nullopt;
}

}

VisualMemoryIndex::VisualMemoryIndex(const QString &path)
    : m_path(path)
    , m_changesPath(path.chopped(QStringLiteral(".json").size()) + QStringLiteral(".changes.jsonl"))
{
}

VisualMemoryIndex::State VisualMemoryIndex::refresh()
{
    const auto stamp = stampOrMissing(m_path);
    if (!stamp)
        return fail(State::unreadable, stamp.error().text());
    const auto changesStamp = stampOrMissing(m_changesPath);
    if (!changesStamp)
        return fail(State::unreadable, changesStamp.error().text());
    return m_isKnown && m_stamp == *stamp && m_changesStamp == *changesStamp ? m_state : read();
}

VisualMemoryIndex::State VisualMemoryIndex::read()
{
    m_contents = {};
    m_problem.clear();
    m_state = State::missing;
    m_stamp.reset();
    if (const auto list = readFile(m_path)) {
        m_stamp = list->stamp;
        m_state = readList(list->data);
    } else if (list.error().isTooLarge()) {
        m_state = State::damaged;
        m_problem = list.error().text();
    } else if (!list.error().isMissing()) {
        return fail(State::unreadable, list.error().text());
    }

    m_changesStamp.reset();
    m_changesLength = 0;
    m_hasDamagedChanges = false;
    if (const auto changes = readFile(m_changesPath)) {
        m_changesStamp = changes->stamp;
        readChanges(changes->data);
        if (m_state == State::missing)
            m_state = State::readable;
    } else if (!changes.error().isMissing()) {
        return fail(State::unreadable, changes.error().text());
    }
    m_isKnown = true;
    return m_state;
}

VisualMemoryIndex::State VisualMemoryIndex::readList(const QByteArray &text)
{
    m_problem = m_path + QStringLiteral(" holds no list of items");
    const auto texts = splitJsonObjects(text);
    if (!texts)
        return State::damaged;

    QList<VisualMemoryItem> items;
    items.reserve(texts->size());
    for (const auto &itemText : *texts) {
        auto item = decodeJson<VisualMemoryItem>(itemText, JsonDates::iso8601);
        if (!item) {
            m_problem = QStringLiteral("%1, item %2: %3").arg(m_path).arg(items.size()).arg(item.error().message);
            return State::damaged;
        }
        items += *std::move(item);
    }
    m_contents = {items, *texts};
    m_problem.clear();
    return State::readable;
}

/// A program that was killed may have left half a line at the end. Another line that can't be read costs only itself.
void VisualMemoryIndex::readChanges(const QByteArray &text)
{
    QList<Step> steps;
    for (auto end = text.indexOf('\n'); end >= 0; end = text.indexOf('\n', m_changesLength)) {
        const QByteArray line = text.mid(m_changesLength, end - m_changesLength);
        m_changesLength = end + 1;
        auto change = decodeJson<VisualMemoryChange>(line, JsonDates::iso8601);
        if (change && change->isValid()) {
            steps += {*std::move(change), innerObject(line)};
            continue;
        }
        m_hasDamagedChanges = true;
        m_problem = m_changesPath + QStringLiteral(" has lines that can't be read");
    }
    m_contents.apply(steps);
}

VisualMemoryIndex::State VisualMemoryIndex::fail(State state, const QString &problem)
{
    m_isKnown = false;
    m_contents = {};
    m_problem = problem;
    return m_state = state;
}

/// All in one pass, however many there are.
void VisualMemoryIndex::Contents::apply(const QList<Step> &steps)
{
    struct Fate {
        const Step *step = nullptr; // that says how the item is now; none when it was removed
        qsizetype putAt = -1; // the last one put stands first; below 0, the item stays where it was
    };
    QHash<QString, Fate> fates;
    for (qsizetype i = 0; i < steps.size(); ++i) {
        const Step &step = steps[i];
        const auto known = fates.find(step.change.id());
        if (step.change.remove)
            fates.insert(step.change.id(), {});
        else if (step.change.put || known == fates.end())
            fates.insert(step.change.id(), {&step, step.change.put ? i : -1});
        else if (known->step)
            known->step = &step;
    }
    std::vector<Fate> first;
    std::copy_if(fates.begin(), fates.end(), std::back_inserter(first),
                 [](const Fate &fate) { return fate.putAt >= 0; });
    std::sort(first.begin(), first.end(), [](const Fate &a, const Fate &b) { return a.putAt > b.putAt; });

    Contents next;
    next.items.reserve(items.size() + static_cast<qsizetype>(first.size()));
    next.texts.reserve(next.items.capacity());
    const auto add = [&next](const VisualMemoryItem &item, const QByteArray &text) {
        next.items += item;
        next.texts += text;
    };
    for (const Fate &fate : first)
        add(*fate.step->change.item(), fate.step->text);
    for (qsizetype i = 0; i < items.size(); ++i) {
        const auto fate = fates.constFind(items[i].id);
        if (fate == fates.constEnd())
            add(items[i], texts[i]);
        else if (fate->step && fate->putAt < 0)
            add(*fate->step->change.item(), fate->step->text);
    }
    *this = next;
}

/// Read back at once: an item that can't be would be lost at the next start.
tl::expected<VisualMemoryIndex::Step, QString> VisualMemoryIndex::encode(const VisualMemoryChange &change)
{
    if (change.remove)
        return Step{change, {}};
    const auto text = encodeJson(*change.item(), JsonDates::iso8601);
    const auto readBack =
        text.and_then([](const QByteArray &json) { return decodeJson<VisualMemoryItem>(json, JsonDates::iso8601); });
    if (!readBack)
        return tl::unexpected(QStringLiteral("%1: %2").arg(change.id(), readBack.error().message));
    return Step{change.put ? VisualMemoryChange{.put = *readBack} : VisualMemoryChange{.set = *readBack},
                text->trimmed()};
}

tl::expected<void, QString> VisualMemoryIndex::apply(const QList<VisualMemoryChange> &changes)
{
    QList<Step> steps;
    for (const VisualMemoryChange &change : changes) {
        auto step = encode(change);
        if (!step)
            return tl::unexpected(step.error());
        steps += *std::move(step);
    }
    Contents next = m_contents;
    next.apply(steps);
    const bool needsNewList = m_state != State::readable || m_hasDamagedChanges || m_changesLength > mostChanges;
    if (const auto written = needsNewList ? writeAll(next) : append(steps); !written)
        return written;
    m_contents = next;
    return {};
}

QList<VisualMemoryItem> VisualMemoryIndex::itemsAfter(const QList<VisualMemoryChange> &changes) const
{
    QList<Step> steps;
    for (const VisualMemoryChange &change : changes)
        steps += {change, {}};
    Contents next = m_contents;
    next.apply(steps);
    return next.items;
}

tl::expected<void, QString> VisualMemoryIndex::append(const QList<Step> &steps)
{
    QByteArray lines;
    for (const Step &step : steps) {
        if (step.change.remove) {
            const auto text = encodeJson(step.change);
            if (!text)
                return tl::unexpected(text.error().message);
            lines += text->trimmed() + '\n';
        } else {
            lines += (step.change.put ? "{\"put\":" : "{\"set\":") + step.text + "}\n";
        }
    }
    if (lines.isEmpty())
        return {};
    const auto stamp = appendToFile(m_changesPath, m_changesLength, lines);
    if (!stamp)
        return tl::unexpected(stamp.error().text());
    m_changesStamp = *stamp;
    m_changesLength = stamp->size;
    return {};
}

tl::expected<void, QString> VisualMemoryIndex::compact()
{
    return m_state == State::readable && m_changesLength > manyChanges ? writeAll(m_contents)
                                                                       : tl::expected<void, QString>();
}

/// The changes go last: the new list holds them already, and bears them once more.
tl::expected<void, QString> VisualMemoryIndex::writeAll(const Contents &contents)
{
    if (m_hasDamagedChanges) {
        if (const auto kept = setAside(m_changesPath); !kept)
            return tl::unexpected(kept.error().text());
    }
    const QByteArray list = joined(contents.texts);
    if (list.size() > largestFile)
        return tl::unexpected(m_path + QStringLiteral(" would be too large to be read again"));
    const auto stamp = replaceFile(m_path, list);
    if (!stamp)
        return tl::unexpected(stamp.error().text());
    m_stamp = *stamp;
    m_state = State::readable;
    m_isKnown = true;
    m_problem.clear();
    if (!m_changesStamp || QFile::remove(m_changesPath)) {
        m_changesStamp.reset();
        m_changesLength = 0;
        m_hasDamagedChanges = false;
    }
    return {};
}

}
