// The battle's scene: its field, its units, and the parts that carry the battle from its set-up to its end.
// Each part has a file of its own, in course/ or orders/, and does one thing; together they share what stands
// here and in BattleState.
//
// Parameters: "mapId" and "difficulty" (from 1) are the battle's; "fromTitle" goes on with the one that the
// device keeps. "arenaEnemys", a std::vector<std::string>, makes it a battle of the arena, "arenaId".
//
//     auto* battle = CBattleInnerManager::I();
//     battle->selection.SelectUserUnit(unit);
#pragma once

#include "battle/course/ActionEntry.h"
#include "battle/course/BattleEnd.h"
#include "battle/course/BattlePause.h"
#include "battle/course/BattleSetUp.h"
#include "battle/course/BattleTutorial.h"
#include "battle/course/CBattleAIController.h"
#include "battle/course/ContinueHeal.h"
#include "battle/course/PauseLog.h"
#include "battle/course/TurnLoop.h"
#include "battle/field/CBattleEnemyUnit.h"
#include "battle/field/CBattleMakeMapChip.h"
#include "battle/field/CBattleMapMoving.h"
#include "battle/field/CBattleMapObjectUnit.h"
#include "battle/field/CBattleMapTile.h"
#include "battle/field/CBattleTileTouch.h"
#include "battle/field/CBattleUserUnit.h"
#include "battle/orders/BattleMenu.h"
#include "battle/orders/FieldColors.h"
#include "battle/orders/FieldSelection.h"
#include "battle/orders/Formation.h"
#include "battle/orders/MysteryTargeting.h"
#include "battle/orders/UnitDrag.h"
#include "battle/rules/BattleState.h"
#include "engine/Newest.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Template.h"

class CBattleController;
class CBattleOverlayMain;

class CBattleInnerManager : public Vel::Action, public BattleState {
public:
    // The running battle's; none outside of one.
    static CBattleInnerManager* I() { return engine::Newest<CBattleInnerManager>::get(); }

    // --- the course of the battle ---

    BattleSetUp setUp{*this};
    TurnLoop turns{*this};
    ActionEntry actions{*this};
    ContinueHeal continueHeal{*this};
    BattleEnd ending{*this};
    BattlePause pause{*this};
    PauseLog pauseLog{*this};
    BattleTutorial tutorial{*this};

    // --- what the player does on the field, and sees there ---

    FieldSelection selection{*this};
    UnitDrag drag{*this};
    MysteryTargeting mystery{*this};
    Formation formation{*this};
    FieldColors colors{*this};
    BattleMenu menu{*this};

    // --- what stands on the field, in the order of the teams ---

    std::vector<engine::Ref<CBattleUserUnit>> m_UserUnits;
    std::vector<engine::Ref<CBattleEnemyUnit>> m_EnemyUnits;
    std::vector<engine::Ref<CBattleMapObjectUnit>> m_MapObjectUnits;
    engine::Ref<CBattleController> battleController; // on the same object
    engine::Ref<CBattleOverlayMain> m_BattleMainUI;

    // Ends what the player has begun: no unit, target or marker is selected, and the tiles are marked anew.
    void clearSelection();

    // Counts one more treasure, and shows the count on the footer.
    void setTresure();
    // Changes what a layer of the map shows on a tile.
    void chengeChip(int layer, TilePos tile, int chipIndex);

    // --- the scene's own objects and templates ---

    engine::Ref<CBattleMapMoving> mapObjParent;
    engine::Ref<engine::SpriteRenderer> mapBGSprite;
    engine::Ref<engine::Object> TilesParent, UnitParent, Mask, dangerAreaParent;
    engine::Ref<CBattleTileTouch> battleTileScroll;
    engine::Ref<CBattleMakeMapChip> makeMapChip;
    engine::Ref<engine::Camera> innerCamera;
    engine::Ref<CBattleAIController> userAIController, enemyAIController;
    engine::Template TileTemplate, UnitTemplate;
    engine::Template BattleOverlayBlackTemplate, BattleMainTemplate, BattleOptionTemplate,
        BattleDeckCheckTemplate, BattleContinueHealTemplate, ShopPopupTemplate, BattleResultTemplate,
        BattleArenaResultTemplate, BattleArenaResultRankingTemplate;

    void created() override;
    void start() override;
    void frame() override;

    REFLECT(CBattleInnerManager, mapObjParent, mapBGSprite, TilesParent, UnitParent, Mask, dangerAreaParent,
        battleTileScroll, makeMapChip, innerCamera, userAIController, enemyAIController, TileTemplate,
        UnitTemplate, BattleOverlayBlackTemplate, BattleMainTemplate, BattleOptionTemplate,
        BattleDeckCheckTemplate, BattleContinueHealTemplate, ShopPopupTemplate, BattleResultTemplate,
        BattleArenaResultTemplate, BattleArenaResultRankingTemplate)
};
