/*
 * Joins the slots on screen to CSave by way of the picker. created gives the buttons of each
 * element their handlers; a choice made in the picker calls SetDeck, which reads the slots again
 * and redraws them all. No copy of the deck is held here.
 */
#include "deck/CSupportDeck.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/Unit.h"
#include "deck/SupportSlot.h"
#include "deck/UnitView.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"
#include "toolkit/touch/LButton.h"

void CSupportDeck::created() {
    parts::write(*Profile, "ID", CSave::I()->GetDisplayId());
    parts::write(*Profile, "Message", CSave::I()->getMessage());
    picker->list().covered = object().find("Page");
    picker->marksBeforeAnswer = false;
    picker->changed = then([this] { SetDeck(); });
    for (const Element element : SupportSlot::ELEMENTS) listenTo(element);
}

void CSupportDeck::start() {
    CSceneManager::I()->ShowFunctionalTutorialHelp(FUNCTIONAL_TUTORIAL_FLAG::SUPPORT_DECK, false);
}

void CSupportDeck::listenTo(Element element) {
    // The handlers share this slot and ask it for its unit or equipment at the press, not when
    // they are added.
    const auto slot = std::make_shared<SupportSlot>(element);
    // The template must have a button on the place itself and on its children "character" and
    // "equip", as none of them is checked.
    const engine::Object& place = *Deck->find(engine::enumName(element));
    auto& empty = *place.get<Vel::LButton>();
    auto& unit = *place.find("character")->get<Vel::LButton>();
    auto& equipment = *place.find("equip")->get<Vel::LButton>();
    empty.click.add(this, [this, slot] { picker->chooseUnit(slot); });
    unit.click.add(this, [this, slot] { picker->chooseUnit(slot); });
    unit.OnLongPress.add(this, [this, slot] { picker->ShowCardDetail(slot->unit()); });
    equipment.click.add(this, [this, slot] { picker->chooseEquipment(slot); });
    equipment.OnLongPress.add(this, [this, slot] { picker->ShowEquipDetail(slot->equipment()); });
}

void CSupportDeck::SetDeck() {
    const CData& data = *CData::I();
    for (const Element element : SupportSlot::ELEMENTS) {
        const SupportSlot slot(element);
        const auto card = slot.unit();
        const auto unit = data.getCharacterDataWithStatus(card.get());
        const engine::Object& place = *Deck->find(engine::enumName(element));
        // Without a card the slot is drawn all the same, at lv.0.
        showSupportSlot(place, unit, "lv." + std::to_string(card ? card->level : 0),
            data.getEquipDataWithStatus(slot.equipment().get()));
        // card is read only when a unit was found, as an empty slot has none.
        parts::show(place, "sp_attack", unit && CSave::I()->IsSpAttackCard(card->tid));
    }
}

void CSupportDeck::DissmissDeck() {
    CSave::I()->DismissFriendDeck();
    // This does not go through the picker, so the redraw is asked for here.
    SetDeck();
}
