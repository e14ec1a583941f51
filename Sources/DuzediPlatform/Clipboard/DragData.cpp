#include "Clipboard/DragData.h"

#include "X11/XConnection.h"

#include <QAbstractNativeEventFilter>
#include <QCoreApplication>
#include <QMimeData>

namespace duzedi {

namespace {

/// Qt keeps the data until the other program has finished the drop, and with the data this.
class TimelessRequests : public QObject, QAbstractNativeEventFilter {
public:
    explicit TimelessRequests(QMimeData &data)
        : QObject(&data)
        , m_data(data)
    {
        QCoreApplication::instance()->installNativeEventFilter(this);
    }

private:
    bool nativeEventFilter(const QByteArray &eventType, void *message, qintptr *) override
    {
        const auto *event = static_cast<const xcb_generic_event_t *>(message);
        if (eventType != "xcb_generic_event_t" || (event->response_type & 0x7f) != XCB_SELECTION_REQUEST)
            return false;
        const auto &request = *reinterpret_cast<const xcb_selection_request_event_t *>(event);
        XConnection *x = XConnection::ofThisThread();
        if (!x || request.time != XCB_CURRENT_TIME || request.selection != x->atom("XdndSelection"))
            return false;
        answer(*x, request);
        return true;
    }

    /// Also where there is nothing to give: GTK then asks for the next format, but doesn't understand Qt's refusals.
    void answer(XConnection &x, const xcb_selection_request_event_t &request) const
    {
        const QByteArray data = dataFor(x, request.target);
        constexpr std::uint32_t headerBytes = 32;
        const bool isGiven =
            !data.isEmpty() && data.size() < qsizetype{4} * xcb_get_maximum_request_length(x) - headerBytes;
        if (isGiven)
            xcb_change_property(x, XCB_PROP_MODE_REPLACE, request.requestor, request.property, request.target, 8,
                                static_cast<std::uint32_t>(data.size()), data.constData());
        xcb_selection_notify_event_t notice{};
        notice.response_type = XCB_SELECTION_NOTIFY;
        notice.requestor = request.requestor;
        notice.selection = request.selection;
        notice.target = request.target;
        notice.property = isGiven ? request.property : xcb_atom_t{XCB_ATOM_NONE};
        xcb_send_event(x, 0, request.requestor, XCB_EVENT_MASK_NO_EVENT, reinterpret_cast<const char *>(&notice));
        xcb_flush(x);
        x.dropEvents(); // the other program may be gone already
    }

    [[nodiscard]] QByteArray dataFor(XConnection &x, xcb_atom_t target) const
    {
        for (const QString &format : m_data.formats())
            if (x.atom(format.toStdString()) == target)
                return m_data.data(format);
        return {};
    }

    QMimeData &m_data;
};

}

void offerToEveryProgram(QMimeData &dragged)
{
    new TimelessRequests(dragged);
}

}
