#pragma once

#include "engine/draw/Texture.h"

// A texture's pixels at another size, the lower row first. Bilinear. Each pixel counts, however small it
// gets.
std::vector<engine::Pixel> scaledPixels(engine::Texture& texture, int width, int height);
