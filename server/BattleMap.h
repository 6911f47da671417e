#pragma once
#include "Json.h"

// Battle maps are written as letters, the top row first:
//   . ground   , flowers or stones   = path   ~ water   ^ cliff   T tree   # ruined wall   % thorns   * wind
// Beside "tiles" stand "view" (the tile shown first), "players" (start tiles) and "difficulty", a list whose
// entries place enemies and objects: {"enemies": {"id": [x, y]}, "objects": {"id": [x, y]}}.

// The rules' map: terrain types, start tiles, enemies and objects.
Json activeMap(const std::string& battleId, const Json& map);
// The picture's map: layers of quarter chips. Shores and rock edges are joined from quarters of five chips.
Json chipLayers(const Json& map);
