/*
 * Moves a value from a start to an end as the node's time runs. The factories store the target and
 * the end value, start reads the present value when the node's turn comes, and update calls
 * Node::update before it writes from + (to - from) * m_fETime. FillTo, NumberTo and NumberToUnitHP
 * take their start value from the caller instead, and Quake swings around a fixed place.
 */
#include "toolkit/action/Tweens.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/text/Text.h"
#include "engine/text/TextMesh.h"
#include "toolkit/Format.h"
#include "toolkit/Maths.h"
#include "toolkit/Random.h"

namespace Vel {

using engine::Color;
using engine::Object;
using engine::Ref;
using engine::Vec2;
using engine::Vec3;

std::shared_ptr<RotateTo> RotateTo::create(Ref<Object> node, Vec3 to, float endTime, Ease ease) {
    auto tween = makeNode<RotateTo>(std::move(node), endTime, ease);
    tween->m_To = to;
    return tween;
}

std::shared_ptr<RotateTo> RotateTo::create(Ref<Object> node, float ZTo, float endTime, Ease ease) {
    // Only z is given, so x and y carry the marker until start replaces it with the angles found
    // then.
    return create(std::move(node), Vec3(NO_ROTATE_AXIS, NO_ROTATE_AXIS, ZTo), endTime, ease);
}

void RotateTo::start() {
    PropertyTo::start();
    // PropertyTo::start has to run first, since marked axes copy m_From; with both ends equal such
    // an axis stands still. An object at (10, 20, 30) given only a z of 90 thus heads for (10, 20,
    // 90). Comparing floats exactly works here because the marker is a copied constant, not a
    // computed value.
    if (m_To.x == NO_ROTATE_AXIS) m_To.x = m_From.x;
    if (m_To.y == NO_ROTATE_AXIS) m_To.y = m_From.y;
    if (m_To.z == NO_ROTATE_AXIS) m_To.z = m_From.z;
}

std::shared_ptr<SizeTo> SizeTo::create(Ref<Object> node, Vec2 to, float endTime, Ease ease) {
    auto tween = makeNode<SizeTo>(std::move(node), endTime, ease);
    tween->m_To = to;
    return tween;
}

void SizeTo::start() {
    if (!getNode()) return;
    const auto* sprite = getNode()->get<engine::SpriteRenderer>();
    // Has to read the same size that update sets, the sprite's before the object's, or the first
    // tick would jump.
    m_From = sprite ? sprite->size() : getNode()->size();
}

void SizeTo::update(float delta) {
    Node::update(delta);
    if (!getNode()) return;
    const Vec2 size = m_From + (m_To - m_From) * m_fETime;
    if (auto* sprite = getNode()->get<engine::SpriteRenderer>())
        sprite->setSize(size);
    else
        getNode()->setSize(size);
}

std::shared_ptr<ColorTo> ColorTo::create(Ref<Object> node, Color to, float endTime, Ease ease) {
    // The reference is copied, not moved, because the next line still needs node.
    auto tween = makeNode<ColorTo>(node, endTime, ease);
    tween->m_Target = Paint(node.get(), {Paint::GRAPHIC, Paint::SPRITE});
    tween->m_To = to;
    return tween;
}

void ColorTo::update(float delta) {
    Node::update(delta);
    m_Target.setColor(m_From + (m_To - m_From) * m_fETime);
}

std::shared_ptr<FadeTo> FadeTo::create(Ref<Object> node, float to, float endTime, Ease ease) {
    auto tween = makeNode<FadeTo>(node, endTime, ease);
    tween->m_Target =
        Paint(node.get(), {Paint::CANVAS_GROUP, Paint::GRAPHIC, Paint::SPRITE, Paint::TEXT_MESH});
    tween->m_fTo = to;
    return tween;
}

void FadeTo::update(float delta) {
    Node::update(delta);
    // From 1 to 0.2, an m_fETime of 0.5 gives an alpha of 0.6.
    m_Target.setAlpha(m_fFrom + (m_fTo - m_fFrom) * m_fETime);
}

std::shared_ptr<FillTo> FillTo::create(Ref<Object> node, float from, float to, float endTime, Ease ease) {
    auto tween = makeNode<FillTo>(node, endTime, ease);
    auto* image = node ? node->get<engine::Image>() : nullptr;
    // An image that is not of the filled kind is not kept; update then changes nothing, but the
    // node still takes its time.
    if (image && image->filled) tween->m_image = image;
    tween->m_amountFrom = from;
    tween->m_amountTo = to;
    return tween;
}

void FillTo::update(float delta) {
    Node::update(delta);
    if (m_image) m_image->amount = m_amountFrom + (m_amountTo - m_amountFrom) * m_fETime;
}

std::shared_ptr<NumberTo> NumberTo::create(
    Ref<Object> node, double from, double to, float endTime, std::string format, Ease ease) {
    auto tween = makeNode<NumberTo>(node, endTime, ease);
    if (node) tween->m_Text = node->get<engine::TextMesh>();
    // The world's TextMesh is preferred and the interface's Text is the fallback. With neither,
    // the node counts without showing anything.
    if (node && !tween->m_Text) tween->m_Text = node->get<engine::Text>();
    tween->m_nNumberFrom = from;
    tween->m_nNumberTo = to;
    tween->m_toStringFormat = std::move(format);
    return tween;
}

void NumberTo::update(float delta) {
    Node::update(delta);
    const double number = m_nNumberFrom + (m_nNumberTo - m_nNumberFrom) * double(m_fETime);
    if (m_Text) m_Text->text = formatNumber(number, m_toStringFormat);
}

std::shared_ptr<NumberToUnitHP> NumberToUnitHP::create(
    Ref<Object> node, int from, int to, float endTime, Ease ease) {
    auto tween = makeNode<NumberToUnitHP>(std::move(node), endTime, ease);
    tween->nFrom = from;
    tween->nTo = to;
    // Sent already at creation, so that the display does not keep an older number while the node
    // waits.
    tween->show(from);
    return tween;
}

void NumberToUnitHP::update(float delta) {
    Node::update(delta);
    const bool over = m_fTime >= m_fEndTime;
    // The last step sends nTo itself, so neither rounding nor the ease can leave another number
    // standing. Before that the value is rounded up: from 100 to 50, an m_fETime of 0.33 gives
    // 83.5 and shows 84. A fall therefore does not show nTo while m_fETime is still clearly below
    // 1.
    show(over ? nTo : C::ceil(static_cast<float>(nFrom) + m_fETime * static_cast<float>(nTo - nFrom)));
}

void NumberToUnitHP::show(int number) {
    // The result is dropped, so unlike SendMessage an object without a taker for the number leaves
    // no log entry.
    if (getNode()) getNode()->send("setNumber", number);
}

std::shared_ptr<Quake> Quake::create(
    Ref<Object> node, PATTERN pattern, float width, float height, float endTime, Ease ease) {
    auto quake = makeNode<Quake>(std::move(node), endTime, ease);
    quake->m_ePattern = pattern;
    quake->m_fWidth = width;
    quake->m_fHeight = height;
    return quake;
}

void Quake::start() {
    if (getNode()) m_From = getNode()->position();
}

void Quake::update(float delta) {
    Node::update(delta);
    // Each tick starts again from m_From instead of the present position, so the offsets never add
    // up and the last tick restores the place exactly. Whatever else moves the object meanwhile is
    // overwritten.
    if (getNode()) getNode()->setPosition(isEnd() ? m_From : m_From + offset());
}

Vec3 Quake::offset() const {
    const auto wave = [&](float speed) {
        // The swing is scaled by m_fTime, not by a share of m_fEndTime: a width of 10 reaches at
        // most 5 at an m_fTime of 0.5 and 20 at 2, so longer quakes end wilder.
        return C::cos(m_fEndTime * m_fETime * C::PI * speed * 300) * m_fTime;
    };
    switch (m_ePattern) {
    // Still holds the object at m_From, because update adds an offset of zero.
    case PATTERN::NONE: break;
    case PATTERN::HORIZON: return {wave(1) * m_fWidth, 0};
    case PATTERN::VERTICAL: return {0, wave(1) * m_fHeight};
    // The height gets a new random speed on every tick; with the same wave on both axes the object
    // would only slide along one diagonal.
    case PATTERN::ALL: return {wave(1) * m_fWidth, wave(C::mt_randF(0.5f, 1)) * m_fHeight};
    }
    return {};
}

} // namespace Vel
