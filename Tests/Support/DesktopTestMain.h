#pragma once

#include "Support/VirtualDesktop.h"

namespace duzedi::testing {

/// The main function of a test program whose tests share one virtual desktop and one QApplication.
/// Link `duzedi_desktop_main` for the usual desktop, or call this from a main function with other options.
int desktopTestMain(int argc, char **argv, VirtualDesktop::Options options = {});

}
