/*
 * Draws one deck from CSave into the page and turns its buttons into changes of the save.
 * SetDeckFrame() remembers its arguments and draws every part; redraw() repeats it with the same
 * ones after a change. Units and equipment are chosen in a SlotPicker, made at first use, which
 * reports back through its changed and closed callbacks. Decks are read and edited under
 * deckType(), while the header goes by m_type, so that an arena page can show a quest deck under
 * the arena's rule.
 */
#include "deck/CDeckFrameCompact.h"

#include "data/Battle.h"
#include "data/CData.h"
#include "data/Equip.h"
#include "data/Quest.h"
#include "data/Skill.h"
#include "data/TableTexts.h"
#include "data/Unit.h"
#include "deck/CSupportListUI.h"
#include "deck/DeckNameField.h"
#include "deck/DeckSlot.h"
#include "deck/SlotPicker.h"
#include "deck/TutorialGuest.h"
#include "deck/UnitView.h"
#include "engine/draw/Image.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"
#include "toolkit/touch/LButton.h"

using engine::Object;

namespace {

// Whom the player may choose beside the own units: somebody in the tutorial's lesson on decks alone.
std::shared_ptr<CSaveCard> lentUnit() {
    // Null outside that lesson, and the card list is then left alone. In the lesson the guest also
    // joins the save's card list, with each call.
    const auto guest = CSave::I()->GetTutorialFlag() == TUTORIAL_FLAG::DECK ? tutorialGuest() : nullptr;
    if (guest) CSave::I()->m_save.cardList.AddDummy(guest);
    return guest;
}

} // namespace

void CDeckFrameCompact::start() {
    isDeckChanged = false;
}

void CDeckFrameCompact::SetDeckFrame(
    const std::string& battleId, int difficulty, int deckIndex, DECK_TYPE type) {
    // The members come first, because deckType() and the drawing methods below read them. redraw()
    // passes m_battleId itself, and assigning a string to itself leaves it as it is.
    m_battleId = battleId;
    m_difficulty = difficulty;
    m_index = deckIndex;
    m_type = type;
    const CSaveSingleDeck* const found = CSave::I()->getDeck(deckType(), m_index);
    // A deck that the save does not have is drawn as a default one, so the page needs no case of
    // its own.
    const CSaveSingleDeck deck = found ? *found : CSaveSingleDeck();

    showHeader();
    // The index counts from 0 and the label from 1: index 0 is shown as "デッキ1".
    parts::write(*PartyName, "text", "デッキ" + std::to_string(m_index + 1));
    parts::write(*PartyName, "party", deck.name);
    for (int frame = 0; frame < int(std::min(Frames.size(), deck.cardIds.size())); ++frame) showFrame(frame);
    showSkills();
    showSupporter();
}

// --- the battle, or the rule of the arena ---

void CDeckFrameCompact::showHeader() {
    const bool isQuest = m_type == DECK_TYPE::QUEST;
    parts::show(*Information, "quest_BattleTitle", isQuest);
    parts::show(*Information, "arena_SpecialRule", !isQuest);
    parts::write(*Information, "arena_SpecialRule/Text", arenaRule);
    parts::show(object(), "Infomation/disableAllMystery", m_type == DECK_TYPE::ARENA);

    const CTBattleData* const battle = CData::I()->getBattleData(m_battleId);
    // Without a battle the title keeps its old texts and handler; on an arena page it has just
    // been hidden.
    if (!battle) return;
    const Object& title = *Information->find("quest_BattleTitle");
    parts::write(title, "title", battle->name);
    parts::write(title, "scenario", battle->info);
    auto& detail = title.find("detail")->get<Vel::LButton>()->click;
    // The header is drawn again after each change. Without clearing, handlers would pile up and
    // one tap would send the message several times.
    detail.clear();
    detail.add(this, [this] { object().sendUp("ShowBattleDetail"); }); // of the screen around this page
}

// --- the units ---

void CDeckFrameCompact::showFrame(int frame) {
    const CSave& save = *CSave::I();
    const auto card = DeckSlot{deckType(), m_index, frame}.unit();
    const auto equipment = save.getCardEquip(m_index, deckType(), frame);
    const auto unit = CData::I()->getCharacterDataWithStatus(card.get());

    Object& place = *Frames[size_t(frame)];
    showUnitIcon(*place.find("character"), unit ? unit->id : "", UnitSelect);
    Object& worn = *place.find("equip");
    worn.setActive(unit.has_value());
    // Without equipment the icon has only the unit's weapon to go by.
    if (unit) worn.get<engine::Image>()->sprite = wornIcon(equipment ? equipment->tid : "", unit->weapon);
    parts::show(place, "stutas", unit.has_value());
    if (unit) showStats(*place.find("stutas"), *unit, CData::I()->getEquipDataWithStatus(equipment.get()));
    parts::show(place, "sp_attack", card && save.IsSpAttackCard(card->tid));
}

// The leader gives its deck two skills.
void CDeckFrameCompact::showSkills() {
    const CData& data = *CData::I();
    // Frame 0 is the leader's. Without a unit there, both skill lines are given null.
    const auto card = DeckSlot{deckType(), m_index, 0}.unit();
    const auto leader = data.getCharacterDataWithStatus(card.get());
    showDeckSkill(*LeaderSkillObject, leader ? data.getSkillData(leader->leader) : nullptr);
    showDeckSkill(*AllMysteryObject, leader ? data.getSkillData(leader->all_mystery) : nullptr);
}

// --- the supporter ---

