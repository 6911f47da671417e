/*
 * Lets the player spread fragments and books over a unit's mystery and see the outcome beforehand.
 * A choice goes through choose, which changes the count and the card's experience together, and
 * then show draws everything from the card. As the card is shared, Cancel has to take the
 * experience back, while Decide just hands over the two counts.
 */
#include "unit/CMysteryMasterPopup.h"

#include "data/CData.h"
#include "data/Experience.h"
#include "data/Item.h"
#include "data/Unit.h"
#include "net/CResource.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"

#include <cmath>

void CMysteryMasterPopup::start() {
    CSceneManager::I()->ShowFunctionalTutorialHelp(FUNCTIONAL_TUTORIAL_FLAG::MYSTERY_REINFORCE, false);
}

void CMysteryMasterPopup::SetInformation(std::shared_ptr<CSaveCard> card, Decided decideCallback) {
    m_card = std::move(card);
    decided_ = std::move(decideCallback);
    // Taken before anything is chosen, as setGauge measures the gain from here.
    rateBase = CData::I()->GetMysteryExpProgress(m_card.get(), 0);

    const CTCharacter& unit = *CData::I()->getCharacterData(m_card->tid);
    const CSave& save = *CSave::I();
    // A material that isn't found keeps its empty id and a held count of 0, so choose refuses to
    // add it.
    if (const CTItem* fragment = CData::I()->GetItemData(unit.fragmentId))
        fragment_ = {fragment->id, mysteryExperience(fragment), save.GetHasItemNum(fragment->id)};
    if (const CTItem* book = mysteryBookOf(unit))
        book_ = {book->id, mysteryExperience(book), save.GetHasItemNum(book->id)};
    show();
}

// --- choosing ---

// The last one may carry the mystery past its highest level.
void CMysteryMasterPopup::choose(Material& material, int num) {
    if (isClosing()) return; // a held button goes on
    const int chosen = material.chosen + num;
    // With 3 held and 3 chosen, one more is refused, as is one less at 0. The highest level stops
    // only additions, so a choice can still be taken back there.
    if (chosen < 0 || chosen > material.held || (num > 0 && isHighest())) return;
    material.chosen = chosen;
    m_card->addMysteryExp(num * material.experience);
    show();
}

void CMysteryMasterPopup::Cancel() {
    m_card->revertMysteryExp();
    close();
}

// --- what it shows ---

bool CMysteryMasterPopup::isHighest() const {
    return m_card->mysteryLevel >= CData::I()->GetMaxMysteryLevel(m_card.get());
}

void CMysteryMasterPopup::show() {
    const CTCharacter& unit = *CData::I()->getCharacterData(m_card->tid);
    const bool canRise =
        CData::I()->GetMysteryMastery(unit.mystery_exp_table_id, m_card->mysteryLevel) != nullptr;
    showMaterial(*Fragment, fragment_);
    showMaterial(*Book, book_);
    needNum->text = std::to_string(isHighest() ? 0 : CData::I()->GetNeedExpNextMysteryLevel(m_card.get()));
    level->text = std::to_string(m_card->mysteryLevel) + "/" + std::to_string(unit.max_mystery_level);
    Progress->setActive(canRise);
    Conf->object().setActive(canRise);
    Warning->object().setActive(!canRise);
    DecideButton->setInteractable(canRise && fragment_.chosen + book_.chosen > 0);
    setGauge();
}

void CMysteryMasterPopup::showMaterial(const engine::Object& place, const Material& material) {
    parts::setPicture(place, "item",
        material.id.empty() ? nullptr : CResource::I()->getItemIcon(material.id, CResource::normal));
    parts::write(place, "Num", std::to_string(material.chosen));
    parts::write(place, "UseNum", "/" + std::to_string(material.held));
    // Both buttons go by what is held, not by what is chosen; at either end a press is simply
    // refused by choose.
    for (const char* button : {"less", "more"})
        place.find(button)->get<engine::Button>()->setInteractable(material.held > 0);
}

// The bar of the level that is being filled lies on top, and that of the one before is full beneath it. Two
// bars take turns.
void CMysteryMasterPopup::setGauge() {
    const float before = rateBase - std::floor(rateBase);
    // Counted from the start of the level the mystery was in. From 3.4 to 5.7, before is 0.4 and
    // after is 2.7: AddGauge is full, two levels are gained, the even bar on top shows 0.7 and the
    // odd one beneath is full. With a gain to 4.2, after is 1.2, so the odd bar shows 0.2 and the
    // even one is empty.
    const float after = before + CData::I()->GetMysteryExpProgress(m_card.get(), 0) - rateBase;
    const int levels = int(after);
    const auto fill = [this](const char* bar, float share) {
        parts::setWidth(*Progress, bar, share * EXP_GAUGE_WIDTH);
    };
    const bool isOdd = levels % 2 == 1;
    const char *const top = isOdd ? "OvergaugeOdd" : "OvergaugeEven", *const beneath = isOdd ? "OvergaugeEven"
                                                                                             : "OvergaugeOdd";
    fill("Gauge", before);
    fill("AddGauge", std::min(1.f, after));
    fill(top, levels >= 1 ? after - float(levels) : 0);
    fill(beneath, levels >= 2 ? 1 : 0);
    if (levels >= 1) Progress->find(top)->moveToLast();
}
