#pragma once

#include "engine/Routine.h"
#include "engine/draw/Texture.h"

// The pixels of a texture at another size, the lower row first. Bilinear; nothing is left out on the way to a
// much smaller size.
std::vector<engine::Pixel> scaledPixels(engine::Texture& texture, int width, int height);

// The same beside the main thread; it ends when `pixels` has them.
engine::Routine scalePixels(
    engine::TexturePtr texture, int width, int height, std::shared_ptr<std::vector<engine::Pixel>> pixels);
