/*
 * Builds one overlay from a part of a shared texture and animates it by its index, which must be
 * set before init because it decides both the number of quads and the part. frame then runs a
 * looping timer that drives the opacity of layer 1 and the position of layer 3.
 */
#include "battle/field/CBattleMapchipEffectLayer.h"

#include "battle/field/MapTexture.h"
#include "engine/Time.h"
#include "toolkit/Maths.h"

using engine::MeshRenderer;

namespace {

constexpr float WIDTH = 7.5f, HEIGHT = 10.24f;             // in units
constexpr float SHARE_X = 0.16552734375f, SHARE_Y = 0.25f; // of the texture
constexpr float PULSE_SECONDS = 10, SLIDE_SECONDS = 20;

} // namespace

void CBattleMapchipEffectLayer::init(engine::TexturePtr texture) {
    auto& mesh = *object().get<MeshRenderer>();
    mesh.texture = std::move(texture);
    mesh.vertices.assign(index == 3 ? 8 : 4, {.color = {}});
    for (size_t first = 0; first < mesh.vertices.size(); first += 4) {
        const auto quad = std::span(mesh.vertices).subspan(first).first<4>();
        // The second one comes in from the left when the first slides away.
        setArea(quad, {first == 0 ? 0 : -WIDTH, 0, WIDTH, HEIGHT});
        // The parts form a grid of two by two: index 0 starts at (0, 0.75), index 3 at (SHARE_X,
        // 0.5).
        setUv(quad, {float(index % 2) * SHARE_X, 0.5f + SHARE_Y * float(1 - index / 2), SHARE_X, SHARE_Y});
    }
    mesh.repaint();
}

void CBattleMapchipEffectLayer::frame() {
    const float length = index == 1 ? PULSE_SECONDS : SLIDE_SECONDS;
    if (m_fTimer >= length) m_fTimer = 0;
    const float progress = m_fTimer / length;
    if (index == 1)
        object().get<MeshRenderer>()->color = {
            // The negative half of the cosine is cut off, so the layer is invisible from a quarter
            // to three quarters of the period.
            1, 1, 1, std::max(Vel::C::cos(2 * Vel::C::PI * progress), 0.0f)};
    if (index == 3) {
        const engine::Vec3 place = object().position();
        object().setPosition({progress * WIDTH, place.y, place.z});
    }
    m_fTimer += engine::Time::frameStep();
}
