#include "Glass/SymbolImageResolver.h"
#include "Settings/Cards/SettingsCards.h"
#include "Settings/Controls/SettingsLabel.h"
#include "Settings/Controls/SettingsRows.h"
#include "Settings/Hotkeys/HotkeyRecorder.h"
#include "Settings/Hotkeys/HotkeyRow.h"
#include "Settings/SettingsCard.h"

#include <QBoxLayout>
#include <QEvent>
#include <QLabel>
#include <QPushButton>

#include <vector>

namespace duzedi {

namespace {

struct Entry {
    HotkeyRecordTarget target;
    const char *symbol;
};
struct Group {
    L10nKey title;
    std::vector<Entry> entries;
};

using Global = GlobalHotkeyAction;
using Editor = EditorHotkeyAction;

const std::vector<Group> &groups()
{
    static const std::vector<Group> groups{
        {L10nKey::settingsHotkeyGlobalGroup,
         {{Global::screenshot, "camera.viewfinder"},
          {Global::floatingScreenshot, "rectangle.stack.badge.plus"},
          {Global::textRecognitionScreenshot, "text.viewfinder"},
          {Global::translateScreenshot, "translate"},
          {Global::longshot, "rectangle.portrait.on.rectangle.portrait"},
          {Global::gifRegion, "record.circle"},
          {Global::gifWindow, "macwindow"},
          {Global::appPanel, "menubar.rectangle"},
          {Global::visualLibrary, "rectangle.grid.2x2"},
          {Global::pinClipboardText, "pin.fill"}}},
        {L10nKey::settingsHotkeySelectionGroup, {{SelectionFullScreen(), "rectangle.dashed"}}},
        {L10nKey::settingsHotkeyEditorGroup,
         {{Editor::pin, "pin.fill"},
          {Editor::copy, "doc.on.doc"},
          {Editor::save, "square.and.arrow.down"},
          {Editor::ocr, "text.viewfinder"},
          {Editor::translate, "translate"}}},
    };
    return groups;
}

/// Ends a recording when its card is hidden or its window left: the keyboard belongs to the next one then.
class RecordingEnd : public QObject {
public:
    RecordingEnd(SettingsCard *card, HotkeyRecorder &recorder)
        : QObject(card)
        , m_recorder(recorder)
    {
        card->installEventFilter(this);
    }

private:
    bool eventFilter(QObject *, QEvent *event) override
    {
        if (event->type() == QEvent::Hide || event->type() == QEvent::WindowDeactivate)
            m_recorder.stop();
        return false;
    }

    HotkeyRecorder &m_recorder;
};

}

SettingsCard *hotkeysCard(SettingsContext &context)
{
    auto *card = new SettingsCard(L10nKey::settingsHotkeysCard, QStringLiteral("command"), 6);
    auto *recorder = new HotkeyRecorder(context);
    recorder->setParent(card);
    new RecordingEnd(card, *recorder);

    for (const Group &group : groups()) {
        if (&group != &groups().front())
            card->add(settingsDivider());
        card->add(settingsLabel(group.title, 11.5, QFont::DemiBold, GlassTextLevel::secondary));
        for (const auto &[target, symbol] : group.entries)
            card->add(new HotkeyRow(context, *recorder, target, QLatin1String(symbol)));
    }

    auto *restore = new QPushButton(SymbolImageResolver::icon(QStringLiteral("arrow.counterclockwise")), {});
    showText(*restore, L10nKey::settingsRestoreDefaultHotkeys);
    QObject::connect(restore, &QPushButton::clicked, recorder, &HotkeyRecorder::restoreDefaults);
    auto *bottom = new QHBoxLayout;
    bottom->addWidget(restore);
    bottom->addStretch();
    card->add(bottom);
    return card;
}

}
