#include "CanvasUser.h"

#include "Background/Panel/PanelTile.h"
#include "Background/Panel/ScreenshotBackgroundPanelView.h"
#include "Editor/Painting/AnnotatedImage.h"
#include "Editor/Toolbars/ScreenshotToolbarView.h"

#include <QAbstractButton>
#include <QApplication>
#include <QComboBox>
#include <QDialog>
#include <QKeyEvent>
#include <QLineEdit>
#include <QPushButton>
#include <QScrollArea>
#include <QSlider>

#include <gmock/gmock.h>

using namespace duzedi;
using duzedi::testing::CanvasUser;

namespace {

/// Somebody who puts the screenshot on a background.
class BackgroundUser : public CanvasUser {
public:
    explicit BackgroundUser(ScreenshotEditorOptions options = plainGradient())
        : CanvasUser(std::move(options))
    {
        canvas.onUpdatePreferences = [this](const PreferencesChange &change) { change(stored); };
    }

    /// With a background whose picture needn't be read.
    static ScreenshotEditorOptions plainGradient()
    {
        ScreenshotEditorOptions options = screenCapture();
        BackgroundComposition composition;
        composition.aspectPreset = {CanvasAspectPreset::Shape::automatic};
        composition.padding = 40;
        options.preferences.lastBackgroundComposition = composition;
        return options;
    }

    void togglePanel() { choose("Background"); }
    [[nodiscard]] ScreenshotBackgroundPanelView &panel()
    {
        return *canvas.findChild<ScreenshotBackgroundPanelView *>();
    }
    /// What scrolls: the colour picker is a child of the panel, too.
    [[nodiscard]] QWidget &body() { return *panel().findChild<QScrollArea *>()->widget(); }
    /// The panel's sliders are those for margin, shadow, corners, brightness, blur and size.
    void slide(int index, int value) { body().findChildren<QSlider *>().at(index)->setValue(value); }
    void press(const QString &title)
    {
        for (auto *button : panel().findChildren<QAbstractButton *>()) {
            if (button->text() == title || button->toolTip() == title) {
                button->click();
                return;
            }
        }
        ADD_FAILURE() << "no button " << title.toStdString();
    }
    /// Into the dialog that is open.
    void answer(const QString &name)
    {
        QWidget *dialog = QApplication::activeModalWidget();
        ASSERT_TRUE(dialog);
        dialog->findChild<QLineEdit *>()->setText(name);
        for (auto *button : dialog->findChildren<QPushButton *>()) {
            if (button->text() == "Save")
                return button->click();
        }
    }
    void clickInDialog(const QString &title)
    {
        QWidget *dialog = QApplication::activeModalWidget();
        ASSERT_TRUE(dialog);
        for (auto *button : dialog->findChildren<QPushButton *>()) {
            if (button->text() == title)
                return button->click();
        }
    }

    [[nodiscard]] const BackgroundComposition &composition() const { return state().background->composition; }

    AppPreferences stored;
};

}

TEST(CanvasBackground, OneWrongClickLeavesNothingBehind)
{
    BackgroundUser user;
    const Rect before = user.state().displayedImageRect;
    user.togglePanel();
    ASSERT_TRUE(user.state().background);
    user.togglePanel();
    EXPECT_FALSE(user.state().background);
    EXPECT_EQ(user.state().displayedImageRect, before);
    EXPECT_EQ(user.state().phase, EditorPhase::adjustingSelection);

    user.togglePanel();
    user.slide(0, 50);
    user.togglePanel();
    ASSERT_TRUE(user.state().background) << "it was wanted";
    EXPECT_EQ(user.composition().padding, 50);
    user.canvas.finishEditing();
    EXPECT_EQ(user.stored.lastBackgroundComposition, user.composition());
}

TEST(CanvasBackground, AnOpenPanelBringsItWithTheFirstChange)
{
    ScreenshotEditorOptions options = BackgroundUser::plainGradient();
    options.preferences.backgroundToolEnabledByDefault = true;
    BackgroundUser user(options);
    EXPECT_TRUE(user.panel().isVisible());
    EXPECT_FALSE(user.state().background);
    user.slide(1, 33);
    ASSERT_TRUE(user.state().background);
    EXPECT_EQ(user.composition().shadowStrength, 33);
    EXPECT_EQ(user.composition().padding, 40);
}

TEST(CanvasBackground, TheFileLooksAsTheCanvasDid)
{
    ScreenshotEditorOptions options = BackgroundUser::plainGradient();
    options.content.captureRect = {150, 300, 300, 200};
    BackgroundUser user(options);
    user.togglePanel();
    for (const char *frame : {"No frame", "Browser, dark", "Laptop, light"}) {
        user.press(frame);
        const Rect canvas = user.state().pictureFrame();
        ASSERT_EQ(user.state().displayScale, 1);
        const QImage shown =
            user.canvas.grab(user.canvas.space().down(canvas).toRect()).toImage().convertToFormat(QImage::Format_RGB32);
        const auto file = renderFinishedImage(user.state());
        ASSERT_TRUE(file && file->size() == shown.size());
        int different = 0;
        for (int y = 0; y < shown.height(); ++y) {
            for (int x = 0; x < shown.width(); ++x) {
                const QColor a(shown.pixel(x, y));
                const QColor b(file->pixel(x, y));
                different += std::abs(a.red() - b.red()) + std::abs(a.green() - b.green()) > 8;
            }
        }
        EXPECT_LT(different, 20) << frame;
    }
}

