#include "Background/Panel/ScreenshotBackgroundPanelView.h"

#include "Background/BackgroundFill.h"
#include "Background/Panel/DisclosureSection.h"
#include "Background/Panel/PanelHeader.h"
#include "Background/Panel/PanelLayout.h"
#include "Background/Panel/PanelMiniatures.h"
#include "Background/Panel/PanelSections.h"
#include "Background/Panel/SelectionBadge.h"
#include "Background/SystemWallpaperCatalog.h"
#include "Desktop/DesktopWallpaper.h"
#include "Glass/BackgroundColorPickerPopoverView.h"
#include "Glass/ColorSafety.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassIconButton.h"
#include "Glass/GlassLabel.h"
#include "Glass/GlassMenuPlacement.h"
#include "Glass/GlassPopUpButton.h"
#include "Glass/GlassPopover.h"
#include "Glass/GlassSegmentButton.h"
#include "Glass/GlassSliderPainter.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Threads/Background.h"

#include <QCoreApplication>
#include <QEvent>
#include <QFileInfo>
#include <QLabel>
#include <QMenu>
#include <QPainter>
#include <QPushButton>
#include <QScrollArea>
#include <QScrollBar>
#include <QVBoxLayout>

#include <algorithm>
#include <cmath>
#include <limits>

namespace duzedi {

namespace {

using Source = BackgroundSource;

constexpr StoredColor solidColors[] = {{0.16, 0.52, 0.96}, {0.11, 0.74, 0.61}, {0.44, 0.54, 0.64}, {0.22, 0.25, 0.30},
                                       {0.97, 0.62, 0.16}, {0.90, 0.30, 0.24}, {0.78, 0.31, 0.87}, {0.91, 0.39, 0.66},
                                       {0.93, 0.79, 0.27}, {0.65, 0.45, 0.30}, {0.94, 0.95, 0.97}, {0, 0, 0}};

/// The one that is marked for a colour: it may lie between them.
const StoredColor &nearestSolidColor(const StoredColor &color)
{
    const auto distance = [&](const StoredColor &each) {
        return std::pow(each.red - color.red, 2) + std::pow(each.green - color.green, 2)
            + std::pow(each.blue - color.blue, 2);
    };
    return *std::min_element(std::begin(solidColors), std::end(solidColors),
                             [&](const auto &a, const auto &b) { return distance(a) < distance(b); });
}

StoredColor stored(const QColor &color)
{
    const RGBAComponents components = safeRGBAComponents(color);
    return {components.red, components.green, components.blue, components.alpha};
}

/// Nothing shines through: the panel lies over pictures.
GlassBox panelSurface(const RuzidizoGlassTheme &theme)
{
    GlassBox box = glassPill(theme, 14, true).box(theme);
    box.fill = theme.windowBackgroundTop;
    return box;
}

GlassIconButton *iconButton(const char *symbol, L10nKey title)
{
    auto *button = new GlassIconButton(QString::fromLatin1(symbol), title);
    button->setTileSize(28);
    button->setSymbolSize(15);
    button->setFocusPolicy(Qt::NoFocus);
    return button;
}

QPushButton *pushButton(L10nKey title)
{
    auto *button = new QPushButton(text(title));
    button->setFont(glassFont(11.5, QFont::DemiBold));
    button->setFocusPolicy(Qt::NoFocus);
    return button;
}

}

ScreenshotBackgroundPanelView::ScreenshotBackgroundPanelView(const ScreenInfo &screen, QWidget *parent)
    : GlassContainer(panelSurface, parent)
    , m_scroll(new QScrollArea)
    , m_colorPicker(new BackgroundColorPickerPopoverView)
{
    setAttribute(Qt::WA_NoMousePropagation);
    setCursor(Qt::ArrowCursor);
    m_colorPopover = new GlassPopover(m_colorPicker, this);
    m_colorPicker->onColorChange = [this](const QColor &color) { selectColor(color); };
    m_colorPicker->onStartEyedropper = [this](bool inScreenshotOnly) {
        m_colorPopover->close();
        onStartEyedropper(inScreenshotOnly);
    };
    m_binding.onChange = [this](const BackgroundComposition &composition) { onChange(composition); };
    m_binding.follow([this](const BackgroundPanelState &state) {
        if (const auto *color = state.composition.source.as<StoredColor>())
            m_solidColor = toColor(*color);
    });

    auto *header = new PanelHeader;
    header->onClose = [this] { onClose(); };
    header->onDragBy = [this](QPoint distance) { onDragBy(distance); };
    header->onDropped = [this] { onDropped(); };

    QWidget *background =
        panelSection(text(L10nKey::backgroundPanelInspectorBackgroundTitle),
                     panelColumn({gradientRow(m_binding), wallpaperStrip(screen), randomGradientButton(m_binding)}, 8));
    QWidget *body = panelColumn({badgeRow(), quickPresetSection(m_binding), background, canvasSection(m_binding),
                                 finishSection(m_binding), alignmentSection(m_binding), advancedSection()},
                                14);
    body->layout()->setContentsMargins(14, 12, 14 - GlassSliderPainter::scrollBarWidth, 14);
    static_cast<QVBoxLayout *>(body->layout())->addStretch();
    m_scroll->setFrameShape(QFrame::NoFrame);
    m_scroll->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    m_scroll->setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOn);
    m_scroll->setWidgetResizable(true);
    m_scroll->setFocusPolicy(Qt::NoFocus);
    m_scroll->setWidget(body);
    for (QWidget *clear : {m_scroll->viewport(), body})
        clear->setAutoFillBackground(false);
    connect(m_scroll->verticalScrollBar(), &QScrollBar::valueChanged, header, &PanelHeader::setScrolled);

    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(0, 0, 0, 6);
    column->setSpacing(0);
    column->addWidget(header);
    column->addWidget(m_scroll, 1);
}

