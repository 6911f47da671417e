/*
 * Shows the list of deck kinds and hands the chosen row on to CDeckManager.
 */
#include "deck/CDeckMenuUI.h"

#include "deck/CDeckManager.h"
#include "shell/overlay/CCommonAction.h"

void CDeckMenuUI::ShowDeckMenu() {
    object().setActive(true);
    engine::Object* const list = object().find("List");
    auto* const slide = list ? list->get<CCommonAction>() : nullptr;
    // Without a list that can slide, the menu is just shown.
    if (!slide) return;
    slide->SetDestination({0, list->position().y});
    slide->Show(CCommonAction::RIGHT);
}

void CDeckMenuUI::SelectDeckMenu(const std::string& name) {
    // A name other than these three opens nothing, so the menu stays.
    if (name == "DeckEdit") CDeckManager::I()->ShowDeckEdit(DECK_TYPE::QUEST);
    if (name == "SupportDeck") CDeckManager::I()->ShowSupportDeckEdit();
    if (name == "Defence") CDeckManager::I()->ShowDeckEdit(DECK_TYPE::DEFENCE);
}
