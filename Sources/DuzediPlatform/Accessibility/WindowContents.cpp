#include "Accessibility/WindowContents.h"

#include "Accessibility/AccessibilityBus.h"

#include <QDBusArgument>
#include <QSet>
#include <QTextDocument>
#include <QTextDocumentFragment>

#include <algorithm>
#include <array>

namespace duzedi {

namespace {

constexpr int deepest = 23;
constexpr std::size_t mostChildren = 80;
constexpr AccessibilitySnapshotLimits limits;

// Numbers of the accessibility bus.
enum Role : uint {
    checkBox = 7,
    checkMenuItem = 8,
    menu = 33,
    passwordText = 40,
    progressBar = 42,
    radioButton = 44,
    radioMenuItem = 45,
    slider = 51,
    toggleButton = 62,
    documentWeb = 95,
    staticText = 116,
};
enum State { active = 1, checked = 4, focused = 12, showing = 25, visible = 30 };

bool isSwitch(uint role)
{
    constexpr std::array switches{checkBox, checkMenuItem, radioButton, radioMenuItem, toggleButton};
    return std::find(switches.begin(), switches.end(), role) != switches.end();
}

quint64 states(const QDBusPendingCall &call)
{
    const auto words = qdbus_cast<QList<uint>>(AccessibilityBus::answer(call));
    return words.value(0) | quint64(words.value(1)) << 32;
}

bool has(quint64 states, State state)
{
    return states >> state & 1;
}

std::optional<QString> textOf(const QDBusPendingCall &call)
{
    const QString text = AccessibilityBus::answer(call).toString().trimmed();
    return text.isEmpty() ? std::nullopt : std::optional(text);
}

/// Some programs hand out their tool tips with all markup.
std::optional<QString> descriptionOf(const QDBusPendingCall &call)
{
    const auto text = textOf(call);
    return text && Qt::mightBeRichText(*text) ? QTextDocumentFragment::fromHtml(*text).toPlainText() : text;
}

constexpr QChar embeddedChild(0xfffc); // stands for one in its parent's text

bool hasTextOfItsOwn(const AccessibilitySnapshotNode &node)
{
    return node.value && !QString(*node.value).remove(embeddedChild).trimmed().isEmpty();
}

/// A paragraph's text lacks the words of its links.
void completeText(AccessibilitySnapshotNode &node)
{
    if (!hasTextOfItsOwn(node)) {
        node.value.reset();
        return;
    }
    const bool isComplete = std::size_t(node.value->count(embeddedChild)) == node.children.size();
    for (const AccessibilitySnapshotNode &child : node.children) {
        const QString text = child.isSecure ? QString() : child.value.value_or(child.title.value_or(QString()));
        if (isComplete)
            node.value->replace(node.value->indexOf(embeddedChild), 1, text);
    }
    node.value->replace(embeddedChild, u' ');
    if (node.value == node.title) // labels tell their text twice
        node.value.reset();
}

QRect frameOf(const QDBusPendingCall &call)
{
    const QVariant value = AccessibilityBus::answer(call);
    if (value.userType() != qMetaTypeId<QDBusArgument>())
        return {};
    QRect frame;
    value.value<QDBusArgument>() >> frame;
    return frame;
}

/// The part of both rectangles that they share, from 0 to 1.
double likeness(const QRect &a, const QRect &b)
{
    const auto area = [](const QRect &rect) { return double(rect.width()) * rect.height(); };
    const QRect common = a & b;
    return common.isEmpty() ? 0 : area(common) / (area(a) + area(b) - area(common));
}

bool isSameTitle(const QString &a, const QString &b)
{
    return !a.isEmpty() && !b.isEmpty() && (a.contains(b, Qt::CaseInsensitive) || b.contains(a, Qt::CaseInsensitive));
}

/// By title and frame; where neither fits any, the one that the user works in.
std::optional<Accessible> findWindow(const AccessibilityBus &bus, const WindowToRead &wanted)
{
    const auto program = bus.program(wanted.pid);
    if (!program)
        return std::nullopt;
    struct Candidate {
        Accessible window;
        QDBusPendingCall title, frame, states;
    };
    std::vector<Candidate> candidates;
    for (const Accessible &window : AccessibilityBus::accessibles(bus.ask(*program, "Accessible.GetChildren")))
        candidates.push_back({window, bus.ask(window, "Accessible:Name"),
                              bus.ask(window, "Component.GetExtents", {uint(0)}),
                              bus.ask(window, "Accessible.GetState")});

    constexpr double alike = 0.7; // frames and shadows may count or not
    std::optional<Accessible> best;
    double bestScore = 0;
    for (const Candidate &candidate : candidates) {
        const double frame = likeness(frameOf(candidate.frame), wanted.pixels);
        double score = frame >= alike ? frame : 0;
        if (isSameTitle(textOf(candidate.title).value_or(QString()), wanted.title))
            score = 1 + frame;
        if (score == 0 && has(states(candidate.states), active))
            score = 0.1;
        if (score > bestScore) {
            best = candidate.window;
            bestScore = score;
        }
    }
    return best;
}

class WindowReader {
public:
    explicit WindowReader(const AccessibilityBus &bus)
        : m_bus(bus)
    {
    }

    /// Asks for all siblings at once: a wait for each part would take seconds.
    std::vector<AccessibilitySnapshotNode> read(std::vector<Accessible> siblings, int depth, bool isInText = false);