/// Parts of it come and go with the state. What the pointer is on stays below it, for the next click.
void ScreenshotBackgroundPanelView::showState(const BackgroundPanelState &state)
{
    const QWidget *body = m_scroll->widget();
    const QWidget *viewport = m_scroll->viewport();
    const QPoint pointer = QCursor::pos();
    const QWidget *held = viewport->rect().contains(viewport->mapFromGlobal(pointer))
        ? body->childAt(body->mapFromGlobal(pointer))
        : nullptr;
    const auto place = [&] { return held ? held->mapTo(body, QPoint()).y() : 0; };
    const int before = place();
    m_binding.show(state);
    QCoreApplication::sendPostedEvents(nullptr, QEvent::LayoutRequest);
    QScrollBar *bar = m_scroll->verticalScrollBar();
    bar->setValue(bar->value() + place() - before);
}

QWidget *ScreenshotBackgroundPanelView::badgeRow()
{
    auto *badge = new SelectionBadge;
    badge->setFixedWidth(240);
    m_binding.follow([badge](const BackgroundPanelState &state) { badge->showState(state); });
    GlassIconButton *save = iconButton("externaldrive", L10nKey::backgroundPanelPresetSave);
    connect(save, &QAbstractButton::clicked, this, [this] { onSaveCurrentAsPreset(); });
    GlassIconButton *more = iconButton("star", L10nKey::backgroundPanelSavedPresetsTitle);
    connect(more, &QAbstractButton::clicked, this, [this, more] { openPresetMenu(*more); });
    return panelRow({badge, save, more});
}

/// It takes a moment to find them; the tiles are there from the start, so that nothing moves.
QWidget *ScreenshotBackgroundPanelView::wallpaperStrip(const ScreenInfo &screen)
{
    constexpr int count = 5;
    const auto empty = [](QPainter &painter, const QRectF &tile) { painter.fillRect(tile, QColor(128, 128, 128, 40)); };
    std::vector<PanelTile *> tiles;
    for (int i = 0; i < count; ++i)
        tiles.push_back(new PanelTile({56, 40}, 8, empty));
    QWidget *row = panelRow({tiles.begin(), tiles.end()}, 7);
    const auto find = [screen] {
        return SystemWallpaperCatalog::wallpapers(desktopWallpaperFile(screen), SystemWallpaperCatalog::folders(),
                                                  count);
    };
    inBackground(this, find, [this, tiles, row](const std::vector<SystemWallpaper> &wallpapers) {
        row->setVisible(!wallpapers.empty());
        for (std::size_t i = 0; i < tiles.size(); ++i) {
            PanelTile *tile = tiles[i];
            tile->setVisible(i < wallpapers.size());
            if (i >= wallpapers.size())
                continue;
            const BackgroundSource source{Source::CustomImage{wallpapers[i].path}};
            tile->setPicture(PanelMiniatures::picture(wallpapers[i].thumbnail));
            tile->setToolTip(wallpapers[i].name);
            connect(tile, &QAbstractButton::clicked, this, [this, source] {
                m_binding.changeSource([&](BackgroundComposition &composition) {
                    composition.source = source;
                    composition.imageAdjustment = {};
                });
            });
            m_binding.follow([tile, source](const BackgroundPanelState &state) {
                tile->setChecked(state.isApplied && state.composition.source == source);
            });
        }
        showState(BackgroundPanelState(m_binding.state()));
    });
    return row;
}

