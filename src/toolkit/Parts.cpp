/*
 * Each function looks its part up afresh by path and keeps nothing between calls.
 */
#include "toolkit/Parts.h"

#include "engine/draw/Image.h"
#include "engine/text/Lettering.h"
#include "toolkit/Paint.h"

using engine::Object;

void parts::write(const Object& whole, std::string_view path, const std::string& text) {
    const Object* const part = whole.find(path);
    if (auto* lettering = part ? part->get<engine::Lettering>() : nullptr) lettering->text = text;
}

void parts::show(const Object& whole, std::string_view path, bool isShown) {
    if (Object* part = whole.find(path)) part->setActive(isShown);
}

void parts::setPicture(const Object& whole, std::string_view path, engine::SpritePtr picture) {
    Object* const part = whole.find(path);
    if (!part) return;
    // Comes before the search for an image, so a part without one is shown or hidden too, and
    // before the move below empties the pointer.
    part->setActive(picture != nullptr);
    if (auto* image = part->get<engine::Image>()) image->sprite = std::move(picture);
}

void parts::setAlpha(const Object& whole, std::string_view path, float alpha) {
    // With both a group and a graphic, only the group's alpha changes. A failed lookup gives an
    // empty Paint, which ignores the call.
    Vel::Paint(whole.find(path), {Vel::Paint::CANVAS_GROUP, Vel::Paint::GRAPHIC}).setAlpha(alpha);
}

void parts::setWidth(const Object& whole, std::string_view path, float width) {
    if (Object* part = whole.find(path)) part->setSize({width, part->size().y});
}
