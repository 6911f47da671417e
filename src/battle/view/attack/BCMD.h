// Plays the script of a skill: commands that move the fighters and the camera, show effects and numbers, and
// end it. It is a node, and lasts as long as its script says. What still moves then, such as a recoil or the way
// home, goes on in a node of its own.
#pragma once

#include "battle/rules/Exchange.h"
#include "battle/view/attack/CBattlerData.h"
#include "battle/view/attack/CommandScript.h"
#include "engine/scene/Template.h"
#include "toolkit/action/Node.h"

#include <map>
#include <set>

namespace Vel {

class BCMD : public Node, public std::enable_shared_from_this<BCMD> {
public:
    // Who fights, on which stage.
    struct Cast {
        engine::Ref<engine::Object> battleParent, innerCamera, bg; // the stage, its camera and its scenery
        engine::Ref<engine::Object> ago, dgo;                      // the fighters' figures
        CBattlerData* db = nullptr;                                // the defender as the panel shows it
        Combatant *au = nullptr, *du = nullptr;
        std::vector<Combatant*> dl; // the defenders of an area; they are on the map
        std::vector<Exchange::CBattleProcess> battleProcessList;
        TilePos targetTile;
        bool leftToRight = true;
        engine::Template cutin;
    };

    static std::shared_ptr<BCMD> create(const DataStore& script, Cast cast);

    void update(float delta) override;

    // For after the script: so many seconds, in which its last movements run out.
    NodeRef runOut(float seconds);

private:
    class RunOut;
    static constexpr int FPS = 30;

    void frameUpdate();
    void AnimationUpdate(float delta);
    void endWithoutCommand();

    void Play(const CommandScript& command);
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

    // What a command may name: "attack", "defence", "center", "unit[1]", "tile", or the id of an effect.
    engine::Object* getTarget(const std::string& name) const;
    Combatant* getTargetUnit(const std::string& name) const;
    engine::Vec3 getAnchorPos(const CommandScript& command) const;
    engine::Vec3 basePos(const std::string& anchor) const;
    static float frameToSec(int frames) { return float(frames) / FPS; }
    float forwards() const { return cast_.leftToRight ? 1.0f : -1.0f; }

    Cast cast_;
    ScriptFrames bcmdScript;
    int frameNo = 0;
    std::set<int> playedFrames;
    std::map<std::string, engine::Ref<engine::Object>> m_Effects; // by the ids that the script gives them
    std::vector<NodeRef> AnimationList;
    std::map<const engine::Object*, NodeRef> reactions_; // the latest of each figure
    engine::Ref<engine::Object> objCutin;
};

} // namespace Vel
