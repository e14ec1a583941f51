#include "Support/DesktopTestMain.h"

int main(int argc, char **argv)
{
    return duzedi::testing::desktopTestMain(argc, argv, {.panel = true});
}
