// Nodes that start effects, pictures and sounds. All act on their first tick and end with it, but for an
// effect that is waited for.
#pragma once

#include "engine/draw/Sprite.h"
#include "toolkit/Audio.h"
#include "toolkit/action/Node.h"

#include <map>
#include <optional>
#include <string>

namespace Vel {

// Plays an effect, once or until it is stopped. With `wait` it holds its sequence until the effect has ended;
// one that loops never does. A looping effect has the manager's own scale and pictures.
class ShowEffect : public Node, public std::enable_shared_from_this<ShowEffect> {
public:
    using SwapImages = std::map<int, engine::TexturePtr>; // by the number of the effect's own texture

    static std::shared_ptr<ShowEffect> create(std::string bundle, std::string asset, engine::Vec3 pos,
        engine::Vec3 scale, int idx, bool loop, bool wait);
    static std::shared_ptr<ShowEffect> create(
        std::string bundle, std::string asset, engine::Vec3 pos, int idx, bool loop, bool wait);
    static std::shared_ptr<ShowEffect> create(
        std::string bundle, std::string asset, engine::Vec3 pos, std::string animName, bool loop, bool wait);
    // One of CEffectManager::E.
    static std::shared_ptr<ShowEffect> create(int effectId, engine::Vec3 pos, int idx, bool loop, bool wait);

    // Other pictures for the effect; only before it starts.
    void setSwapImage(SwapImages images) { m_swapImages = std::move(images); }
    void StopEffect();

    void start() override;
    void update(float delta) override;

private:
    void shoot();
    void show();

    std::optional<int> m_nEffectId; // none: by bundle and asset
    std::string m_bundle, m_asset;
    engine::Vec3 m_Pos, m_Scale{1, 1, 1};
    int m_nIndex = -1; // below 0: by name
    std::string m_animName;
    bool m_bLoop = false, m_bWait = false;
    int m_effectNodeId = 0;
    SwapImages m_swapImages;
};

// Switches the animation of the first figure directly below an object; an action count of 0 plays it without
// end.
class ChangeEffectAnim : public Node {
public:
    static std::shared_ptr<ChangeEffectAnim> create(
        engine::Ref<engine::Object> obj, int index, int actionCount);
    static std::shared_ptr<ChangeEffectAnim> create(
        engine::Ref<engine::Object> obj, std::string animName, int actionCount);
    void start() override;
    void update(float delta) override;

private:
    int m_nIndex = -1;
    std::string m_AnimationName;
    int m_nActionCount = 0;
};

class ChangeSprite : public Node {
public:
    static std::shared_ptr<ChangeSprite> create(engine::Ref<engine::Object> target, engine::SpritePtr to);
    void update(float delta) override;

private:
    engine::SpritePtr m_Sprite;
};

class PlaySE : public Node {
public:
    static std::shared_ptr<PlaySE> create(Audio::SE se);
    void start() override;
    void update(float delta) override;

private:
    Audio::SE m_nPlaySE{};
};

// A line of a character; left out while another voice speaks.
class PlayVoice : public Node {
public:
    static std::shared_ptr<PlayVoice> create(std::string cId, std::string voiceId);
    void start() override;
    void update(float delta) override;

private:
    std::string m_cId, m_voiceId;
};

} // namespace Vel
