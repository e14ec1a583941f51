#include "Settings/Controls/SettingsSegments.h"

#include "Glass/GlassSegmentButton.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QHBoxLayout>

namespace duzedi {

namespace {

constexpr int padding = 3;
constexpr double cornerRadius = 10;

}

SettingsSegments::SettingsSegments(const ChoiceTitles &titles)
    : GlassContainer(glassControlGroupStyle(cornerRadius))
{
    auto *row = new QHBoxLayout(this);
    row->setContentsMargins(padding, padding, padding, padding);
    row->setSpacing(padding);
    for (const auto &title : titles) {
        auto *segment = new GlassSegmentButton({}, {});
        segment->setMetrics({.cornerRadius = cornerRadius - padding, .horizontalPadding = 6, .verticalPadding = 5});
        followLanguage(segment, [segment, title] { segment->setText(title()); });
        const int index = static_cast<int>(m_segments.size());
        connect(segment, &QAbstractButton::clicked, this, [this, index] {
            const bool isNew = index != m_choice;
            showChoice(index);
            if (isNew)
                Q_EMIT chosen(index);
        });
        row->addWidget(segment, 1);
        m_segments.push_back(segment);
    }
}

void SettingsSegments::showChoice(int index)
{
    m_choice = index;
    for (std::size_t i = 0; i < m_segments.size(); ++i)
        m_segments[i]->setChecked(static_cast<int>(i) == index);
}

}
