#include "LibraryWindow/LibraryToolbar.h"

#include "Glass/ColorSafety.h"
#include "Glass/ControlTitle.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassContainer.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassIconButton.h"
#include "Glass/GlassSymbolView.h"
#include "Glass/GlassTextField.h"
#include "Glass/SymbolImageResolver.h"
#include "LibraryWindow/LibrarySegmentButton.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QHBoxLayout>
#include <QPainter>
#include <QSlider>

namespace duzedi {

namespace {

constexpr int spacing = 10;
constexpr int controlHeight = 34;

struct ContentFilterSegment {
    LibraryContents::Filter filter;
    L10nKey title;
    const char *symbol; // null: the title itself is shown
};

constexpr ContentFilterSegment segments[] = {
    {LibraryContents::Filter::all, L10nKey::visualMemoryCollectionAll, nullptr},
    {LibraryContents::Filter::image, L10nKey::menuVisualMemoryFilterImages, "photo.on.rectangle"},
    {LibraryContents::Filter::text, L10nKey::menuVisualMemoryFilterText, "doc.text"},
};

/// Only a thin line below it.
class Underlined : public QWidget {
protected:
    void paintEvent(QPaintEvent *) override
    {
        QPainter(this).fillRect(0, height() - 1, width(), 1, withOpacity(glassTheme(*this).separator, 0.65));
    }
};

}

LibraryToolbar::LibraryToolbar(LibraryContents &contents, std::function<void()> onOpenFolder)
    : m_contents(contents)
{
    auto *row = new QHBoxLayout(this);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(spacing);
    row->addWidget(contentFilterControl());
    row->addWidget(cardSizeSlider());
    row->addStretch(1);
    row->addWidget(searchField(), 1000); // as wide as it may get

    auto *folder = new GlassIconButton(QStringLiteral("folder"), L10nKey::menuOpenSaveDirectory);
    folder->setTileSize(28);
    folder->setSymbolSize(17);
    connect(folder, &QAbstractButton::clicked, this, std::move(onOpenFolder));
    row->addWidget(folder);
}

QWidget *LibraryToolbar::contentFilterControl()
{
    auto *box = new GlassContainer(glassControlGroupStyle(18));
    auto *row = new QHBoxLayout(box);
    row->setContentsMargins(5, 4, 5, 4);
    row->setSpacing(4);
    std::vector<std::pair<QAbstractButton *, LibraryContents::Filter>> buttons;
    for (const ContentFilterSegment &segment : segments) {
        auto *button = new LibrarySegmentButton(14);
        if (segment.symbol) {
            button->setSymbol(QString::fromLatin1(segment.symbol));
            button->setTextHidden(true);
        }
        followLanguage(button, [button, title = segment.title, isHidden = segment.symbol != nullptr] {
            button->setText(text(title));
            button->setToolTip(isHidden ? button->text() : QString());
            button->updateGeometry();
        });
        connect(button, &QAbstractButton::clicked, this,
                [this, filter = segment.filter] { m_contents.setContentFilter(filter); });
        buttons.emplace_back(button, segment.filter);
        row->addWidget(button);
    }
    const auto showChoice = [this, buttons] {
        for (const auto &[button, filter] : buttons)
            button->setChecked(filter == m_contents.contentFilter());
    };
    connect(&m_contents, &LibraryContents::shownItemsChanged, box, showChoice);
    showChoice();
    return box;
}

QWidget *LibraryToolbar::cardSizeSlider()
{
    auto *slider = new QSlider(Qt::Horizontal);
    slider->setRange(160, 280);
    slider->setValue(initialCardWidth);
    slider->setFixedSize(118, controlHeight);
    slider->setFocusPolicy(Qt::TabFocus);
    setControlTitle(slider, L10nKey::visualMemoryCardSize);
    connect(slider, &QSlider::valueChanged, this, &LibraryToolbar::cardWidthChanged);
    return slider;
}

QWidget *LibraryToolbar::searchField()
{
    auto *box = new Underlined;
    box->setFixedHeight(controlHeight);
    box->setMaximumWidth(230);
    auto *row = new QHBoxLayout(box);
    row->setContentsMargins(4, 0, 4, 0);
    row->setSpacing(8);
    row->addWidget(new GlassSymbolView(QStringLiteral("magnifyingglass"), SymbolImageResolver::sizeForFont(12),
                                       GlassTextLevel::secondary));
    auto *field = new GlassTextField;
    field->setFrame(false);
    field->setFont(glassFont(13));
    followLanguage(field, [field] { field->setPlaceholderText(text(L10nKey::menuVisualMemorySearchPlaceholder)); });
    connect(field, &QLineEdit::textChanged, &m_contents, &LibraryContents::setQuery);
    row->addWidget(field);
    return box;
}

}
