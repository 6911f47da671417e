/*
 * Prepares the inherited deck screen for the arena, then leads on to the rivals. Pressing the
 * button sends the decks to the server, and only its reply opens the next screen, which differs
 * between the two kinds of arena. Coming back from there runs resetView again.
 */
#include "arena/CArenaDeckController.h"

#include "arena/CArenaManager.h"
#include "arena/CArenaSelectTargetController.h"
#include "engine/draw/Image.h"
#include "net/CNetwork.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/UnderLoading.h"

namespace {

// Only the ranking arena has one.
std::string specialRule() {
    const CTArenaData* const arena = CArenaManager::getActiveArena();
    return arena && arena->type == CTArenaData::Type::RANKING ? arena->specialRule : "--";
}

} // namespace

void CArenaDeckController::start() {
    m_deckType = DECK_TYPE::ARENA;
    m_arenaRule = specialRule();
    OnDeckMemberChanged(false);
    setDeckEditView();
    resetView();
}

// The ranking arena has a ground of its own.
void CArenaDeckController::resetView() {
    const CTArenaData* const arena = CArenaManager::getActiveArena();
    // An alpha of 0 makes this object's own image invisible in the permanent arena; in the ranking
    // arena it stays as the template has it.
    if (arena && arena->type == CTArenaData::Type::PERMANENT)
        object().get<engine::Image>()->color = {1, 1, 1, 0};
}

void CArenaDeckController::buttonSelectTarget() {
    CNetwork::I()->ChangeDeck(underLoading(then([this](int) {
        // The reply can come after the player has left this screen, and then nothing may be opened
        // over it.
        if (!isRunning()) return;
        COverlayManager::I()->UpdateHomeHeader();
        showTarget();
    })));
}

void CArenaDeckController::showTarget() {
    const CTArenaData* const arena = CArenaManager::getActiveArena();
    if (!arena) return;
    const bool isRanking = arena->type == CTArenaData::Type::RANKING;
    CArenaManager::StackCallback(object(), isRanking ? GetArenaSelectRanking() : GetArenaSelectPermanent(),
        then([this] { resetView(); }), CGlobalNavigation::oponent_select);
}
