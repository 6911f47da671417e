/*
 * Fills in the menu's texts and turns its buttons into calls on the battle's menu part. Closing,
 * auto play and a confirmed retreat also remove this menu, while the deck check leaves it in
 * place.
 */
#include "battle/view/CBattleOption.h"

#include "battle/CBattleInnerManager.h"
#include "data/TableTexts.h"
#include "shell/dialogs/Confirm.h"

void CBattleOption::setMapData(const std::string& title, const std::string& info,
    const std::string& win_condition, const std::string& lose_condition, int turn) {
    Title->text = title;
    Info->text = info;
    Turn->text = std::to_string(turn);
    Win->text = "勝利条件:" + nameOfCondition(win_condition, "???");
    Lose->text = "敗北条件:" + nameOfCondition(lose_condition, "???");
}

void CBattleOption::closeButton() {
    CBattleInnerManager::I()->menu.optionButtonClose();
    object().destroy();
}

void CBattleOption::giveupButton() {
    confirm("撤退", "撤退しますか？", then([this] {
        // The menu may have been closed while the question was open; then the answer no longer
        // counts.
        if (!isAlive()) return;
        CBattleInnerManager::I()->menu.optionButtonGiveUp();
        object().destroy();
    }));
}

void CBattleOption::AutoButton() {
    // The battle is told that the menu has closed before auto play is asked for.
    CBattleInnerManager::I()->menu.optionButtonClose();
    CBattleInnerManager::I()->menu.buttonRecommend();
    object().destroy();
}

void CBattleOption::DeckCheckButton() {
    CBattleInnerManager::I()->menu.showDeckCheck();
}
