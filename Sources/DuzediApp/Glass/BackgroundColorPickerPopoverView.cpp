#include "Glass/BackgroundColorPickerPopoverView.h"

#include "Glass/BackgroundColorPickerLogic.h"
#include "Glass/BrightnessSlider.h"
#include "Glass/CircularColorWheelView.h"
#include "Glass/ColorPreviewSwatch.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassContainerStyles.h"
#include "Glass/GlassFloatingPanel.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassLabel.h"
#include "Glass/GlassTextField.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QHBoxLayout>
#include <QLabel>
#include <QPainter>
#include <QPushButton>
#include <QSignalBlocker>
#include <QVBoxLayout>

namespace duzedi {

namespace {

constexpr QSize pickerSize{248, 336};
constexpr int innerWidth = 224;
constexpr int sideWidth = 56; // beside the wheel
const QColor initialColor = QColor::fromRgbF(0.18F, 0.53F, 0.95F);

QLabel *caption(double size, QFont::Weight weight)
{
    return glassLabel({}, size, weight, GlassTextLevel::secondary);
}

QPushButton *actionButton()
{
    auto *button = new QPushButton;
    button->setFont(glassFont(11.5, QFont::DemiBold));
    button->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    button->setFocusPolicy(Qt::TabFocus);
    return button;
}

}

BackgroundColorPickerPopoverView::BackgroundColorPickerPopoverView(QWidget *parent)
    : QWidget(parent)
    , m_previewSwatch(new ColorPreviewSwatch)
    , m_wheelView(new CircularColorWheelView)
    , m_brightnessLabel(caption(11, QFont::DemiBold))
    , m_brightnessSlider(new BrightnessSlider)
    , m_hexLabel(caption(11, QFont::DemiBold))
    , m_hexField(new GlassTextField)
    , m_screenshotEyedropperButton(actionButton())
    , m_screenEyedropperButton(actionButton())
    , m_hintLabel(caption(10, QFont::Medium))
{
    setFixedSize(pickerSize);
    buildLayout();
    connectControls();
    followLanguage(this, [this] { updateLocalization(); });
    setColor(initialColor);
}

BackgroundColorPickerPopoverView::~BackgroundColorPickerPopoverView()
{
    m_hexField->disconnect(this); // it loses the keyboard while it is deleted, which would end its editing
}

void BackgroundColorPickerPopoverView::buildLayout()
{
    m_previewSwatch->setFixedSize(innerWidth, 24);
    m_brightnessSlider->setFixedSize(20, 140);
    m_hexLabel->setMinimumWidth(26);
    m_hexField->setFont(glassMonospacedFont(11.5, QFont::Medium));
    m_hexField->setAlignment(Qt::AlignCenter);
    m_hexField->setAttribute(Qt::WA_InputMethodEnabled, false); // it would make words of the letters

    auto *side = new QVBoxLayout;
    side->setSpacing(4);
    m_brightnessLabel->setFixedWidth(sideWidth);
    m_brightnessLabel->setAlignment(Qt::AlignCenter);
    side->addWidget(m_brightnessLabel);
    side->addWidget(m_brightnessSlider, 0, Qt::AlignHCenter);
    side->addStretch();
    auto *wheelRow = new QHBoxLayout;
    wheelRow->setSpacing(12);
    wheelRow->addWidget(m_wheelView);
    wheelRow->addLayout(side, 1);

    auto *hexRow = new QHBoxLayout;
    hexRow->setSpacing(8);
    hexRow->addWidget(m_hexLabel);
    hexRow->addWidget(m_hexField, 1);

    auto *eyedropperRow = new QHBoxLayout;
    eyedropperRow->setSpacing(8);
    eyedropperRow->addWidget(m_screenshotEyedropperButton);
    eyedropperRow->addWidget(m_screenEyedropperButton);

    m_hintLabel->setWordWrap(true);
    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(12, 12, 12, 12);
    column->setSpacing(10);
    column->addWidget(m_previewSwatch);
    column->addLayout(wheelRow);
    column->addLayout(hexRow);
    column->addLayout(eyedropperRow);
    column->addWidget(m_hintLabel);
    column->addStretch();
}

void BackgroundColorPickerPopoverView::connectControls()
{
    m_wheelView->onColorChange = [this](const QColor &color) { applyColor(color); };
    connect(m_brightnessSlider, &QSlider::valueChanged, this,
            &BackgroundColorPickerPopoverView::handleBrightnessChanged);
    connect(m_hexField, &QLineEdit::editingFinished, this, &BackgroundColorPickerPopoverView::handleHexSubmitted);
    const auto startEyedropper = [this](bool fromScreenshot) {
        if (onStartEyedropper)
            onStartEyedropper(fromScreenshot);
    };
    connect(m_screenshotEyedropperButton, &QPushButton::clicked, this, [startEyedropper] { startEyedropper(true); });
    connect(m_screenEyedropperButton, &QPushButton::clicked, this, [startEyedropper] { startEyedropper(false); });
}

void BackgroundColorPickerPopoverView::updateLocalization()
{
    m_brightnessLabel->setText(text(L10nKey::backgroundPanelBrightnessTitle));
    m_hexLabel->setText(text(L10nKey::backgroundPanelHexTitle));
    m_screenshotEyedropperButton->setText(text(L10nKey::backgroundPanelPickFromScreenshot));
    m_screenEyedropperButton->setText(text(L10nKey::backgroundPanelPickFromScreen));
    fitGlassLabel(*m_brightnessLabel, 11, sideWidth);
    for (QPushButton *button : {m_screenshotEyedropperButton, m_screenEyedropperButton})
        button->setMinimumWidth(button->fontMetrics().horizontalAdvance(button->text()) + 12);
    m_hintLabel->setText(text(L10nKey::backgroundPanelEyedropperCancelHint));
}

void BackgroundColorPickerPopoverView::setColor(const QColor &color)
{
    const HSBComponents components = BackgroundColorPickerLogic::hsbComponents(color);
    m_wheelView->setComponents(components);
    const QSignalBlocker silent(m_brightnessSlider);
    m_brightnessSlider->setBrightness(components.brightness);
    showColor(color);
}

void BackgroundColorPickerPopoverView::applyColor(const QColor &color)
{
    showColor(color);
    if (onColorChange)
        onColorChange(color);
}

void BackgroundColorPickerPopoverView::showColor(const QColor &color)
{
    const HSBComponents &wheel = m_wheelView->components();
    m_brightnessSlider->setFullColor(BackgroundColorPickerLogic::colorFromHSB({wheel.hue, wheel.saturation, 1}));
    m_previewSwatch->setColor(color);
    m_hexField->setText(BackgroundColorPickerLogic::hexString(color));
}

void BackgroundColorPickerPopoverView::handleBrightnessChanged()
{
    m_wheelView->setBrightness(m_brightnessSlider->brightness());
    applyColor(BackgroundColorPickerLogic::colorFromHSB(m_wheelView->components()));
}

void BackgroundColorPickerPopoverView::handleHexSubmitted()
{
    // Leaving the field as it was is no choice of a colour.
    if (!m_hexField->isModified())
        return;
    if (const auto color = BackgroundColorPickerLogic::colorFromHex(m_hexField->text())) {
        setColor(*color);
        if (onColorChange)
            onColorChange(*color);
    } else {
        showColor(BackgroundColorPickerLogic::colorFromHSB(m_wheelView->components()));
    }
}

void BackgroundColorPickerPopoverView::paintEvent(QPaintEvent *)
{
    if (qobject_cast<const GlassFloatingPanel *>(parentWidget()))
        return; // which has a surface of its own
    const RuzidizoGlassTheme &theme = glassTheme(*this);
    QPainter painter(this);
    const QColor border = theme.isDark() ? QColor(255, 255, 255, 36) : QColor(0, 0, 0, 36);
    GlassBox{12, theme.windowBackgroundTop, border, {}}.paintSurface(painter, rect());
}

}
