#include "Support/DesktopTestMain.h"

#include <cstdio>
#include <string_view>

using duzedi::testing::VirtualDesktop;

/// The desktops on which every capture must give the same result; the first argument names one.
int main(int argc, char **argv)
{
    const std::pair<std::string_view, VirtualDesktop::Options> desktops[] = {
        {"plain", {}},
        {"compositing", {.compositing = true}},
        {"scaled", {.screen = {1502, 901}, .scale = 1.5}}, // ends within a point
        {"two-screens", {.screens = 2}},
        {"bare", {.windowManager = false}},
    };
    const std::string_view wanted = argc > 1 ? argv[1] : "plain";
    for (const auto &[name, options] : desktops) {
        if (name == wanted)
            return duzedi::testing::desktopTestMain(argc, argv, options);
    }
    std::fprintf(stderr, "no such desktop: %s\n", argv[1]);
    return 2;
}
