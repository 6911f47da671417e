// Plays the script of a skill: for each frame, commands that move the fighters and the camera, show effects
// and numbers, and end it.
#pragma once

#include "battle/rules/Exchange.h"
#include "battle/view/CBattlerData.h"
#include "engine/scene/Template.h"
#include "toolkit/DataStore.h"
#include "toolkit/action/Node.h"

#include <map>

namespace Vel {

class BCMD : public Node {
public:
    // Who fights, on which stage.
    struct Cast {
        engine::Ref<engine::Object> battleParent, innerCamera, bg; // the stage, its camera and its scenery
        engine::Ref<engine::Object> ago, dgo;                      // the fighters' figures
        CBattlerData *ab = nullptr, *db = nullptr;                 // as the panel shows them
        Combatant *au = nullptr, *du = nullptr;
        std::vector<Combatant*> dl; // the defenders of an area
        std::vector<Exchange::CBattleProcess> battleProcessList;
        TilePos targetTile;
        bool leftToRight = true;
        engine::Template cutin;
    };

    // The script is the player's own from here on: its loop is played once for each hit.
    static std::shared_ptr<BCMD> create(DataRef script, Cast cast);

    void update(float delta) override;

private:
    static constexpr int FPS = 30;

    struct CommandScript;

    void UpdateLoopFrame();
    void frameUpdate();
    void AnimationUpdate(float delta);
    void PlayFrame(const Value::List& commands);
    void _PlayMove(const CommandScript& command);
    void _PlayCamera(const CommandScript& command);
    void _PlayEffect(const CommandScript& command);
    void _PlayCutin(const CommandScript& command);
    void _PlayAnime(const CommandScript& command);
    void _PlayDamage(const CommandScript& command);
    void _PlayFlush(const CommandScript& command);
    void _PlayBg(const CommandScript& command);
    void _PlayVoice(const CommandScript& command);
    void _PlaySE(const CommandScript& command);
    void _PlayEnd();
    engine::Object* getTarget(const std::string& name) const;
    engine::Vec3 getAnchorPos(const CommandScript& command) const;
    Combatant* getTargetUnit(const std::string& name) const;

    Cast cast_;
    DataRef bcmdScript;
    int frameNo = 0;
    std::vector<int> playedFrames;
    std::map<std::string, engine::Ref<engine::Object>> m_Effects; // by the ids that the script gives them
    std::vector<NodeRef> AnimationList;
    engine::Ref<engine::Object> objCutin;
};

} // namespace Vel
