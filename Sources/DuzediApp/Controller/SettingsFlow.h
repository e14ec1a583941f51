#pragma once

#include "Settings/SettingsCardKind.h"

#include <QObject>

#include <memory>
#include <optional>

namespace duzedi {

class AppController;
class DesktopVisibilityController;
class PinnedWindows;
class SettingsWindow;
struct SettingsHost;

/// Opens the settings, keeps them up to date, and takes them out of the way while the user selects what to capture.
class SettingsFlow : public QObject {
    Q_OBJECT

public:
    SettingsFlow(AppController &controller, DesktopVisibilityController &desktop, PinnedWindows &pins);
    ~SettingsFlow() override;

    /// With this card in sight, if one is named.
    void open(std::optional<SettingsCardKind> card = {});
    void tearDown();

private:
    [[nodiscard]] SettingsHost host();
    void makeWay();

    AppController &m_controller;
    DesktopVisibilityController &m_desktop;
    PinnedWindows &m_pins;
    std::unique_ptr<SettingsWindow> m_window; // once it has been opened
    bool m_isAside = false;
};

}
