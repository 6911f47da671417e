/*
 * Puts the normal picture of a unit into one image and switches its own object on and off to open
 * and close.
 */
#include "shell/character/CCharacterViewer.h"

#include "data/CData.h"
#include "data/Unit.h"
#include "engine/draw/Image.h"
#include "net/CResource.h"
#include "shell/overlay/COverlayManager.h"
#include "state/CSaveCard.h"

void CCharacterViewer::SetCharacter(const std::string& characterId) {
    const CTCharacter* unit = CData::I()->getCharacterData(characterId);
    if (!unit) return;
    Character->get<engine::Image>()->sprite =
        CResource::I()->getCharacterSprite(unit->resourceId, CHARA_FACE::NORMAL);
    // Last, so that the picture of the unit before is not seen.
    object().setActive(true);
}

void CCharacterViewer::CloseSelf() {
    object().setActive(false);
}

void COverlayManager::ShowCharacterViewer(const CSaveCard& card) {
    Modal->find("charaViewer")->get<CCharacterViewer>()->SetCharacter(card.tid);
}
