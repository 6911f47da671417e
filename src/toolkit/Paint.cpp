/*
 * Binds at construction to one component that carries an object's colour, then reads and writes
 * that component directly. The constructor stops at the first kind it finds, so at most one of the
 * two references is set and the other methods simply test them in turn.
 */
#include "toolkit/Paint.h"

#include "engine/draw/Image.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/text/Text.h"
#include "engine/text/TextMesh.h"

namespace Vel {

namespace {

engine::Drawable* find(const engine::Object& object, Paint::Kind kind) {
    switch (kind) {
    case Paint::GRAPHIC:
        if (auto* image = object.get<engine::Image>()) return image;
        return object.get<engine::Text>();
    case Paint::SPRITE: return object.get<engine::SpriteRenderer>();
    case Paint::TEXT_MESH: return object.get<engine::TextMesh>();
    // No Drawable, so the constructor looks it up itself and never passes it here.
    case Paint::CANVAS_GROUP: break;
    }
    return nullptr;
}

} // namespace

Paint::Paint(const engine::Object* object, std::initializer_list<Kind> order) {
    if (!object) return;
    for (const Kind kind : order) {
        // A miss leaves the reference empty, and the loop goes on to the next kind.
        if (kind == CANVAS_GROUP)
            group_ = object->get<engine::CanvasGroup>();
        else
            drawable_ = find(*object, kind);
        if (*this) return;
    }
}

engine::Color Paint::color() const {
    if (group_) return {1, 1, 1, group_->alpha};
    return drawable_ ? drawable_->color : engine::Color();
}

void Paint::setColor(engine::Color color) {
    if (group_) group_->alpha = color.a;
    if (drawable_) drawable_->color = color;
}

} // namespace Vel
