#include "Editor/Toolbars/ScreenshotToolbarSecondaryView.h"

#include "Editor/Model/AnnotationSizes.h"
#include "Editor/Toolbars/ToolbarGlyphs.h"
#include "Glass/ControlTitle.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassLabel.h"
#include "Glass/GlassPopUpButton.h"
#include "Glass/SymbolImageResolver.h"

#include <QLabel>
#include <QPainter>
#include <QSignalBlocker>
#include <QSlider>

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

constexpr int dividerHeight = 20;
constexpr int controlHeight = 28;
constexpr int widthLabelWidth = 18;

class WidthSymbol : public QWidget {
public:
    explicit WidthSymbol(QWidget *parent)
        : QWidget(parent)
    {
        setFixedSize(16, controlHeight);
    }

protected:
    void paintEvent(QPaintEvent *) override
    {
        QPainter painter(this);
        SymbolImageResolver::paint(painter, rect(), QStringLiteral("lineweight"), 16,
                                   palette().color(QPalette::WindowText));
    }
};

template <typename Choices, typename Choice>
void check(const Choices &choices, Choice chosen)
{
    for (const auto &[choice, button] : choices)
        button->setChecked(choice == chosen);
}

int indexOfTextFontSize(double size)
{
    const auto &sizes = supportedTextFontSizes;
    return static_cast<int>(std::find(sizes.begin(), sizes.end(), nearestTextFontSize(size)) - sizes.begin());
}

}

ScreenshotToolbarSecondaryView::ScreenshotToolbarSecondaryView(ScreenshotToolbarImplementation implementation,
                                                               QWidget *parent)
    : EditorToolbar(implementation, ToolbarMetrics::of(implementation).optionsSpacing, parent)
{
    using View = ScreenshotToolbarSecondaryView;
    using Tool = AnnotationTool;
    addChoice(m_shapeKinds, &View::onSelectShapeKind, ShapeKind::rectangle, QStringLiteral("rectangle"),
              L10nKey::toolRectangle);
    addChoice(m_shapeKinds, &View::onSelectShapeKind, ShapeKind::ellipse, QStringLiteral("circle"),
              L10nKey::toolEllipse);
    addDivider(dividerHeight);
    addChoice(m_shapeFillModes, &View::onSelectShapeFillMode, ShapeFillMode::stroke, QStringLiteral("square"),
              L10nKey::toolShapeOutline);
    addChoice(m_shapeFillModes, &View::onSelectShapeFillMode, ShapeFillMode::fill, QStringLiteral("square.fill"),
              L10nKey::toolShapeFilled);
    addDivider(dividerHeight);
    keepFor({Tool::shape});
    for (const auto &[style, title] :
         {std::pair(ArrowStyle::brush, L10nKey::toolArrowBrush), {ArrowStyle::geometric, L10nKey::toolArrowGeometric}})
        addChoice(m_arrowStyles, &View::onSelectArrowStyle, style, ToolbarGlyphs::arrow(style), title);
    addDivider(dividerHeight);
    keepFor({Tool::arrow});
    addStrokeWidthControl();
    keepFor({Tool::shape, Tool::arrow, Tool::line, Tool::brush});
    for (const auto &[mode, title] :
         {std::pair(RedactionMode::blur, L10nKey::toolBlur), {RedactionMode::mosaic, L10nKey::toolMosaic}})
        addChoice(m_redactionModes, &View::onSelectRedactionMode, mode, ToolbarGlyphs::redaction(mode), title);
    keepFor({Tool::redaction});
    addTextFontSizeControl();
    keepFor({Tool::text});
    showState({});
}

void ScreenshotToolbarSecondaryView::showState(const EditorToolbarState &state)
{
    bool hasOptions = false;
    for (size_t i = 0; i < controls().size(); ++i) {
        const std::vector<AnnotationTool> &tools = m_toolsOfControls[i];
        const bool shown = state.selectedTool && std::count(tools.begin(), tools.end(), *state.selectedTool) > 0;
        controls()[i]->setVisible(shown);
        hasOptions |= shown;
    }
    check(m_shapeKinds, state.style.shapeKind);
    check(m_shapeFillModes, state.style.shapeFillMode);
    check(m_arrowStyles, state.style.arrowStyle);
    check(m_redactionModes, state.style.redactionMode);
    showStrokeWidth(state.strokeWidth);
    showTextFontSize(state.style.textFontSize);
    arrange();
    setVisible(hasOptions);
}

