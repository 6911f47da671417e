// What a draw has brought, as the tables know it and as its presentation shows it.
#pragma once

#include "data/Enums.h"
#include "data/Gacha.h"
#include "engine/draw/Texture.h"

struct CTCharacter;

// None for what is no unit, or unknown.
const CTCharacter* unitIn(const CTGachaResult& drawn);

// Empty for what the tables don't know.
std::string nameOf(const CTGachaResult& drawn);

// N for what the tables don't know, and for items.
UNIT_RARITY rarityOf(const CTGachaResult& drawn);

// Which of the book's looks it comes in.
int bookOf(const CTGachaResult& drawn);

// The animation of its reveal.
std::string revealOf(const CTGachaResult& drawn);

// Both may still have to be decoded. None for what has no picture.
engine::TexturePtr pictureOf(const CTGachaResult& drawn); // 1024 pixels along a side, for the reveal
engine::TexturePtr coverOf(const CTGachaResult& drawn);   // for the book, of any size
