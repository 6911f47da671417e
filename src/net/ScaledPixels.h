#pragma once

#include "engine/draw/Texture.h"

// The pixels of a texture at another size, the lower row first. Bilinear; nothing is left out on the way to a
// much smaller size.
std::vector<engine::Pixel> scaledPixels(engine::Texture& texture, int width, int height);
