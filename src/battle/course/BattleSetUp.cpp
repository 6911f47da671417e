/*
 * Builds a battle from the scene's parameters and the loaded map, and opens it. start() prepares
 * the views and notes what is wanted; PhaseInitial() then runs make(), which spreads the tiles,
 * the picture and the units over several frames. begin() checks that everything came, sets up what
 * needs both teams complete, and starts the opening, at whose end the first phase is set.
 * isResumed_, wantedMap_ and m_OverlayBlack carry what start() found over to these later steps.
 */
#include "battle/course/BattleSetUp.h"

#include "battle/CBattleInnerManager.h"
#include "battle/field/CBattleDangerAreaMesh.h"
#include "battle/field/coords.h"
#include "battle/rules/CBattleLog.h"
#include "battle/view/Banner.h"
#include "battle/view/CBattleFooter.h"
#include "battle/view/CBattleOverlayMain.h"
#include "data/Battle.h"
#include "data/CData.h"
#include "data/Enemy.h"
#include "engine/Log.h"
#include "net/CResource.h"
#include "shell/dialogs/CCardStatusView.h"
#include "shell/effects/CAudio.h"
#include "shell/effects/CEffectManager.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/Log.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"
#include "toolkit/touch/LInnerTouchManager.h"

using PHASE = BattleState::PHASE;
using Positions = std::vector<CActiveMapData::Position>;

namespace {

constexpr const char* FIRST_MAP = "100_010_010_010"; // ships with the client

// How the battle is won, in large letters.
const char* victoryBanner(std::string_view winCondition) {
    // A condition that is not listed falls through to the general banner below: 110005 gives
    // 14_victory_condion, an unlisted one 02_victory_condion. An empty condition does not get
    // here, since playOpening() shows no banner for it.
    static constexpr std::pair<std::string_view, const char*> BANNERS[] = {
        {"120000", "10_victory_condion"},
        {"110004", "13_victory_condion"},
        {"110005", "14_victory_condion"},
        {"110006", "15_victory_condion"},
        {"110007", "16_victory_condion"},
        {"110008", "17_victory_condion"},
        {"110009", "18_victory_condion"},
        {"110010", "19_victory_condion"},
    };
    for (const auto& [condition, banner] : BANNERS)
        if (condition == winCondition) return banner;
    return "02_victory_condion";
}

// None, with a line in the log, for more units than the map has places.
std::optional<TilePos> startTile(
    const BattleState& battle, const Positions& places, size_t index, const std::string& id) {
    // The index is tested before it is used. A place for which the field has no tile counts as no
    // place, too, so the tiles must have been made before.
    if (index < places.size() && battle.getBattleTile(tilePos(places[index]))) return tilePos(places[index]);
    Vel::C::LOG_E("battle: the map has no place for " + id);
    return std::nullopt;
}

} // namespace

// --- before the first frame ---

void BattleSetUp::start() {
    COverlayManager::I()->showMiniLoading();
    battle.playerTutorialFlag = CSave::I()->GetTutorialFlag();
    SetOverlayView();

    const CSceneManager::Params held = CSceneManager::I()->getSceneParams();
    const SceneParams& params = *held;
    // The parameter counts from 1 and the battle from 0: 3 becomes 2, and a missing one is taken
    // as 1 and becomes 0.
    battle.m_Difficulty = params.number("difficulty", 1) - 1;
    isResumed_ = params.has("fromTitle");
    // Only the first half of the repair. The second needs the units and follows in firstPhase().
    if (isResumed_) battle.pauseLog.RepairByDictionaryPreMake();
    const Vel::DataRef log = isResumed_ ? CSave::I()->getPauseLog() : nullptr;
    // The id in the pause log goes before the scene's. It is kept for isComplete(), which compares
    // it with the map that was really loaded.
    wantedMap_ = log ? log->String("mapId") : params.text("mapId");
    // The presence of this list alone makes it an arena battle; makeEnemyUnits() then takes its
    // ids instead of those in the line-up.
    if (const auto* enemies = params.get<std::vector<std::string>>("arenaEnemys")) {
        battle.m_bArena = true;
        battle.m_strArenaId = params.text("arenaId");
        battle.m_ArenaEnemys = *enemies;
    }
    CBattleFooter::I()->setAllMysteryButtonEnable(!battle.isArena());
}

