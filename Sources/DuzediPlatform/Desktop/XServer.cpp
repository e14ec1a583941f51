#include "Desktop/XServer.h"

#include "X11/XConnection.h"

namespace duzedi {

bool hasXServer()
{
    return XConnection::ofThisThread() != nullptr;
}

}
