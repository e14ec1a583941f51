#pragma once

#include <QObject>

#include <memory>

struct xcb_connection_t;
class QSocketNotifier;

namespace duzedi {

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
    void readEvents();

    struct Disconnect {
        void operator()(xcb_connection_t *connection) const;
    };
    std::unique_ptr<xcb_connection_t, Disconnect> m_connection;
    QSocketNotifier *m_notifier = nullptr;
};

}
