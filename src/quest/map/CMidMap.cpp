/*
 * Keeps a large picture within its limits while it is dragged, pinched or moved by code. fitWindow
 * turns the sprite's size and the window's into limits and a least zoom, so it has to run again
 * after either changes; frame watches the window for that. Drags, zooms and setPos then all end in
 * getMovablePos, which narrows those limits to the present zoom.
 */
#include "quest/map/CMidMap.h"

#include "data/CData.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/touch/BoxCollider.h"
#include "engine/touch/Input.h"
#include "net/CResource.h"
#include "quest/map/CQuestMapManager.h"
#include "shell/effects/CEffectManager.h"
#include "toolkit/action/Tweens.h"
#include "toolkit/touch/CPinchControl.h"
#include "toolkit/touch/LInnerTouchManager.h"

#include <algorithm>

using engine::Vec2;
using engine::Vec3;

namespace {

constexpr float UNIT = CData::PIXEL_PER_UNIT;
constexpr float SEA = 90; // units; the player can drag the picture by the sea beside it, too

// How far the picture can be moved at a zoom, as a share of how far it can be moved at full size.
float shareOfWay(float scale, float fitting) {
    // Falls evenly from 1 at full size to 0 at the fitting zoom: with fitting 0.6 and scale 0.8 it
    // is 1 - 0.2 / 0.4 = 0.5. A fitting zoom of 1 would divide by zero.
    return fitting == 1 ? 1 : 1 - (1 - scale) / (1 - fitting);
}

// Like std::clamp, but `least` counts when it lies above `most`.
float within(float value, float least, float most) {
    return value <= least ? least : std::min(value, most);
}

bool canMove() {
    const CQuestMapManager* screen = CQuestMapManager::I();
    return screen && screen->CanMoveMidmap();
}

} // namespace

void CMidMap::setMap(const std::string& id) {
    auto& picture = *object().get<engine::SpriteRenderer>();
    picture.sprite = CResource::I()->getMidmapSprite(id);
    object().get<engine::BoxCollider>()->size = {SEA, picture.size().y};
    object().setPosition({0, 0, 1});
    fitWindow();
    object().get<CPinchControl>()->SetCallback(this, [this](float distance) { onPinched(distance); });
}

void CMidMap::fitWindow() {
    window_ = engine::Canvas::visibleSize();
    // Only a side that is longer than the view gets limits below, so an axis that fits, or a map
    // without a sprite, stays fixed at zero.
    MinimumX = MaximumX = MinimumY = MaximumY = 0;
    const auto& picture = *object().get<engine::SpriteRenderer>();
    if (!picture.sprite) return;

    const Vec2 size = picture.size() * UNIT;
    const Vec2 visible{engine::Canvas::design.x, window_.y}; // what a phone shows
    if (const float beyond = (size.x - visible.x) / 2 / UNIT; beyond > 0) {
        MinimumX = -beyond;
        MaximumX = beyond;
    }
    if (const float beyond = (size.y - visible.y) / 2 / UNIT; beyond > 0) {
        MinimumY = -HEADER_HEIGHT - beyond;
        MaximumY = beyond + FOOTER_HEIGHT;
    }
    xScale = visible.x / size.x;
    yScale = (visible.y - (HEADER_HEIGHT + FOOTER_HEIGHT) * UNIT) / size.y;
    // The larger zoom wins so that neither axis falls short: with 0.5 and 0.7 the least is 0.7,
    // where the height just fits and the width still has 1 - 0.3 / 0.5 = 0.4 of its way.
    min_scale = std::max(xScale, yScale);
    // On the tallest screens the least zoom is above full size, which it keeps until the player zooms.
    scale = std::max(object().scale().x, std::min(min_scale, MAX_SCALE));
    object().setScale({scale, scale, object().scale().z});
    verifyPosition();
}

void CMidMap::setEffect(const std::string& id) {
    CEffectManager& effects = *CEffectManager::I();
    effects.hideEffect(std::exchange(mapEffectId, 0), false);
    const engine::Template effect = CResource::I()->getMidmapEffect(id);
    if (!effect) return;
    mapEffectId = effects.showEffect(effect, 0, {0, 0, -0.2f}, 0, {}, &object());
    effects.setFrameLoop(mapEffectId, 1, 150);
}

void CMidMap::fadeOut() {
    fadeId_ = runAction(Vel::FadeTo::create(&object(), 0, 0.15f));
}

void CMidMap::resetMap() {
    // A fade still running would pull the alpha down again after the next line.
    stopAction(fadeId_);
    if (auto* all = object().get<engine::CanvasGroup>()) all->alpha = 1;
    object().get<engine::SpriteRenderer>()->sprite = nullptr;
    // fitWindow starts from the scale it finds, so the last zoom would otherwise carry over to the
    // next map.
    object().setScale({1, 1, 1});
    if (auto* effects = CEffectManager::I()) effects->hideEffect(std::exchange(mapEffectId, 0), false);
}

// --- where it is ---

Vec3 CMidMap::getMovablePos(Vec3 pos) const {
    const float x = shareOfWay(scale, xScale), y = shareOfWay(scale, yScale);
    // What the window shows beside a phone's part is in sight already.
    const float beside = engine::Canvas::spare().x / 2 / UNIT;
    // Zero stays inside the sideways range: a limit of -2 with 0.5 beside becomes -1.5, but with 3
    // beside it stops at 0 and the picture stays centred.
    return {within(pos.x, std::min(x * MinimumX + beside, 0.f), std::max(x * MaximumX - beside, 0.f)),
        within(pos.y, y * MinimumY, y * MaximumY), pos.z};
}

void CMidMap::setPos(Vec3 pos, bool animation, float time) {
    if (animation)
        runAction(Vel::MoveTo::create(&object(), getMovablePos(pos), time, Vel::Ease::QUART_OUT));
    else
        object().setPosition(getMovablePos(pos));
}

void CMidMap::verifyPosition() {
    object().setPosition(getMovablePos(object().position()));
}

// --- under the player's fingers ---

void CMidMap::onSPRDown(Vec2 position) {
    isHeld_ = true;
    basePos = position;
}

void CMidMap::frame() {
    LSPREventer::frame();
    if (window_ != engine::Canvas::visibleSize()) fitWindow();
    isHeld_ &= engine::Input::pointer().isDown;
    if (isHeld_) followFinger();
    const auto* touch = LInnerTouchManager::I();
    const float notches = engine::Input::wheel();
    if (notches != 0 && touch && touch->isInFront(engine::Input::pointer().position)) onPinched(notches * 10);
}

void CMidMap::followFinger() {
    const Vec2 position = touch_position(engine::Input::pointer().position);
    // basePos moves on even when the step is then dropped, so the picture doesn't jump by the
    // missed way once moving is allowed or the second finger lifts.
    const Vec2 way = (position - std::exchange(basePos, position)) * (1 / UNIT);
    if (way == Vec2() || !canMove() || engine::Input::touches().size() > 1) return;
    object().setPosition(object().position() + Vec3(way.x, way.y, 0));
    verifyPosition();
}

void CMidMap::onPinched(float distance) {
    if (!canMove()) return;
    // The least zoom is applied last and beats MAX_SCALE: if it is 1.1, a pinch gives 1.1.
    scale = std::max(min_scale, std::min(MAX_SCALE, distance / UNIT + object().scale().x));
    object().setScale({scale, scale, object().scale().z});
    verifyPosition();
}
