#include "Accessibility/WindowContents.h"

#include "Accessibility/WindowReader.h"

#include <QDBusArgument>

#include <vector>

namespace duzedi {

namespace {

constexpr int active = 1; // number of a state on the accessibility bus

QRect frameOf(const QDBusPendingCall &call)
{
    const QVariant value = AccessibilityBus::answer(call);
    if (value.userType() != qMetaTypeId<QDBusArgument>())
        return {};
    QRect frame;
    value.value<QDBusArgument>() >> frame;
    return frame;
}

/// The part of both rectangles that they share, from 0 to 1.
double likeness(const QRect &a, const QRect &b)
{
    const auto area = [](const QRect &rect) { return double(rect.width()) * rect.height(); };
    const QRect common = a & b;
    return common.isEmpty() ? 0 : area(common) / (area(a) + area(b) - area(common));
}

bool isSameTitle(const QString &a, const QString &b)
{
    return !a.isEmpty() && !b.isEmpty() && (a.contains(b, Qt::CaseInsensitive) || b.contains(a, Qt::CaseInsensitive));
}

/// By title and frame; where neither fits any, the one that the user works in.
std::optional<Accessible> findWindow(const AccessibilityBus &bus, const WindowToRead &wanted)
{
    const auto program = bus.program(wanted.pid);
    if (!program)
        return std::nullopt;
    struct Candidate {
        Accessible window;
        QDBusPendingCall title, frame, states;
    };
    std::vector<Candidate> candidates;
    for (const Accessible &window : AccessibilityBus::accessibles(bus.ask(*program, "Accessible.GetChildren")))
        candidates.push_back({window, bus.ask(window, "Accessible:Name"),
                              bus.ask(window, "Component.GetExtents", {uint(0)}),
                              bus.ask(window, "Accessible.GetState")});

    constexpr double alike = 0.7; // frames and shadows may count or not
    std::optional<Accessible> best;
    double bestScore = 0;
    for (const Candidate &candidate : candidates) {
        const double frame = likeness(frameOf(candidate.frame), wanted.pixels);
        double score = frame >= alike ? frame : 0;
        if (isSameTitle(AccessibilityBus::answer(candidate.title).toString().trimmed(), wanted.title))
            score = 1 + frame;
        if (score == 0 && (AccessibilityBus::states(candidate.states) >> active & 1))
            score = 0.1;
        if (score > bestScore) {
            best = candidate.window;
            bestScore = score;
        }
    }
    return best;
}

}

WindowContents readWindow(const WindowToRead &window, std::chrono::milliseconds budget)
{
    const AccessibilityBus bus(budget);
    const auto found = findWindow(bus, window);
    WindowContents contents = found ? WindowReader(bus).read(*found) : WindowContents();
    contents.isCutShort |= bus.isTimeOver();
    return contents;
}

}
