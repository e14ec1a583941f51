#pragma once

#include "Glass/GlassContainer.h"
#include "Settings/SettingsCardKind.h"

#include <vector>

class QLineEdit;

namespace duzedi {

class GlassSegmentButton;

/// The name of the program, a field to search in, and the categories.
class SettingsHeader : public GlassContainer {
    Q_OBJECT

public:
    SettingsHeader();

    [[nodiscard]] SettingsCategory category() const { return m_category; }
    [[nodiscard]] QString query() const;
    /// Ends a search.
    void showCategory(SettingsCategory category);

Q_SIGNALS:
    void changed(); // by the user

private:
    [[nodiscard]] QLayout *titleRow();
    [[nodiscard]] QWidget *searchField();
    [[nodiscard]] QWidget *segments();
    void select(SettingsCategory category);

    SettingsCategory m_category = SettingsCategory::overview;
    QLineEdit *m_query = nullptr;
    std::vector<GlassSegmentButton *> m_segments;
};

}
