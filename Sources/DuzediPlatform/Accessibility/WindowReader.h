#pragma once

#include "Accessibility/AccessibilityBus.h"
#include "Accessibility/WindowContents.h"

#include <QSet>

#include <deque>
#include <memory>

namespace duzedi {

/// Reads all parts of one window. It asks for many of them at once: a wait for each would take seconds.
class WindowReader {
public:
    explicit WindowReader(const AccessibilityBus &bus);
    ~WindowReader();

    [[nodiscard]] WindowContents read(const Accessible &window);

private:
    struct Part;
    using Parts = std::vector<Part *>;

    [[nodiscard]] Parts takeNext();
    void readKinds(const Parts &parts) const;
    void readNames(const Parts &parts) const;
    void readTexts(const Parts &parts) const;
    void readPage(Part &part);
    void readChildren(const Parts &parts);
    [[nodiscard]] static AccessibilitySnapshotNode assemble(Part &part);

    const AccessibilityBus &m_bus;
    std::deque<Part *> m_waiting; // in the order in which people read them
    QSet<QString> m_seen;
    std::optional<WindowContents::Page> m_page;
};

}
