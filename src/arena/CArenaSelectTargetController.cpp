/*
 * Shows the player's standing and up to three rivals, and starts the fight against the chosen one.
 * Opening the popup for the rights leads through its callback to buttonSelectBattle and
 * IntoArenaBattle, which asks the server and changes to the battle scene only if it agrees. The
 * rivals are kept in m_Rivals, and a slot number is an index into both that list and SLOTS. Coming
 * back from a screen opened here runs resetView, which fetches the rivals again.
 */
#include "arena/CArenaSelectTargetController.h"

#include "arena/ArenaStanding.h"
#include "arena/CArenaChallengeRightsPopup.h"
#include "arena/CArenaManager.h"
#include "arena/CArenaRankingController.h"
#include "arena/CArenaResultController.h"
#include "arena/CArenaRewardController.h"
#include "data/CData.h"
#include "data/Period.h"
#include "data/Unit.h"
#include "engine/ui/Button.h"
#include "net/CNetwork.h"
#include "net/CResource.h"
#include "net/NetResult.h"
#include "shell/dialogs/Confirm.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"

using engine::Object;
using Title = CGlobalNavigation::TITLE;

namespace {

// In the order in which the server sends the rivals.
constexpr const char* SLOTS[] = {
    "OpponentSelect/lowGrade", "OpponentSelect/middleGrade", "OpponentSelect/highGrade"};

bool isOver(const std::string& end) {
    return !CData::IsOpen({}, dateOrNow(end));
}

} // namespace

void CArenaSelectTargetController::resetView() {
    if (const CTArenaData* const arena = CArenaManager::getActiveArena()) {
        if (arena->type == CTArenaData::Type::RANKING) RankingView();
        if (arena->type == CTArenaData::Type::PERMANENT) PermanentView();
    }
    CNetwork::I()->ArenaRivals(underLoading(then([this](int, const auto& rivals) {
        if (!isRunning()) return;
        // Without a list in the reply the old rivals go too, so that all slots are emptied and
        // nobody can be challenged from stale data.
        m_Rivals = rivals.value_or(CNetwork::Rewards());
        RivalsView();
    })));
}

// --- the player ---

void CArenaSelectTargetController::PermanentView() {
    const ArenaStanding standing(CTArenaData::Type::PERMANENT);
    if (!standing) return;
    const Object& frame = *object().find("frame");
    standing.showFloor(frame);
    standing.showPoints(frame);
    standing.showStreak(frame);
}

void CArenaSelectTargetController::RankingView() {
    const ArenaStanding standing(CTArenaData::Type::RANKING);
    if (!standing) return;
    parts::write(object(), "RankingFrame/nowRanking/floor", standing.rank());
    standing.showPoints(*object().find("RankingFrame"));
    // In this arena the streak's parts lie directly under the screen, while the permanent one has
    // them inside its frame.
    standing.showStreak(object());
}

// --- the rivals ---

void CArenaSelectTargetController::RivalsView() {
    // Gives back the icons of the rivals shown so far; showLeader then collects those of the new
    // ones.
    releaseIcons();
    for (size_t slot = 0; slot < std::size(SLOTS); ++slot) {
        const Object& place = *object().find(SLOTS[slot]);
        // A slot beyond the end of a short list is treated like an empty one: its button is locked
        // and its texts become dashes.
        const Vel::DataRef rival = slot < m_Rivals.size() ? m_Rivals[slot] : nullptr;
        place.find("battleButton")->get<engine::Button>()->setInteractable(rival != nullptr);
        parts::show(place, "icon", rival != nullptr);
        parts::write(place, "level", rival ? rival->String("rank") : "--");
        parts::write(place, "name", rival ? rival->String("name") : "--");
        if (rival) showLeader(place, *rival);
    }
    const ArenaStanding ranking(CTArenaData::Type::RANKING);
    // The record alone is enough, since the rule comes from the arena's data and doesn't need the
    // ranking.
    if (ranking.record) parts::write(object(), "OpponentSelect/SpecialRule", ranking.arena->specialRule);
}

