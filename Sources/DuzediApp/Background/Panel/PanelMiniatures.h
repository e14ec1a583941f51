#pragma once

#include "Background/BackgroundComposition.h"
#include "Background/Panel/PanelTile.h"

namespace duzedi {

/// What the tiles of the panel show.
namespace PanelMiniatures {

/// The plain background.
[[nodiscard]] PanelTile::Picture preset(const QString &id);
[[nodiscard]] PanelTile::Picture color(const StoredColor &color);
/// As much of the picture as fills the tile.
[[nodiscard]] PanelTile::Picture picture(const QImage &picture);
/// A small window in the composition, made by the painters of the real picture.
[[nodiscard]] PanelTile::Picture composition(const BackgroundComposition &composition, Size window, bool isWindow);

}

}
