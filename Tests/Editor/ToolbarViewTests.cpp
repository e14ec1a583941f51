#include "Editor/Toolbars/AnnotationStyleToolbarView.h"
#include "Editor/Toolbars/ScreenshotToolbarSecondaryView.h"
#include "Editor/Toolbars/ScreenshotToolbarView.h"
#include "Glass/ColorSwatchButton.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QSlider>

#include <gmock/gmock.h>

#include <memory>

namespace duzedi {

namespace {

using ::testing::ElementsAre;

class ToolbarViews : public ::testing::TestWithParam<ScreenshotToolbarImplementation> {
protected:
    static QAbstractButton *button(const QWidget &bar, const QString &toolTip)
    {
        for (auto *found : bar.findChildren<QAbstractButton *>())
            if (found->toolTip() == toolTip)
                return found;
        ADD_FAILURE() << "no button " << toolTip.toStdString();
        return nullptr;
    }

    QWidget canvas;
    EditorToolbarState state;
};

TEST_P(ToolbarViews, PrimaryToolbarOffersOnlyWhatSomebodyTakes)
{
    ScreenshotToolbarView bar(GetParam(), &canvas);
    bar.onSave = [] {};
    bar.showState(state);
    EXPECT_FALSE(button(bar, text(L10nKey::toolbarSave))->isHidden());
    EXPECT_TRUE(button(bar, text(L10nKey::toolbarTranslate))->isHidden());

    const double width = bar.preferredSize().width;
    bar.onTranslate = [] {};
    bar.showState(state);
    EXPECT_FALSE(button(bar, text(L10nKey::toolbarTranslate))->isHidden());
    EXPECT_GT(bar.preferredSize().width, width);
}

TEST_P(ToolbarViews, PrimaryToolbarLeavesTheChoiceToItsOwner)
{
    ScreenshotToolbarView bar(GetParam(), &canvas);
    std::vector<AnnotationTool> reported;
    bar.onSelectTool = [&](AnnotationTool tool) { reported.push_back(tool); };
    state.selectedTool = AnnotationTool::highlighter;
    bar.showState(state);
    QAbstractButton *arrow = button(bar, text(L10nKey::toolArrow));
    arrow->click();
    EXPECT_THAT(reported, ElementsAre(AnnotationTool::arrow));
    EXPECT_FALSE(arrow->isChecked());
    EXPECT_TRUE(button(bar, text(L10nKey::toolHighlighter))->isChecked());
    EXPECT_FALSE(button(bar, text(L10nKey::toolBrush))->isChecked());
}

TEST_P(ToolbarViews, PrimaryToolbarMayEndWithTheEditorThatItCloses)
{
    auto bar = std::make_unique<ScreenshotToolbarView>(GetParam(), &canvas);
    const auto witness = std::make_shared<int>(1);
    long uses = 0;
    bar->onCancel = [&bar, witness, &uses] {
        bar.reset();
        uses = witness.use_count(); // what the callback holds is still there
    };
    bar->showState(state);
    button(*bar, text(L10nKey::toolbarCancel))->click();
    EXPECT_EQ(bar, nullptr);
    EXPECT_EQ(uses, 2);
}

TEST_P(ToolbarViews, OptionsFollowTheTool)
{
    ScreenshotToolbarSecondaryView bar(GetParam(), &canvas);
    const auto shown = [&](std::optional<AnnotationTool> tool) {
        state.selectedTool = tool;
        bar.showState(state);
        return !bar.isHidden();
    };
    for (const auto &tool :
         {std::optional<AnnotationTool>(), {AnnotationTool::highlighter}, {AnnotationTool::number}}) {
        EXPECT_FALSE(shown(tool));
        EXPECT_EQ(bar.preferredSize(), Size());
    }
    EXPECT_TRUE(shown(AnnotationTool::redaction));
    EXPECT_FALSE(button(bar, text(L10nKey::toolMosaic))->isHidden());
    EXPECT_TRUE(button(bar, text(L10nKey::toolArrowGeometric))->isHidden());
    EXPECT_TRUE(bar.findChild<QSlider *>()->isHidden());
    EXPECT_TRUE(shown(AnnotationTool::arrow));
    EXPECT_FALSE(button(bar, text(L10nKey::toolArrowGeometric))->isHidden());
    EXPECT_FALSE(bar.findChild<QSlider *>()->isHidden());
}

TEST_P(ToolbarViews, OptionsReportWhatTheUserChooses)
{
    ScreenshotToolbarSecondaryView bar(GetParam(), &canvas);
    std::vector<double> widths;
    std::vector<double> sizes;
    bar.onSelectAnnotationStrokeWidth = [&](double width) { widths.push_back(width); };
    bar.onSelectTextFontSize = [&](double size) { sizes.push_back(size); };

    state.selectedTool = AnnotationTool::line;
    state.strokeWidth = 12;
    bar.showState(state);
    EXPECT_TRUE(widths.empty()) << "what the owner shows is not the user's choice";
    bar.findChild<QSlider *>()->setValue(7);
    EXPECT_THAT(widths, ElementsAre(7));

    // The nearest size, and of two equally near ones the smaller, is where the steps begin.
    state.selectedTool = AnnotationTool::text;
    for (const double size : {10.0, 14.0, 72.0, 8.0}) {
        state.style.textFontSize = size;
        bar.showState(state);
        button(bar, text(L10nKey::toolSmallerFont))->click();
        button(bar, text(L10nKey::toolLargerFont))->click();
    }
    EXPECT_THAT(sizes, ElementsAre(8, 12, 8, 16, 60, 12));
}

TEST_P(ToolbarViews, ColorsShowTheChosenOneAndTheRecentOnes)
{
    AnnotationStyleToolbarView bar(GetParam(), &canvas);
    bar.show();
    const double width = bar.preferredSize().width;
    QColor chosen;
    bar.onSelectColor = [&](const QColor &color) { chosen = color; };
    state.recentColors = {QColor("#123456"), QColor("#654321")};
    state.style.color = QColor("#654321");
    bar.showState(state);
    EXPECT_GT(bar.preferredSize().width, width);

    std::vector<ColorSwatchButton *> checked;
    for (auto *swatch : bar.findChildren<ColorSwatchButton *>())
        if (swatch->isChecked() && !swatch->isHidden())
            checked.push_back(swatch);
    ASSERT_EQ(checked.size(), 1U);
    EXPECT_EQ(checked.front()->color(), state.style.color);
    checked.front()->click();
    EXPECT_EQ(chosen, state.style.color);
}

TEST_P(ToolbarViews, FollowTheLanguageWhileTheyAreOpen)
{
    ScreenshotToolbarSecondaryView bar(GetParam(), &canvas);
    const auto *width = bar.findChild<QSlider *>();
    LocalizationStore::shared().apply(AppLanguage::german);
    EXPECT_EQ(width->toolTip(), "Strichstärke");
    EXPECT_EQ(button(bar, "Ellipse")->accessibleName(), "Ellipse");
    LocalizationStore::shared().apply(AppLanguage::simplifiedChinese);
    EXPECT_EQ(width->accessibleName(), "粗细");
    EXPECT_EQ(button(bar, "圆")->accessibleName(), "圆");
    LocalizationStore::shared().apply(AppLanguage::system);
}

TEST(ToolbarSizes, FloatingBarsHaveTheirFixedSizes)
{
    QWidget canvas;
    ScreenshotToolbarView primary(ScreenshotToolbarImplementation::swiftUI, &canvas);
    primary.onUndo = primary.onToggleBackground = primary.onToggleLiveText = primary.onTranslate = [] {};
    primary.onCancel = primary.onPin = primary.onSave = primary.onCopy = [] {};
    primary.showState({});
    EXPECT_EQ(primary.preferredSize(), (Size{698, 48}));

    ScreenshotToolbarSecondaryView options(ScreenshotToolbarImplementation::swiftUI, &canvas);
    for (const auto &[tool, width] : {std::pair(AnnotationTool::brush, 136),
                                      {AnnotationTool::shape, 310},
                                      {AnnotationTool::arrow, 223},
                                      {AnnotationTool::redaction, 98},
                                      {AnnotationTool::text, 180}}) {
        options.showState({.selectedTool = tool, .style = {}, .recentColors = {}});
        EXPECT_EQ(options.preferredSize(), (Size{static_cast<double>(width), 48})) << rawName(tool);
    }
}

INSTANTIATE_TEST_SUITE_P(BothLooks, ToolbarViews, ::testing::ValuesIn(allCases<ScreenshotToolbarImplementation>()));

}

}
