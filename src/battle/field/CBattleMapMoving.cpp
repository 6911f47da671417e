/*
 * Moves the layer that carries the map and holds it to limits that setMapSize derives. Drags,
 * jumps and tweens all pass through PositionClamp; a drag that hits a limit also hands its push to
 * the arrows. m_bAnimating is set when a tween starts, and drags and further moves are dropped
 * until the tween's callback clears it.
 */
#include "battle/field/CBattleMapMoving.h"

#include "battle/field/CBattleOverlayScroll.h"
#include "battle/field/coords.h"
#include "toolkit/Format.h"
#include "toolkit/Log.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

#include <algorithm>

using engine::Vec2;
using engine::Vec3;

namespace {
constexpr float SCROLL_SECONDS = 0.35f;
}

void CBattleMapMoving::setMapSize(int w, int h) {
    // left and bottom stay 0, so a map two columns wider than the default gives right = -2 * TILE.
    right = float(DEFAULT_TILE_W - w) * TILE;
    top = float(DEFAULT_TILE_H - h) * TILE;
    Vel::C::LOG(Vel::format("{0},{1},{2},{3}", {left, bottom, right, top}));
}

void CBattleMapMoving::setScroll(CBattleOverlayScroll* arrows) {
    m_Scroll = arrows;
}

void CBattleMapMoving::frame() {
    Action::frame();
    // The tween writes positions without regard to the limits, so they are clamped after each
    // step; the empty push lights no arrow.
    PositionClamp({});
}

void CBattleMapMoving::PositionClamp(Vec2 push) {
    // A wide screen shows more columns, and stops it earlier. When it shows all, they stand in the middle.
    const float beside = std::clamp((left - right) / 2, 0.f, besideWindow());
    // With 2 tiles to scroll and 3 tiles beside the window, beside is 1 and both limits become -1
    // tile.
    const float least = right + beside, most = left - beside;
    Vec3 position = object().position();
    const auto stop = [this](float& at, float limit, float otherLimit, CBattleOverlayScroll::DIR edge,
                          float by) {
        at = limit;
        // Equal limits mean that this axis cannot scroll, so pushing along it shows no arrow.
        if (limit != otherLimit && m_Scroll) m_Scroll->addPower(edge, std::abs(by));
    };
    if (position.x > most) stop(position.x, most, least, CBattleOverlayScroll::LEFT, push.x);
    if (position.y > bottom) stop(position.y, bottom, top, CBattleOverlayScroll::BOTTOM, push.y);
    if (position.x < least) stop(position.x, least, most, CBattleOverlayScroll::RIGHT, push.x);
    if (position.y < top) stop(position.y, top, bottom, CBattleOverlayScroll::TOP, push.y);
    object().setPosition(position);
}

void CBattleMapMoving::DragMoveBy(Vec2 move) {
    if (m_bAnimating) return;
    object().setPosition(object().position() + Vec3(move));
    PositionClamp(move);
}

void CBattleMapMoving::AnimationMoveTo(TilePos center, bool animate) {
    if (m_bAnimating) return;
    const Vec2 target = scrollToCenter(center);
    if (!animate) {
        object().setPosition({target.x, target.y, object().position().z});
    } else {
        m_bAnimating = true;
        runAction(Vel::Sequence::create({
            Vel::MoveTo::create(&object(), target, SCROLL_SECONDS, Vel::Ease::QUAD_OUT),
            Vel::Callback::create(this, [this] { m_bAnimating = false; }),
        }));
    }
    PositionClamp({});
}

Vel::NodeRef CBattleMapMoving::makeAnimationMoveTo(TilePos center) {
    // The callback only starts the tween and returns at once; the wait gives the node its length.
    return Vel::Spawn::create({
        Vel::Callback::create(this, [this, center] { AnimationMoveTo(center, true); }),
        Vel::Wait::create(SCROLL_SECONDS),
    });
}
