// Fills an object that a template has made, part by part. A part is named by its path below the whole; one
// that the template lacks is passed by.
#pragma once

#include "engine/Object.h"
#include "engine/draw/Sprite.h"

namespace parts {

void write(const engine::Object& whole, std::string_view path, const std::string& text);
void show(const engine::Object& whole, std::string_view path, bool isShown);
// In the size and colour that the part has; without a picture it is hidden.
void setPicture(const engine::Object& whole, std::string_view path, engine::SpritePtr picture);
// Of a group, picture or text.
void setAlpha(const engine::Object& whole, std::string_view path, float alpha);
// Of a bar. Its height stays.
void setWidth(const engine::Object& whole, std::string_view path, float width);

} // namespace parts
