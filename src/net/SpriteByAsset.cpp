/*
 * Looks a sprite up once, at start, and gives it to the picture components its object has; without
 * one, they keep what they show.
 */
#include "net/SpriteByAsset.h"

#include "engine/draw/Image.h"
#include "engine/draw/SpriteRenderer.h"
#include "net/CResource.h"

void SpriteByAsset::start() {
    CResource* resources = CResource::I();
    const engine::SpritePtr sprite = resources ? resources->getSpriteByAsset(bundleName, assetName) : nullptr;
    if (!sprite) return;
    if (auto* renderer = object().get<engine::SpriteRenderer>()) renderer->sprite = sprite;
    if (auto* image = object().get<engine::Image>()) image->sprite = sprite;
}
