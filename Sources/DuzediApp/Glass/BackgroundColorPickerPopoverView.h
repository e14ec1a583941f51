#pragma once

#include <QWidget>

#include <functional>

class QLabel;
class QLineEdit;
class QPushButton;

namespace duzedi {

class BrightnessSlider;
class CircularColorWheelView;
class ColorPreviewSwatch;

/// The program's colour picker. It edits one colour live: there is nothing to confirm.
class BackgroundColorPickerPopoverView : public QWidget {
    Q_OBJECT

public:
    explicit BackgroundColorPickerPopoverView(QWidget *parent = nullptr);
    ~BackgroundColorPickerPopoverView() override;

    /// Only for changes by the user.
    std::function<void(const QColor &)> onColorChange;
    /// `true` picks from the screenshot only, `false` from anywhere on the screen.
    std::function<void(bool)> onStartEyedropper;

    void setColor(const QColor &color);
    void updateLocalization();

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    void buildLayout();
    void connectControls();
    void showColor(const QColor &color);
    void applyColor(const QColor &color);
    void handleBrightnessChanged();
    void handleHexSubmitted();

    ColorPreviewSwatch *m_previewSwatch;
    CircularColorWheelView *m_wheelView;
    QLabel *m_brightnessLabel;
    BrightnessSlider *m_brightnessSlider;
    QLabel *m_hexLabel;
    QLineEdit *m_hexField;
    QPushButton *m_screenshotEyedropperButton;
    QPushButton *m_screenEyedropperButton;
    QLabel *m_hintLabel;
};

}