// One that the tables don't know keeps the picture that is there.
void CArenaSelectTargetController::showLeader(const Object& place, const Vel::DataStore& rival) {
    const Vel::DataRef leader = rival.Data("leader");
    const CTCharacter* const unit = leader ? CData::I()->getCharacterData(leader->String("tid")) : nullptr;
    if (!unit) return;
    parts::setPicture(place, "icon", CResource::I()->getProtectCharaIcon(unit->resourceId));
    // Each icon taken is noted once, even if two rivals have the same leader, so that every
    // getProtectCharaIcon is matched by one deleteProtectCharaIcon.
    usingCharaIcon.push_back(unit->resourceId);
}

// Not before the pictures change or go: others draw into the cells that are free.
void CArenaSelectTargetController::releaseIcons() {
    CResource* const resource = CResource::I();
    // The exchange empties the list before anything is released, so a second call finds nothing to
    // give back twice. Without a CResource the ids are just dropped.
    for (const std::string& id : std::exchange(usingCharaIcon, {}))
        if (resource) resource->deleteProtectCharaIcon(id);
}

// --- into the fight ---

void CArenaSelectTargetController::buttonArenaChallengeRights(int slot) {
    Object* const popup = CSceneManager::I()->showArenaChallengeRightsDialog();
    if (!popup) return;
    popup->get<CArenaChallengeRightsPopup>()->SetInformation(slot, CData::I()->getArenaTicketBonus(),
        then([this](int chosen, int rights) { buttonSelectBattle(chosen, rights); }));
}

void CArenaSelectTargetController::buttonSelectBattle(int slot, int rights) {
    const CTArenaData* const arena = CArenaManager::getActiveArena();
    // The popup hands the slot back later, so the arena and the slot are checked at this moment
    // against the rivals now in the list.
    if (!arena || !isRunning() || slot < 0 || slot >= int(m_Rivals.size())) return;
    if (const Vel::DataRef rival = m_Rivals[size_t(slot)]) IntoArenaBattle(rights, slot, *arena, *rival);
}

void CArenaSelectTargetController::IntoArenaBattle(
    int rights, int slot, const CTArenaData& arena, const Vel::DataStore& rival) {
    const std::string userId = rival.String("userId");
    std::vector<std::string> enemies;
    // Each of the four names joins the user's id and one frame value: user "u7" with "31" in
    // frame1 gives "u7_31".
    for (const char* frame : {"frame1", "frame2", "frame3", "frame4"})
        enemies.push_back(userId + "_" + rival.String(frame));

    // The values are captured as copies because the reply comes later, when m_Rivals may already
    // hold other rivals.
    const auto started = [this, enemies, arenaId = arena.id, end = arena.enddate](int result) {
        if (!isRunning()) return;
        // Too few rights lead to the recovery dialog, with the popup still open. Other negative
        // results above NET_ERRORS_BELOW bring the notice only if the arena's end has passed.
        if (result == NET_TOO_FEW_RIGHTS)
            CSceneManager::I()->showArenaStaminaRecoverDialog();
        else if (result < 0 && result > NET_ERRORS_BELOW && isOver(end))
            notice("ランキング闘技場", "開催期間外です");
        if (result != NET_OK) return;
        // Read before the scene changes, because CArenaManager exists only within the menu scene.
        CSave::I()->SetPrevSceneName(CArenaManager::I()->from());
        CSceneManager::I()->showScene(
            "battle_inner", sceneParams({{"arenaEnemys", enemies}, {"arenaId", arenaId}}));
    };
    CNetwork::I()->StartArena(rights, slot, arena.id, userId, rival.Int("idx"), underLoading(then(started)));
}

// --- the other ways on ---

void CArenaSelectTargetController::open(Object* screen, Title title) {
    CArenaManager::StackCallback(object(), screen, then([this] { resetView(); }), title);
}

void CArenaSelectTargetController::buttonRankingDetail() {
    open(GetArenaRanking(), Title::ranking);
}

void CArenaSelectTargetController::buttonResult() {
    open(GetArenaResultDefence(), Title::arena);
}

void CArenaSelectTargetController::buttonReward() {
    open(GetArenaReward(), Title::arena_reward);
}

void CArenaSelectTargetController::buttonRankingReward() {
    // Opens the same screen as buttonReward, but on the ranking tab.
    open(openRankingReward(), Title::arena_reward);
}
