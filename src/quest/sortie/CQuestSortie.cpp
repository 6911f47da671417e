/*
 * Runs the stop before a quest battle, where the player looks through the decks and goes on or
 * back. ShowQuestSortie keeps the battle, which may be null, and the difficulty for the deck
 * pages, the detail popup and Sortie. Turning a page and changing a deck both end in
 * OnDeckMemberChanged, which sets whether the sortie button can be pressed. Both ways out slide
 * the object away and destroy it, but only going back saves the decks here.
 */
#include "quest/sortie/CQuestSortie.h"

#include "deck/CDeckFrameCompact.h"
#include "deck/CDeckManager.h"
#include "deck/DeckPager.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Button.h"
#include "quest/CQuestManager.h"
#include "quest/sortie/CBattleDetail.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "state/CSave.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

namespace {

constexpr float SLIDE_SECONDS = 0.2f;

} // namespace

void CQuestSortie::ShowQuestSortie(
    const CTBattleData* battle, int difficulty, engine::Callback<void()> closeCallback) {
    // A support unit chosen earlier must not come along into this battle.
    CSave::I()->SetSupportUnit(nullptr);
    m_Data = battle;
    m_difficulty = difficulty;
    // Starts one slide's way to the left and moves to the middle; slideOut goes on to the right.
    object().setPosition({-engine::Canvas::slideWay(), 0});
    runAction(Vel::MoveTo::create(&object(), {}, SLIDE_SECONDS));
    // No way back is stacked in the tutorial, and Sortie returns before its Pop there, so the two
    // stay matched.
    if (!CSave::I()->isInTutorial())
        CGlobalNavigation::I()->StackCallback(then([this, closeCallback] {
            CloseSelf();
            closeCallback();
        }),
            CGlobalNavigation::quest_confirm);
    setDeckEditView();
    OnDeckMemberChanged(false);
}

void CQuestSortie::ShowBattleDetail() {
    engine::Object* const popup = m_Data ? GetBattleDetailObject() : nullptr;
    if (popup) popup->get<CBattleDetail>()->ShowQuestDetailPopup(m_Data->id, m_difficulty);
}

// --- the decks ---

void CQuestSortie::setDeckEditView() {
    const auto draw = [this](engine::Object& page, int index) {
        auto& frame = *page.get<CDeckFrameCompact>();
        frame.SetOnDeckChangeCallback(then([this](bool isChanged) { OnDeckMemberChanged(isChanged); }));
        frame.arenaRule = m_arenaRule;
        frame.SetDeckFrame(m_Data ? m_Data->id : "", m_difficulty, index, m_deckType);
    };
    object().get<DeckPager>()->open(DeckFrameTemplate, DECK_TYPE::QUEST, then(draw));
}

void CQuestSortie::turn(int step) {
    object().get<DeckPager>()->turn(step);
    OnDeckMemberChanged(false);
}

// Nobody fights without a leader.
void CQuestSortie::OnDeckMemberChanged(bool) {
    const CSave& save = *CSave::I();
    const auto* deck = save.getDeck(DECK_TYPE::QUEST, save.GetActiveDeckIndex(DECK_TYPE::QUEST));
    // The first card is the leader, and "0" marks an empty place: a deck of "0", "12" can't go.
    const bool hasLeader = deck && !deck->cardIds.empty() && deck->cardIds.front() != "0";
    object().find("sortie")->get<engine::Button>()->setInteractable(hasLeader);
    COverlayManager::I()->UpdateHomeHeader();
}

// --- away from here ---

void CQuestSortie::Sortie() {
    if (CSave::I()->isInTutorial()) // which starts the battle itself
        return COverlayManager::I()->showMiniLoading();
    // Drops the entry stacked on opening, since this way out must not call closeCallback.
    CGlobalNavigation::I()->Pop();
    slideOut();
    // The request for the battle carries the changes of the decks.
    if (CQuestManager* screen = CQuestManager::I()) screen->IntoBattle(m_Data ? m_Data->id : "");
}

void CQuestSortie::CloseSelf() {
    slideOut();
    CDeckManager::SaveDeck();
}

// Its darkness goes gently: the map shows until the battle's loading view is there.
void CQuestSortie::slideOut() {
    // Destroyed only at the end of the sequence, as the slide still moves the object.
    runAction(
        Vel::Sequence::create({Vel::MoveTo::create(&object(), {engine::Canvas::slideWay(), 0}, SLIDE_SECONDS),
            Vel::Callback::create(this, [this] { object().destroyLater(); })}));
    runAction(Vel::FadeTo::create(object().find("shade"), 0, SLIDE_SECONDS));
}
