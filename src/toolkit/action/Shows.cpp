#include "toolkit/action/Shows.h"

#include "engine/animation/AnimationPlayer.h"
#include "engine/draw/SpriteRenderer.h"
#include "shell/effects/CAudio.h"
#include "shell/effects/CEffectManager.h"

namespace Vel {

using engine::Vec3;

std::shared_ptr<ShowEffect> ShowEffect::create(
    std::string bundle, std::string asset, Vec3 pos, Vec3 scale, int idx, bool loop, bool wait) {
    auto effect = makeNode<ShowEffect>();
    effect->m_bundle = std::move(bundle);
    effect->m_asset = std::move(asset);
    effect->m_Pos = pos;
    effect->m_Scale = scale;
    effect->m_nIndex = idx;
    effect->m_bLoop = loop;
    effect->m_bWait = wait;
    return effect;
}

std::shared_ptr<ShowEffect> ShowEffect::create(
    std::string bundle, std::string asset, Vec3 pos, int idx, bool loop, bool wait) {
    return create(std::move(bundle), std::move(asset), pos, {1, 1, 1}, idx, loop, wait);
}

std::shared_ptr<ShowEffect> ShowEffect::create(
    std::string bundle, std::string asset, Vec3 pos, std::string animName, bool loop, bool wait) {
    auto effect = create(std::move(bundle), std::move(asset), pos, -1, loop, wait);
    effect->m_animName = std::move(animName);
    return effect;
}

std::shared_ptr<ShowEffect> ShowEffect::create(int effectId, Vec3 pos, int idx, bool loop, bool wait) {
    auto effect = create({}, {}, pos, idx, loop, wait);
    effect->m_nEffectId = effectId;
    return effect;
}

void ShowEffect::start() {
    if (!CEffectManager::I())
        End();
    else if (m_bLoop)
        show();
    else
        shoot();
}

void ShowEffect::shoot() {
    CEffectManager& effects = *CEffectManager::I();
    const engine::Callback<void(int)> ended(engine::nobody, [node = weak_from_this()](int) {
        const auto waiting = node.lock();
        if (waiting && waiting->m_bWait) waiting->End();
    });
    if (m_nEffectId)
        m_effectNodeId = effects.shotEffect(CEffectManager::E(*m_nEffectId), m_Pos, m_Scale, m_nIndex, ended);
    else if (m_nIndex < 0)
        m_effectNodeId = effects.shotEffect(m_bundle, m_asset, m_animName, m_Pos, m_Scale, ended);
    else
        m_effectNodeId = effects.shotEffect(m_bundle, m_asset, m_Pos, m_Scale, m_nIndex, ended, 10);
    effects.setSwapImage(m_effectNodeId, m_swapImages);
}

void ShowEffect::show() {
    CEffectManager& effects = *CEffectManager::I();
    if (m_nIndex < 0)
        m_effectNodeId = effects.showEffect(m_bundle, m_asset, m_Pos, m_animName);
    else if (m_nEffectId)
        m_effectNodeId = effects.showEffect(CEffectManager::E(*m_nEffectId), m_Pos, m_nIndex);
    else
        m_effectNodeId = effects.showEffect(m_bundle, m_asset, m_Pos, m_nIndex);
}

void ShowEffect::update(float delta) {
    Node::update(delta);
    if (m_bWait)
        m_fTime = 0; // only the effect's end ends it
    else
        End();
}

void ShowEffect::StopEffect() {
    if (CEffectManager* effects = CEffectManager::I()) effects->hideEffect(m_effectNodeId, false);
}

std::shared_ptr<ChangeEffectAnim> ChangeEffectAnim::create(
    engine::Ref<engine::Object> obj, int index, int actionCount) {
    auto change = makeNode<ChangeEffectAnim>(std::move(obj));
    change->m_nIndex = index;
    change->m_nActionCount = actionCount;
    return change;
}

std::shared_ptr<ChangeEffectAnim> ChangeEffectAnim::create(
    engine::Ref<engine::Object> obj, std::string animName, int actionCount) {
    auto change = create(std::move(obj), -1, actionCount);
    change->m_AnimationName = std::move(animName);
    return change;
}

void ChangeEffectAnim::start() {
    if (!getNode()) return;
    for (const engine::Object* child : getNode()->children()) {
        auto* player = child->get<engine::AnimationPlayer>();
        if (!player) continue;
        if (m_nIndex < 0)
            player->play(m_AnimationName, m_nActionCount);
        else
            player->play(m_nIndex, m_nActionCount);
        return;
    }
}

void ChangeEffectAnim::update(float delta) {
    Node::update(delta);
    End();
}

std::shared_ptr<ChangeSprite> ChangeSprite::create(engine::Ref<engine::Object> target, engine::SpritePtr to) {
    auto change = makeNode<ChangeSprite>(std::move(target));
    change->m_Sprite = std::move(to);
    return change;
}

void ChangeSprite::update(float) {
    auto* renderer = getNode() ? getNode()->get<engine::SpriteRenderer>() : nullptr;
    if (renderer && m_Sprite) renderer->sprite = m_Sprite;
    End();
}

std::shared_ptr<PlaySE> PlaySE::create(Audio::SE se) {
    auto sound = makeNode<PlaySE>();
    sound->m_nPlaySE = se;
    return sound;
}

void PlaySE::start() {
    if (CAudio* audio = CAudio::I()) audio->playSE(m_nPlaySE, 1);
}

void PlaySE::update(float delta) {
    Node::update(delta);
    End();
}

std::shared_ptr<PlayVoice> PlayVoice::create(std::string cId, std::string voiceId) {
    auto voice = makeNode<PlayVoice>();
    voice->m_cId = std::move(cId);
    voice->m_voiceId = std::move(voiceId);
    return voice;
}

void PlayVoice::start() {
    if (CAudio* audio = CAudio::I()) audio->playVoice(m_cId, m_voiceId);
}

void PlayVoice::update(float delta) {
    Node::update(delta);
    End();
}

} // namespace Vel
