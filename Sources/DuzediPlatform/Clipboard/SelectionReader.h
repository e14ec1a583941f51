#pragma once

#include <QByteArray>
#include <QDeadlineTimer>
#include <QList>

#include <cstdint>
#include <memory>
#include <optional>

struct xcb_connection_t;

namespace duzedi {

/// Reads the clipboard, or another selection, of another program over an X connection of its own, in any thread.
/// All its reads together end at the deadline, whatever the other program does.
class SelectionReader {
public:
    /// "PRIMARY" is what is selected somewhere, without having been copied.
    explicit SelectionReader(QDeadlineTimer deadline, QByteArray selection = "CLIPBOARD");
    ~SelectionReader();
    SelectionReader(const SelectionReader &) = delete;
    SelectionReader &operator=(const SelectionReader &) = delete;

    /// For what takes longer once the other program has answered at all.
    void setDeadline(QDeadlineTimer deadline) { m_deadline = deadline; }

    /// The formats on offer: MIME types, and older X names such as UTF8_STRING.
    [[nodiscard]] QList<QByteArray> formats();
    [[nodiscard]] std::optional<QByteArray> read(const QByteArray &format);
    /// Whether the program that offers the selection is the one with this window.
    [[nodiscard]] bool isOwnedByProgramOf(std::uint32_t window);

private:
    struct EventFree {
        void operator()(void *event) const;
    };
    using Event = std::unique_ptr<void, EventFree>;

    [[nodiscard]] std::uint32_t atom(const QByteArray &name);
    [[nodiscard]] QByteArray atomName(std::uint32_t atom);
    [[nodiscard]] std::optional<QByteArray> readInPieces();
    /// The next event of this type, or nothing at the deadline.
    [[nodiscard]] Event waitFor(std::uint8_t type);

    QDeadlineTimer m_deadline;
    QByteArray m_selection;
    xcb_connection_t *m_connection = nullptr;
    std::uint32_t m_window = 0;
    std::uint32_t m_property = 0;
};

}