    std::optional<WindowContents::Page> page;

private:
    struct Part;
    void readTexts(std::vector<Part> &parts) const;
    void readPage(const Part &part);

    const AccessibilityBus &m_bus;
    QSet<QString> m_seen;
    int m_count = 0;
};

struct WindowReader::Part {
    Accessible accessible;
    std::vector<Accessible> children;
    uint role = 0;
    quint64 states = 0;
    AccessibilitySnapshotNode node;

    [[nodiscard]] bool isSeen() const
    {
        // What is scrolled away still belongs to the window, but not the pages of other tabs.
        return has(states, visible) && (role != documentWeb || has(states, showing));
    }
};

std::vector<AccessibilitySnapshotNode> WindowReader::read(std::vector<Accessible> siblings, int depth, bool isInText)
{
    if (siblings.size() > mostChildren)
        siblings.resize(mostChildren);
    std::erase_if(siblings, [&](const Accessible &accessible) {
        const QString key = accessible.service + accessible.path;
        const bool isKnown = m_seen.contains(key);
        m_seen.insert(key);
        return isKnown;
    });

    std::vector<std::array<QDBusPendingCall, 3>> calls;
    for (const Accessible &accessible : siblings)
        calls.push_back({m_bus.ask(accessible, "Accessible.GetRole"), m_bus.ask(accessible, "Accessible.GetState"),
                         m_bus.ask(accessible, "Accessible.GetChildren")});
    std::vector<Part> parts;
    for (std::size_t i = 0; i < siblings.size(); ++i) {
        const QVariant role = AccessibilityBus::answer(calls[i][0]);
        Part part{siblings[i], AccessibilityBus::accessibles(calls[i][2]), role.toUInt(), states(calls[i][1]), {}};
        const bool isRepetition = isInText && part.role == staticText;
        // Who doesn't say what it is might be a password.
        if (role.isValid() && !isRepetition && part.role != passwordText && part.isSeen())
            parts.push_back(std::move(part));
    }
    readTexts(parts);

    std::vector<AccessibilitySnapshotNode> nodes;
    for (Part &part : parts) {
        if (m_count > limits.maxNodes) // one more than is shown, which tells that there are more
            break;
        ++m_count;
        if (part.role == documentWeb && !page)
            readPage(part);
        if (part.role != menu && depth < deepest) // a closed menu's entries are not in the window
            part.node.children = read(std::move(part.children), depth + 1, hasTextOfItsOwn(part.node));
        completeText(part.node);
        nodes.push_back(std::move(part.node));
    }
    return nodes;
}

void WindowReader::readTexts(std::vector<Part> &parts) const
{
    std::vector<std::array<QDBusPendingCall, 3>> calls;
    for (const Part &part : parts)
        calls.push_back(
            {m_bus.ask(part.accessible, "Accessible:Name"), m_bus.ask(part.accessible, "Accessible:Description"),
             part.role == slider || part.role == progressBar ? m_bus.ask(part.accessible, "Value:CurrentValue")
                                                             : m_bus.ask(part.accessible, "Text:CharacterCount")});
    std::vector<std::pair<AccessibilitySnapshotNode *, QDBusPendingCall>> values;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        Part &part = parts[i];
        part.node.title = textOf(calls[i][0]);
        if (part.role != menu) // "File menu", for "File"
            part.node.description = descriptionOf(calls[i][1]);
        if (part.node.description == part.node.title)
            part.node.description.reset();
        const QString title = part.node.title.value_or(QString());
        part.node.isSecure =
            title.contains(QLatin1String("password"), Qt::CaseInsensitive) || title.contains(QStringLiteral("密码"));
        if (part.role == slider || part.role == progressBar)
            part.node.value = textOf(calls[i][2]);
        else if (isSwitch(part.role))
            part.node.value = has(part.states, checked) ? QStringLiteral("1") : QStringLiteral("0");
        else if (const int length = AccessibilityBus::answer(calls[i][2]).toInt(); length > 0 && !part.node.isSecure)
            values.emplace_back(
                &part.node, m_bus.ask(part.accessible, "Text.GetText", {0, std::min(length, limits.maxCharacters)}));
    }
    for (const auto &[node, call] : values)
        node->value = textOf(call);
}

void WindowReader::readPage(const Part &part)
{
    const auto ask = [&](const char *attribute) {
        return m_bus.ask(part.accessible, "Document.GetAttributeValue", {QString::fromLatin1(attribute)});
    };
    const std::array calls{ask("DocURL"), ask("URI")}; // browsers differ
    QString url;
    for (const QDBusPendingCall &call : calls) {
        if (url.isEmpty())
            url = AccessibilityBus::answer(call).toString();
    }
    page = {QUrl(url), part.node.title.value_or(QString())};
}

}

WindowContents readWindow(const WindowToRead &window, std::chrono::milliseconds budget)
{
    const AccessibilityBus bus(budget);
    const auto found = findWindow(bus, window);
    WindowContents contents;
    if (found) {
        WindowReader reader(bus);
        std::vector<AccessibilitySnapshotNode> roots = reader.read({*found}, 0);
        if (!roots.empty())
            contents.root = std::move(roots.front());
        contents.page = reader.page;
    }
    contents.isCutShort = bus.isTimeOver();
    return contents;
}

}
