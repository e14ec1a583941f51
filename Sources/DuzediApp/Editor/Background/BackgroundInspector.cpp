#include "Editor/Background/BackgroundInspector.h"

#include "Background/BackgroundEditing.h"
#include "Background/BackgroundFill.h"
#include "Background/Panel/ScreenshotBackgroundPanelView.h"
#include "Editor/Background/SavedPresetDialogs.h"
#include "Editor/Canvas/BackgroundPlace.h"
#include "Editor/Input/ActiveText.h"
#include "Glass/ColorSafety.h"
#include "Screen/UpwardView.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Threads/Background.h"

#include <QFileDialog>
#include <QFileInfo>
#include <QImageReader>
#include <QStandardPaths>
#include <QUuid>

#include <algorithm>
#include <chrono>
#include <utility>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

/// Of the usual kinds those that there are plugins for, as a file dialog's filter.
QString readablePictures()
{
    const QList<QByteArray> readable = QImageReader::supportedImageFormats();
    QStringList patterns;
    for (const char *kind : {"png", "jpg", "jpeg", "webp", "heic", "tif", "tiff", "gif", "bmp"}) {
        if (readable.contains(kind))
            patterns += QStringLiteral("*.") + QLatin1String(kind);
    }
    return patterns.join(u' ');
}

bool isPicture(const BackgroundSource &source)
{
    return source.as<BackgroundSource::CustomImage>() || source.as<BackgroundSource::DesktopWallpaper>();
}

}

BackgroundInspector::BackgroundInspector(CanvasState &state, const AppPreferences &preferences,
                                         const ScreenInfo &screen, Remember remember, UpwardView *canvas)
    : QObject(canvas)
    , m_state(state)
    , m_preferences(preferences)
    , m_screen(screen)
    , m_remember(std::move(remember))
    , m_canvas(canvas)
{
    m_rememberSoon.setSingleShot(true);
    m_rememberSoon.setInterval(400ms); // a slider changes it at every step
    connect(&m_rememberSoon, &QTimer::timeout, this, &BackgroundInspector::rememberComposition);
}

void BackgroundInspector::begin(bool isFreshCapture)
{
    if (isFreshCapture && m_preferences.backgroundAutoApplyEnabled)
        begin(initial());
    if (m_preferences.backgroundToolEnabledByDefault) {
        m_isOpen = true;
        onChanged();
    }
}

void BackgroundInspector::toggle()
{
    if (m_isOpen)
        closePanel();
    else
        open();
}

void BackgroundInspector::open()
{
    commitActiveText(m_state);
    m_state.selectedTool.reset();
    m_isOpen = true;
    m_panelFrame = {};
    if (!m_state.background) {
        m_phaseBefore = m_state.phase;
        begin(initial());
    }
    arrange();
    onChanged();
}

void BackgroundInspector::closePanel()
{
    if (!m_isOpen)
        return;
    m_canvas->setFocus(); // what is typed in a field counts, too
    m_isOpen = false;
    if (m_phaseBefore) {
        ++m_lastPicture; // not even later
        removeBackground();
    }
    arrange();
    onChanged();
}

void BackgroundInspector::removeBackground()
{
    if (m_state.background) {
        m_state.showBaseImageIn(m_state.background->pictureHome);
        m_state.phase = *m_phaseBefore;
        m_state.background.reset();
    }
    m_phaseBefore.reset();
}

/// The panel beside the picture, and the picture in the room that is left.
void BackgroundInspector::arrange()
{
    if (!m_isOpen || m_panelFrame.isEmpty())
        setStage(m_container);
    if (!m_isOpen)
        return;
    if (m_panelFrame.isEmpty())
        m_panelFrame = panelFrame();
    setStage(roomBeside(m_panelFrame, m_container));
}

/// On a small screen the panel leaves the toolbar its place below.
Rect BackgroundInspector::besideToolbar(Rect panel) const
{
    const bool hasRoomBeside = roomBeside(panel, m_container).width >= m_toolbarWidth;
    const Rect room = hasRoomBeside ? m_container : aboveToolbarStrip(m_container);
    const double height = std::min<double>(ScreenshotBackgroundPanelView::preferredSize.height(), room.height);
    return Rect{panel.x, panel.maxY() - height, panel.width, height}.movedInside(room);
}

Rect BackgroundInspector::panelFrame() const
{
    const Size wanted = sizeOf(ScreenshotBackgroundPanelView::preferredSize);
    const Size size{std::min(wanted.width, m_container.width), std::min(wanted.height, m_container.height)};
    Rect picture = m_state.pictureFrame();
    if (!m_state.background) { // it may come in a moment, and the panel is to stay where it is then
        const auto layout = BackgroundLayout::make(m_state.baseImageSize(), initial().composition);
        picture = layout.canvasAround(picture).intersection(m_container);
    }
    return besideToolbar(floatingPanelFrame({m_canvas->viewBounds(), picture, size, {}}));
}

