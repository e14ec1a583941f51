#include "Support/DesktopTestMain.h"

int main(int argc, char **argv)
{
    return duzedi::testing::desktopTestMain(argc, argv, {.environment = {{"QT_LINUX_ACCESSIBILITY_ALWAYS_ON", "1"}}});
}
