#include "Windows/ProgramWindows.h"

#include "Windows/ProgramNames.h"
#include "Windows/TopLevelWindows.h"

#include <private/qtx11extras_p.h>

#include <algorithm>
#include <array>

namespace duzedi {

namespace {

enum Property {
    type,
    state,
    opacity,
    title,
    oldTitle,
    windowClass,
    gnomeEntry,
    kdeEntry,
    pid,
    shadow,
    workspace,
    propertyCount
};

constexpr std::array<const char *, propertyCount> propertyNames{"_NET_WM_WINDOW_TYPE",
                                                                "_NET_WM_STATE",
                                                                "_NET_WM_WINDOW_OPACITY",
                                                                "_NET_WM_NAME",
                                                                "WM_NAME",
                                                                "WM_CLASS",
                                                                "_GTK_APPLICATION_ID",
                                                                "_KDE_NET_WM_DESKTOP_FILE",
                                                                "_NET_WM_PID",
                                                                "_GTK_FRAME_EXTENTS",
                                                                "_NET_WM_DESKTOP"};

constexpr std::uint32_t longestText = 1024; // in 32-bit words
constexpr std::uint32_t everyWorkspace = 0xffffffffu;
constexpr std::uint32_t fullyOpaque = 0xffffffffu;
constexpr double leastOpacity = 0.05;

using Properties = std::array<XReply<xcb_get_property_reply_t>, propertyCount>;

xcb_get_property_cookie_t ask(XConnection &x, XWindow window, const char *name)
{
    return xcb_get_property(x, false, window, x.atom(name), XCB_ATOM_ANY, 0, longestText);
}

/// Asks for everything about every window at once: one wait for the server instead of hundreds.
std::vector<Properties> propertiesOf(XConnection &x, const std::vector<TopLevelWindow> &windows)
{
    std::vector<std::array<xcb_get_property_cookie_t, propertyCount>> cookies(windows.size());
    for (std::size_t i = 0; i < windows.size(); ++i) {
        for (std::size_t property = 0; property < propertyCount; ++property)
            cookies[i][property] = ask(x, windows[i].client, propertyNames[property]);
    }
    std::vector<Properties> all(windows.size());
    for (std::size_t i = 0; i < windows.size(); ++i) {
        for (std::size_t property = 0; property < propertyCount; ++property)
            all[i][property].reset(xcb_get_property_reply(x, cookies[i][property], nullptr));
    }
    return all;
}

QByteArray bytes(const XReply<xcb_get_property_reply_t> &reply)
{
    if (!reply || reply->format != 8)
        return {};
    return {static_cast<const char *>(xcb_get_property_value(reply.get())), xcb_get_property_value_length(reply.get())};
}

bool contains(const XReply<xcb_get_property_reply_t> &reply, std::initializer_list<xcb_atom_t> wanted)
{
    const auto atoms = values(reply.get());
    return std::find_first_of(atoms.begin(), atoms.end(), wanted.begin(), wanted.end()) != atoms.end();
}

std::uint32_t first(const XReply<xcb_get_property_reply_t> &reply, std::uint32_t otherwise)
{
    const auto numbers = values(reply.get());
    return numbers.empty() ? otherwise : numbers.front();
}

QMargins margins(const XReply<xcb_get_property_reply_t> &reply)
{
    const auto sides = values(reply.get());
    constexpr std::uint32_t longest = 32767; // of the server's windows; programs write what they like
    if (sides.size() != 4 || *std::max_element(sides.begin(), sides.end()) > longest)
        return {};
    return {int(sides[0]), int(sides[2]), int(sides[1]), int(sides[3])}; // given as left, right, top, bottom
}

bool isProgramWindow(XConnection &x, const Properties &properties, std::uint32_t currentWorkspace)
{
    const bool hasType = !values(properties[type].get()).empty();
    if (hasType
        && !contains(properties[type],
                     {x.atom("_NET_WM_WINDOW_TYPE_NORMAL"), x.atom("_NET_WM_WINDOW_TYPE_DIALOG"),
                      x.atom("_NET_WM_WINDOW_TYPE_UTILITY")}))
        return false;
    if (contains(properties[state], {x.atom("_NET_WM_STATE_HIDDEN")}))
        return false;
    const std::uint32_t on = first(properties[workspace], everyWorkspace);
    if (on != everyWorkspace && on != currentWorkspace)
        return false;
    return first(properties[opacity], fullyOpaque) > leastOpacity * fullyOpaque;
}

ProgramWindow describe(const TopLevelWindow &window, const Properties &properties)
{
    ProgramWindow result;
    result.id = window.client;
    result.title = QString::fromUtf8(bytes(properties[title]));
    if (result.title.isEmpty())
        result.title = QString::fromLatin1(bytes(properties[oldTitle]));
    // Two texts, each ended by a zero: the window's role and the program's name.
    const QList<QByteArray> names = bytes(properties[windowClass]).split('\0');
    const QByteArray entry = bytes(properties[gnomeEntry]) + bytes(properties[kdeEntry]); // no program has both
    result.program = programName(QString::fromUtf8(names.value(1).isEmpty() ? names.value(0) : names.value(1)),
                                 QString::fromUtf8(entry));
    if (const std::uint32_t number = first(properties[pid], 0))
        result.pid = static_cast<int>(number);
    result.pixels = window.pixels - margins(properties[shadow]);
    return result;
}

}

std::vector<ProgramWindow> programWindows(const std::set<XWindow> &unseen)
{
    XConnection *x = XConnection::ofThisThread();
    if (!x)
        return {};
    const std::vector<TopLevelWindow> all = topLevelWindows(*x);
    std::vector<TopLevelWindow> windows;
    std::copy_if(all.begin(), all.end(), std::back_inserter(windows),
                 [](const TopLevelWindow &window) { return !window.unmanaged; });

    const auto workspaceCookie = ask(*x, x->root(), "_NET_CURRENT_DESKTOP");
    const std::vector<Properties> properties = propertiesOf(*x, windows);
    const std::uint32_t currentWorkspace =
        first(XReply<xcb_get_property_reply_t>(xcb_get_property_reply(*x, workspaceCookie, nullptr)), 0);

    std::vector<ProgramWindow> result;
    for (std::size_t i = windows.size(); i-- > 0;) {
        if (!isProgramWindow(*x, properties[i], currentWorkspace))
            continue;
        ProgramWindow &window = result.emplace_back(describe(windows[i], properties[i]));
        window.isInFullView = first(properties[i][opacity], fullyOpaque) == fullyOpaque
            && std::none_of(std::find(all.begin(), all.end(), windows[i]) + 1, all.end(), [&](const auto &above) {
                                  return !unseen.contains(above.client) && above.pixels.intersects(window.pixels);
                              });
    }
    return result;
}

XWindow activeWindow()
{
    XConnection *x = XConnection::ofThisThread();
    if (!x)
        return 0;
    const auto cookie = ask(*x, x->root(), "_NET_ACTIVE_WINDOW");
    return first(XReply<xcb_get_property_reply_t>(xcb_get_property_reply(*x, cookie, nullptr)), 0);
}

bool isFullScreen(XWindow window)
{
    XConnection *x = XConnection::ofThisThread();
    if (!x || window == 0)
        return false;
    const auto cookie = ask(*x, window, "_NET_WM_STATE");
    return contains(XReply<xcb_get_property_reply_t>(xcb_get_property_reply(*x, cookie, nullptr)),
                    {x->atom("_NET_WM_STATE_FULLSCREEN")});
}

void activateWindow(XWindow window)
{
    XConnection *x = XConnection::ofThisThread();
    if (!x || window == 0)
        return;
    constexpr std::uint32_t fromList = 2; // window managers may refuse the wishes of a program
    xcb_client_message_event_t wish{};
    wish.response_type = XCB_CLIENT_MESSAGE;
    wish.format = 32;
    wish.window = window;
    wish.type = x->atom("_NET_ACTIVE_WINDOW");
    wish.data.data32[0] = fromList;
    wish.data.data32[1] = QX11Info::isPlatformX11() ? static_cast<std::uint32_t>(QX11Info::appTime()) : 0;
    xcb_send_event(*x, 0, x->root(), XCB_EVENT_MASK_SUBSTRUCTURE_NOTIFY | XCB_EVENT_MASK_SUBSTRUCTURE_REDIRECT,
                   reinterpret_cast<const char *>(&wish));
    xcb_flush(*x);
}

QMargins ownShadowOf(XConnection &x, XWindow window)
{
    const auto cookie = ask(x, window, propertyNames[shadow]);
    return margins(XReply<xcb_get_property_reply_t>(xcb_get_property_reply(x, cookie, nullptr)));
}

}
