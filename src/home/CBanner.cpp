/*
 * Turns a row of banners one step at a time, with two of them active while Parent slides. Buttons
 * and throws both end in turn(), which picks the next index, puts that banner beside the old one
 * and moves Parent by one width. m_bAnimation is set from there until the last step of the
 * sequence, and turns asked for meanwhile are dropped.
 */
#include "home/CBanner.h"

#include "engine/draw/Canvas.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"
#include "toolkit/touch/CTouchManager.h"

using engine::Canvas;

void CBanner::start() {
    USE_TOUCH = true;
    DragPriority = 1;
    CTouchManager::I()->enableTouchEvent(true);
}

// Where they lie in the design. They stand in the middle of its width.
engine::Rect CBanner::makeRect() const {
    const engine::Vec2 size = object().size();
    return {(Canvas::design.x - size.x) / 2, object().position().y + (Canvas::design.y - size.y) / 2, size.x,
        size.y};
}

void CBanner::onDrag(engine::Vec2 position, engine::Vec2 move) {
    constexpr float THROW = 80; // in a tick
    const float way = way_.add(move).x;
    if (makeRect().contains(position) && std::abs(way) > THROW) turn(way < 0 ? -1 : 1);
}

void CBanner::turn(int direction) {
    const int count = int(m_Banners.size());
    if (m_bAnimation || count < 2) return;
    m_bAnimation = true;
    const auto old = m_Banners[size_t(m_nNowIndex)];
    // Adding count keeps the sum from going below zero: with 3 banners, from 0 by -1 gives (0 - 1
    // + 3) % 3 = 2.
    m_nNowIndex = (m_nNowIndex + direction + count) % count;

    const engine::Vec3 way{float(direction) * object().size().x, 0};
    const auto& next = m_Banners[size_t(m_nNowIndex)];
    // The new one waits on the side the row comes from. For direction 1 it stands one width to the
    // left, and Parent's move to the right brings it to where the old one was.
    next->setPosition(old->position() - way);
    next->setActive(true);
    runAction(Vel::Sequence::create({
        Vel::MoveBy::create(Parent, way, 0.4f, Vel::Ease::QUART_OUT),
        Vel::SetActive::create(old, false),
        Vel::Callback::create(this, [this] { m_bAnimation = false; }),
    }));
}
