#pragma once

#include "StatusItem/PanelMenu.h"

#include <QIcon>
#include <QObject>

namespace duzedi {

/// An icon that a panel draws for us and tells about over D-Bus.
class StatusNotifierItem : public QObject {
    Q_OBJECT

public:
    StatusNotifierItem(const QString &title, PanelMenu::Make makeMenu, QObject *parent = nullptr);
    ~StatusNotifierItem() override;

    /// Looks for panels from now on. `hostChanged` tells what was found, also when that is nothing.
    void start();
    void setIcon(const QIcon &icon);
    void setMessage(const QString &message);
    void updateMenu();

    [[nodiscard]] bool hasHost() const { return m_hasHost; }
    [[nodiscard]] const QString &title() const { return m_title; }
    [[nodiscard]] const QIcon &icon() const { return m_icon; }
    [[nodiscard]] const QString &message() const { return m_message; }
    [[nodiscard]] static QString menuPath();

Q_SIGNALS:
    void hostChanged();
    void activated();
    void menuRequested();

private Q_SLOTS:
    void findHost();
    void itemUnregistered(const QString &item);

private:
    void registerAtWatcher();
    void setHasHost(bool hasHost);

    QString m_title;
    QIcon m_icon;
    QString m_message;
    QObject m_exportedMenu;
    PanelMenu *m_menu; // belongs to the object before
    QString m_service; // our name on the bus; empty without one
    bool m_hasHost = false;
    bool m_hasAnswer = false;
};

}
