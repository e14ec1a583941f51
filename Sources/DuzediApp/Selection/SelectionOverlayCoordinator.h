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
    Q_OBJECT

public:
    using OnSelect = std::function<void(const ScreenSelectionResult &)>;
    using OnCancel = std::function<void()>;

    /// Both services must live longer.
    SelectionOverlayCoordinator(HotkeyRegistry &hotkeys, Clipboard &clipboard, QObject *parent = nullptr);
    ~SelectionOverlayCoordinator() override;

    /// Calls one of the two, once. Does nothing while another selection is open.
    /// The overlay stays in sight while somebody holds the result's `overlay`, so that a window can take its place.
    void beginSelection(const SelectionOverlayConfiguration &configuration, OnSelect onSelect, OnCancel onCancel);
    /// Ends an open selection without any call. The reason goes to the log.
    void closeActiveSelection(const QString &reason);
    [[nodiscard]] bool isSelecting() const { return m_selection != nullptr; }

private:
    struct Selection;

    void warmUp();
    void registerFullScreenHotkey(const std::optional<HotkeyConfiguration> &hotkey);
    void detectCandidates(const ScreenSpace &space);
    void confirm();
    void cancel();

    HotkeyRegistry &m_hotkeys;
    Clipboard &m_clipboard;
    std::unique_ptr<Selection> m_selection; // the open one
};

}
