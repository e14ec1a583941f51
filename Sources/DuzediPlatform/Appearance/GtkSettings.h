#pragma once

#include <QObject>

#include <memory>

namespace duzedi {

class XEventWatch;

/// What desktops tell GTK's programs only, as Xfce does. Qt knows nothing of it.
struct GtkSettings {
    /// How many times larger than their own measures windows are to be.
    int windowScalingFactor = 1;
    bool hasDarkTheme = false;

    /// Works before there is an application object. The defaults where no desktop tells any.
    [[nodiscard]] static GtkSettings current();
};

/// Tells when the desktop changes them.
class GtkSettingsWatch : public QObject {
    Q_OBJECT

public:
    explicit GtkSettingsWatch(QObject *parent = nullptr);
    ~GtkSettingsWatch() override;

Q_SIGNALS:
    void changed();

private:
    std::unique_ptr<XEventWatch> m_events; // null where no desktop tells any
};

}
