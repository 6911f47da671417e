/*
 * Puts the quest menu's panel on and off the screen and binds its fixed buttons.
 */
#include "quest/CQuestMenuUI.h"

#include "data/CData.h"
#include "engine/ui/Button.h"
#include "net/CNetwork.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CInnerManager.h"

void CQuestMenuUI::ShowQuestMenu() {
    object().setActive(true);
    // The panel itself is active by now; the slide belongs to its child, and a panel without one
    // just appears.
    if (engine::Object* menu = object().find("Menu"))
        if (auto* slide = menu->get<CCommonAction>()) slide->Show(CCommonAction::RIGHT);
    CData::I()->LoadSkillData({});
}

void CQuestMenuUI::HideQuestMenu() {
    CGlobalNavigation::I()->Pop();
    object().setActive(false);
}

void CQuestMenuUI::setCallbackToMenu() {
    const auto button = [this](const std::string& name) {
        const engine::Object* found = object().find("Menu/Main/List/" + name + "/Button");
        return found ? found->get<engine::Button>() : nullptr;
    };
    if (engine::Button* map = button("1"))
        map->click.add(this, [] { CInnerManager::I()->CanvasButtonBattle(); });
    engine::Button* const rivals = button("2");
    if (!rivals) return;
    // Whatever was bound before goes first, so one click sends one request however often this
    // method runs. The reply needs no work here, hence the empty callback.
    rivals->click.clear();
    rivals->click.add(
        this, [this] { CNetwork::I()->ArenaRivals(underLoading(then([](int, const auto&) {}))); });
}
