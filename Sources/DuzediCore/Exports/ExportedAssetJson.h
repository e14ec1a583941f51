#pragma once

#include "Exports/ExportedAsset.h"
#include "Storage/JsonFields.h"

namespace duzedi {

constexpr auto jsonFields(const ExportedAsset *)
{
    return std::tuple{required("url", &ExportedAsset::url), required("kind", &ExportedAsset::kind),
                      required("createdAt", &ExportedAsset::createdAt),
                      optional("byteCount", &ExportedAsset::byteCount)};
}

}