void BackgroundInspector::setStage(const Rect &room)
{
    if (!m_state.background)
        return;
    m_state.background->stage = aboveToolbarStrip(room);
    m_state.background->isPanelOpen = m_isOpen;
    placeBackground(m_state);
}

RoomForBars BackgroundInspector::update(const Rect &container, double toolbarWidth)
{
    m_toolbarWidth = toolbarWidth;
    if (std::exchange(m_container, container) != container) {
        m_panelFrame = {};
        arrange();
    }
    if (m_isOpen && !m_panel)
        createPanel();
    if (m_panel)
        showPanel();
    if (m_state.background && m_state.background->composition != m_remembered) {
        m_phaseBefore.reset(); // the picture was dragged on it
        m_rememberSoon.start();
    }
    return m_isOpen ? roomForBars(m_panelFrame, container, toolbarWidth) : RoomForBars{container, container};
}

void BackgroundInspector::showPanel()
{
    m_panel->setVisible(m_isOpen);
    if (!m_isOpen)
        return;
    const auto &background = m_state.background;
    const InitialBackground shown =
        background ? InitialBackground{background->composition, background->savedPresetID} : initial();
    const BackgroundPanelState state{.composition = shown.composition,
                                     .isApplied = background.has_value(),
                                     .subject = backgroundSubject(m_state),
                                     .savedPresets = m_preferences.savedBackgroundPresets,
                                     .selectedPresetID = background ? shown.savedPresetID : std::nullopt,
                                     .defaultPresetID = m_preferences.defaultBackgroundPresetID};
    if (m_shown != state) {
        m_shown = state;
        m_panel->showState(state);
    }
    // Nothing may lie over the picture while a colour is picked from it.
    const bool isPicking = m_state.interactionMode == EditorInteractionMode::colorPicking;
    m_canvas->setChildFrame(m_panel, m_panelFrame.offsetBy(isPicking ? -2 * m_canvas->width() : 0, 0));
}

void BackgroundInspector::createPanel()
{
    m_panel = new ScreenshotBackgroundPanelView(m_screen, m_canvas);
    m_panel->onChange = [this](const BackgroundComposition &composition) { change(composition); };
    m_panel->onSelectSavedPreset = [this](const QString &id) { selectPreset(id); };
    m_panel->onSaveCurrentAsPreset = [this] { savePreset(); };
    m_panel->onRenameSavedPreset = [this](const QString &id) { renamePreset(id); };
    m_panel->onDeleteSavedPreset = [this](const QString &id) { deletePreset(id); };
    m_panel->onSetDefaultSavedPreset = [this](const std::optional<QString> &id) {
        m_remember([id](AppPreferences &preferences) { preferences.defaultBackgroundPresetID = id; });
        onChanged();
    };
    m_panel->onChooseCustomImage = [this] { chooseImage(); };
    m_panel->onStartEyedropper = [this](bool inScreenshotOnly) {
        const auto scope = inScreenshotOnly ? BackgroundEyedropperScope::screenshot : BackgroundEyedropperScope::screen;
        onPickColor(scope, [this](const QColor &color) {
            BackgroundComposition next = composition();
            next.source = {StoredColor{color.redF(), color.greenF(), color.blueF(), 1}};
            change(next);
        });
    };
    m_panel->onClose = [this] { closePanel(); };
    m_panel->onDragBy = [this](QPoint distance) {
        m_panelFrame = besideToolbar(m_panelFrame.offsetBy(distance.x(), -distance.y()));
        m_canvas->setChildFrame(m_panel, m_panelFrame);
    };
    m_panel->onDropped = [this] {
        arrange();
        onChanged();
    };
}

InitialBackground BackgroundInspector::initial() const
{
    return initialBackground(m_preferences, backgroundSubject(m_state));
}

BackgroundComposition BackgroundInspector::composition() const
{
    return m_state.background ? m_state.background->composition : initial().composition;
}

void BackgroundInspector::begin(const InitialBackground &background)
{
    m_remembered = background.composition; // nothing that the user chose here
    apply(background.composition, background.savedPresetID);
}

void BackgroundInspector::change(const BackgroundComposition &composition, const std::optional<QString> &savedPresetID)
{
    m_phaseBefore.reset();
    apply(composition, savedPresetID);
}

/// Until its picture is there, what was there before stays: an empty canvas would flash up.
void BackgroundInspector::apply(const BackgroundComposition &composition, const std::optional<QString> &savedPresetID)
{
    const int number = ++m_lastPicture;
    const auto &shown = m_state.background;
    if (!isPicture(composition.source)) {
        show(composition, savedPresetID, nullptr);
    } else if (shown && shown->picture && shown->composition.source == composition.source) {
        show(composition, savedPresetID, shown->picture);
    } else {
        const auto read = [source = composition.source, screen = m_screen] {
            return readBackgroundPicture(source, screen);
        };
        inBackground(this, read, [=, this](const std::shared_ptr<const BackgroundPicture> &picture) {
            if (number == m_lastPicture)
                show(composition, savedPresetID, picture);
        });
    }
}

