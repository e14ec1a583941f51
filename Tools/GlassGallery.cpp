// Shows every component of the program's look, to be looked at while working on them:
//     build/dev/Tests/glass-gallery [light|dark] [language]
#include "Glass/BackgroundColorPickerPopoverView.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassCapsuleBadge.h"
#include "Glass/GlassContainer.h"
#include "Glass/GlassFloatingPanel.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassIconButton.h"
#include "Glass/GlassPopUpButton.h"
#include "Glass/GlassPopover.h"
#include "Glass/GlassSegmentButton.h"
#include "Glass/GlassSymbolView.h"
#include "Glass/GlassTagPill.h"
#include "Glass/SymbolImageResolver.h"
#include "Glass/ToolbarColorPaletteView.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QApplication>
#include <QButtonGroup>
#include <QCheckBox>
#include <QHBoxLayout>
#include <QLineEdit>
#include <QLinearGradient>
#include <QMenu>
#include <QPainter>
#include <QProgressBar>
#include <QPushButton>
#include <QRadioButton>
#include <QScrollBar>
#include <QSlider>
#include <QSpinBox>
#include <QStyle>
#include <QVBoxLayout>

using namespace duzedi;

namespace {

class GalleryWindow : public QWidget {
protected:
    void paintEvent(QPaintEvent *) override
    {
        const auto &theme = glassTheme(*this);
        QLinearGradient background(0, 0, 0, height());
        background.setColorAt(0, theme.windowBackgroundTop);
        background.setColorAt(1, theme.windowBackgroundBottom);
        QPainter(this).fillRect(rect(), background);
    }
};

template <typename... Widgets>
QHBoxLayout *row(Widgets *...widgets)
{
    auto *layout = new QHBoxLayout;
    layout->setSpacing(10);
    (layout->addWidget(widgets), ...);
    layout->addStretch();
    return layout;
}

QWidget *segments()
{
    auto *box = new GlassContainer(glassControlGroupStyle(10));
    auto *layout = new QHBoxLayout(box);
    layout->setContentsMargins(4, 4, 4, 4);
    layout->setSpacing(2);
    auto *group = new QButtonGroup(box);
    for (const auto &[title, symbol] : {std::pair("GIF", "photo.stack"), {"Video", "video.fill"}, {"MP4", ""}}) {
        auto *button = new GlassSegmentButton(QString::fromUtf8(title), QString::fromUtf8(symbol));
        group->addButton(button);
        layout->addWidget(button);
    }
    group->buttons().first()->setChecked(true);
    return box;
}

QWidget *searchField()
{
    auto *box = new GlassContainer(glassSearchFieldStyle(12));
    auto *layout = new QHBoxLayout(box);
    layout->setContentsMargins(12, 6, 12, 6);
    auto *icon = new GlassSymbolView("magnifyingglass", 16, GlassTextLevel::secondary);
    auto *field = new QLineEdit;
    field->setFrame(false);
    field->setPlaceholderText("Search settings");
    field->setMinimumWidth(180);
    layout->addWidget(icon);
    layout->addWidget(field);
    return box;
}

QWidget *disabled(QWidget *widget)
{
    widget->setEnabled(false);
    return widget;
}

QWidget *card()
{
    auto *card = new GlassContainer(glassPanelStyle({18, 18, 8, {}}));
    auto *layout = new QVBoxLayout(card);
    layout->setContentsMargins(20, 18, 20, 18);
    layout->setSpacing(14);

    auto *standard = new QPushButton("Start using");
    standard->setDefault(true);
    auto *withIcon = new QPushButton(SymbolImageResolver::icon("arrow.counterclockwise"), "Restore defaults");
    auto *popover = new GlassPopover(new BackgroundColorPickerPopoverView, card);
    auto *colour = new QPushButton("Colour…");
    QObject::connect(colour, &QPushButton::clicked, card, [=] {
        popover->showBeside({colour->mapToGlobal(QPoint()), colour->size()});
    });
    auto *theme = new QPushButton("Other theme");
    QObject::connect(theme, &QPushButton::clicked, card, [card] {
        GlassAppearance::shared().setMode(glassTheme(*card).isDark() ? VisualAppearanceMode::light
                                                                     : VisualAppearanceMode::dark);
    });
    layout->addLayout(row(colour, theme, standard, withIcon, disabled(new QPushButton("Disabled"))));

    auto *checked = new QCheckBox("Show the magnifier");
    checked->setChecked(true);
    auto *off = disabled(new QCheckBox("Not now"));
    auto *radio = new QRadioButton("Light");
    radio->setChecked(true);
    layout->addLayout(row(checked, new QCheckBox("Smart snap"), off, radio, new QRadioButton("Dark")));

    auto *combo = new GlassPopUpButton;
    combo->addItems({"English", "Deutsch", "日本語"});
    auto *spin = new QSpinBox;
    spin->setRange(0, 100);
    spin->setValue(24);
    auto *field = new QLineEdit("~/Pictures/Ruzidizo");
    field->setMinimumWidth(180);
    layout->addLayout(row(combo, spin, field));

    auto *slider = new QSlider(Qt::Horizontal);
    slider->setValue(40);
    slider->setFixedWidth(180);
    auto *progress = new QProgressBar;
    progress->setTextVisible(false);
    progress->setValue(60);
    auto *scroll = new QScrollBar(Qt::Horizontal);
    scroll->setRange(0, 100);
    scroll->setPageStep(40);
    scroll->setFixedWidth(120);
    layout->addLayout(row(slider, progress, scroll));
    return card;
}

GlassFloatingPanel *toolbar()
{
    auto *panel = new GlassFloatingPanel;
    auto *layout = new QHBoxLayout(panel);
    layout->setContentsMargins(10, 7, 10, 7);
    layout->setSpacing(3);
    const QStringList symbols{"rectangle",
                              "arrow.up.right",
                              "line.diagonal",
                              "pencil.tip",
                              "highlighter",
                              "1.circle",
                              "arrow.uturn.backward",
                              "photo.stack",
                              "text.viewfinder",
                              "translate",
                              "xmark",
                              "pin.fill",
                              "square.and.arrow.down",
                              "doc.on.doc"};
    for (const QString &symbol : symbols) {
        auto *button = new GlassIconButton(symbol, L10nKey::toolbarCopy);
        button->setCheckable(layout->count() < 6);
        button->setChecked(layout->count() == 1);
        button->setEnabled(symbol != "arrow.uturn.backward");
        layout->addWidget(button);
    }
    return panel;
}

QMenu *menu(QWidget *parent)
{
    auto *menu = new QMenu(parent);
    menu->addAction(SymbolImageResolver::icon("camera.viewfinder"), "Screenshot\tCtrl+Alt+4");
    menu->addAction(SymbolImageResolver::icon("text.viewfinder"), "Recognise text\tCtrl+Alt+5");
    menu->addAction(SymbolImageResolver::icon("record.circle"), "Record region")->setEnabled(false);
    menu->addSeparator();
    menu->addAction(SymbolImageResolver::icon("gearshape"), "Preferences");
    menu->addMenu("More")->addAction("Entry");
    menu->addAction(SymbolImageResolver::icon("power"), "Quit Ruzidizo\tCtrl+Q");
    return menu;
}

}