void BattleSetUp::SetOverlayView() {
    COverlayManager& overlay = *COverlayManager::I();
    overlay.showHeader(COverlayManager::BATLE_STATUS, false);
    overlay.showFooter(COverlayManager::BATTLE, false);
    LInnerTouchManager::I()->ResetInnerCamera();
    m_OverlayBlack = overlay.showTemplateInModal(battle.BattleOverlayBlackTemplate, {}, true, true);

    if (engine::Object* const view = overlay.showTemplateInMain(battle.BattleMainTemplate, {}, true, true))
        battle.m_BattleMainUI = view->get<CBattleOverlayMain>();
    // Without the main view there is neither a button to wire up nor a scroll to hand to the map.
    if (!battle.m_BattleMainUI) return;
    battle.m_BattleMainUI->setMysteryButton({&battle, [this] { battle.mystery.DecideMystery(); }});
    battle.m_BattleMainUI->enableMysteryButton(false);
    battle.mapObjParent->setScroll(battle.m_BattleMainUI->getScroll());
}

// --- the whole of it ---

void BattleSetUp::PhaseInitial() {
    // Leaves the present phase at once, or the next frame would start a second make() beside the
    // first.
    battle.m_ePhase = PHASE::WAIT;
    battle.run(make());
}

// Each wait gives a frame back, so that the screen is not frozen for the whole of the work. The
// order matters: setMapInit() makes the tiles on which startTile() looks for places, and begin()
// counts on both teams being complete.
engine::Routine BattleSetUp::make() {
    setMapInit();
    co_await engine::nextFrame();
    makeMapPicture();
    co_await engine::nextFrame();
    makeMapObjectUnits();
    engine::Routine userUnits = makeUserUnits();
    co_await userUnits;
    co_await engine::nextFrame();
    makeEnemyUnits();
    co_await engine::nextFrame();
    begin();
}

void BattleSetUp::begin() {
    CCardStatusView::FirstQuestInfo();
    COverlayManager::I()->hideMiniLoading();

    // Has to come before the record is used: the next line dereferences a pointer that only this
    // check has proved to be set.
    if (!isComplete()) return leave();
    const CTBattleDetail& detail = *battle.getBattleDetail();
    makeComputerPlayers(detail.ai_move);
    makeUserLeaderSkill();
    // For a resumed battle this call also runs the second half of the repair. So it comes when the
    // units and their leader skill are in place, and before the footer takes over the turn count.
    const std::optional<PHASE> first = firstPhase();
    if (!first) {
        CSceneManager::I()->showScene("tutorial", nullptr);
        return;
    }
    prepareFooter();
    // The opening is a routine of its own and may still be waiting or playing while the lines
    // below run.
    battle.run(open(detail.win_condition, *first));
    for (Combatant* unit : battle.m_UserTeam.living()) unit->MysteryCountFix();
    CBattleLog::I()->addGameStartLog();
    // Comes last, so that the first entry describes a battle that is set up completely.
    battle.pauseLog.SetPauseLog();
}

// The ids name the weights by which each side chooses who acts next.
void BattleSetUp::makeComputerPlayers(const std::string& enemyWeights) {
    const std::string userWeights = "100000";
    // Own team first, then the opponents, and the weights in the same order; hence both pairs
    // change places in the second call.
    battle.userAIController->initTeam(battle.m_UserTeam, battle.m_EnemyTeam, userWeights, enemyWeights);
    battle.enemyAIController->initTeam(battle.m_EnemyTeam, battle.m_UserTeam, enemyWeights, userWeights);
}

void BattleSetUp::prepareFooter() {
    CBattleFooter& footer = *CBattleFooter::I();
    footer.setUserTeam(&battle.m_UserTeam);
    footer.resetAllMysteryGauge();
    footer.setTurnCount(battle.m_nTurnCount);
    footer.changeButtonAutoOn(false);
    footer.enableAutoButton(true);
    footer.enableChangeFormationButton(battle.m_nTurnCount == 0); // nobody has moved yet
}

