/*
 * Fills the page of one gacha from the data tables and hides the parts that have nothing to say.
 * Parts are filled and switched first and the column is arranged last, when it is settled what
 * shows. The IDs of the gacha and its card are kept, because later taps pass them to
 * CGachaManager, which opens the web pages and the card.
 */
#include "gacha/CGachaPageNode.h"

#include "data/CData.h"
#include "data/Unit.h"
#include "engine/ui/Column.h"
#include "gacha/CGachaCheckUnit.h"
#include "gacha/CGachaManager.h"
#include "gacha/DrawButton.h"
#include "gacha/GachaOffer.h"
#include "gacha/scratch/ChanceTime.h"
#include "net/CResource.h"
#include "toolkit/Parts.h"

using engine::Object;

namespace {

constexpr float ROW_GAP = 12;

constexpr std::pair<const char*, GACHA_TYPE> DRAWS[]{
    {"Btn1", GACHA_TYPE::SINGLE}, {"Btn2", GACHA_TYPE::MULTIPLE10}, {"Btn3", GACHA_TYPE::MULTIPLE5}};

// What is active stands side by side. A single one gets half of the row.
void shareRow(const Object& row) {
    auto shown = row.children();
    std::erase_if(shown, [](const Object* each) { return !each->isActiveSelf(); });
    // In a row of 600, three children get 200 each and stand at -200, 0 and 200, 188 wide after
    // the gap. Counting at least two gives a single child 300, centred at 0, and avoids a division
    // by zero when none is active.
    const float share = row.size().x / float(std::max<size_t>(shown.size(), 2));
    float x = -share * float(shown.size() - 1) / 2;
    for (Object* each : shown) {
        each->setPosition({x, 0});
        each->setSize({share - ROW_GAP, each->size().y});
        x += share;
    }
}

// What is said about a draw at its present step.
std::string meritOf(const std::string& gachaId, GACHA_TYPE type) {
    const auto offer = offerOf(gachaId, type);
    // No offer and an offer without a description both give an empty text, which hides the line in
    // showDraws.
    return offer ? offer->draw->description : "";
}

// The card that its draws come with; "0" for none.
std::string scratchCardOf(const std::string& gachaId) {
    // The order of DRAWS decides: a card of the single draw wins over one of the draw of ten.
    for (const auto& [name, type] : DRAWS)
        if (const auto offer = offerOf(gachaId, type); offer && offer->draw->scratchId != "0")
            return offer->draw->scratchId;
    return "0";
}

} // namespace

void CGachaPageNode::initilizeGacha(const std::string& gachaId) {
    _gachaId = gachaId;
    const CTGachaInfo* const gacha = CData::I()->getGachaInfo(gachaId);
    // An unknown gacha leaves the page as the template made it.
    if (!gacha) return;
    parts::setPicture(object(), "mainImage", CResource::I()->getGachaSprite(gachaId, "main"));
    showPickup(*gacha);
    showDraws();
    showPeriod(*gacha);
    showScratchCard();
    object().get<engine::Column>()->arrange();
}

void CGachaPageNode::showPickup(const CTGachaInfo& gacha) {
    bool isAny = false;
    for (const auto& [place, id] : {std::pair("pickup/Chara01", gacha.characterId1),
             {"pickup/Chara02", gacha.characterId2}, {"pickup/Chara03", gacha.characterId3}}) {
        Object& shown = *object().find(place);
        const CTCharacter* const unit = CData::I()->getCharacterData(id);
        // A place without a unit is hidden, and shareRow closes the gap afterwards: two units in a
        // row of 600 stand at -150 and 150.
        shown.setActive(unit);
        if (!unit) continue;
        isAny = true;
        parts::setPicture(shown, "PickCharIcon", CResource::I()->getCharaIconSprite(unit->resourceId));
        parts::write(shown, "name", unit->name);
        // Featured units open at their highest level, while drawn ones in the result dialog open
        // at level 1.
        shown.getBelow<CGachaCheckUnit>()->setData(unit, unit->max_level);
    }
    parts::show(object(), "pickup", isAny);
    shareRow(*object().find("pickup"));
}

void CGachaPageNode::showDraws() {
    for (const auto& [name, type] : DRAWS)
        object().find("Btns")->find(name)->get<DrawButton>()->setDraw(_gachaId, type);
    // Has to follow setDraw, since the row is shared among the buttons that are active by now.
    shareRow(*object().find("Btns"));

    Object& merit = *object().find("merit");
    bool isAny = false;
    // The draw of five has no line here, so its description isn't shown on the page.
    for (const auto& [name, type] :
        {std::pair("Merit1", GACHA_TYPE::SINGLE), {"Merit10", GACHA_TYPE::MULTIPLE10}}) {
        const std::string text = meritOf(_gachaId, type);
        parts::show(merit, name, !text.empty());
        parts::write(*merit.find(name), "GachaPeriod", text);
        isAny |= !text.empty();
    }
    merit.setActive(isAny);
    merit.get<engine::Column>()->arrange();
}

void CGachaPageNode::showPeriod(const CTGachaInfo& gacha) {
    Object& box = *object().find("gachaLimit");
    // One of the three flags is enough to show the box; each then switches its own part.
    box.setActive(gacha.showTime || gacha.showDetail || gacha.showProb);
    parts::show(box, "GachaPeriod", gacha.showTime);
    parts::write(box, "GachaPeriod", Vel::formatDate(gacha.end_time, "yyyy/MM/dd HH:mm") + "まで");
    parts::show(box, "detail", gacha.showDetail);
    parts::show(box, "emissionRate", gacha.showProb);
}

void CGachaPageNode::showScratchCard() {
    scratchId_ = scratchCardOf(_gachaId);
    Object& card = *object().find("ScratchInfo");
    // Whether the card shows depends on its data, not on the ID alone, so an ID without data hides
    // it as well.
    card.setActive(!CData::I()->getScratchInfo(scratchId_).empty());
    card.getBelow<ChanceTime>()->setSheet(scratchId_);
}

void CGachaPageNode::ShowGachaDetail() {
    CGachaManager::I()->ShowDetail(_gachaId);
}
void CGachaPageNode::ShowGachaRate() {
    CGachaManager::I()->ShowEmissionRate(_gachaId);
}
void CGachaPageNode::ShowScratch() {
    CGachaManager::I()->ShowScratchInfo(scratchId_);
}
