#pragma once

#include <QWidget>

#include <cstdint>
#include <optional>

class QLabel;

namespace duzedi {

class SettingsContext;

/// How much space the library takes, and a button that cleans it up.
class LibraryUsage : public QWidget {
    Q_OBJECT

public:
    explicit LibraryUsage(SettingsContext &context);

private:
    void measure();
    void cleanUp();
    void showTexts();

    SettingsContext &m_context;
    QLabel *m_usage;
    QLabel *m_result;
    std::optional<std::int64_t> m_bytes;
    std::optional<int> m_removed; // by the last clean-up
};

}