void BackgroundInspector::show(const BackgroundComposition &composition, const std::optional<QString> &savedPresetID,
                               const std::shared_ptr<const BackgroundPicture> &picture)
{
    if (!m_state.background) {
        m_state.phase = EditorPhase::annotating;
        m_state.background = CanvasBackground{.pictureHome = m_state.displayedImageRect};
    }
    m_state.background->composition = composition;
    m_state.background->savedPresetID = savedPresetID;
    m_state.background->picture = picture;
    arrange();
    onChanged();
}

void BackgroundInspector::rememberComposition()
{
    m_rememberSoon.stop();
    if (!m_state.background || m_state.background->composition == m_remembered)
        return;
    m_remembered = m_state.background->composition;
    m_remember([composition = m_remembered](AppPreferences &preferences) {
        preferences.lastBackgroundComposition = composition;
    });
}

void BackgroundInspector::chooseImage()
{
    auto *dialog = new QFileDialog(m_canvas->window(), text(L10nKey::backgroundPanelChooseImage));
    dialog->setAttribute(Qt::WA_DeleteOnClose);
    dialog->setFileMode(QFileDialog::ExistingFile);
    dialog->setNameFilter(readablePictures());
    const auto *current =
        m_state.background ? m_state.background->composition.source.as<BackgroundSource::CustomImage>() : nullptr;
    dialog->setDirectory(current ? QFileInfo(current->path).path()
                                 : QStandardPaths::writableLocation(QStandardPaths::PicturesLocation));
    connect(dialog, &QFileDialog::fileSelected, this, [this](const QString &path) {
        BackgroundComposition next = composition();
        next.source = {BackgroundSource::CustomImage{path}};
        change(next);
    });
    dialog->open();
}

const SavedBackgroundPreset *BackgroundInspector::preset(const QString &id) const
{
    const auto &presets = m_preferences.savedBackgroundPresets;
    const auto found = std::find_if(presets.begin(), presets.end(), [&](const auto &each) { return each.id == id; });
    return found == presets.end() ? nullptr : &*found;
}

void BackgroundInspector::selectPreset(const QString &id)
{
    const SavedBackgroundPreset *chosen = preset(id);
    if (!chosen)
        return;
    const auto &shown = m_state.background;
    change(shown ? keepingPlace(chosen->composition, shown->composition, m_state.baseImageSize()) : chosen->composition,
           id);
}

void BackgroundInspector::savePreset()
{
    const auto &presets = m_preferences.savedBackgroundPresets;
    const auto done = [this](const QString &name) {
        const auto &known = m_preferences.savedBackgroundPresets;
        const auto same = std::find_if(known.begin(), known.end(), [&](const auto &each) { return each.name == name; });
        if (same == known.end()) {
            addPreset(name);
            return;
        }
        askAboutSameName(m_canvas->window(), name, [this, name, id = same->id](SameName answer) {
            if (answer == SameName::replace)
                replacePreset(id);
            else
                addPreset(name);
        });
    };
    askForPresetName(m_canvas->window(), text(L10nKey::backgroundPanelPresetSaveTitle),
                     QStringLiteral("Preset %1").arg(presets.size() + 1), done);
}

void BackgroundInspector::addPreset(const QString &name)
{
    const SavedBackgroundPreset added{QUuid::createUuid().toString(QUuid::WithoutBraces).toUpper(), name,
                                      composition()};
    m_remember([added](AppPreferences &preferences) { preferences.savedBackgroundPresets.push_back(added); });
    selectSaved(added.id);
}

void BackgroundInspector::selectSaved(const QString &id)
{
    m_phaseBefore.reset(); // who saves a background wants it
    if (m_state.background)
        m_state.background->savedPresetID = id;
    onChanged();
}

void BackgroundInspector::replacePreset(const QString &id)
{
    m_remember([id, kept = composition()](AppPreferences &preferences) {
        for (SavedBackgroundPreset &each : preferences.savedBackgroundPresets) {
            if (each.id == id)
                each.composition = kept;
        }
    });
    selectSaved(id);
}

void BackgroundInspector::renamePreset(const QString &id)
{
    const SavedBackgroundPreset *renamed = preset(id);
    if (!renamed)
        return;
    askForPresetName(m_canvas->window(), text(L10nKey::backgroundPanelPresetRenameTitle), renamed->name,
                     [this, id](const QString &name) {
                         m_remember([id, name](AppPreferences &preferences) {
                             for (SavedBackgroundPreset &each : preferences.savedBackgroundPresets) {
                                 if (each.id == id)
                                     each.name = name;
                             }
                         });
                         onChanged();
                     });
}

void BackgroundInspector::deletePreset(const QString &id)
{
    m_remember([id](AppPreferences &preferences) {
        std::erase_if(preferences.savedBackgroundPresets, [&](const auto &each) { return each.id == id; });
        if (preferences.defaultBackgroundPresetID == id)
            preferences.defaultBackgroundPresetID.reset();
    });
    if (m_state.background && m_state.background->savedPresetID == id)
        m_state.background->savedPresetID.reset();
    onChanged();
}

}