// The map of another battle is still there when its own did not come.
bool BattleSetUp::isComplete() const {
    // An empty id means that no particular map was asked for, and accepts the loaded one.
    // Otherwise the ids must be equal. Map objects and the picture are not asked for, as a battle
    // can begin without them.
    const bool isItsMap = wantedMap_.empty() || wantedMap_ == battle.m_MapData->id;
    return isItsMap && battle.getBattleDetail() && !battle.m_UserTeam.units.empty() &&
           !battle.m_EnemyTeam.units.empty();
}

void BattleSetUp::leave() {
    Vel::C::LOG_E("battle: no record, map, units or enemies of " +
                  (wantedMap_.empty() ? battle.m_MapData->id : wantedMap_));
    // Leaves by toMenu() and not by way of END_BATTLE, which would delete the pause log: a battle
    // that could not be loaded this time can still be resumed later.
    CSceneManager::I()->showSingleDialog("確認", "バトルを読み込めませんでした\n前の画面に戻ります",
        battle.then([this](int) { battle.ending.toMenu(); }));
}

// None when the tutorial has no battle for the player now.
std::optional<PHASE> BattleSetUp::firstPhase() {
    // A resumed battle goes by the phase from its pause log, whatever the tutorial flag says.
    if (isResumed_) {
        battle.pauseLog.m_bRepairDictionary = true;
        battle.pauseLog.RepairByDictionaryPostMake();
        return battle.pauseLog.firstPhase();
    }
    switch (battle.playerTutorialFlag) {
    case TUTORIAL_FLAG::FINISH: return PHASE::TURN_START;
    case TUTORIAL_FLAG::BATTLE1:
    case TUTORIAL_FLAG::BATTLE2: return PHASE::TUTORIAL_INITIAL;
    default: return std::nullopt;
    }
}

// A battle that is brought back may have something to tell first.
engine::Routine BattleSetUp::open(std::string winCondition, PHASE first) {
    // The condition is passed by value because this routine goes on after begin() has returned,
    // when a reference might no longer hold.
    engine::Routine answered = CSceneManager::I()->untilDialogsAreAnswered();
    co_await answered;
    CEffectManager::I()->setOnTouch({}); // until the first turn begins
    playOpening(winCondition, first);
}

void BattleSetUp::playOpening(const std::string& winCondition, PHASE afterwards) {
    // An action of its own, so the banner that follows does not wait for the fade. Switching the
    // black view off at the end takes it out of the way altogether.
    const auto uncover = [this] {
        battle.runAction(Vel::Sequence::create(
            {Vel::FadeTo::create(m_OverlayBlack, 0, 0.3f), Vel::SetActive::create(m_OverlayBlack, false)}));
    };
    // Until this runs the phase is still WAIT, which keeps the first turn from starting under the
    // banners.
    const auto begin = [this, afterwards] { battle.m_ePhase = afterwards; };
    battle.colors.ResetTileMovableColor();
    // With no condition to announce, both banners are left out and the first phase begins while
    // the black is still fading.
    if (winCondition.empty()) {
        uncover();
        return begin();
    }
    // The black goes to half in 0.3 seconds and stays there behind the victory banner. Then it
    // fades to nothing while the start banner plays, and only after that banner does the phase
    // change.
    battle.runAction(Vel::Sequence::create({
        Vel::FadeTo::create(m_OverlayBlack, 0.5f, 0.3f), // the field shows through, and the loading view goes
        playBanner(victoryBanner(winCondition)),
        Vel::Callback::create(&battle, uncover),
        playBanner("03_battle_start"),
        Vel::Callback::create(&battle, begin),
    }));
}

// --- the field ---

void BattleSetUp::setMapInit() {
    // Gives the tiles something to be built from when no map is loaded. If another one was wanted,
    // isComplete() still notices by the id and the battle is left.
    if (!CData::I()->getActiveMapData()) CData::I()->debug_setActiveMapDataWithLocal(FIRST_MAP);
    battle.m_MapData = CData::I()->getActiveMapData();
    const CActiveMapData& map = *battle.m_MapData;
    if (const CTBattleData* const data = CData::I()->getActiveMapBattleData())
        CAudio::I()->playBGM(data->main_bgm, true, true);
    battle.mapObjParent->setMapSize(map.w, map.h);
    if (!map.maps.empty())
        battle.mapObjParent->AnimationMoveTo({map.maps[0].anchor_x, map.maps[0].anchor_y}, false);
    makeTiles(map);
    if (auto* const danger = battle.dangerAreaParent->get<CBattleDangerAreaMesh>())
        danger->init(map.w, map.h);
}

