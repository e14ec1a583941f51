#include "Glass/GlassStyle.h"

#include "Appearance/WindowSurfaceHints.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassControlPainter.h"
#include "Glass/GlassMenuPainter.h"
#include "Glass/GlassSliderPainter.h"
#include "Glass/RuzidizoPalette.h"
#include "Glass/SymbolImageResolver.h"
#include "Screen/CoveredWindows.h"

#include <QComboBox>
#include <QCursor>
#include <QEvent>
#include <QMenu>
#include <QPainter>
#include <QStyleOption>
#include <QWindow>

#include <algorithm>

namespace duzedi {

namespace {

using ControlState = GlassControlPainter::State;

constexpr int controlHeight = 28;
constexpr int toolTipPadding = 6;

void drawChevron(QPainter &painter, const QRect &rect, const QStyleOption &option, double size = 11)
{
    const RuzidizoGlassTheme &theme = glassTheme(option.palette);
    const bool enabled = option.state & QStyle::State_Enabled;
    SymbolImageResolver::paint(painter, rect, QStringLiteral("chevron.down"), size,
                               enabled ? theme.secondaryText : theme.tertiaryText);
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
        CoveredWindows::keepBelow(widget); // it is taken away for pictures of the screen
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
        GlassControlPainter(*painter, *option).button(option->rect, ControlState::of(*option), prominent);
        return;
    }
    case PE_PanelLineEdit: {
        const auto *frame = qstyleoption_cast<const QStyleOptionFrame *>(option);
        if (frame && frame->lineWidth > 0) {
            auto state = ControlState::of(*option);
            state.focused = option->state & State_HasFocus;
            GlassControlPainter(*painter, *option).field(option->rect, state);
        }
        return;
    }
    case PE_IndicatorCheckBox:
    case PE_IndicatorItemViewItemCheck:
        GlassControlPainter(*painter, *option)
            .checkBox(option->rect, ControlState::of(*option), option->state & State_NoChange);
        return;
    case PE_IndicatorRadioButton:
        GlassControlPainter(*painter, *option).radioButton(option->rect, ControlState::of(*option));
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
            GlassSliderPainter::progress(*painter, *bar, widget);
        return;
    case CE_PushButtonLabel:
        if (const auto *button = qstyleoption_cast<const QStyleOptionButton *>(option);
            button && (button->features & QStyleOptionButton::DefaultButton)) {
            QStyleOptionButton prominent = *button;
            prominent.palette.setColor(QPalette::ButtonText, Qt::white);
            const double scale = painter->device()->devicePixelRatioF();
            if (!prominent.icon.isNull())
                prominent.icon = prominent.icon.pixmap(prominent.iconSize, scale, QIcon::Selected);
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
            GlassSliderPainter::slider(*painter, *slider);
            return;
        }
        if (control == CC_ScrollBar) {
            GlassSliderPainter::scrollBar(*painter, *slider);
            return;
        }
    }
    if (const auto *combo = qstyleoption_cast<const QStyleOptionComboBox *>(option); combo && control == CC_ComboBox) {
        if (combo->editable)
            GlassControlPainter(*painter, *combo).field(combo->rect, ControlState::of(*combo));
        else
            GlassControlPainter(*painter, *combo).button(combo->rect, ControlState::of(*combo), false);
        drawChevron(*painter, subControlRect(control, option, SC_ComboBoxArrow, widget), *combo);
        return;
    }
    if (const auto *spin = qstyleoption_cast<const QStyleOptionSpinBox *>(option); spin && control == CC_SpinBox) {
        auto state = ControlState::of(*spin);
        state.focused = spin->state & State_HasFocus;
        GlassControlPainter(*painter, *spin).field(spin->rect, state);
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

QRect GlassStyle::subControlRect(ComplexControl control, const QStyleOptionComplex *option, SubControl subControl,
                                 const QWidget *widget) const
{
    if (const auto *slider = qstyleoption_cast<const QStyleOptionSlider *>(option)) {
        if (control == CC_Slider)
            return GlassSliderPainter::sliderPart(*slider, subControl);
        if (control == CC_ScrollBar)
            return GlassSliderPainter::scrollBarPart(*slider, subControl);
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
        return GlassSliderPainter::scrollBarWidth;
    case PM_ScrollBarSliderMin:
        return GlassSliderPainter::shortestScrollHandle;
    case PM_SliderThickness:
    case PM_SliderControlThickness:
        return GlassSliderPainter::sliderHandleSide + 2;
    case PM_SliderLength:
        return GlassSliderPainter::sliderHandleSide;
    case PM_SliderSpaceAvailable:
        if (const auto *slider = qstyleoption_cast<const QStyleOptionSlider *>(option))
            return (slider->orientation == Qt::Horizontal ? slider->rect.width() : slider->rect.height())
                - GlassSliderPainter::sliderHandleSide;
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