QWidget *ScreenshotBackgroundPanelView::advancedSection()
{
    const std::vector<QWidget *> parts{savedPresetSection(),
                                       sourceSection(),
                                       customCanvasSection(m_binding),
                                       automaticMarginSection(m_binding),
                                       shadowSwitch(m_binding),
                                       templateSection(m_binding),
                                       frameSection(m_binding),
                                       customImageSection(),
                                       pictureAdjustmentSection(m_binding),
                                       solidColorSection(),
                                       windowSection(m_binding)};
    return new DisclosureSection(text(L10nKey::recordingOptionsAdvanced), panelColumn(parts, 14));
}

QWidget *ScreenshotBackgroundPanelView::savedPresetSection()
{
    auto *presets = new GlassPopUpButton;
    presets->setFont(glassFont(12, QFont::Medium));
    presets->setFocusPolicy(Qt::NoFocus);
    connect(presets, &QComboBox::activated, this, [this, presets](int index) {
        if (const QVariant id = presets->itemData(index); id.isValid())
            onSelectSavedPreset(id.toString());
    });
    m_binding.follow([presets](const BackgroundPanelState &state) {
        presets->clear();
        presets->addItem(text(state.savedPresets.empty() ? L10nKey::backgroundPanelPresetEmpty
                                                         : L10nKey::backgroundPanelPresetInactive));
        for (const SavedBackgroundPreset &preset : state.savedPresets) {
            const bool isDefault = preset.id == state.defaultPresetID;
            presets->addItem(isDefault ? preset.name + QString::fromUtf8(" ★") : preset.name, preset.id);
        }
        const SavedBackgroundPreset *selected = state.selectedPreset();
        presets->setCurrentIndex(selected ? presets->findData(selected->id) : 0);
    });
    return panelSection(text(L10nKey::backgroundPanelSavedPresetsTitle), presets);
}

/// Acts on the preset that the background comes from.
void ScreenshotBackgroundPanelView::openPresetMenu(const QWidget &button)
{
    const BackgroundPanelState &state = m_binding.state();
    const SavedBackgroundPreset *selected = state.selectedPreset();
    const QString id = selected ? selected->id : QString();
    const bool isDefault = state.defaultPresetID && (!selected || state.defaultPresetID == id);

    auto *menu = new QMenu(this);
    connect(menu, &QMenu::aboutToHide, menu, &QObject::deleteLater);
    QAction *rename = menu->addAction(text(L10nKey::backgroundPanelPresetRename));
    QAction *makeDefault = menu->addAction(
        text(isDefault ? L10nKey::backgroundPanelPresetClearDefault : L10nKey::backgroundPanelPresetMakeDefault));
    menu->addSeparator();
    QAction *remove = menu->addAction(text(L10nKey::backgroundPanelPresetDelete));
    rename->setEnabled(selected);
    makeDefault->setEnabled(selected || isDefault);
    remove->setEnabled(selected);
    connect(rename, &QAction::triggered, this, [this, id] { onRenameSavedPreset(id); });
    connect(makeDefault, &QAction::triggered, this,
            [this, id, isDefault] { onSetDefaultSavedPreset(isDefault ? std::nullopt : std::optional(id)); });
    connect(remove, &QAction::triggered, this, [this, id] { onDeleteSavedPreset(id); });
    openMenuAt(*menu, button.mapToGlobal(QPoint(0, button.height() + 4)));
}

