// Shows the editor's bars in both looks, each option bar, over a light and a dark picture, to be looked at and clicked
// while working on them:
//     build/dev/Tests/toolbar-gallery [language] [dark]
#include "Editor/Toolbars/AnnotationStyleToolbarView.h"
#include "Editor/Toolbars/ScreenshotToolbarAccessoryLayout.h"
#include "Editor/Toolbars/ScreenshotToolbarSecondaryView.h"
#include "Editor/Toolbars/ScreenshotToolbarView.h"
#include "Glass/GlassAppearance.h"
#include "Screen/UpwardView.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QApplication>
#include <QPainter>

using namespace duzedi;

namespace {

/// Half of it light and half of it dark, with fine lines that would show through.
class Picture : public UpwardView {
protected:
    void paintEvent(QPaintEvent *) override
    {
        QPainter painter(this);
        for (const int half : {0, 1}) {
            const QRect area(half * width() / 2, 0, width() / 2, height());
            painter.fillRect(area, half == 0 ? QColor(Qt::white) : QColor(0x1E, 0x1F, 0x26));
            painter.setPen(half == 0 ? QColor(0x33, 0x36, 0x40) : QColor(0xB9, 0xBE, 0xCB));
            painter.setClipRect(area);
            for (int y = 14; y < height(); y += 19)
                painter.drawText(area.x() + 10, y,
                                 QStringLiteral("The report of the quarter grew by 12 %. ").repeated(5));
            painter.setClipping(false);
        }
    }
};

/// One editor's bars, which answer as the editor does.
class Bars {
public:
    Bars(UpwardView *picture, ScreenshotToolbarImplementation implementation, Point origin, AnnotationTool tool)
        : m_picture(picture)
        , m_origin(origin)
        , m_primary(implementation, picture)
        , m_options(implementation, picture)
        , m_colors(implementation, picture)
    {
        m_state.selectedTool = tool;
        m_state.style.color = QColor(255, 59, 48);
        m_state.recentColors = {QColor(0x8E, 0x44, 0xAD), QColor(0x11, 0x22, 0x33)};
        connect();
        m_colors.show();
        refresh();
    }

private:
    template <typename Change>
    auto changing(Change change)
    {
        return [this, change](auto... value) {
            change(value...);
            refresh();
        };
    }

    void connect()
    {
        const auto set = [this](auto &field) { return changing([&field](auto value) { field = value; }); };
        m_primary.onSelectTool = set(m_state.selectedTool);
        m_primary.onToggleStylePanel = changing([this] { m_colors.setVisible(m_colors.isHidden()); });
        m_primary.onUndo = changing([this] { m_state.canUndo = false; });
        m_primary.onCancel = [] { QApplication::quit(); };
        m_primary.onPin = m_primary.onSave = m_primary.onCopy = changing([this] { m_state.canUndo = true; });
        m_primary.onDragBegan = [this](Point pointer) { m_grip = m_origin - pointer; };
        m_primary.onDragChanged = [this](Point pointer) {
            m_origin = m_grip + pointer;
            refresh();
        };
        m_options.onSelectShapeKind = set(m_state.style.shapeKind);
        m_options.onSelectShapeFillMode = set(m_state.style.shapeFillMode);
        m_options.onSelectArrowStyle = set(m_state.style.arrowStyle);
        m_options.onSelectRedactionMode = set(m_state.style.redactionMode);
        m_options.onSelectTextFontSize = set(m_state.style.textFontSize);
        m_options.onSelectAnnotationStrokeWidth = set(m_state.strokeWidth);
        m_colors.onSelectColor = set(m_state.style.color);
    }

    void refresh()
    {
        m_primary.showState(m_state);
        m_options.showState(m_state);
        m_colors.showState(m_state);
        const Rect primary = Rect::at(m_origin, m_primary.preferredSize());
        m_picture->setChildFrame(&m_primary, primary);
        std::vector<Rect> occupied{primary};
        std::optional<Rect> anchor;
        const auto place = [&](QWidget &bar, Size size) {
            if (bar.isHidden())
                return;
            const Rect frame = ScreenshotToolbarAccessoryLayout::frame(
                {size, m_picture->viewBounds(), primary, occupied, anchor, primary.x});
            m_picture->setChildFrame(&bar, frame);
            occupied.push_back(frame);
            anchor = frame;
        };
        place(m_options, m_options.preferredSize());
        place(m_colors, m_colors.preferredSize());
    }

    UpwardView *m_picture;
    Point m_origin;
    Point m_grip;
    EditorToolbarState m_state;
    ScreenshotToolbarView m_primary;
    ScreenshotToolbarSecondaryView m_options;
    AnnotationStyleToolbarView m_colors;
};

}

int main(int argc, char **argv)
{
    QApplication application(argc, argv);
    GlassAppearance::shared().install();
    if (application.arguments().contains("dark"))
        GlassAppearance::shared().setMode(VisualAppearanceMode::dark);
    if (const auto language = fromRawValue<AppLanguage>(application.arguments().value(1)))
        LocalizationStore::shared().apply(*language);

    Picture picture;
    picture.setWindowFlag(Qt::FramelessWindowHint);
    picture.resize(1340, 860);
    std::vector<std::unique_ptr<Bars>> bars;
    const std::vector tools{AnnotationTool::shape, AnnotationTool::arrow, AnnotationTool::redaction,
                            AnnotationTool::text, AnnotationTool::brush};
    for (size_t i = 0; i < tools.size(); ++i) {
        const double y = 800 - 165 * static_cast<double>(i);
        const bool swaps = i % 2 == 1;
        using Look = ScreenshotToolbarImplementation;
        bars.push_back(std::make_unique<Bars>(&picture, swaps ? Look::appKit : Look::swiftUI, Point{40, y}, tools[i]));
        bars.push_back(std::make_unique<Bars>(&picture, swaps ? Look::swiftUI : Look::appKit, Point{710, y}, tools[i]));
    }
    picture.show();
    return QApplication::exec();
}
