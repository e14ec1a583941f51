#include "Screen/ScreenSpace.h"

#include "Screen/PanelSpace.h"

#include <QCursor>
#include <QGuiApplication>
#include <QScreen>
#include <qpa/qplatformcursor.h>
#include <qpa/qplatformscreen.h>

#include <algorithm>
#include <limits>

namespace duzedi {

namespace {

/// Stable over restarts, unlike the numbers that the X server gives: FNV-1a of what names the monitor.
std::uint32_t displayIDOf(const QScreen &screen)
{
    const QByteArray identity =
        (screen.name() + u'\n' + screen.manufacturer() + u'\n' + screen.model() + u'\n' + screen.serialNumber())
            .toUtf8();
    std::uint32_t hash = 2166136261u;
    for (const char byte : identity)
        hash = (hash ^ static_cast<unsigned char>(byte)) * 16777619u;
    return hash;
}

Rect upward(const QRectF &rect, double primaryHeight)
{
    return {rect.x(), primaryHeight - rect.y() - rect.height(), rect.width(), rect.height()};
}

double squaredDistance(Point point, const Rect &rect)
{
    const double dx = std::max({rect.minX() - point.x, 0.0, point.x - rect.maxX()});
    const double dy = std::max({rect.minY() - point.y, 0.0, point.y - rect.maxY()});
    return dx * dx + dy * dy;
}

}

Rect ScreenInfo::exactFrame() const
{
    const Size size{pixels.width() / scale, pixels.height() / scale};
    return Rect::at({frame.minX(), frame.maxY() - size.height}, size);
}

ScreenSpace::ScreenSpace(std::vector<ScreenInfo> screens)
    : m_screens(std::move(screens))
{
}

ScreenSpace ScreenSpace::current()
{
    const QScreen *primary = QGuiApplication::primaryScreen();
    if (!primary)
        return ScreenSpace({});
    const double height = primary->geometry().height();

    std::vector<ScreenInfo> screens;
    for (const QScreen *screen : QGuiApplication::screens()) {
        ScreenInfo info;
        info.displayID = displayIDOf(*screen);
        info.name = screen->name();
        info.frame = upward(screen->geometry(), height);
        info.visibleFrame = upward(screen->availableGeometry(), height);
        info.scale = screen->devicePixelRatio();
        info.pixels = screen->handle()->geometry();
        screens.insert(screen == primary ? screens.begin() : screens.end(), info);
    }
    ScreenSpace space(std::move(screens));
    if (space.m_screens.size() > 1) { // Qt knows nothing of the panels then, or takes their space from every screen
        for (ScreenInfo &screen : space.m_screens) {
            const QRect rest = withoutPanels(screen.pixels);
            screen.visibleFrame = rest == screen.pixels ? screen.frame : space.fromPixels(rest);
        }
    }
    return space;
}

const ScreenInfo *ScreenSpace::screenAt(Point global) const
{
    const auto found = std::find_if(m_screens.begin(), m_screens.end(),
                                    [&](const ScreenInfo &screen) { return screen.frame.contains(global); });
    return found == m_screens.end() ? nullptr : &*found;
}

const ScreenInfo *ScreenSpace::screenFor(const Rect &global) const
{
    const ScreenInfo *best = nullptr;
    double bestArea = 0;
    double bestDistance = std::numeric_limits<double>::infinity();
    for (const ScreenInfo &screen : m_screens) {
        const double area = screen.frame.intersection(global).area();
        const double distance = squaredDistance(global.center(), screen.frame);
        if (area > bestArea || (area == bestArea && distance < bestDistance)) {
            best = &screen;
            bestArea = area;
            bestDistance = distance;
        }
    }
    return best;
}

const ScreenInfo *ScreenSpace::screenWithID(std::uint32_t displayID) const
{
    const auto found = std::find_if(m_screens.begin(), m_screens.end(),
                                    [&](const ScreenInfo &screen) { return screen.displayID == displayID; });
    return found == m_screens.end() ? nullptr : &*found;
}

Rect ScreenSpace::desktopFrame() const
{
    Rect frame;
    for (const ScreenInfo &screen : m_screens)
        frame = frame.united(screen.frame);
    return frame;
}

double ScreenSpace::primaryHeight() const
{
    return m_screens.empty() ? 0 : m_screens.front().frame.height;
}

QRectF ScreenSpace::toQt(const Rect &global) const
{
    return {global.x, primaryHeight() - global.maxY(), global.width, global.height};
}

QPointF ScreenSpace::toQt(Point global) const
{
    return {global.x, primaryHeight() - global.y};
}

Rect ScreenSpace::fromQt(const QRectF &rect) const
{
    return upward(rect, primaryHeight());
}

Point ScreenSpace::fromQt(QPointF point) const
{
    return {point.x(), primaryHeight() - point.y()};
}

QRectF ScreenSpace::toPixels(const Rect &global) const
{
    const ScreenInfo *screen = screenFor(global);
    if (!screen)
        return {};
    return {screen->pixels.x() + (global.minX() - screen->frame.minX()) * screen->scale,
            screen->pixels.y() + (screen->frame.maxY() - global.maxY()) * screen->scale, global.width * screen->scale,
            global.height * screen->scale};
}

QPointF ScreenSpace::toPixels(Point global) const
{
    return toPixels(Rect{global.x, global.y, 0, 0}).topLeft();
}

const ScreenInfo *ScreenSpace::screenForPixels(const QRectF &pixels) const
{
    const ScreenInfo *best = primary();
    double bestArea = 0;
    double bestDistance = std::numeric_limits<double>::infinity();
    const Point center{pixels.center().x(), pixels.center().y()};
    for (const ScreenInfo &screen : m_screens) {
        const QRectF common = QRectF(screen.pixels).intersected(pixels);
        const double area = common.width() * common.height();
        const Rect asRect{double(screen.pixels.x()), double(screen.pixels.y()), double(screen.pixels.width()),
                          double(screen.pixels.height())};
        const double distance = squaredDistance(center, asRect);
        if (area > bestArea || (area == bestArea && distance < bestDistance)) {
            best = &screen;
            bestArea = area;
            bestDistance = distance;
        }
    }
    return best;
}

Rect ScreenSpace::fromPixels(const QRectF &pixels) const
{
    const ScreenInfo *screen = screenForPixels(pixels);
    if (!screen)
        return {};
    const double height = pixels.height() / screen->scale;
    return {screen->frame.minX() + (pixels.x() - screen->pixels.x()) / screen->scale,
            screen->frame.maxY() - (pixels.y() - screen->pixels.y()) / screen->scale - height,
            pixels.width() / screen->scale, height};
}

Point ScreenSpace::fromPixels(QPointF pixel) const
{
    return fromPixels(QRectF(pixel, QSizeF(0, 0))).origin();
}

QScreen *qtScreen(std::uint32_t displayID)
{
    for (QScreen *screen : QGuiApplication::screens()) {
        if (displayIDOf(*screen) == displayID)
            return screen;
    }
    return nullptr;
}

Point globalPointer()
{
    const ScreenSpace space = ScreenSpace::current();
    const QScreen *primary = QGuiApplication::primaryScreen();
    // Qt's own answer is in whole points, of which a scaled screen has fewer than pixels.
    if (const QPlatformCursor *cursor = primary ? primary->handle()->cursor() : nullptr)
        return space.fromPixels(QPointF(cursor->pos()));
    return space.fromQt(QPointF(QCursor::pos()));
}

}
