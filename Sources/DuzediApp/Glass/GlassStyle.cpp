#include "Glass/GlassStyle.h"

#include "Appearance/WindowSurfaceHints.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassControlPainter.h"
#include "Glass/GlassMenuPainter.h"
#include "Glass/RuzidizoPalette.h"
#include "Glass/SymbolImageResolver.h"

#include <QComboBox>
#include <QCursor>
#include <QDateTime>
#include <QEvent>
#include <QMenu>
#include <QPainter>
#include <QProgressBar>
#include <QStyleOption>
#include <QTimer>
#include <QWindow>

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

constexpr int controlHeight = 28;
constexpr int sliderHandle = 16;
constexpr double grooveThickness = 4;
constexpr int scrollBarWidth = 11;
constexpr int shortestScrollHandle = 28;
constexpr int toolTipPadding = 6;

GlassControlPainter::State stateOf(const QStyleOption &option)
{
    GlassControlPainter::State state;
    state.enabled = option.state & QStyle::State_Enabled;
    state.hovered = state.enabled && (option.state & QStyle::State_MouseOver);
    state.pressed = state.enabled && (option.state & QStyle::State_Sunken);
    state.on = option.state & QStyle::State_On;
    state.focused = (option.state & QStyle::State_HasFocus) && (option.state & QStyle::State_KeyboardFocusChange);
    return state;
}

GlassControlPainter painterFor(QPainter &painter, const QStyleOption &option)
{
    return {painter, glassTheme(option.palette)};
}

void drawChevron(QPainter &painter, const QRect &rect, const QStyleOption &option, double size = 11)
{
    const RuzidizoGlassTheme &theme = glassTheme(option.palette);
    const bool enabled = option.state & QStyle::State_Enabled;
    SymbolImageResolver::paint(painter, rect, QStringLiteral("chevron.down"), size,
                               enabled ? theme.secondaryText : theme.tertiaryText);
}

void drawSlider(QPainter &painter, const QStyleOptionSlider &slider, const QRect &handle)
{
    const QRectF all = slider.rect;
    const QPointF knob = QRectF(handle).center();
    QRectF groove;
    QRectF filled;
    if (slider.orientation == Qt::Horizontal) {
        groove = QRectF(all.x() + 2, all.center().y() - grooveThickness / 2, all.width() - 4, grooveThickness);
        filled = groove;
        slider.upsideDown ? filled.setLeft(knob.x()) : filled.setRight(knob.x());
    } else {
        groove = QRectF(all.center().x() - grooveThickness / 2, all.y() + 2, grooveThickness, all.height() - 4);
        filled = groove;
        slider.upsideDown ? filled.setTop(knob.y()) : filled.setBottom(knob.y());
    }
    painterFor(painter, slider).slider(groove, filled, QRectF(handle).adjusted(1, 1, -1, -1), stateOf(slider));
}

void drawScrollBar(QPainter &painter, const QStyleOptionSlider &bar, const QRect &handle)
{
    auto state = stateOf(bar);
    state.pressed = state.pressed && (bar.activeSubControls & QStyle::SC_ScrollBarSlider);
    if (bar.maximum <= bar.minimum)
        return;
    const double side = state.hovered || state.pressed ? 2 : 2.5;
    const QRectF shape = bar.orientation == Qt::Vertical ? QRectF(handle).adjusted(side, 2, -side, -2)
                                                         : QRectF(handle).adjusted(2, side, -2, -side);
    painterFor(painter, bar).scrollHandle(shape, state);
}

void drawProgress(QPainter &painter, const QStyleOptionProgressBar &bar, const QWidget *widget)
{
    constexpr double thickness = 6;
    const QRectF groove(bar.rect.x(), QRectF(bar.rect).center().y() - thickness / 2, bar.rect.width(), thickness);
    QRectF filled = groove;
    if (bar.maximum > bar.minimum) {
        const double fraction = double(bar.progress - bar.minimum) / (double(bar.maximum) - bar.minimum);
        filled.setWidth(groove.width() * std::clamp(fraction, 0.0, 1.0));
    } else {
        // Nobody knows how much is left: a part of the bar runs to and fro for as long as it is seen.
        constexpr double period = 1600;
        const double phase = std::fmod(double(QDateTime::currentMSecsSinceEpoch()), period) / period;
        filled.setWidth(groove.width() * 0.28);
        filled.moveLeft(groove.left() + (groove.width() - filled.width()) * (0.5 - 0.5 * std::cos(phase * 2 * M_PI)));
        if (auto *seen = const_cast<QWidget *>(widget))
            QTimer::singleShot(16, seen, qOverload<>(&QWidget::update));
    }
    painterFor(painter, bar).progress(groove, filled);
}

}

