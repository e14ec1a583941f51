#pragma once

#include <QString>

namespace duzedi {

/// Why a store could not be read or written, for the log.
struct StoreError {
    QString message;
};

}
