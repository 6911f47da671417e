/*
 * Puts up the menu of the "equip" screen, swaps it for a panel and back, and sells marked
 * equipment. The open panel is held in unit, which slideIn sets and HideUnit empties, so closing
 * needs no knowledge of which one it is. Ways back are stacked on CGlobalNavigation, the one home
 * lowest. A sale goes from the marks in sellList through a dialog to sellMarked, which sends the
 * ids.
 */
#include "unit/CEquipManager.h"

#include "data/CData.h"
#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/effects/TouchBlock.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CInnerManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSaveEquip.h"
#include "unit/CUnitModel.h"
#include "unit/equipment/CEquipModel.h"
#include "unit/items/CSellItemDialog.h"
#include "unit/items/CitemRepositoryModel.h"
#include "unit/skills/SkillChanges.h"

using Title = CGlobalNavigation::TITLE;

CEquipManager* CEquipManager::I() {
    const CInnerManager* const screens = CInnerManager::I();
    return screens && screens->Equip ? screens->Equip->get<CEquipManager>() : nullptr;
}

// --- coming and going ---

void CEquipManager::onSceneActiveAfter() {
    menu = GetEquipMenu()->get<CEquipUI>();
    COverlayManager::I()->SetSelected({});
    CGlobalNavigation::I()->StackCallback(
        then([] { CInnerManager::OpenScreen("home"); }), Title::unit_enhance);

    const SceneParamsRef wanted = CInnerManager::I()->GetSceneParams();
    if (!wanted || !wanted->has("showUnitModel")) return menu->showEquipUI();
    // The menu is left out here; the first step back brings it in, and the second leads home.
    ShowUnit({});
    CGlobalNavigation::I()->StackCallback(menu->then([menu = menu] { menu->BackToMenu(); }), Title::enhance);
}

void CEquipManager::onSceneDeactiveBefore() {
    saveChangedSkills();
}

// --- the panels ---

void CEquipManager::slideIn(engine::Object* panel, engine::Callback<void()> arrived) {
    unit = panel;
    // Made before the panel moves, the block lives in the callback until the slide is over, and
    // ends before arrived is called.
    const auto end = [block = std::make_shared<TouchBlock>(), arrived] {
        block->end();
        arrived();
    };
    panel->get<CCommonAction>()->Show(CCommonAction::RIGHT, then(end));
}

// The slide waits for the data and then for CUnitModel to finish building, so the panel doesn't
// come in half filled.
void CEquipManager::ShowUnit(engine::Callback<void()> arrived) {
    const engine::Ref<engine::Object> screen = GetUnitObject();
    CData::I()->LoadCharacterEvolution(then([this, screen, arrived] {
        if (!screen) return; // the player has gone elsewhere
        screen->get<CUnitModel>()->SetUnit(
            nullptr, true, then([this, screen, arrived] { slideIn(screen.get(), arrived); }));
    }));
}

void CEquipManager::ShowEquip() {
    engine::Object* const screen = GetEquipObject();
    screen->get<CEquipModel>()->SetEquip(nullptr, true);
    slideIn(screen);
}

void CEquipManager::ShowItemList() {
    engine::Object* const panel = GetitemRepositoryObject();
    panel->get<CitemRepositoryModel>()->showEquipList();
    slideIn(panel);
}

void CEquipManager::HideUnit() {
    if (!unit) return;
    // Emptied at once, so that a second call during the slide does nothing.
    const engine::Ref<engine::Object> leaving = std::exchange(unit, {});
    leaving->get<CCommonAction>()->Hide(CCommonAction::LEFT, then([leaving] {
        if (leaving) leaving->destroy();
    }));
}

// --- selling ---

void CEquipManager::AddSellList(const std::shared_ptr<CSaveEquip>& piece) {
    if (!piece) return;
    // Looked up before the limit: with 20 marked, a 21st is ignored, but a marked one can still be
    // taken off.
    if (sellList.contains(piece->id))
        sellList.remove(piece->id);
    else if (GetListCount() < MAX_SELL_NUM)
        sellList.set(piece->id, piece);
}

void CEquipManager::SellEquip(engine::Callback<void()> sold, engine::Callback<void()> cancelled) {
    // With nothing marked, neither callback comes.
    if (sellList.empty()) return;
    Pieces pieces;
    for (const auto& [id, piece] : sellList) pieces.push_back(piece);
    auto& dialog = *GetSellItemDialog()->get<CSellItemDialog>();
    dialog.SetDialog(pieces, then([this, sold] { sellMarked(sold); }), std::move(cancelled));
    dialog.appear();
}

// Reads the list again rather than the pieces given to the dialog, so the marks must not change in
// between. After a failure, sold is called as well.
void CEquipManager::sellMarked(engine::Callback<void()> sold) {
    CNetwork::Texts ids;
    for (const auto& [id, piece] : sellList) ids.push_back(id);
    const auto tell = [sold](int result) {
        const bool isSold = result == NET_OK;
        CSceneManager::I()->showSingleDialog(isSold ? "武器売却" : "武器売却失敗",
            isSold ? "武器を売却しました" : "武器の売却に失敗しました " + std::to_string(result),
            {engine::nobody, [sold](int) { sold(); }});
    };
    CNetwork::I()->SellEquip(ids, underLoading(then(tell)));
}