QWidget *ScreenshotBackgroundPanelView::sourceSection()
{
    const auto button = [this](L10nKey title, auto isSource, std::function<void()> choose) {
        auto *segment = new GlassSegmentButton(text(title), {});
        segment->setFont(glassFont(11, QFont::DemiBold));
        segment->setMetrics({.horizontalPadding = 6, .verticalPadding = 6});
        segment->setFocusPolicy(Qt::NoFocus);
        connect(segment, &QAbstractButton::clicked, this, [this, choose] {
            choose();
            showState(BackgroundPanelState(m_binding.state())); // the user may have changed his mind
        });
        m_binding.follow([segment, isSource](const BackgroundPanelState &state) {
            segment->setChecked(state.isApplied && isSource(state.composition.source));
        });
        return segment;
    };
    const auto choosing = [this](const BackgroundSource &source) {
        return [this, source] {
            m_binding.changeSource([&](BackgroundComposition &composition) { composition.source = source; });
        };
    };
    QWidget *colored = panelRow(
        {button(
             L10nKey::backgroundPanelSourcePreset, [](const Source &source) { return source.as<Source::Preset>(); },
             choosing({Source::Preset{QStringLiteral("clean-canvas")}})),
         button(
             L10nKey::backgroundPanelSourceWallpaper,
             [](const Source &source) { return source.as<Source::DesktopWallpaper>(); },
             choosing({Source::DesktopWallpaper{}})),
         button(
             L10nKey::backgroundPanelSourceImage, [](const Source &source) { return source.as<Source::CustomImage>(); },
             [this] { onChooseCustomImage(); })},
        6, true);
    QWidget *plain = panelRow(
        {button(
             L10nKey::backgroundPanelSourceSolid, [](const Source &source) { return source.as<StoredColor>(); },
             [this] { selectColor(m_solidColor); }),
         button(
             L10nKey::backgroundPanelSourceTransparent,
             [](const Source &source) { return source.as<Source::Transparent>(); }, choosing({Source::Transparent{}}))},
        6, true);
    return panelSection(text(L10nKey::backgroundPanelSourceTitle), panelColumn({colored, plain}, 6));
}

QWidget *ScreenshotBackgroundPanelView::customImageSection()
{
    QPushButton *choose = pushButton(L10nKey::backgroundPanelChooseImage);
    connect(choose, &QPushButton::clicked, this, [this] { onChooseCustomImage(); });
    QLabel *name = glassLabel({}, 11.5, QFont::Medium, GlassTextLevel::secondary);
    m_binding.follow([name](const BackgroundPanelState &state) {
        constexpr int widest = 150;
        const auto *image = state.composition.source.as<Source::CustomImage>();
        const QString shown = image ? QFileInfo(image->path).fileName() : text(L10nKey::backgroundPanelNoCustomImage);
        name->setText(name->fontMetrics().elidedText(shown, Qt::ElideMiddle, widest));
        name->setToolTip(image ? image->path : QString());
    });
    return panelSection(text(L10nKey::backgroundPanelCustomImageTitle), panelRow({choose, name}));
}

QWidget *ScreenshotBackgroundPanelView::solidColorSection()
{
    std::vector<QWidget *> swatches;
    for (const StoredColor &color : solidColors) {
        auto *swatch = new PanelTile({28, 28}, 11, PanelMiniatures::color(color));
        connect(swatch, &QAbstractButton::clicked, this, [this, color] { selectColor(toColor(color)); });
        m_binding.follow([swatch, color](const BackgroundPanelState &state) {
            const auto *chosen = state.composition.source.as<StoredColor>();
            swatch->setChecked(state.isApplied && !state.selectedPreset() && chosen
                               && nearestSolidColor(*chosen) == color);
        });
        swatches.push_back(swatch);
    }
    QPushButton *more = pushButton(L10nKey::backgroundPanelPickColor);
    connect(more, &QPushButton::clicked, this, [this, more] { toggleColorPicker(*more); });
    return panelSection(text(L10nKey::backgroundPanelSolidColorTitle),
                        panelColumn({panelGrid(swatches, 6, 6), panelRow({more})}, 8));
}

void ScreenshotBackgroundPanelView::toggleColorPicker(const QWidget &button)
{
    m_colorPicker->setColor(m_solidColor);
    m_colorPopover->showBeside({button.mapToGlobal(QPoint()), button.size()});
}

void ScreenshotBackgroundPanelView::selectColor(const QColor &color)
{
    m_binding.changeSource([&](BackgroundComposition &composition) { composition.source = {stored(color)}; });
}

}
