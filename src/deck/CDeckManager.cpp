#include "deck/CDeckManager.h"

#include "net/CNetwork.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CInnerManager.h"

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
    openWanted();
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
        returnTo("questMenu");
    }
    if (wanted->has("fromArena"))
        returnTo(wanted->text("fromArena"));
    else
        deckMenu->SelectDeckMenu(wanted->text("menu"));
}

// --- the editor ---

void CDeckManager::ShowDeckEdit(DECK_TYPE type) {
    deckMenu->object().setActive(false);
    deckEditView = ShowDeckEditView()->get<DeckEditor>();
    COverlayManager::I()->SetShowingDeckType(type);
    deckEditView->open(type);
    deckEditView->object().get<CCommonAction>()->Show(CCommonAction::RIGHT);
    CGlobalNavigation::I()->StackCallback(then([this] {
        HideDeckEdit();
        deckMenu->ShowDeckMenu();
    }),
        type == DECK_TYPE::DEFENCE ? Title::defence : Title::deck);
}

void CDeckManager::HideDeckEdit() {
    if (deckEditView) deckEditView->object().destroy();
}

// Without changes nothing is sent. Those that did not arrive go with the next request.
void CDeckManager::SaveDeck() {
    const auto saved = [](int) {
        if (COverlayManager* const overlay = COverlayManager::I()) overlay->UpdateHomeHeader();
    };
    CNetwork::I()->ChangeDeck(underLoading(CNetwork::Done(engine::nobody, saved)));
}
