#include "Accessibility/WindowReader.h"

#include <QTextDocument>
#include <QTextDocumentFragment>
#include <QThread>

#include <algorithm>
#include <array>

namespace duzedi {

namespace {

using namespace std::chrono_literals;

constexpr int deepest = 23;
constexpr std::size_t mostChildren = 80;
constexpr std::size_t atOnce = 250;
constexpr AccessibilitySnapshotLimits limits;
/// More than are shown: some only repeat others, and some are read before others that stand in front of them.
constexpr std::size_t mostParts = 2 * limits.maxNodes;

// Numbers of the accessibility bus.
enum Role : uint {
    checkBox = 7,
    checkMenuItem = 8,
    label = 29,
    listItem = 32,
    menu = 33,
    pageTab = 37,
    passwordText = 40,
    progressBar = 42,
    pushButton = 43,
    radioButton = 44,
    radioMenuItem = 45,
    slider = 51,
    tableCell = 56,
    toggleButton = 62,
    heading = 83,
    link = 88,
    documentWeb = 95,
    staticText = 116,
};
enum State { checked = 4, showing = 25, visible = 30 };

template <std::size_t size>
bool isOneOf(const std::array<Role, size> &roles, uint role)
{
    return std::find(roles.begin(), roles.end(), role) != roles.end();
}

bool isSwitch(uint role)
{
    return isOneOf(std::array{checkBox, checkMenuItem, radioButton, radioMenuItem, toggleButton}, role);
}

bool isGauge(uint role)
{
    return isOneOf(std::array{progressBar, slider}, role);
}

/// Whose name says all that there is to read.
bool isCalledAsItReads(uint role)
{
    return isOneOf(std::array{label, listItem, pageTab, pushButton, tableCell, heading, link, staticText}, role);
}

bool has(quint64 states, State state)
{
    return states >> state & 1;
}

std::optional<QString> filled(const QString &text)
{
    return text.trimmed().isEmpty() ? std::nullopt : std::optional(text.trimmed());
}

/// Some programs hand out their tool tips with all markup.
std::optional<QString> plain(const QString &description)
{
    return filled(Qt::mightBeRichText(description) ? QTextDocumentFragment::fromHtml(description).toPlainText()
                                                   : description);
}

/// Of a text, what the user has marked in it.
std::optional<QString> selected(const QString &text, QDBusPendingCall call)
{
    call.waitForFinished();
    const QVariantList range = call.isError() ? QVariantList() : call.reply().arguments();
    const int start = range.value(0).toInt();
    const int length = range.value(1).toInt() - start;
    if (start < 0 || length < 1)
        return std::nullopt;
    QString result;
    for (const char32_t character : text.toUcs4().mid(start, length)) // the bus counts them so
        result += QChar::fromUcs4(character);
    return filled(result);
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
    if (node.value == node.title) // some tell their text twice
        node.value.reset();
}

}

struct WindowReader::Part {
    Accessible accessible;
    int depth = 0;
    std::optional<uint> role;
    quint64 states = 0;
    AccessibilitySnapshotNode node;
    std::vector<std::unique_ptr<Part>> children;

