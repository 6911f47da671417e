// Copies that the graphics card makes: their pixels never come back to the program. Without a screen they do
// nothing.
#pragma once

#include "engine/Routine.h"
#include "engine/draw/Texture.h"

#include <SDL_rect.h>

namespace engine::CardCopy {

// Ends when the picture can be copied without holding up a frame.
Routine untilReady(TexturePtr picture);

// Fills a place of a target, counted from its upper left, with a whole picture. What lies there is replaced,
// also where the picture is clear.
void write(Texture& picture, Texture& target, const SDL_Rect& place);

// The picture in a smaller size. Each of its pixels counts, however small it gets.
TexturePtr shrunk(TexturePtr picture, int width, int height);

} // namespace engine::CardCopy
