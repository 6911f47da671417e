/*
 * Picks the dialog by the kind of list. `fill` goes in as the callback for a confirmed choice, not
 * as the one for closing, so closing the dialog without a choice doesn't run it.
 */
#include "shell/lists/ListDialogs.h"

#include "shell/scenes/CSceneManager.h"

void chooseOrder(Listed what, engine::Callback<void()> fill) {
    if (what == Listed::UNITS)
        CSceneManager::I()->showCardSortDialog("キャラクターソート", std::move(fill));
    else
        CSceneManager::I()->showEquipSortDialog("武器ソート", std::move(fill));
}

void chooseFilter(Listed what, engine::Callback<void()> fill) {
    if (what == Listed::UNITS)
        CSceneManager::I()->showCardFilterDialog("絞り込み", std::move(fill));
    else
        CSceneManager::I()->showEquipFilterDialog("絞り込み", std::move(fill));
}