void CDeckFrameCompact::showSupporter() {
    const CData& data = *CData::I();
    const CTBattleDetail* const detail = data.GetBattleDetail(m_battleId, m_difficulty);
    // A supporter counts only if the battle exists at this difficulty and permits one. Otherwise
    // one chosen earlier stays in CSave but is not shown here.
    const bool isAllowed = detail && detail->support_type != QUEST_SUPPORT_TYPE::NONE;
    const auto supporter = isAllowed ? CSave::I()->GetSupportUnit() : nullptr;
    const CTCharacter* const unit = supporter ? data.getCharacterData(supporter->tid) : nullptr;

    FriendIcon->setActive(isAllowed);
    // The frame has three looks: "disabled" where no supporter is allowed, "select" while none is
    // chosen, and "Status" with "clear" once there is one.
    parts::show(*FriendFrame, "select", isAllowed && !supporter);
    parts::show(*FriendFrame, "disabled", !isAllowed);
    parts::show(*FriendFrame, "Status", unit != nullptr);
    parts::show(*FriendFrame, "clear", unit != nullptr);
    // A unit is found only through a supporter, so supporter is not null where unit is set.
    parts::show(*FriendFrame, "sp_attack", unit && CSave::I()->IsSpAttackCard(supporter->tid));
    showUnitIcon(*FriendFrame->find("character"), unit ? unit->id : "", UnitSelect);
    FriendFrame->get<Vel::LButton>()->setInteractable(isAllowed);
    if (!unit) return;

    const CTSkillData* const skill = data.getSkillData(unit->leader);
    parts::write(*FriendFrame, "Status/lv", std::to_string(supporter->level));
    parts::write(*FriendFrame, "Status/name", supporter->name);
    parts::write(*FriendFrame, "Status/leader/name", skill ? skill->name : "");
    parts::write(*FriendFrame, "Status/leader/desc", skill ? withLineBreaks(skill->desc) : "");
}

void CDeckFrameCompact::showSupportEdit() {
    Object* const panel = GetSupportListObject();
    if (!panel) return;
    supportUnitFrame = panel;
    auto& list = *panel->get<CSupportListUI>();
    list.SwitchList(Element::FIRE, m_battleId, m_difficulty);
    list.SetDestination({0, -85});
    list.Show(CCommonAction::RIGHT);
    // This callback ends the choice: it draws the page again, so that the chosen supporter
    // appears, then hides the list and destroys the panel once that is done.
    CGlobalNavigation::I()->StackCallback(then([this] {
        if (!supportUnitFrame) return;
        redraw();
        // The panel is captured on its own, because supportUnitFrame may hold a newer one by the
        // time the hiding ends. It is checked again, as it may be gone by then.
        supportUnitFrame->get<CSupportListUI>()->Hide(CCommonAction::LEFT, then([panel = supportUnitFrame] {
            if (panel) panel->destroy();
        }));
    }),
        CGlobalNavigation::supporter_select);
}

// The supporter is no part of the deck, so neither isDeckChanged nor the owner's callback is
// touched.
void CDeckFrameCompact::DissmissSupport() {
    CSave::I()->SetSupportUnit(nullptr);
    redraw();
}

// --- changes ---

void CDeckFrameCompact::tellChange() {
    // The change must already be in CSave, since redraw() reads the deck from there; the owner
    // hears of it after the page is up to date.
    redraw();
    isDeckChanged = true;
    m_onDeckChangeCallback(true);
}

void CDeckFrameCompact::DismissDeck() {
    CSave::I()->DismissDeck(m_index, deckType());
    tellChange();
}

void CDeckFrameCompact::StartEditDeckName() {
    openDeckName(*PartyNameEditor, deckType(), m_index);
}

void CDeckFrameCompact::EndEditDeckName() {
    takeDeckName(*PartyNameEditor, deckType(), m_index);
    tellChange();
}

// --- filling the frames ---

std::shared_ptr<const UnitSlot> CDeckFrameCompact::slotAt(int frame) const {
    // Names a place by deck and frame rather than by the unit in it, so an empty frame can be
    // handed to the picker too.
    return std::make_shared<DeckSlot>(deckType(), m_index, frame);
}

SlotPicker* CDeckFrameCompact::picker() {
    // Comes before the early return, so that it is set at each opening and not just when the
    // picker is made.
    COverlayManager::I()->SetShowingDeckType(deckType()); // whose units the list marks
    if (picker_) return picker_.get();
    Object* const made = GetSlotPicker();
    if (!made) return nullptr;
    picker_ = made->get<SlotPicker>();
    picker_->asksBeforeTaking = false;
    picker_->list().covered = Information;
    picker_->unitNode = cardNodeForDeckCompact;
    // A choice is noted and drawn at once, but the owner is told when the list closes, so several
    // choices make one call. The flag is cleared in start() alone: after a first change, each
    // later closing reports true, even without a new choice.
    picker_->changed = then([this] {
        isDeckChanged = true;
        redraw();
    });
    picker_->closed = then([this] { m_onDeckChangeCallback(isDeckChanged); });
    return picker_.get();
}

void CDeckFrameCompact::SelectUnitFrame(int frame) {
    if (SlotPicker* list = picker()) list->chooseUnit(slotAt(frame), lentUnit());
}

void CDeckFrameCompact::SelectEquipFrame(int frame) {
    if (SlotPicker* list = picker()) list->chooseEquipment(slotAt(frame));
}

void CDeckFrameCompact::ShowUnitDetail(int frame) {
    if (SlotPicker* list = picker()) list->ShowCardDetail(slotAt(frame)->unit());
}

void CDeckFrameCompact::ShowEquipDetail(int frame) {
    if (SlotPicker* list = picker()) list->ShowEquipDetail(slotAt(frame)->equipment());
}

void CDeckFrameCompact::destroyed() {
    Vel::Action::destroyed();
    // The picker was made for this page and goes with it; there is none if no list was ever
    // opened.
    if (picker_) picker_->object().destroy();
}
