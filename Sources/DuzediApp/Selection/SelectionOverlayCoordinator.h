#pragma once

#include "Selection/ScreenSelectionResult.h"
#include "Selection/SelectionOverlayConfiguration.h"

#include <QObject>

#include <functional>
#include <memory>

namespace duzedi {

class Clipboard;
class HotkeyRegistry;

/// Lets the user choose a part of one screen, which stands still meanwhile. Main thread only.
class SelectionOverlayCoordinator : public QObject {
public:
    using OnSelect = std::function<void(const ScreenSelectionResult &)>;
    using OnCancel = std::function<void()>;

    /// Both services must live longer.
    SelectionOverlayCoordinator(HotkeyRegistry &hotkeys, Clipboard &clipboard, QObject *parent = nullptr);
    ~SelectionOverlayCoordinator() override;

    /// Calls one of the two, once. Does nothing while another selection is open.
    void beginSelection(const SelectionOverlayConfiguration &configuration, OnSelect onSelect, OnCancel onCancel);
    /// Ends an open selection without any call. The reason goes to the log.
    void closeActiveSelection(const QString &reason);
    [[nodiscard]] bool isSelecting() const;

private:
    struct Selection;

    HotkeyRegistry &m_hotkeys;
    Clipboard &m_clipboard;
    std::shared_ptr<Selection> m_selection; // the open one
};

}
