#include "quest/CQuestMenuUI.h"

#include "data/CData.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/scenes/CGlobalNavigation.h"

void CQuestMenuUI::ShowQuestMenu() {
    object().setActive(true);
    if (engine::Object* menu = object().find("Menu"))
        if (auto* slide = menu->get<CCommonAction>()) slide->Show(CCommonAction::RIGHT);
    CData::I()->LoadSkillData({});
}

void CQuestMenuUI::HideQuestMenu() {
    CGlobalNavigation::I()->Pop();
    object().setActive(false);
}
