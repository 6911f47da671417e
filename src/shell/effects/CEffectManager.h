// Plays short sprite animations: hits, flourishes, marks, and the spark under every tap.
//
// An effect is a copy of an animation object, placed below the manager (whose origin is the lower left corner
// of the design) or a given parent. It begins at the end of the frame. Callers stop it or change it by its id; a
// missing one is logged, calls back at once with 0 and has the id 0.
#pragma once

#include "engine/Newest.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/scene/Template.h"
#include "toolkit/action/Action.h"

#include <map>
#include <string>

class CEffectManager : public Vel::Action {
public:
    // The newest one; none for some frames of a scene change.
    static CEffectManager* I() { return engine::Newest<CEffectManager>::get(); }

    // Effects with a name of their own. E_… are the emotion marks of stories, …_R their mirrored forms.
    enum E {
        TOUCH,
        BEAM01,
        DAMAGED_NUMBER,
        CRITICAL,
        BG,
        GACHA,
        GACHA_CHARA,
        SCRATCH_SCRATCH,
        SCRATCH__RADIAL_LIGHT,
        E_ANGRY,
        E_ANNOY,
        E_ANXIERY,
        E_EERIE,
        E_EXCLAMATION,
        E_FLOWERS,
        E_HEART,
        E_MAGIC,
        E_NOTES,
        E_NOTES02,
        E_NOTICE,
        E_QUESTION,
        E_SHINE,
        E_SILENCE,
        E_SURPRISE,
        E_SWEAT,
        E_UNCLEAR,
        E_UNIFLA,
        E_UPSET,
        E_ANGRY_R,
        E_ANNOY_R,
        E_ANXIERY_R,
        E_EERIE_R,
        E_EXCLAMATION_R,
        E_FLOWERS_R,
        E_HEART_R,
        E_MAGIC_R,
        E_NOTES_R,
        E_NOTES02_R,
        E_NOTICE_R,
        E_QUESTION_R,
        E_SHINE_R,
        E_SILENCE_R,
        E_SURPRISE_R,
        E_SWEAT_R,
        E_UNCLEAR_R,
        E_UNIFLA_R,
        E_UPSET_R,
        NUM
    };
    REFLECT_NESTED_ENUM(E, TOUCH, BEAM01, DAMAGED_NUMBER, CRITICAL, BG, GACHA, GACHA_CHARA, SCRATCH_SCRATCH,
        SCRATCH__RADIAL_LIGHT, E_ANGRY, E_ANNOY, E_ANXIERY, E_EERIE, E_EXCLAMATION, E_FLOWERS, E_HEART,
        E_MAGIC, E_NOTES, E_NOTES02, E_NOTICE, E_QUESTION, E_SHINE, E_SILENCE, E_SURPRISE, E_SWEAT, E_UNCLEAR,
        E_UNIFLA, E_UPSET, E_ANGRY_R, E_ANNOY_R, E_ANXIERY_R, E_EERIE_R, E_EXCLAMATION_R, E_FLOWERS_R,
        E_HEART_R, E_MAGIC_R, E_NOTES_R, E_NOTES02_R, E_NOTICE_R, E_QUESTION_R, E_SHINE_R, E_SILENCE_R,
        E_SURPRISE_R, E_SWEAT_R, E_UNCLEAR_R, E_UNIFLA_R, E_UPSET_R)

    // Called with the id of the effect that has ended, or that has reached the end of its frame loop.
    using onEffectEndCallback = engine::Callback<void(int)>;
    using Template = engine::Template;
    using Vec3 = engine::Vec3;
    using Text = std::string;

    // Which animation of the object plays: the one of that number, or of that name.
    struct Motion {
        Motion(int index) : index(index) {}
        Motion(Text name) : name(std::move(name)) {}
        Motion(const char* name) : name(name) {}
        int index = -1;
        Text name;
    };

    // --- once: the effect goes when its animation has ended ---

    static constexpr int FRONT = 10; // the layer above all screens