    [[nodiscard]] bool isToBeRead() const
    {
        // Who doesn't say what it is might be a password. What is scrolled away still belongs to the window, but not
        // the pages of other tabs.
        return role && role != passwordText && has(states, visible) && (role != documentWeb || has(states, showing));
    }
    /// A piece of the text that its parent has told as a whole.
    [[nodiscard]] bool repeats(const AccessibilitySnapshotNode &parent) const
    {
        return role == staticText
            && (hasTextOfItsOwn(parent) || (node.title && parent.title.value_or(QString()).contains(*node.title)));
    }
};

WindowReader::WindowReader(const AccessibilityBus &bus)
    : m_bus(bus)
{
}

WindowReader::~WindowReader() = default;

WindowContents WindowReader::read(const Accessible &window)
{
    Part root{.accessible = window, .role = {}, .node = {}, .children = {}};
    m_waiting = {&root};
    for (std::size_t count = 0; !m_waiting.empty() && count < mostParts && !m_bus.isTimeOver();) {
        Parts parts = takeNext();
        count += parts.size();
        readKinds(parts);
        std::erase_if(parts, [](const Part *part) { return !part->isToBeRead(); });
        readNames(parts);
        for (Part *part : parts) {
            if (part->role == documentWeb && !m_page)
                readPage(*part);
        }
        readTexts(parts);
        readChildren(parts);
    }
    WindowContents contents;
    if (root.isToBeRead())
        contents.root = assemble(root);
    contents.page = std::move(m_page);
    contents.isCutShort = !m_waiting.empty();
    return contents;
}

WindowReader::Parts WindowReader::takeNext()
{
    const auto end = m_waiting.begin() + std::ptrdiff_t(std::min(atOnce, m_waiting.size()));
    const Parts parts(m_waiting.begin(), end);
    m_waiting.erase(m_waiting.begin(), end);
    return parts;
}

void WindowReader::readKinds(const Parts &parts) const
{
    std::vector<std::array<QDBusPendingCall, 2>> calls;
    for (const Part *part : parts)
        calls.push_back(
            {m_bus.ask(part->accessible, "Accessible.GetRole"), m_bus.ask(part->accessible, "Accessible.GetState")});
    for (std::size_t i = 0; i < parts.size(); ++i) {
        const QVariant role = AccessibilityBus::answer(calls[i][0]);
        parts[i]->role = role.isValid() ? std::optional(role.toUInt()) : std::nullopt;
        parts[i]->states = AccessibilityBus::states(calls[i][1]);
    }
}

void WindowReader::readNames(const Parts &parts) const
{
    std::vector<std::array<QDBusPendingCall, 2>> calls;
    for (const Part *part : parts)
        calls.push_back(
            {m_bus.ask(part->accessible, "Accessible:Name"), m_bus.ask(part->accessible, "Accessible:Description")});
    for (std::size_t i = 0; i < parts.size(); ++i) {
        AccessibilitySnapshotNode &node = parts[i]->node;
        const QString title = AccessibilityBus::answer(calls[i][0]).toString();
        node.title = filled(title);
        node.isSecure =
            title.contains(QLatin1String("password"), Qt::CaseInsensitive) || title.contains(QStringLiteral("密码"));
        if (parts[i]->role != menu) // "File menu", for "File"
            node.description = plain(AccessibilityBus::answer(calls[i][1]).toString());
        if (node.description == node.title)
            node.description.reset();
    }
}

void WindowReader::readPage(Part &part)
{
    // Firefox gathers names and texts only once somebody has asked for them, and until then says that there are none.
    const QDeadlineTimer patience(300ms);
    while (!part.node.title && !patience.hasExpired()) {
        (void)AccessibilityBus::answer(m_bus.ask(part.accessible, "Text:CharacterCount"));
        QThread::msleep(10);
        readNames({&part});
    }
    const auto ask = [&](const char *attribute) {
        return m_bus.ask(part.accessible, "Document.GetAttributeValue", {QString::fromLatin1(attribute)});
    };
    const std::array calls{ask("DocURL"), ask("URI")}; // browsers differ
    QString url;
    for (const QDBusPendingCall &call : calls) {
        if (url.isEmpty())
            url = AccessibilityBus::answer(call).toString();
    }
    m_page = {QUrl(url), part.node.title.value_or(QString())};
}

void WindowReader::readTexts(const Parts &parts) const
{
    std::vector<std::pair<Part *, QDBusPendingCall>> calls;
    for (Part *part : parts) {
        if (isSwitch(*part->role))
            part->node.value = has(part->states, checked) ? QStringLiteral("1") : QStringLiteral("0");
        else if (isGauge(*part->role))
            calls.emplace_back(part, m_bus.ask(part->accessible, "Value:CurrentValue"));
        else if (!part->node.isSecure && !(part->node.title && isCalledAsItReads(*part->role)))
            calls.emplace_back(part, m_bus.ask(part->accessible, "Text:CharacterCount"));
    }
    std::vector<std::pair<Part *, std::array<QDBusPendingCall, 2>>> texts;
    for (const auto &[part, call] : calls) {
        const QVariant answer = AccessibilityBus::answer(call);
        if (isGauge(*part->role))
            part->node.value = filled(answer.toString());
        else if (const int length = std::min(answer.toInt(), limits.maxCharacters); length > 0)
            texts.push_back({part,
                             {m_bus.ask(part->accessible, "Text.GetText", {0, length}),
                              m_bus.ask(part->accessible, "Text.GetSelection", {0})}});
    }
    for (const auto &[part, answers] : texts) {
        const QString text = AccessibilityBus::answer(answers[0]).toString();
        part->node.value = filled(text);
        part->node.selectedText = selected(text, answers[1]);
    }
}

void WindowReader::readChildren(const Parts &parts)
{
    std::vector<std::pair<Part *, QDBusPendingCall>> calls;
    for (Part *part : parts) {
        if (part->depth < deepest && part->role != menu) // a closed menu's entries are not in the window
            calls.emplace_back(part, m_bus.ask(part->accessible, "Accessible.GetChildren"));
    }
    Parts found;
    for (const auto &[part, call] : calls) {
        std::vector<Accessible> children = AccessibilityBus::accessibles(call);
        children.resize(std::min(children.size(), mostChildren));
        for (Accessible &child : children) {
            const QString key = child.service + child.path;
            if (m_seen.contains(key))
                continue;
            m_seen.insert(key);
            part->children.push_back(std::make_unique<Part>());
            part->children.back()->accessible = std::move(child);
            part->children.back()->depth = part->depth + 1;
            found.push_back(part->children.back().get());
        }
    }
    m_waiting.insert(m_waiting.begin(), found.begin(), found.end());
}

AccessibilitySnapshotNode WindowReader::assemble(Part &part)
{
    AccessibilitySnapshotNode node = std::move(part.node);
    for (const auto &child : part.children) {
        if (child->isToBeRead() && !child->repeats(node))
            node.children.push_back(assemble(*child));
    }
    completeText(node);
    return node;
}

}
