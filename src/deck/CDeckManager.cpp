/*
 * Leads the player from the deck menu into an editor and back. Entering the scene shows the menu
 * and loads the skill data, and only then opens what the scene parameters name. Both editors pass
 * through enter, which hides the menu and stacks the way back to it. Leaving the scene sends the
 * changes first and destroys the open editor afterwards.
 */
#include "deck/CDeckManager.h"

#include "data/CData.h"
#include "deck/CSupportDeck.h"
#include "deck/DeckEditor.h"
#include "net/CNetwork.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CInnerManager.h"
#include "state/CSave.h"
#include "unit/skills/SkillChanges.h"

using Title = CGlobalNavigation::TITLE;

CDeckManager* CDeckManager::I() {
    const CInnerManager* const screens = CInnerManager::I();
    return screens && screens->Deck ? screens->Deck->get<CDeckManager>() : nullptr;
}

// --- the menu ---

void CDeckManager::onSceneActiveAfter() {
    deckMenu = GetDeckMenuObject()->get<CDeckMenuUI>();
    CGlobalNavigation::I()->StackCallback(then([] { CInnerManager::OpenScreen("home"); }), Title::deck);
    deckMenu->ShowDeckMenu();
    // Not every way here has loaded them.
    CData::I()->LoadSkillData(then([this] {
        // The data may arrive after the screen is gone, so both are checked before an editor opens
        // over the menu.
        if (isRunning() && deckMenu) openWanted();
    }));
}

// What the way here asked for.
void CDeckManager::openWanted() {
    const SceneParamsRef wanted = CInnerManager::I()->GetSceneParams();
    if (!wanted) return;
    const auto returnTo = [this](const std::string& screen) {
        CGlobalNavigation::I()->StackCallback(
            then([screen] { CInnerManager::OpenScreen(screen); }), Title::defence);
    };
    if (wanted->has("defence")) {
        ShowDeckEdit(DECK_TYPE::DEFENCE);
        // Stacked after the callback that ShowDeckEdit has just left, which leads to the deck
        // menu.
        returnTo("questMenu");
    }
    if (wanted->has("fromArena"))
        returnTo(wanted->text("fromArena"));
    else
        deckMenu->SelectDeckMenu(wanted->text("menu"));
}

// Units may have got other skills where they grow.
void CDeckManager::onSceneDeactiveBefore() {
    SaveDeck();
    saveChangedSkills();
}

void CDeckManager::paused(bool isPaused) {
    const bool hasGuest = CSave::I()->isInTutorial(); // whom the server doesn't know
    // Coming back to the front sends nothing, and neither does a pause in the tutorial.
    if (isPaused && !hasGuest) onSceneDeactiveBefore();
}

// --- the editor ---

void CDeckManager::ShowDeckEdit(DECK_TYPE type) {
    COverlayManager::I()->SetShowingDeckType(type);
    deckEditView = ShowDeckEditView();
    deckEditView->get<DeckEditor>()->open(type);
    enter(type == DECK_TYPE::DEFENCE ? Title::defence : Title::deck, {});
}

void CDeckManager::ShowSupportDeckEdit() {
    deckEditView = GetSupportDeckEditView();
    deckEditView->get<CSupportDeck>()->SetDeck();
    // Back from here sends the deck at once, while the other editor leaves its changes until the
    // screen is left or the app pauses.
    enter(Title::deck, {engine::nobody, [] { SaveDeck(); }});
}

void CDeckManager::enter(Title title, engine::Callback<void()> left) {
    deckMenu->object().setActive(false);
    deckEditView->get<CCommonAction>()->Show(CCommonAction::RIGHT);
    // left runs while the editor still exists; ShowDeckEdit passes an empty one.
    CGlobalNavigation::I()->StackCallback(then([this, left] {
        left();
        HideDeckEdit();
        deckMenu->ShowDeckMenu();
    }),
        title);
}

void CDeckManager::HideDeckEdit() {
    // Also called when the scene is left, and then the player may be in the menu with no editor
    // open.
    if (deckEditView) deckEditView->destroy();
}

// Without changes nothing is sent. Those that did not arrive go with the next request.
void CDeckManager::SaveDeck() {
    const auto saved = [](int) {
        // The answer may come when the overlay is gone.
        if (COverlayManager* const overlay = COverlayManager::I()) overlay->UpdateHomeHeader();
    };
    CNetwork::I()->ChangeDeck(underLoading(CNetwork::Done(engine::nobody, saved)));
}