TEST(CanvasBackground, AllOfItIsSeenAndAnnotationsStayOnWhatTheyMark)
{
    ScreenshotEditorOptions options = BackgroundUser::plainGradient();
    options.content.captureRect = options.content.screenFrame;
    BackgroundUser user(options);
    user.choose(AnnotationTool::shape);
    user.drag({{150, 150}, {300, 250}});
    const Rect marked = user.annotation<RectangleAnnotation>().rect;
    user.togglePanel();
    for (const int margin : {0, 240, 90}) {
        user.slide(0, margin);
        EXPECT_TRUE(user.canvas.viewBounds().contains(user.state().pictureFrame()));
        EXPECT_FALSE(user.canvas.childFrame(&user.panel()).intersects(user.state().pictureFrame()));
        EXPECT_EQ(user.annotation<RectangleAnnotation>().rect, marked);
        EXPECT_TRUE(user.state().pictureFrame().contains(user.state().displayedImageRect));
    }
}

TEST(CanvasBackground, OnASmallScreenThePanelLeavesTheToolbarItsPlace)
{
    ScreenshotEditorOptions options = BackgroundUser::plainGradient();
    options.content.screenFrame = options.visibleFrame = {0, 0, 960, 520};
    options.content.captureRect = {100, 200, 400, 150};
    BackgroundUser user(options);
    user.togglePanel();
    const auto &toolbar = *user.canvas.findChild<ScreenshotToolbarView *>();
    const auto expectClear = [&] {
        const Rect panel = user.canvas.childFrame(&user.panel());
        EXPECT_FALSE(panel.intersects(user.canvas.childFrame(&toolbar)));
        EXPECT_FALSE(panel.intersects(user.state().pictureFrame()));
    };
    expectClear();
    user.panel().onDragBy({-300, 200});
    user.panel().onDropped();
    expectClear();
}

TEST(CanvasBackground, AlignmentMovesTheScreenshotAndNotTheCanvas)
{
    BackgroundUser user;
    user.togglePanel();
    const Rect canvas = user.state().pictureFrame();
    for (const char *place : {"Top left", "Bottom right", "Center"}) {
        user.press(place);
        EXPECT_EQ(user.state().pictureFrame(), canvas) << place;
    }
    user.press("Bottom right");
    EXPECT_EQ(user.state().displayedImageRect.maxX(), canvas.maxX());
    EXPECT_EQ(user.state().displayedImageRect.minY(), canvas.minY());
}

TEST(CanvasBackground, TheScreenshotIsDraggedOnIt)
{
    BackgroundUser user;
    user.togglePanel();
    const Rect canvas = user.state().pictureFrame();
    const Point middle = user.state().displayedImageRect.center();
    user.drag({middle, middle + Point{15, -20}});
    EXPECT_EQ(user.state().pictureFrame(), canvas);
    EXPECT_EQ(user.state().displayedImageRect.center(), (middle + Point{15, -20}));
    EXPECT_EQ(user.composition().contentOffset, (Size{15, -20}));
    user.drag({middle, middle + Point{500, 0}});
    EXPECT_EQ(user.state().displayedImageRect.maxX(), canvas.maxX());
}

TEST(CanvasBackground, PresetsAreSavedReplacedNamedAndDeleted)
{
    BackgroundUser user;
    user.togglePanel();
    user.press("Save Preset");
    user.answer("  Mine \n");
    ASSERT_EQ(user.stored.savedBackgroundPresets.size(), 1U);
    EXPECT_EQ(user.stored.savedBackgroundPresets[0].name, "Mine");
    EXPECT_EQ(user.state().background->savedPresetID, user.stored.savedBackgroundPresets[0].id);

    user.slide(0, 99);
    EXPECT_FALSE(user.state().background->savedPresetID) << "it isn't the saved one any more";
    user.press("Save Preset");
    user.answer("Mine");
    user.clickInDialog("Replace");
    ASSERT_EQ(user.stored.savedBackgroundPresets.size(), 1U);
    EXPECT_EQ(user.stored.savedBackgroundPresets[0].composition.padding, 99);

    const QString id = user.stored.savedBackgroundPresets[0].id;
    user.panel().onSetDefaultSavedPreset(id);
    user.panel().onRenameSavedPreset(id);
    user.answer("Ours");
    EXPECT_EQ(user.stored.savedBackgroundPresets[0].name, "Ours");
    user.panel().onDeleteSavedPreset(id);
    EXPECT_TRUE(user.stored.savedBackgroundPresets.empty());
    EXPECT_FALSE(user.stored.defaultBackgroundPresetID);
    EXPECT_EQ(user.composition().padding, 99) << "the background stays";
}

TEST(CanvasBackground, FieldsTakeNothingButNumbers)
{
    BackgroundUser user;
    user.togglePanel();
    auto *margin = user.body().findChildren<QLineEdit *>().at(0);
    const auto type = [&](const QString &text) {
        margin->selectAll();
        margin->insert(text);
        Q_EMIT margin->editingFinished();
        return margin->text();
    };
    EXPECT_EQ(type("250"), "240");
    EXPECT_EQ(user.composition().padding, 240);
    for (const char *text : {"wide", "nan", "inf", ""})
        EXPECT_EQ(type(text), "240");
    EXPECT_EQ(type("-5"), "0");
}

TEST(CanvasBackground, ShortcutsWorkWhileANumberIsTyped)
{
    BackgroundUser user;
    user.togglePanel();
    auto *margin = user.body().findChildren<QLineEdit *>().at(0);
    QApplication::processEvents(); // the window becomes the active one
    margin->setFocus();
    margin->selectAll();
    margin->insert("55");
    ASSERT_TRUE(margin->hasFocus());
    QKeyEvent readText(QEvent::KeyPress, Qt::Key_O, Qt::ControlModifier | Qt::AltModifier);
    QApplication::sendEvent(margin, &readText);
    EXPECT_EQ(user.state().interactionMode, EditorInteractionMode::classicOCR);
    EXPECT_EQ(user.composition().padding, 55);
}