template <typename Choice, typename Icon>
void ScreenshotToolbarSecondaryView::addChoice(Choices<Choice> &choices, Callback<Choice> callback, Choice choice,
                                               Icon icon, L10nKey title)
{
    GlassIconButton *button = addButton(std::move(icon), title);
    connect(button, &QAbstractButton::clicked, this, [this, callback, choice] { report(this->*callback, choice); });
    choices.emplace_back(choice, button);
}

void ScreenshotToolbarSecondaryView::keepFor(const std::vector<AnnotationTool> &tools)
{
    m_toolsOfControls.resize(controls().size(), tools);
}

void ScreenshotToolbarSecondaryView::addStrokeWidthControl()
{
    if (metrics().showsWidthSymbol)
        add(new WidthSymbol(this));
    m_strokeWidthSlider = new QSlider(Qt::Horizontal, this);
    m_strokeWidthSlider->setRange(1, 20);
    m_strokeWidthSlider->setFixedSize(metrics().widthSliderLength, controlHeight);
    setControlTitle(m_strokeWidthSlider, L10nKey::toolStrokeWidth);
    connect(m_strokeWidthSlider, &QSlider::valueChanged, this, [this](int width) {
        m_strokeWidthLabel->setNum(width);
        report(onSelectAnnotationStrokeWidth, static_cast<double>(width));
    });
    add(m_strokeWidthSlider);

    m_strokeWidthLabel = glassLabel({}, 11, QFont::DemiBold);
    m_strokeWidthLabel->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    m_strokeWidthLabel->setFixedSize(widthLabelWidth, controlHeight);
    add(m_strokeWidthLabel);
}

void ScreenshotToolbarSecondaryView::addTextFontSizeControl()
{
    m_decreaseButton = addButton(QStringLiteral("minus"), L10nKey::toolSmallerFont);
    connect(m_decreaseButton, &QAbstractButton::clicked, this, [this] { stepTextFontSize(-1); });

    m_fontSizeMenu = new GlassPopUpButton(this);
    m_fontSizeMenu->setFixedSize(metrics().fontSizeMenuWidth, controlHeight);
    m_fontSizeMenu->setFont(glassFont(12, QFont::DemiBold));
    setControlTitle(m_fontSizeMenu, L10nKey::toolFontSize);
    for (const double size : supportedTextFontSizes)
        m_fontSizeMenu->addItem(QStringLiteral("%1 pt").arg(size), size);
    connect(m_fontSizeMenu, &GlassPopUpButton::activated, this,
            [this](int index) { report(onSelectTextFontSize, m_fontSizeMenu->itemData(index).toDouble()); });
    add(m_fontSizeMenu);

    m_increaseButton = addButton(QStringLiteral("plus"), L10nKey::toolLargerFont);
    connect(m_increaseButton, &QAbstractButton::clicked, this, [this] { stepTextFontSize(1); });
}

void ScreenshotToolbarSecondaryView::stepTextFontSize(int steps)
{
    const int last = static_cast<int>(supportedTextFontSizes.size()) - 1;
    const int index = std::clamp(m_fontSizeMenu->currentIndex() + steps, 0, last);
    report(onSelectTextFontSize, supportedTextFontSizes[static_cast<size_t>(index)]);
}

void ScreenshotToolbarSecondaryView::showStrokeWidth(double width)
{
    const int shown = static_cast<int>(validStrokeWidth(width));
    const QSignalBlocker silent(m_strokeWidthSlider);
    m_strokeWidthSlider->setValue(shown);
    m_strokeWidthLabel->setNum(shown);
}

void ScreenshotToolbarSecondaryView::showTextFontSize(double size)
{
    m_fontSizeMenu->setCurrentIndex(indexOfTextFontSize(size));
    m_decreaseButton->setEnabled(size > supportedTextFontSizes.front());
    m_increaseButton->setEnabled(size < supportedTextFontSizes.back());
}

}
