#include "Background/Panel/PanelSections.h"

#include "Background/BackgroundEditing.h"
#include "Background/BackgroundPreset.h"
#include "Background/BackgroundTemplate.h"
#include "Background/Panel/PanelLayout.h"
#include "Background/Panel/PanelMiniatures.h"
#include "Background/Panel/PanelNumbers.h"
#include "Background/WindowPresentation.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassLabel.h"
#include "Glass/GlassPopUpButton.h"
#include "Glass/GlassSegmentButton.h"
#include "Glass/SymbolImageResolver.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QCheckBox>
#include <QDateTime>
#include <QLabel>
#include <QLineEdit>
#include <QPainter>
#include <QPushButton>

namespace duzedi {

namespace {

using Shape = CanvasAspectPreset::Shape;

/// Checked while `isChosen` says so of the state.
template <typename Button>
Button *choice(PanelBinding &binding, Button *button, std::function<bool(const BackgroundPanelState &)> isChosen,
               std::function<void()> choose)
{
    QObject::connect(button, &QAbstractButton::clicked, button, choose);
    binding.follow([button, isChosen](const BackgroundPanelState &state) { button->setChecked(isChosen(state)); });
    return button;
}

GlassSegmentButton *segment(const QString &title, const char *symbol, int height)
{
    auto *button = new GlassSegmentButton(title, QString::fromLatin1(symbol));
    button->setFont(glassFont(11, QFont::DemiBold));
    button->setMetrics({.horizontalPadding = 6, .verticalPadding = 5, .spacing = 4, .symbolSize = 13});
    button->setFixedHeight(height);
    button->setFocusPolicy(Qt::NoFocus);
    return button;
}

QPushButton *actionButton(L10nKey title, std::function<void()> act)
{
    auto *button = new QPushButton(text(title));
    button->setFont(glassFont(11, QFont::DemiBold));
    button->setFocusPolicy(Qt::NoFocus);
    QObject::connect(button, &QPushButton::clicked, button, act);
    return button;
}

bool isPreset(const BackgroundPanelState &state, const QString &id)
{
    return state.isApplied && !state.selectedPreset()
        && state.composition.source == BackgroundSource{BackgroundSource::Preset{id}};
}

PanelTile *presetTile(PanelBinding &binding, const QString &id, PanelTile *tile)
{
    return choice(
        binding, tile, [id](const BackgroundPanelState &state) { return isPreset(state, id); },
        [&binding, id] {
            binding.changeSource(
                [&](BackgroundComposition &composition) { composition.source = {BackgroundSource::Preset{id}}; });
        });
}

QWidget *aspectButton(PanelBinding &binding, Shape shape, const char *title, const char *symbol)
{
    return choice(
        binding, segment(QString::fromLatin1(title), symbol, 30),
        [shape](const BackgroundPanelState &state) { return state.composition.aspectPreset.shape == shape; },
        [&binding, shape] {
            binding.changeArrangement([&](BackgroundComposition &composition) {
                composition.aspectPreset = {shape};
                composition.contentOffset = {};
            });
        });
}

/// A window in the background that the mode makes, on any background that suits it.
PanelTile::Picture windowPicture(BackgroundComposition composition)
{
    composition.aspectPreset = CanvasAspectPreset::custom(90, 46);
    composition.padding = 24;
    composition.cornerRadius /= 3;
    return PanelMiniatures::composition(composition, {150, 90}, true);
}

template <typename Mode>
struct ModeTexts {
    Mode mode;
    L10nKey title;
    L10nKey note;
};

constexpr ModeTexts<BackgroundWindowQuickMode> quickModes[] = {
    {BackgroundWindowQuickMode::clean, L10nKey::backgroundPanelWindowQuickModeClean,
     L10nKey::backgroundPanelWindowQuickModeCleanDescription},
    {BackgroundWindowQuickMode::elevated, L10nKey::backgroundPanelWindowQuickModeElevated,
     L10nKey::backgroundPanelWindowQuickModeElevatedDescription},
    {BackgroundWindowQuickMode::showcase, L10nKey::backgroundPanelWindowQuickModeShowcase,
     L10nKey::backgroundPanelWindowQuickModeShowcaseDescription}};

constexpr ModeTexts<WindowPresentationMode> presentationModes[] = {
    {WindowPresentationMode::transparent, L10nKey::backgroundPanelWindowPresentationTransparent,
     L10nKey::backgroundPanelWindowPresentationTransparentDescription},
    {WindowPresentationMode::solid, L10nKey::backgroundPanelWindowPresentationSolid,
     L10nKey::backgroundPanelWindowPresentationSolidDescription},
    {WindowPresentationMode::wallpaper, L10nKey::backgroundPanelWindowPresentationWallpaper,
     L10nKey::backgroundPanelWindowPresentationWallpaperDescription}};

/// A tile for each mode, and below them what the current one does.
template <typename Modes, typename Apply, typename Current>
QWidget *modeSection(PanelBinding &binding, L10nKey title, const Modes &modes, Apply apply, Current current)
{
    std::vector<QWidget *> tiles;
    for (const auto &texts : modes) {
        constexpr Size sample{900, 560};
        auto *tile = new PanelTile({91, 52}, 8, windowPicture(apply(texts.mode, BackgroundComposition(), sample)));
        tile->setTitle(text(texts.title));
        tiles.push_back(choice(
            binding, tile,
            [current, mode = texts.mode](const BackgroundPanelState &state) {
                return state.isApplied && current(state.composition) == mode;
            },
            [&binding, apply, mode = texts.mode] {
                binding.replace(apply(mode, binding.state().composition, binding.state().subject.size));
            }));
    }
    QLabel *note = panelNote();
    binding.follow([note, &modes, current](const BackgroundPanelState &state) {
        const auto mode = state.isApplied ? current(state.composition) : std::nullopt;
        note->setVisible(mode.has_value());
        for (const auto &texts : modes) {
            if (mode == texts.mode)
                note->setText(text(texts.note));
        }
    });
    return panelSection(text(title), panelColumn({panelRow(tiles, 7), note}, 6));
}

}

QWidget *quickPresetSection(PanelBinding &binding)
{
    struct Quick {
        const char *id;
        const char *title;
        const char *symbol;
    };
    constexpr Quick presets[] = {{"clean-canvas", "Clean", "viewfinder"},
                                 {"social-warmth", "Social", "heart"},
                                 {"product-ocean", "Product", "cube"},
                                 {"dark-moon", "Dark", "moon"}};
    std::vector<QWidget *> tiles;
    for (const Quick &quick : presets) {
        const QString id = QString::fromLatin1(quick.id);
        const QColor ink = quick.id == presets[3].id ? Qt::white : QColor(0x2A, 0x2F, 0x3A);
        const auto paint = [fill = PanelMiniatures::preset(id), symbol = QString::fromLatin1(quick.symbol),
                            ink](QPainter &painter, const QRectF &tile) {
            fill(painter, tile);
            SymbolImageResolver::paint(painter, tile, symbol, 17, ink);
        };
        auto *tile = new PanelTile({72, 48}, 9, paint);
        tile->setTitle(QString::fromLatin1(quick.title));
        tiles.push_back(presetTile(binding, id, tile));
    }
    return panelSection(text(L10nKey::backgroundPanelInspectorPresetsTitle), panelRow(tiles));
}

QWidget *gradientRow(PanelBinding &binding)
{
    std::vector<QWidget *> tiles;
    for (const char *name : {"ocean-glass", "mist-lilac", "violet-coral", "emerald-lagoon", "peach-glow"}) {
        const QString id = QString::fromLatin1(name);
        auto *tile = new PanelTile({56, 40}, 8, PanelMiniatures::preset(id));
        tile->setToolTip(BackgroundPreset::preset(id)->name);
        tiles.push_back(presetTile(binding, id, tile));
    }
    return panelRow(tiles, 7);
}

QWidget *randomGradientButton(PanelBinding &binding)
{
    QPushButton *button = actionButton(L10nKey::backgroundPanelRandomGradient, [&binding] {
        const auto seed = static_cast<std::uint64_t>(QDateTime::currentMSecsSinceEpoch());
        const QString id = BackgroundPreset::generatedGradientID(BackgroundGradient::generate(seed));
        binding.changeSource(
            [&](BackgroundComposition &composition) { composition.source = {BackgroundSource::Preset{id}}; });
    });
    button->setIcon(SymbolImageResolver::icon(QStringLiteral("sparkles")));
    return panelRow({button});
}

QWidget *canvasSection(PanelBinding &binding)
{
    return panelSection(text(L10nKey::backgroundPanelInspectorLayoutTitle),
                        panelRow({aspectButton(binding, Shape::automatic, "Auto", "sparkles"),
                                  aspectButton(binding, Shape::square, "Square", "square"),
                                  aspectButton(binding, Shape::landscape, "Landscape", "rectangle"),
                                  aspectButton(binding, Shape::portrait, "Portrait", "rectangle.portrait")},
                                 5));
}

QWidget *finishSection(PanelBinding &binding)
{
    using Composition = BackgroundComposition;
    const auto number = [](L10nKey title, const char *symbol, int most, const char *unit, double Composition::*field) {
        return PanelNumber{title,
                           symbol,
                           0,
                           most,
                           unit,
                           [field](const Composition &composition) { return composition.*field; },
                           [field](Composition &composition, double value) { composition.*field = value; }};
    };
    const PanelNumber numbers[] = {
        number(L10nKey::backgroundPanelPaddingTitle, "arrow.up.left.and.arrow.down.right", 240, "px",
               &Composition::padding),
        number(L10nKey::backgroundPanelShadowAmountTitle, "square.dashed", 100, "%", &Composition::shadowStrength),
        number(L10nKey::backgroundPanelCornerRadiusTitle, "roundedcorners", 48, "px", &Composition::cornerRadius)};
    std::vector<QWidget *> rows;
    for (const PanelNumber &each : numbers)
        rows.push_back(numberRow(binding, each));
    return panelSection(text(L10nKey::backgroundPanelInspectorFinishTitle), panelColumn(rows, 6));
}

QWidget *alignmentSection(PanelBinding &binding)
{
    constexpr std::pair<const char *, L10nKey> places[] = {
        {"arrow.up.left", L10nKey::backgroundPanelAlignmentTopLeft},
        {"arrow.up", L10nKey::backgroundPanelAlignmentTop},
        {"arrow.up.right", L10nKey::backgroundPanelAlignmentTopRight},
        {"arrow.left", L10nKey::backgroundPanelAlignmentLeft},
        {"circle", L10nKey::backgroundPanelAlignmentCenter},
        {"arrow.right", L10nKey::backgroundPanelAlignmentRight},
        {"arrow.down.left", L10nKey::backgroundPanelAlignmentBottomLeft},
        {"arrow.down", L10nKey::backgroundPanelAlignmentBottom},
        {"arrow.down.right", L10nKey::backgroundPanelAlignmentBottomRight}};
    std::vector<QWidget *> buttons;
    for (const CanvasAlignment alignment : allCases<CanvasAlignment>()) {
        const auto &[symbol, title] = places[static_cast<std::size_t>(alignment)];
        GlassSegmentButton *button = segment({}, symbol, 28);
        button->setFixedWidth(28);
        button->setToolTip(text(title));
        buttons.push_back(choice(
            binding, button,
            [alignment](const BackgroundPanelState &state) { return state.composition.alignment == alignment; },
            [&binding, alignment] {
                binding.changeArrangement([&](BackgroundComposition &composition) {
                    composition = aligned(composition, alignment, binding.state().subject.size);
                });
            }));
    }
    return panelSection(text(L10nKey::backgroundPanelAlignmentTitle), panelGrid(buttons, 3, 6));
}

QWidget *customCanvasSection(PanelBinding &binding)
{
    auto *shapes = new GlassPopUpButton;
    shapes->setFont(glassFont(12, QFont::Medium));
    shapes->setFocusPolicy(Qt::NoFocus);
    for (const L10nKey title : {L10nKey::backgroundPanelAspectAutomatic, L10nKey::backgroundPanelAspectSquare,
                                L10nKey::backgroundPanelAspectPortrait, L10nKey::backgroundPanelAspectLandscape,
                                L10nKey::backgroundPanelAspectStory, L10nKey::backgroundPanelAspectCustom})
        shapes->addItem(text(title));

    struct Fields {
        QLineEdit *width = nullptr;
        QLineEdit *height = nullptr;
    };
    const auto fields = std::make_shared<Fields>();
    const auto choose = [&binding, fields](Shape shape) {
        const auto side = [](const QLineEdit &field) { return std::max(field.text().toDouble(), 1.0); };
        binding.changeArrangement([&](BackgroundComposition &composition) {
            composition.aspectPreset = {shape};
            if (shape == Shape::custom)
                composition.aspectPreset = CanvasAspectPreset::custom(side(*fields->width), side(*fields->height));
            composition.contentOffset = {};
        });
    };
    const auto type = [choose](double) { choose(Shape::custom); };
    const auto refuse = [&binding] { binding.show(BackgroundPanelState(binding.state())); };
    fields->width = numberField(68, type, refuse);
    fields->height = numberField(68, type, refuse);
    showNumber(*fields->width, 1600);
    showNumber(*fields->height, 900);
    const auto labeled = [](L10nKey title, QWidget *field) {
        return panelRow({glassLabel(text(title), 10.5, QFont::Medium, GlassTextLevel::secondary), field}, 6);
    };
    QWidget *size = panelRow({labeled(L10nKey::backgroundPanelCustomWidth, fields->width),
                              labeled(L10nKey::backgroundPanelCustomHeight, fields->height)},
                             8);

    QObject::connect(shapes, &QComboBox::activated, shapes, [choose](int i) { choose(static_cast<Shape>(i)); });
    binding.follow([shapes, size, fields](const BackgroundPanelState &state) {
        const CanvasAspectPreset &aspect = state.composition.aspectPreset;
        shapes->setCurrentIndex(static_cast<int>(aspect.shape));
        size->setVisible(aspect.shape == Shape::custom);
        if (aspect.shape == Shape::custom) {
            showNumber(*fields->width, aspect.width);
            showNumber(*fields->height, aspect.height);
        }
    });
    QWidget *balance = actionButton(L10nKey::backgroundPanelAutoBalance, [&binding] {
        binding.changeArrangement([&](BackgroundComposition &composition) {
            composition = balancedComposition(composition, binding.state().subject);
        });
    });
    return panelSection(text(L10nKey::backgroundPanelAspectTitle), panelColumn({panelRow({shapes, balance}), size}, 8));
}

QWidget *automaticMarginSection(PanelBinding &binding)
{
    QWidget *button = actionButton(L10nKey::backgroundPanelAutoPadding, [&binding] {
        binding.changeArrangement([&](BackgroundComposition &composition) {
            composition.padding = recommendedPadding(composition, binding.state().subject);
        });
    });
    return panelSection(text(L10nKey::backgroundPanelPaddingTitle), panelRow({button}));
}

QWidget *shadowSwitch(PanelBinding &binding)
{
    auto *box = new QCheckBox(text(L10nKey::backgroundPanelShadow));
    box->setFont(glassFont(12.5, QFont::DemiBold));
    box->setFocusPolicy(Qt::NoFocus);
    QObject::connect(box, &QCheckBox::clicked, box, [&binding](bool shows) {
        binding.changeArrangement([&](BackgroundComposition &composition) { composition.setShowsShadow(shows); });
    });
    binding.follow([box](const BackgroundPanelState &state) { box->setChecked(state.composition.showsShadow()); });
    return box;
}

QWidget *templateSection(PanelBinding &binding)
{
    struct Names {
        QString title;
        QString size;
    };
    const Names names[] = {{QStringLiteral("X Post"), QString::fromUtf8("Post • 1200 x 628")},
                           {QStringLiteral("LinkedIn Post"), QString::fromUtf8("Feed • 1200 x 627")},
                           {QStringLiteral("Product Hunt"), QString::fromUtf8("Gallery • 1270 x 760")},
                           {text(L10nKey::backgroundPanelTemplateWeChatCoverTitle),
                            text(L10nKey::backgroundPanelTemplateWeChatCoverSubtitle)},
                           {text(L10nKey::backgroundPanelTemplateXiaohongshuCoverTitle),
                            text(L10nKey::backgroundPanelTemplateXiaohongshuCoverSubtitle)}};
    std::vector<QWidget *> tiles;
    for (const BackgroundTemplate &each : BackgroundTemplate::all()) {
        BackgroundComposition shown = applied(each.id, {});
        shown.cornerRadius /= 2;
        auto *tile = new PanelTile({91, 56}, 8, PanelMiniatures::composition(shown, {420, 250}, false));
        const Names &name = names[static_cast<std::size_t>(each.id)];
        tile->setTitle(name.title);
        tile->setToolTip(name.size);
        tiles.push_back(choice(
            binding, tile,
            [id = each.id](const BackgroundPanelState &state) { return state.composition.appliedTemplateID == id; },
            [&binding, id = each.id] { binding.replace(applied(id, binding.state().composition)); }));
    }
    return panelSection(text(L10nKey::backgroundPanelTemplatesTitle), panelGrid(tiles, 3));
}

QWidget *frameSection(PanelBinding &binding)
{
    constexpr L10nKey titles[] = {L10nKey::backgroundPanelFrameNone,        L10nKey::backgroundPanelFrameBrowserLight,
                                  L10nKey::backgroundPanelFrameBrowserDark, L10nKey::backgroundPanelFrameIPhoneLight,
                                  L10nKey::backgroundPanelFrameIPhoneDark,  L10nKey::backgroundPanelFrameMacBookLight,
                                  L10nKey::backgroundPanelFrameMacBookDark};
    std::vector<QWidget *> tiles;
    for (const BackgroundFrameStyle style : allCases<BackgroundFrameStyle>()) {
        const bool isPhone = style == BackgroundFrameStyle::iphoneLight || style == BackgroundFrameStyle::iphoneDark;
        BackgroundComposition shown;
        shown.source = {BackgroundSource::Preset{QStringLiteral("mist-lilac")}};
        shown.aspectPreset = CanvasAspectPreset::custom(72, 48);
        shown.padding = 36;
        shown.frameStyle = style;
        const Size window = isPhone ? Size{170, 300} : Size{360, 220};
        auto *tile = new PanelTile({67, 48}, 8, PanelMiniatures::composition(shown, window, false));
        tile->setToolTip(text(titles[static_cast<std::size_t>(style)]));
        tiles.push_back(choice(
            binding, tile, [style](const BackgroundPanelState &state) { return state.composition.frameStyle == style; },
            [&binding, style] {
                binding.changeArrangement([&](BackgroundComposition &composition) { composition.frameStyle = style; });
            }));
    }
    return panelSection(text(L10nKey::backgroundPanelFrameTitle), panelGrid(tiles, 4, 6));
}

QWidget *pictureAdjustmentSection(PanelBinding &binding)
{
    using Adjustment = BackgroundImageAdjustment;
    const auto number = [](L10nKey title, const char *symbol, int least, int most, const char *unit,
                           double Adjustment::*field, double factor) {
        return PanelNumber{
            title,
            symbol,
            least,
            most,
            unit,
            [=](const BackgroundComposition &composition) { return composition.imageAdjustment.*field * factor; },
            [=](BackgroundComposition &composition, double value) {
                composition.imageAdjustment.*field = value / factor;
            },
            true};
    };
    QWidget *section = panelSection(
        text(L10nKey::backgroundPanelImageAdjustmentsTitle),
        panelColumn(
            {numberRow(binding,
                       number(L10nKey::backgroundPanelBrightnessTitle, "circle.lefthalf.filled", 25, 200, "%",
                              &Adjustment::brightness, 100)),
             numberRow(binding,
                       number(L10nKey::backgroundPanelBlurTitle, "scope", 0, 36, "px", &Adjustment::blurRadius, 1)),
             numberRow(binding,
                       number(L10nKey::backgroundPanelScaleTitle, "arrow.up.left.and.arrow.down.right", 100, 200, "%",
                              &Adjustment::scale, 100))},
            6));
    binding.follow([section](const BackgroundPanelState &state) {
        const BackgroundSource &source = state.composition.source;
        section->setVisible(source.as<BackgroundSource::CustomImage>()
                            || source.as<BackgroundSource::DesktopWallpaper>());
    });
    return section;
}

QWidget *windowSection(PanelBinding &binding)
{
    const auto applyPresentation = [](WindowPresentationMode mode, const BackgroundComposition &composition, Size) {
        return applied(mode, composition);
    };
    const auto applyQuickMode = [](BackgroundWindowQuickMode mode, const BackgroundComposition &composition,
                                   Size size) { return applied(mode, composition, size); };
    const auto shadowButton = [&binding](WindowShadowMode mode, L10nKey title) {
        return choice(
            binding, segment(text(title), "", 28),
            [mode](const BackgroundPanelState &state) { return state.composition.windowShadowMode == mode; },
            [&binding, mode] {
                binding.changeArrangement(
                    [&](BackgroundComposition &composition) { composition.windowShadowMode = mode; });
            });
    };
    QWidget *shadow = panelRow({shadowButton(WindowShadowMode::keep, L10nKey::backgroundPanelWindowShadowKeep),
                                shadowButton(WindowShadowMode::trim, L10nKey::backgroundPanelWindowShadowTrim)},
                               6);
    QWidget *section =
        panelSection(text(L10nKey::backgroundPanelInspectorWindowTitle),
                     panelColumn({modeSection(binding, L10nKey::backgroundPanelWindowQuickModesTitle, quickModes,
                                              applyQuickMode, inferredWindowQuickMode),
                                  modeSection(binding, L10nKey::backgroundPanelWindowPresentationTitle,
                                              presentationModes, applyPresentation, windowPresentationMode),
                                  panelSection(text(L10nKey::backgroundPanelWindowShadowTitle), shadow)}));
    binding.follow([section](const BackgroundPanelState &state) { section->setVisible(state.isWindowCapture()); });
    return section;
}

}
