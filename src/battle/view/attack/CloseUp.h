// The stage of the close-ups, in front of the map: the fighters slide in, whoever attacks gets ready and plays
// the script of the skill, and both leave. Something moves all the time, and the view never jumps.
#pragma once

#include "battle/view/attack/CBattleBGAnimation.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Template.h"
#include "toolkit/action/Sequence.h"

class CBattleController;

namespace Vel {
class BCMD;
}

class CloseUp : public engine::Component {
public:
    static constexpr engine::Vec3 AT_REST{0, 0, 20}, PARENT_SCALE_DOWN{0.6f, 0.6f, 0.6f};
    static constexpr engine::Vec3 LeftPosIn{-4.4f, -4.5f, 0}, RightPosIn{4.4f, -4.5f, 0};
    static constexpr engine::Vec3 LeftPosOut{-8.4f, -4.5f, 0}, RightPosOut{8.4f, -4.5f, 0};

    void reset(); // as it stands at rest

    // Each does what has to be done now, and returns the movements, one after the other. A figure that is
    // missing is left out.
    std::vector<Vel::NodeRef> enter(CBattleController& action);
    std::vector<Vel::NodeRef> attack(CBattleController& action);
    Vel::NodeRef leave(CBattleController& action);
    void clear(); // the figures go

    // Brings a point of a stage to the middle of the screen.
    static std::shared_ptr<Vel::Spawn> lookAt(
        engine::Object* stage, engine::Vec3 point, float scale, float seconds, Vel::Ease ease);

    // The figures keep their places; who attacks changes.
    void swapFighters() { std::swap(m_AttackerObject, m_DefencerObject); }

    engine::Ref<engine::Object> battleParent; // with the children "Center", "back_color" and "front_color"
    engine::Ref<CBattleBGAnimation> bgAnim;
    engine::Ref<engine::Camera> InnerCamera;
    engine::Template CutinTemplate;
    REFLECT(CloseUp, battleParent, bgAnim, InnerCamera, CutinTemplate)

private:
    Vel::NodeRef getReady(bool isLeft);
    // Plays a skill's script with the fighters of the action.
    std::shared_ptr<Vel::BCMD> AnimationByScript(CBattleController& action);

    engine::Ref<engine::Object> m_AttackerObject, m_DefencerObject;
};