GlassStyle::GlassStyle()
    : QProxyStyle(QStringLiteral("Fusion"))
{
}

void GlassStyle::polish(QWidget *widget)
{
    QProxyStyle::polish(widget);
    if (qobject_cast<QMenu *>(widget)) {
        widget->setAttribute(Qt::WA_TranslucentBackground);
        widget->installEventFilter(this);
    } else if (widget->inherits("QTipLabel")) {
        widget->setAttribute(Qt::WA_TranslucentBackground);
    }
}

bool GlassStyle::eventFilter(QObject *watched, QEvent *event)
{
    auto *menu = qobject_cast<QMenu *>(watched);
    if (menu && event->type() == QEvent::Show) {
        // The menu, not its shadow, begins where it was asked for. Near the lower edge of the screen Qt ends it there.
        const int shadow = GlassMenuPainter::shadowWidth();
        constexpr int qtGap = 3;
        const bool isAbovePointer = std::abs(menu->geometry().bottom() - QCursor::pos().y()) <= qtGap;
        menu->move(menu->pos() + QPoint(-shadow, isAbovePointer ? shadow : -shadow));
        if (const QWindow *window = menu->windowHandle()) {
            setOwnShadowMargins(*window, QMargins(shadow, shadow, shadow, shadow));
            avoidAnimations(*window);
        }
    }
    return QProxyStyle::eventFilter(watched, event);
}

void GlassStyle::drawPrimitive(PrimitiveElement element, const QStyleOption *option, QPainter *painter,
                               const QWidget *widget) const
{
    switch (element) {
    case PE_PanelButtonCommand: {
        const auto *button = qstyleoption_cast<const QStyleOptionButton *>(option);
        const bool prominent = button && (button->features & QStyleOptionButton::DefaultButton);
        painterFor(*painter, *option).button(option->rect, stateOf(*option), prominent);
        return;
    }
    case PE_PanelLineEdit: {
        const auto *frame = qstyleoption_cast<const QStyleOptionFrame *>(option);
        if (frame && frame->lineWidth > 0) {
            auto state = stateOf(*option);
            state.focused = option->state & State_HasFocus;
            painterFor(*painter, *option).field(option->rect, state);
        }
        return;
    }
    case PE_IndicatorCheckBox:
    case PE_IndicatorItemViewItemCheck:
        painterFor(*painter, *option).checkBox(option->rect, stateOf(*option), option->state & State_NoChange);
        return;
    case PE_IndicatorRadioButton:
        painterFor(*painter, *option).radioButton(option->rect, stateOf(*option));
        return;
    case PE_PanelMenu:
        GlassMenuPainter::panel(*painter, option->rect);
        return;
    case PE_PanelTipLabel:
        GlassMenuPainter::toolTip(*painter, option->rect);
        return;
    case PE_FrameLineEdit:
    case PE_FrameMenu:
    case PE_FrameDefaultButton:
    case PE_FrameFocusRect: // each control draws its own
        return;
    default:
        QProxyStyle::drawPrimitive(element, option, painter, widget);
    }
}

void GlassStyle::drawControl(ControlElement element, const QStyleOption *option, QPainter *painter,
                             const QWidget *widget) const
{
    switch (element) {
    case CE_MenuItem:
        if (const auto *item = qstyleoption_cast<const QStyleOptionMenuItem *>(option))
            GlassMenuPainter::item(*painter, *item);
        return;
    case CE_MenuEmptyArea:
    case CE_ProgressBarGroove:
        return;
    case CE_ProgressBarContents:
        if (const auto *bar = qstyleoption_cast<const QStyleOptionProgressBar *>(option))
            drawProgress(*painter, *bar, widget);
        return;
    case CE_PushButtonLabel:
        if (const auto *button = qstyleoption_cast<const QStyleOptionButton *>(option);
            button && (button->features & QStyleOptionButton::DefaultButton)) {
            QStyleOptionButton prominent = *button;
            prominent.palette.setColor(QPalette::ButtonText, Qt::white);
            QProxyStyle::drawControl(element, &prominent, painter, widget);
            return;
        }
        break;
    default:
        break;
    }
    QProxyStyle::drawControl(element, option, painter, widget);
}

