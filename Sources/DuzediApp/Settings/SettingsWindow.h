#pragma once

#include "Glass/FloatingWindow.h"
#include "Settings/SettingsCardKind.h"
#include "Settings/SettingsContext.h"

#include <map>

class QScrollArea;
class QVBoxLayout;

namespace duzedi {

class SettingsCard;
class SettingsHeader;

/// Every preference of the user, on cards. It keeps none itself.
class SettingsWindow : public FloatingWindow {
    Q_OBJECT

public:
    explicit SettingsWindow(SettingsHost host);
    ~SettingsWindow() override;

    void open();
    /// With this card in sight.
    void open(SettingsCardKind card);
    /// Something that the settings show may have changed.
    void refresh() { Q_EMIT m_context.changed(); }
    /// The library takes more or less space now.
    void refreshLibrary() { Q_EMIT m_context.libraryChanged(); }

protected:
    void changeEvent(QEvent *event) override;

private:
    void showCards();
    void orderTabs();
    SettingsCard *card(SettingsCardKind kind);

    SettingsContext m_context;
    SettingsHeader *m_header;
    QScrollArea *m_scroller;
    QVBoxLayout *m_column;
    QWidget *m_nothingFound;
    std::map<SettingsCardKind, SettingsCard *> m_cards; // each made when it is first shown
};

}
