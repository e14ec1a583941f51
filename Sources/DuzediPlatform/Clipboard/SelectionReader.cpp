#include "Clipboard/SelectionReader.h"

#include <xcb/xcb.h>

#include <cstdlib>
#include <cstring>

#include <poll.h>

namespace duzedi {

namespace {

// More than any picture of a desktop; a program that sends without end must not fill the memory.
constexpr qsizetype mostBytes = 512 * 1024 * 1024;

template <typename T>
using Reply = std::unique_ptr<T, decltype(&std::free)>;

struct Property {
    xcb_atom_t type = XCB_ATOM_NONE;
    QByteArray data;
};

/// Takes the property away, which also asks a program that sends in pieces for the next one.
std::optional<Property> takeProperty(xcb_connection_t *connection, xcb_window_t window, xcb_atom_t name)
{
    const Reply<xcb_get_property_reply_t> reply{
        xcb_get_property_reply(
            connection, xcb_get_property(connection, 1, window, name, XCB_GET_PROPERTY_TYPE_ANY, 0, mostBytes / 4),
            nullptr),
        &std::free};
    if (!reply)
        return std::nullopt;
    return Property{reply->type,
                    QByteArray(static_cast<const char *>(xcb_get_property_value(reply.get())),
                               xcb_get_property_value_length(reply.get()))};
}

}

void SelectionReader::EventFree::operator()(void *event) const
{
    std::free(event);
}

SelectionReader::SelectionReader(QDeadlineTimer deadline, QByteArray selection)
    : m_deadline(deadline)
    , m_selection(std::move(selection))
    , m_connection(xcb_connect(nullptr, nullptr))
{
    if (xcb_connection_has_error(m_connection))
        return;
    const xcb_screen_t *screen = xcb_setup_roots_iterator(xcb_get_setup(m_connection)).data;
    const std::uint32_t events = XCB_EVENT_MASK_PROPERTY_CHANGE;
    m_window = xcb_generate_id(m_connection);
    xcb_create_window(m_connection, XCB_COPY_FROM_PARENT, m_window, screen->root, 0, 0, 1, 1, 0,
                      XCB_WINDOW_CLASS_INPUT_ONLY, XCB_COPY_FROM_PARENT, XCB_CW_EVENT_MASK, &events);
    m_property = atom("RUZIDIZO_CLIPBOARD");
}

SelectionReader::~SelectionReader()
{
    xcb_disconnect(m_connection);
}

QList<QByteArray> SelectionReader::formats()
{
    const QByteArray atoms = read("TARGETS").value_or(QByteArray());
    QList<QByteArray> names;
    for (qsizetype at = 0; at + 4 <= atoms.size() && !m_deadline.hasExpired(); at += 4) {
        xcb_atom_t value = XCB_ATOM_NONE;
        std::memcpy(&value, atoms.constData() + at, sizeof value);
        names.append(atomName(value));
    }
    return names;
}

std::optional<QByteArray> SelectionReader::read(const QByteArray &format)
{
    if (xcb_connection_has_error(m_connection))
        return std::nullopt;
    xcb_convert_selection(m_connection, m_window, atom(m_selection), atom(format), m_property, XCB_CURRENT_TIME);
    const Event answer = waitFor(XCB_SELECTION_NOTIFY);
    if (!answer || static_cast<xcb_selection_notify_event_t *>(answer.get())->property == XCB_ATOM_NONE)
        return std::nullopt;
    const auto property = takeProperty(m_connection, m_window, m_property);
    if (!property)
        return std::nullopt;
    return property->type == atom("INCR") ? readInPieces() : property->data;
}

bool SelectionReader::isOwnedByProgramOf(std::uint32_t window)
{
    if (window == 0 || xcb_connection_has_error(m_connection))
        return false;
    const Reply<xcb_get_selection_owner_reply_t> reply{
        xcb_get_selection_owner_reply(m_connection, xcb_get_selection_owner(m_connection, atom(m_selection)), nullptr),
        &std::free};
    // The upper part of a window's number is that of the connection which made it.
    const std::uint32_t program = ~xcb_get_setup(m_connection)->resource_id_mask;
    return reply && reply->owner != 0 && (reply->owner & program) == (window & program);
}

std::optional<QByteArray> SelectionReader::readInPieces()
{
    QByteArray data;
    while (const Event event = waitFor(XCB_PROPERTY_NOTIFY)) {
        if (static_cast<xcb_property_notify_event_t *>(event.get())->state != XCB_PROPERTY_NEW_VALUE)
            continue;
        const auto piece = takeProperty(m_connection, m_window, m_property);
        if (!piece || data.size() + piece->data.size() > mostBytes)
            return std::nullopt;
        if (piece->type == XCB_ATOM_NONE)
            continue; // an older event, whose piece is taken already
        if (piece->data.isEmpty())
            return data;
        data += piece->data;
    }
    return std::nullopt;
}

SelectionReader::Event SelectionReader::waitFor(std::uint8_t type)
{
    xcb_flush(m_connection);
    while (!xcb_connection_has_error(m_connection)) {
        while (xcb_generic_event_t *event = xcb_poll_for_event(m_connection)) {
            Event owned(event);
            if ((event->response_type & 0x7f) == type)
                return owned;
        }
        pollfd input{xcb_get_file_descriptor(m_connection), POLLIN, 0};
        if (m_deadline.hasExpired() || poll(&input, 1, static_cast<int>(m_deadline.remainingTime())) == 0)
            break;
    }
    return nullptr;
}

std::uint32_t SelectionReader::atom(const QByteArray &name)
{
    const Reply<xcb_intern_atom_reply_t> reply{
        xcb_intern_atom_reply(
            m_connection, xcb_intern_atom(m_connection, 0, static_cast<std::uint16_t>(name.size()), name.constData()),
            nullptr),
        &std::free};
    return reply ? reply->atom : std::uint32_t{XCB_ATOM_NONE};
}

QByteArray SelectionReader::atomName(std::uint32_t atom)
{
    const Reply<xcb_get_atom_name_reply_t> reply{
        xcb_get_atom_name_reply(m_connection, xcb_get_atom_name(m_connection, atom), nullptr), &std::free};
    return reply ? QByteArray(xcb_get_atom_name_name(reply.get()), xcb_get_atom_name_name_length(reply.get()))
                 : QByteArray();
}

}
