#include "Screen/ScreenGrabber.h"

#include "Appearance/CompositorWatch.h"
#include "Screen/NeverCapturedWindows.h"
#include "Screen/OutdatedPlaces.h"
#include "Screen/WindowBacking.h"
#include "Screen/WindowComposer.h"
#include "Windows/ProgramWindows.h"

#include <xcb/randr.h>

#include <algorithm>
#include <optional>
#include <set>
#include <thread>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

/// How far a compositing manager's shadow reaches around a window that is left out.
constexpr int shadowReach = 48;

/// What a thread keeps between two grabs.
struct Tools {
    explicit Tools(XConnection &x)
        : connection(x.shared())
        , pixels(std::make_shared<SharedPixels>(connection))
    {
    }

    std::shared_ptr<xcb_connection_t> connection;
    std::shared_ptr<SharedPixels> pixels;
    std::optional<WindowComposer> composer;

    static Tools &ofThisThread(XConnection &x)
    {
        thread_local std::optional<Tools> own;
        if (!own || own->connection != x.shared())
            own.emplace(x);
        return *own;
    }

    WindowComposer &composing(XConnection &x)
    {
        if (!composer)
            composer.emplace(x, pixels);
        return *composer;
    }

    QImage take(XConnection &x, const WindowComposer::Scene &scene)
    {
        if (scene.patch.isEmpty())
            return pixels->read({x.root(), scene.area, x.screen().root_depth});
        return composing(x).paint(scene);
    }
};

/// Xwayland shows X programs to each other, but not the screen.
bool isXwayland(XConnection &x)
{
    const std::string name = "XWAYLAND";
    const auto cookie = xcb_query_extension(x, static_cast<std::uint16_t>(name.size()), name.c_str());
    const XReply<xcb_query_extension_reply_t> reply(xcb_query_extension_reply(x, cookie, nullptr));
    if (reply && reply->present)
        return true;
    if (!x.has(xcb_randr_id))
        return false;
    // Older ones do not tell, except by the names of their outputs.
    const auto resourcesCookie = xcb_randr_get_screen_resources_current(x, x.root());
    const XReply<xcb_randr_get_screen_resources_current_reply_t> resources(
        xcb_randr_get_screen_resources_current_reply(x, resourcesCookie, nullptr));
    if (!resources || resources->num_outputs == 0)
        return false;
    const auto outputCookie = xcb_randr_get_output_info(
        x, *xcb_randr_get_screen_resources_current_outputs(resources.get()), resources->config_timestamp);
    const XReply<xcb_randr_get_output_info_reply_t> output(xcb_randr_get_output_info_reply(x, outputCookie, nullptr));
    return output
        && std::string_view(reinterpret_cast<const char *>(xcb_randr_get_output_info_name(output.get())),
                            output->name_len)
               .starts_with(name);
}

/// Moves the windows that must not be seen out of `windows`.
std::vector<TopLevelWindow> takeLeftOut(std::vector<TopLevelWindow> &windows, const LeftOut &leftOut,
                                        const std::set<XWindow> &never)
{
    const auto stays = [&](const TopLevelWindow &window) {
        return !(leftOut.ownWindows && isOwnWindow(window.client)) && !never.contains(window.client)
            && std::find(leftOut.windows.begin(), leftOut.windows.end(), window.client) == leftOut.windows.end();
    };
    const auto first = std::stable_partition(windows.begin(), windows.end(), stays);
    std::vector<TopLevelWindow> hidden(first, windows.end());
    windows.erase(first, windows.end());
    return hidden;
}

/// What the windows cover of an area. A hollow one, as a border around a recording, covers only its edges.
QRegion covered(XConnection &x, const std::vector<TopLevelWindow> &windows, const QRect &area)
{
    QRegion region;
    for (const TopLevelWindow &window : windows)
        region += shapeOf(x, window) & area;
    return region;
}

QRegion withShadows(const QRegion &region, const QRect &area)
{
    QRegion grown;
    for (const QRect &rect : region)
        grown += rect.adjusted(-shadowReach, -shadowReach, shadowReach, shadowReach) & area;
    return grown;
}

