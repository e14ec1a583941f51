#include "Background/Panel/PanelNumbers.h"

#include "Glass/GlassFont.h"
#include "Glass/GlassLabel.h"
#include "Glass/GlassSymbolView.h"
#include "Glass/GlassTextField.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QHBoxLayout>
#include <QLabel>
#include <QSlider>
#include <QWheelEvent>

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

class PanelSlider : public QSlider {
public:
    PanelSlider()
        : QSlider(Qt::Horizontal)
    {
        setFocusPolicy(Qt::NoFocus);
    }

protected:
    void wheelEvent(QWheelEvent *event) override { event->ignore(); } // it scrolls the panel
};

}

void showNumber(QLineEdit &field, double number)
{
    field.setText(QString::number(roundAway(number) + 0.0, 'f', 0));
}

QLineEdit *numberField(int width, std::function<void(double)> onTyped, std::function<void()> onRefused)
{
    auto *field = new GlassTextField;
    field->setFont(glassMonospacedFont(11, QFont::Medium));
    field->setAlignment(Qt::AlignCenter);
    field->setFixedSize(width, 24);
    field->setFocusPolicy(Qt::ClickFocus);
    field->setAttribute(Qt::WA_InputMethodEnabled, false);
    QObject::connect(field, &QLineEdit::editingFinished, field, [field, onTyped, onRefused] {
        if (!field->isModified())
            return;
        field->setModified(false);
        bool isNumber = false;
        const double number = field->text().trimmed().replace(u',', u'.').toDouble(&isNumber);
        if (isNumber && std::isfinite(number))
            onTyped(number);
        else
            onRefused();
    });
    return field;
}

QWidget *numberRow(PanelBinding &binding, const PanelNumber &number)
{
    const auto set = [&binding, number](double value) {
        const double inside = std::clamp(roundAway(value), double(number.least), double(number.most));
        const auto change = [&](BackgroundComposition &composition) { number.setValue(composition, inside); };
        if (number.belongsToSource)
            binding.changeSource(change);
        else
            binding.changeArrangement(change);
    };

    auto *row = new QWidget;
    auto *layout = new QHBoxLayout(row);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(8);
    auto *title = glassLabel(text(number.title), 11.5, QFont::DemiBold);
    constexpr int titleWidth = 64;
    title->setFixedWidth(titleWidth);
    fitGlassLabel(*title, 11.5, titleWidth);
    auto *slider = new PanelSlider;
    slider->setRange(number.least, number.most);
    auto *field = numberField(42, set, [&binding] { binding.show(BackgroundPanelState(binding.state())); });
    auto *unit = glassLabel(QString::fromLatin1(number.unit), 10.5, QFont::Medium, GlassTextLevel::secondary);
    unit->setFixedWidth(18);

    layout->addWidget(new GlassSymbolView(QString::fromLatin1(number.symbol), 14));
    layout->addWidget(title);
    layout->addWidget(slider, 1);
    layout->addWidget(field);
    layout->addWidget(unit);

    QObject::connect(slider, &QSlider::valueChanged, slider, set);
    binding.follow([slider, field, number](const BackgroundPanelState &state) {
        const double value = number.value(state.composition);
        slider->setValue(static_cast<int>(roundAway(value)));
        showNumber(*field, value);
    });
    return row;
}

}
