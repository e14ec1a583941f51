#include "Context/AccessibilitySnapshot.h"

#include "Text/Graphemes.h"

#include <QSet>
#include <QStringList>

#include <algorithm>

namespace duzedi::AccessibilitySnapshotFormatter {

namespace {

constexpr int deepestIndentation = 6;

QString lineOf(const AccessibilitySnapshotNode &node)
{
    QStringList pieces;
    for (const auto &piece : {node.title, node.value, node.description, node.selectedText})
        pieces += piece.value_or(QString());
    return pieces.join(u' ').simplified();
}

class Walk {
public:
    explicit Walk(int maxNodes)
        : m_maxNodes(maxNodes)
    {
    }

    void visit(const AccessibilitySnapshotNode &node, int depth)
    {
        if (result.nodeCount >= m_maxNodes) {
            result.wasTruncated = true;
            return;
        }
        ++result.nodeCount;
        if (!node.isSecure)
            write(lineOf(node), depth);
        for (const AccessibilitySnapshotNode &child : node.children)
            visit(child, depth + 1);
    }

    AccessibilitySnapshotText result;

private:
    void write(const QString &line, int depth)
    {
        const QString key = line.toLower();
        if (line.isEmpty() || m_written.contains(key))
            return;
        m_written.insert(key);
        if (!result.text.isEmpty())
            result.text += u'\n';
        result.text += QString(2 * std::min(depth, deepestIndentation), u' ') + line;
    }

    int m_maxNodes;
    QSet<QString> m_written;
};

}

AccessibilitySnapshotText format(const std::optional<AccessibilitySnapshotNode> &root,
                                 const AccessibilitySnapshotLimits &limits)
{
    if (!root)
        return {};
    Walk walk(limits.maxNodes);
    walk.visit(*root, 0);
    const QString whole = std::exchange(walk.result.text, {});
    walk.result.text = firstCharacters(whole, limits.maxCharacters);
    walk.result.wasTruncated |= walk.result.text.size() < whole.size();
    return walk.result;
}

}