// A battle can be fought without it.
void BattleSetUp::makeMapPicture() {
    const CTBattleData* const data = CData::I()->getActiveMapBattleData();
    const auto chips = CData::I()->getActiveMapBg();
    // Whatever is missing here costs the picture alone; make() goes on with the units.
    if (!data || !chips || !chips->contains("display")) return;
    const CActiveMapData& map = *battle.m_MapData;
    engine::guarded("battle_map_bg", [&] {
        battle.makeMapChip->init(map.w, map.h, CResource::I()->getMapBGTexture(data->bg_image), *chips);
    });
}

void BattleSetUp::makeTiles(const CActiveMapData& map) {
    // One empty column for each x, which also drops tiles from before. The inner loop fills a
    // column from y = 0 upwards, so that m_MapTiles[x][y] is the tile at (x, y): a field of 2 by 2
    // is made as (0,0), (0,1), (1,0), (1,1). Another order would break that lookup.
    battle.m_MapTiles.assign(size_t(map.w), {});
    for (int x = 0; x < map.w; ++x)
        for (int y = 0; y < map.h; ++y) {
            engine::Object* const object =
                battle.TileTemplate.make(battle.TilesParent.get(), getTilePos({x, y}));
            object->setName(std::to_string(x) + "_" + std::to_string(y));
            auto* const tile = object->get<CBattleMapTile>();
            tile->x = x;
            tile->y = y;
            tile->data = battle.getTile(0, x, y);
            battle.m_MapTiles[size_t(x)].push_back(tile);
        }
}

template <class Unit>
Unit& BattleSetUp::makeUnit() {
    // The template supplies the object, and the kind of unit is added to it as a component. The
    // battle is set here, before the caller runs init(), which gives the unit its identity and its
    // place.
    Unit& unit = battle.UnitTemplate.make(battle.UnitParent.get())->add<Unit>();
    unit.battle = &battle;
    return unit;
}

void BattleSetUp::makeMapObjectUnits() {
    if (!battle.lineUp()) return;
    const Positions& places = battle.lineUp()->objectsFirstPos;
    for (const std::string& id : battle.lineUp()->map_objects) {
        const CTMapObject* const data = CData::I()->getMapObjectData(id);
        if (!data) continue;
        // Counts the objects made and not the ids read, so an unknown id takes up no place: of A,
        // an unknown one and C, C gets index 1 and the second place.
        const int index = int(battle.m_MapObjects.size());
        const auto place = startTile(battle, places, size_t(index), id);
        // Going on would be of no use: the index has not moved, so each later object would ask for
        // the same place again.
        if (!place) return;
        auto& unit = makeUnit<CBattleMapObjectUnit>();
        unit.init(index, id, id, data->resourceId, *place, getTileSize());
        battle.m_MapObjects.push_back(&unit);
        battle.m_MapObjectUnits.emplace_back(&unit);
    }
}

// --- the player's side ---

std::vector<BattleSetUp::Member> BattleSetUp::members() {
    const CSave& save = *CSave::I();
    std::vector<Member> members;
    const auto* const decks = save.getDeck().deck.find(DECK_TYPE::QUEST);
    const int active = save.GetActiveDeckIndex(DECK_TYPE::QUEST);
    // The cast covers both ends: -1 turns into a huge number and fails like an index past the last
    // deck. Then the supporter, if there is one, is the only member.
    if (decks && size_t(active) < decks->size()) {
        CSaveSingleDeck& deck = *(battle.m_UserTeam.activeDeck = (*decks)[size_t(active)]);
        if (battle.playerTutorialFlag == TUTORIAL_FLAG::BATTLE2) giveFirstEquipment(deck);
        // The frame is the slot in the deck and is kept as it is, even when slots before it give
        // no member.
        for (int frame = 0; frame < int(deck.cardIds.size()); ++frame) {
            auto card = save.getCardData(deck.cardIds[size_t(frame)]);
            // Dummy data fills in for a card that the save does not have, but in the tutorial
            // alone; elsewhere such a slot is passed over.
            if (!card && battle.isTutorial()) card = save.getDummyCardData(deck.cardIds[size_t(frame)]);
            if (card) members.push_back({frame, card});
        }
    }
    if (const auto supporter = save.GetSupportUnit())
        members.push_back({int(members.size()), supporter, true});
    return members;
}

