/*
 * Copies the alpha of the parent's paint to the first of the object's own paints that differs from
 * it, so one call changes at most one.
 */
#include "toolkit/FollowParentOpacity.h"

#include "toolkit/Paint.h"

using Vel::Paint;

void FollowParentOpacity::frame() {
    const Paint parent(object().parent(), {Paint::GRAPHIC, Paint::TEXT_MESH, Paint::SPRITE});
    if (!parent) return;
    const float alpha = parent.color().a;
    for (const Paint::Kind kind : {Paint::SPRITE, Paint::TEXT_MESH, Paint::GRAPHIC}) {
        Paint own(&object(), {kind});
        if (!own || own.color().a == alpha) continue;
        return own.setAlpha(alpha);
    }
}