void GlassStyle::drawComplexControl(ComplexControl control, const QStyleOptionComplex *option, QPainter *painter,
                                    const QWidget *widget) const
{
    if (const auto *slider = qstyleoption_cast<const QStyleOptionSlider *>(option)) {
        if (control == CC_Slider) {
            drawSlider(*painter, *slider, sliderPart(*slider, SC_SliderHandle));
            return;
        }
        if (control == CC_ScrollBar) {
            drawScrollBar(*painter, *slider, scrollBarPart(*slider, SC_ScrollBarSlider));
            return;
        }
    }
    if (const auto *combo = qstyleoption_cast<const QStyleOptionComboBox *>(option); combo && control == CC_ComboBox) {
        if (combo->editable)
            painterFor(*painter, *combo).field(combo->rect, stateOf(*combo));
        else
            painterFor(*painter, *combo).button(combo->rect, stateOf(*combo), false);
        drawChevron(*painter, subControlRect(control, option, SC_ComboBoxArrow, widget), *combo);
        return;
    }
    if (const auto *spin = qstyleoption_cast<const QStyleOptionSpinBox *>(option); spin && control == CC_SpinBox) {
        auto state = stateOf(*spin);
        state.focused = spin->state & State_HasFocus;
        painterFor(*painter, *spin).field(spin->rect, state);
        if (spin->buttonSymbols != QAbstractSpinBox::NoButtons) {
            const QRect up = subControlRect(control, option, SC_SpinBoxUp, widget);
            painter->save();
            painter->translate(QRectF(up).center());
            painter->scale(1, -1);
            drawChevron(*painter, QRect(-6, -6, 12, 12), *spin, 8);
            painter->restore();
            drawChevron(*painter, subControlRect(control, option, SC_SpinBoxDown, widget), *spin, 8);
        }
        return;
    }
    QProxyStyle::drawComplexControl(control, option, painter, widget);
}

QRect GlassStyle::sliderPart(const QStyleOptionSlider &slider, SubControl part) const
{
    const bool horizontal = slider.orientation == Qt::Horizontal;
    const QRect &all = slider.rect;
    if (part != SC_SliderHandle)
        return all;
    const int room = (horizontal ? all.width() : all.height()) - sliderHandle;
    const int offset =
        sliderPositionFromValue(slider.minimum, slider.maximum, slider.sliderPosition, room, slider.upsideDown);
    const int across = ((horizontal ? all.height() : all.width()) - sliderHandle) / 2;
    return {all.topLeft() + (horizontal ? QPoint(offset, across) : QPoint(across, offset)),
            QSize(sliderHandle, sliderHandle)};
}

QRect GlassStyle::scrollBarPart(const QStyleOptionSlider &bar, SubControl part) const
{
    const bool horizontal = bar.orientation == Qt::Horizontal;
    const QRect &all = bar.rect;
    const int length = horizontal ? all.width() : all.height();
    const qint64 range = qint64(bar.maximum) - bar.minimum;
    int handle = length;
    if (range > 0) {
        handle = static_cast<int>(qint64(bar.pageStep) * length / (range + bar.pageStep));
        handle = std::clamp(handle, std::min(shortestScrollHandle, length), length);
    }
    const int start =
        sliderPositionFromValue(bar.minimum, bar.maximum, bar.sliderPosition, length - handle, bar.upsideDown);
    const auto along = [&](int from, int to) {
        return horizontal ? QRect(all.x() + from, all.y(), to - from, all.height())
                          : QRect(all.x(), all.y() + from, all.width(), to - from);
    };
    switch (part) {
    case SC_ScrollBarSlider:
        return along(start, start + handle);
    case SC_ScrollBarSubPage:
        return along(0, start);
    case SC_ScrollBarAddPage:
        return along(start + handle, length);
    case SC_ScrollBarGroove:
        return all;
    default:
        return {}; // no arrows
    }
}

QRect GlassStyle::subControlRect(ComplexControl control, const QStyleOptionComplex *option, SubControl subControl,
                                 const QWidget *widget) const
{
    if (const auto *slider = qstyleoption_cast<const QStyleOptionSlider *>(option)) {
        if (control == CC_Slider)
            return sliderPart(*slider, subControl);
        if (control == CC_ScrollBar)
            return scrollBarPart(*slider, subControl);
    }
    if (control == CC_ComboBox) {
        constexpr int arrow = 24;
        const QRect &all = option->rect;
        if (subControl == SC_ComboBoxArrow)
            return {all.right() - arrow, all.y(), arrow, all.height()};
        if (subControl == SC_ComboBoxEditField)
            return all.adjusted(8, 2, -arrow, -2);
    }
    return QProxyStyle::subControlRect(control, option, subControl, widget);
}

