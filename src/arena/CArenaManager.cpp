/*
 * Holds which arena is chosen and where back leads, for the screens of the arena section. On entry
 * it drops the supporter, works out the way back and opens the top screen; on leaving it saves the
 * decks and the changed skills.
 */
#include "arena/CArenaManager.h"

#include "arena/CArenaTopController.h"
#include "data/CData.h"
#include "deck/CDeckManager.h"
#include "shell/scenes/CInnerManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "unit/skills/SkillChanges.h"

void CArenaManager::created() {
    engine::Newest<CArenaManager>::set(*this);
}

const CTArenaData* CArenaManager::getActiveArena() {
    // Before a choice selectId is empty, and the lookup is made with that empty id. Callers have
    // to check for null.
    return I() ? CData::I()->getArenaData(I()->selectId) : nullptr;
}

const CTArenaData* CArenaManager::getPermanentArena() {
    return CData::I()->getArenaDataInType(CTArenaData::Type::PERMANENT);
}

const CTArenaData* CArenaManager::getRankingArena() {
    return CData::I()->getArenaDataInType(CTArenaData::Type::RANKING);
}

void CArenaManager::StackCallback(engine::Object& me, engine::Object* obj, engine::Callback<void()> callback,
    CGlobalNavigation::TITLE title) {
    CGlobalNavigation::I()->OpenScreenOver(me, obj, title, std::move(callback));
}

// --- coming and going ---

// Nobody takes a supporter into the arena.
void CArenaManager::onSceneActiveBefore() {
    CSave::I()->SetSupportUnit(nullptr);
}

void CArenaManager::onSceneActiveAfter() {
    const SceneParamsRef params = CInnerManager::I()->GetSceneParams();
    const std::string beforeBattle = CSceneManager::I()->getSceneParams()->text("from", "questMenu");
    // The parameters of this inner screen come first, then those of the whole scene, which a
    // battle hands back, and last "questMenu".
    from_ = params ? params->text("from", beforeBattle) : beforeBattle;
    // Before the top, which may open a level above it at once.
    CGlobalNavigation::I()->StackCallback(
        then([this] { CInnerManager::OpenScreen(from_); }), CGlobalNavigation::arena);
    GetArenaTop();
}

void CArenaManager::onSceneDeactiveBefore() {
    CDeckManager::SaveDeck();
    saveChangedSkills();
}