    int shotEffect(E effect, Vec3 position, Vec3 scale, int index, onEffectEndCallback ended);
    int shotEffect(E effect, Vec3 position, int index, onEffectEndCallback ended) {
        return shotEffect(effect, position, {1, 1, 1}, index, ended);
    }
    int shotEffect(const Text& bundle, const Text& asset, Vec3 position, Vec3 scale, int index,
        onEffectEndCallback ended, int layer) {
        return shotEffect(find(bundle, asset), position, scale, index, ended, layer);
    }
    int shotEffect(const Text& bundle, const Text& asset, const Text& animation, Vec3 position, Vec3 scale,
        onEffectEndCallback ended) {
        return shotEffect(bundle, asset, animation, position, scale, {}, nullptr, ended, FRONT);
    }
    int shotEffect(const Text& bundle, const Text& asset, const Text& animation, Vec3 position, Vec3 scale,
        Vec3 rotation, engine::Object* parent, onEffectEndCallback ended, int layer) {
        return shotEffect(find(bundle, asset), animation, position, scale, rotation, parent, ended, layer);
    }
    int shotEffect(
        const Template& kind, Vec3 position, Vec3 scale, int index, onEffectEndCallback ended, int layer) {
        return place(kind, {position, scale, {}, layer}, index, false, ended);
    }
    int shotEffect(const Template& kind, const Text& animation, Vec3 position, Vec3 scale, Vec3 rotation,
        engine::Object* parent, onEffectEndCallback ended, int layer) {
        return place(kind, {position, scale, rotation, layer, parent}, animation, false, ended);
    }

    // --- again and again, until it is hidden ---

    int showEffect(E effect, Vec3 position, int index, onEffectEndCallback ended = {});
    int showEffect(
        const Text& bundle, const Text& asset, Vec3 position, Motion motion, onEffectEndCallback ended = {}) {
        return showEffect(find(bundle, asset), position, motion, ended);
    }
    int showEffect(const Text& bundle, const Text& asset, int layer, Vec3 position, int index,
        onEffectEndCallback ended = {}) {
        return showEffect(find(bundle, asset), layer, position, index, ended);
    }
    int showEffect(const Template& kind, Vec3 position, Motion motion, onEffectEndCallback ended = {}) {
        return place(kind, {position}, motion, true, ended);
    }
    int showEffect(const Template& kind, int layer, Vec3 position, int index, onEffectEndCallback ended = {},
        engine::Object* parent = nullptr) {
        return place(kind, {position, {1, 1, 1}, {}, layer, parent}, index, true, ended);
    }

    // --- by id; one that is not there, or no longer, does nothing ---

    // Goes at once, and its callback doesn't come. With reverberation it plays to its end first, and calls back.
    void hideEffect(int id, bool reverberation);
    engine::Object* getEffectObject(int id) const;
    // Other pictures for the effect, by the number of its own texture. Only in the frame in which it was
    // placed.
    void setSwapImage(int id, std::map<int, engine::TexturePtr> images);
    // When it reaches the end frame, it goes back to the start frame, again and again. The first time it calls
    // back: `reached`, which takes the place of the effect's own callback, or else that one.
    void setFrameLoop(int id, int start, int end, onEffectEndCallback reached = {});
    void resetFrameLoop(int id);
    // Jumps there, and then repeats without end.
    void setFrame(int id, int frame);

    // --- objects without an id, which the caller plays and removes ---

    engine::Object* create(E effect, Vec3 position, engine::Object* parent);
    engine::Object* showTemplateInEffect(const Template& kind, Vec3 position) {
        return kind.make(&object(), position);
    }

    // --- taps anywhere on the screen ---

    // Nothing else is touched until it is set off.
    void setOnTouch(engine::Callback<void()> tapped);
    void setOffTouch();

    engine::Ref<engine::Object> m_ScreenTouch;

    void start() override;
    void frame() override;
    void lateFrame() override;
    void onDown(engine::Vec2 position) override; // marks it

    REFLECT(CEffectManager, m_ScreenTouch)

private:
    struct Place {
        Vec3 position;
        Vec3 scale{1, 1, 1};
        std::optional<Vec3> rotation = {}; // none: that of the template, as for the layer
        std::optional<int> layer = {};
        engine::Object* parent = nullptr; // none: the manager
    };
    struct CEffect {
        engine::Ref<engine::Object> obj;
        Motion motion;
        bool loop;
        onEffectEndCallback callback;
        bool isOfLoop = false; // the callback came with the frame loop, and goes with it
        engine::Ref<engine::AnimationPlayer> root = {}; // none until it has begun
        std::optional<std::pair<int, int>> frameLoop = {};
        std::map<int, engine::TexturePtr> swapImages = {};
    };

    static Template find(const Text& bundle, const Text& asset);
    static Template find(E effect);
    int place(const Template& kind, const Place& place, Motion motion, bool loop, onEffectEndCallback ended);
    CEffect* effect(int id);
    void begin(int id, CEffect& effect);
    void playFrom(int id, CEffect& effect, int frame, int times);
    void holdFrameLoop(int id, CEffect& effect);
    void update(int id);

    int EFFECT_INDEX = 1; // the next id
    std::map<int, CEffect> m_Effects;
    Template m_touchEffect;
};