// The second guided battle shows what equipment is good for.
void BattleSetUp::giveFirstEquipment(CSaveSingleDeck& deck) {
    const auto& equipment = CSave::I()->getEquipList().list;
    // Both lists may be empty, and then the deck stays as it is. It is a reference to the active
    // deck, so the equipment is entered there and not in a copy.
    if (!equipment.empty() && !deck.equipIds.empty()) deck.equipIds[0] = equipment[0]->id;
}

engine::Routine BattleSetUp::makeUserUnits() {
    if (!battle.lineUp()) co_return;
    CBattleTeam& team = battle.m_UserTeam;
    for (const auto& [frame, card, isFriend] : members()) {
        const CTCharacter* const data = CData::I()->getCharacterData(card->tid);
        if (!data) {
            Vel::C::LOG_E("battle: no unit " + card->tid);
            continue;
        }
        // Places go by the number of units made, not by the frame, so that a member left out
        // leaves no gap: with slots 0 and 2 filled, the second unit has frame 2 but stands on
        // place 1.
        const auto place = startTile(battle, battle.lineUp()->userFirstPos, team.units.size(), card->id);
        if (!place) co_return;
        co_await engine::nextFrame();
        auto& unit = makeUnit<CBattleUserUnit>();
        unit.m_cardData = card;
        unit.m_bIsFriend = isFriend;
        unit.init(frame, card->id, card->tid, data->resourceId, *place, getTileSize());
        unit.myTeam = &team;
        unit.enemyTeam = &battle.m_EnemyTeam;
        // Has to be asked before the unit joins the team below. The first unit that is made leads,
        // so if slot 0 gives none, the next one takes over.
        unit.isLeader = team.units.empty();
        if (unit.isLeader) team.leaderUnit = &unit;
        if (isFriend) team.friendUnit = &unit;
        team.units.push_back(&unit);
        battle.m_UserUnits.emplace_back(&unit);
    }
}

void BattleSetUp::makeUserLeaderSkill() {
    const Combatant* const leader = battle.m_UserTeam.leaderUnit;
    const CTCharacter* const data = leader ? CData::I()->getCharacterData(leader->characterId) : nullptr;
    if (!data) return;
    const CTSkillData* const skill = CData::I()->getSkillData(data->leader);
    // Goes to all of the player's units, the leader and the supporter included.
    for (const auto& unit : battle.m_UserUnits) unit->ApplyLeaderSkill(skill);
}

// --- the enemies ---

void BattleSetUp::makeEnemyUnits() {
    if (!battle.lineUp()) return;
    // An arena battle brings its own enemies, but they stand on the places of the map's line-up.
    const auto& ids = battle.isArena() ? battle.m_ArenaEnemys : battle.lineUp()->enemys;
    // Index and place follow the list here, unlike on the player's side: if the second id is
    // unknown, the third enemy still gets index 2 and the third place.
    for (size_t i = 0; i < ids.size(); ++i)
        if (const auto place = startTile(battle, battle.lineUp()->enemyFirstPos, i, ids[i]))
            AddEnemyUnit(int(i), ids[i], *place); // the place of an unknown one stays empty
}

CBattleEnemyUnit* BattleSetUp::AddEnemyUnit(int index, const std::string& enemyId, TilePos pos) {
    const CTEnemyData* const data = CData::I()->getEnemyData(enemyId);
    // Tested before anything is made, so that an unknown id leaves no object on the field and no
    // entry in the team.
    if (!data) return nullptr;
    auto& unit = makeUnit<CBattleEnemyUnit>();
    unit.init(index, data->id, data->resourceId, data->resourceId, pos, getTileSize());
    unit.myTeam = &battle.m_EnemyTeam;
    unit.enemyTeam = &battle.m_UserTeam;
    battle.m_EnemyTeam.units.push_back(&unit);
    battle.m_EnemyUnits.emplace_back(&unit);
    return &unit;
}