int main(int argc, char **argv)
{
    QApplication application(argc, argv);
    auto &appearance = GlassAppearance::shared();
    if (const auto mode = fromRawValue<VisualAppearanceMode>(application.arguments().value(1)))
        appearance.setMode(*mode);
    appearance.install();
    if (const auto language = fromRawValue<AppLanguage>(application.arguments().value(2)))
        LocalizationStore::shared().apply(*language);

    GalleryWindow window;
    window.setWindowTitle("Glass");
    auto *layout = new QVBoxLayout(&window);
    layout->setContentsMargins(28, 28, 28, 28);
    layout->setSpacing(20);
    layout->addLayout(row(segments(), searchField()));
    layout->addWidget(card());
    layout->addLayout(row(new GlassCapsuleBadge("AI Understanding", "sparkles", {}),
                          new GlassTagPill("invoice", &GlassTagPill::automatic),
                          new GlassTagPill("holiday", &GlassTagPill::manual, [] {})));
    auto *palette = new ToolbarColorPaletteView([](const QColor &) {}, [] {});
    palette->setColors(
        {{Qt::red, QColor(255, 149, 0), Qt::yellow, QColor(52, 199, 89), QColor(0, 122, 255), Qt::white, Qt::black},
         {QColor(128, 90, 200), QColor(90, 200, 190)},
         Qt::red});
    layout->addLayout(row(palette));
    layout->addStretch();
    window.setGeometry(40, 40, 640, 470);
    window.show();

    auto *bar = toolbar();
    bar->movePanel({60, 560});
    bar->show();

    BackgroundColorPickerPopoverView picker;
    GlassFloatingPanel pickerPanel;
    pickerPanel.setSurface({12, 18, 8, {}});
    auto *pickerLayout = new QVBoxLayout(&pickerPanel);
    pickerLayout->setContentsMargins(0, 0, 0, 0);
    pickerLayout->addWidget(&picker);
    pickerPanel.movePanel({740, 300});
    pickerPanel.show();

    menu(&window)->popup({740, 60});
    return QApplication::exec();
}