QRect GlassStyle::subElementRect(SubElement element, const QStyleOption *option, const QWidget *widget) const
{
    if (element == SE_LineEditContents) {
        const auto *frame = qstyleoption_cast<const QStyleOptionFrame *>(option);
        if (frame && frame->lineWidth > 0)
            return option->rect.adjusted(6, 2, -6, -2);
    }
    return QProxyStyle::subElementRect(element, option, widget);
}

QSize GlassStyle::sizeFromContents(ContentsType type, const QStyleOption *option, const QSize &size,
                                   const QWidget *widget) const
{
    switch (type) {
    case CT_PushButton:
        return {size.width() + 28, std::max(controlHeight, size.height() + 10)};
    case CT_ComboBox:
        return {size.width() + 40, std::max(controlHeight, size.height() + 10)};
    case CT_LineEdit:
        return {size.width() + 12, std::max(controlHeight, size.height() + 10)};
    case CT_MenuItem:
        if (const auto *item = qstyleoption_cast<const QStyleOptionMenuItem *>(option))
            return GlassMenuPainter::itemSize(*item, size);
        break;
    default:
        break;
    }
    return QProxyStyle::sizeFromContents(type, option, size, widget);
}

int GlassStyle::pixelMetric(PixelMetric metric, const QStyleOption *option, const QWidget *widget) const
{
    switch (metric) {
    case PM_MenuPanelWidth:
        return GlassMenuPainter::shadowWidth();
    case PM_MenuHMargin:
    case PM_MenuVMargin:
        return 5;
    case PM_SubMenuOverlap:
        return -GlassMenuPainter::shadowWidth() - 2;
    case PM_SmallIconSize:
    case PM_ButtonIconSize:
    case PM_IndicatorWidth:
    case PM_IndicatorHeight:
    case PM_ExclusiveIndicatorWidth:
    case PM_ExclusiveIndicatorHeight:
        return 16;
    case PM_CheckBoxLabelSpacing:
    case PM_RadioButtonLabelSpacing:
        return 8;
    case PM_ButtonShiftHorizontal:
    case PM_ButtonShiftVertical:
        return 0;
    case PM_ScrollBarExtent:
        return scrollBarWidth;
    case PM_ScrollBarSliderMin:
        return shortestScrollHandle;
    case PM_SliderThickness:
    case PM_SliderControlThickness:
        return sliderHandle + 2;
    case PM_SliderLength:
        return sliderHandle;
    case PM_SliderSpaceAvailable:
        if (const auto *slider = qstyleoption_cast<const QStyleOptionSlider *>(option))
            return (slider->orientation == Qt::Horizontal ? slider->rect.width() : slider->rect.height())
                - sliderHandle;
        break;
    case PM_ToolTipLabelFrameWidth:
        return toolTipPadding;
    default:
        break;
    }
    return QProxyStyle::pixelMetric(metric, option, widget);
}

int GlassStyle::styleHint(StyleHint hint, const QStyleOption *option, const QWidget *widget,
                          QStyleHintReturn *returnData) const
{
    switch (hint) {
    case SH_ToolTipLabel_Opacity:
        return 255;
    case SH_Slider_AbsoluteSetButtons: // a click on the groove goes there at once
        return Qt::LeftButton;
    case SH_UnderlineShortcut:
    case SH_EtchDisabledText:
    case SH_DitherDisabledText:
    case SH_Menu_Mask:
    case SH_ToolTip_Mask:
    case SH_ComboBox_Popup:
    case SH_DialogButtonBox_ButtonsHaveIcons:
        return 0;
    case SH_Menu_SubMenuPopupDelay:
        return 120;
    default:
        return QProxyStyle::styleHint(hint, option, widget, returnData);
    }
}

QIcon GlassStyle::standardIcon(StandardPixmap icon, const QStyleOption *option, const QWidget *widget) const
{
    if (icon == SP_MessageBoxWarning || icon == SP_MessageBoxCritical)
        return SymbolImageResolver::icon(QStringLiteral("exclamationmark.triangle.fill"), QColor(255, 159, 10));
    if (icon == SP_MessageBoxInformation || icon == SP_MessageBoxQuestion)
        return SymbolImageResolver::icon(QStringLiteral("info.circle"), RuzidizoPalette::selectionBlue);
    return QProxyStyle::standardIcon(icon, option, widget);
}

}