/// Until the place has changed and stands still again, or has stood still for so long that it changed before.
void waitForScreen(XConnection &x, SharedPixels &pixels, const OutdatedPlaces::Found &outdated)
{
    constexpr auto interval = 30ms; // longer than a frame
    constexpr auto longestFade = 500ms; // it may never stand still: a video
    const auto look = [&] { return pixels.read({x.root(), outdated.pixels.boundingRect(), x.screen().root_depth}); };
    QImage last = look();
    bool hasChanged = false;
    int stillLooks = 0; // in a row
    auto now = std::chrono::steady_clock::now();
    while (now < outdated.until + longestFade && (stillLooks < 2 || !(hasChanged || now >= outdated.until))) {
        std::this_thread::sleep_for(interval);
        const QImage next = look();
        stillLooks = next == last ? stillLooks + 1 : 0;
        hasChanged |= stillLooks == 0;
        last = next;
        now = std::chrono::steady_clock::now();
    }
}

std::optional<TopLevelWindow> findWindow(XConnection &x, XWindow client)
{
    const std::vector<TopLevelWindow> windows = topLevelWindows(x);
    const auto found = std::find_if(windows.begin(), windows.end(),
                                    [&](const TopLevelWindow &window) { return window.client == client; });
    return found == windows.end() ? std::nullopt : std::optional(*found);
}

GrabError reasonOf(XConnection &x, const QRect &pixels)
{
    const auto cookie = xcb_get_geometry(x, x.root());
    const XReply<xcb_get_geometry_reply_t> root(xcb_get_geometry_reply(x, cookie, nullptr));
    if (!root)
        return GrabError::noScreen;
    return QRect(0, 0, root->width, root->height).contains(pixels) ? GrabError::refused : GrabError::outside;
}

}

bool ScreenGrabber::seesScreen()
{
    XConnection *x = XConnection::ofThisThread();
    if (!x)
        return false;
    static const bool isTheScreen = !isXwayland(*x);
    return isTheScreen;
}

tl::expected<QImage, GrabError> ScreenGrabber::grab(const QRect &pixels, const LeftOut &leftOut)
{
    XConnection *x = XConnection::ofThisThread();
    if (!x || !seesScreen())
        return tl::unexpected(GrabError::noScreen);
    Tools &tools = Tools::ofThisThread(*x);

    const std::set<XWindow> never = NeverCapturedWindows::windows();
    const OutdatedPlaces::Found outdated = OutdatedPlaces::in(pixels);
    WindowComposer::Scene scene;
    scene.area = pixels;
    if (leftOut.ownWindows || !leftOut.windows.empty() || !never.empty() || !outdated.pixels.isEmpty()) {
        scene.windows = topLevelWindows(*x);
        scene.patch = covered(*x, takeLeftOut(scene.windows, leftOut, never), pixels);
    }

    const bool isComposited = !(scene.patch + outdated.pixels).isEmpty() && isCompositingManagerRunning();
    if (isComposited && !scene.patch.isEmpty()) {
        scene.patch = withShadows(scene.patch, pixels);
        scene.needsWallpaper = leftOut.needsWallpaper;
    }

    QImage image;
    if (!outdated.pixels.isEmpty() && (isComposited || !outdated.canBePainted)) {
        if (outdated.canBePainted) {
            std::this_thread::sleep_until(outdated.focusSettled); // else a title could be half active
            WindowComposer::Scene current = scene;
            current.patch += withShadows(outdated.pixels, pixels);
            current.needsWallpaper = true;
            image = tools.take(*x, current);
        }
        if (image.isNull())
            waitForScreen(*x, *tools.pixels, outdated);
    }
    if (image.isNull())
        image = tools.take(*x, scene);
    x->dropEvents();
    if (image.isNull())
        return tl::unexpected(reasonOf(*x, pixels));
    return image;
}

tl::expected<WindowPicture, GrabError> ScreenGrabber::grabWindow(XWindow window)
{
    XConnection *x = XConnection::ofThisThread();
    if (!x)
        return tl::unexpected(GrabError::noScreen);
    const auto found = findWindow(*x, window);
    if (!found)
        return tl::unexpected(GrabError::gone);
    const QImage image = Tools::ofThisThread(*x).composing(*x).paintAlone(*found);
    if (image.isNull())
        return tl::unexpected(GrabError::refused);
    return WindowPicture{image, image.rect() - ownShadowOf(*x, window)};
}

void ScreenGrabber::prepareWindow(XWindow window)
{
    XConnection *x = XConnection::ofThisThread();
    if (const auto found = x ? findWindow(*x, window) : std::nullopt)
        WindowBacking::keep({found->frame});
}

void ScreenGrabber::neverCapture(QWidget *window)
{
    NeverCapturedWindows::add(window);
}

bool ScreenGrabber::isCaptured(const QWidget &window)
{
    return !NeverCapturedWindows::contains(window);
}

}
