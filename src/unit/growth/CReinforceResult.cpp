/*
 * Presents the outcome of growth: a level-up of a unit or of equipment, or the arrival of a unit.
 * Each entry point looks up the rows, keeps the callback, fills its own parts and ends in
 * appear(), which wakes the object and slides the shared frame in. The rays turn in frame()
 * meanwhile, and close() calls back and removes the object.
 */
#include "unit/growth/CReinforceResult.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/Unit.h"
#include "engine/Time.h"
#include "net/CResource.h"
#include "shell/character/CharacterImageController.h"
#include "shell/effects/CEffectManager.h"
#include "shell/lists/RarityStar.h"
#include "state/CSaveCard.h"
#include "state/CSaveEquip.h"
#include "toolkit/Parts.h"
#include "toolkit/action/Tweens.h"

using engine::Vec3;

namespace {

constexpr float ARRIVAL_SECONDS = 0.5f;
// Where the parts come to rest; their starting points are whatever positions they have before the
// slide.
constexpr Vec3 IMAGE_PLACE{0, 140}, STATUS_PLACE{0, -123.9f, -86}, NAME_PLACE{0, -200};
constexpr Vec3 RESULT_BURST_PLACE{3.75f, 8.7f, 11}; // in world units, on the unit
constexpr int RESULT_EFFECT_LAYER = 5;
constexpr float RAYS_TURN = 12; // degrees a second

} // namespace

// --- a higher level ---

void CReinforceResult::ShowLevelUp(const CSaveCard& before, const CSaveCard& after, Closed callback) {
    const CData& data = *CData::I();
    const auto was = data.getCharacterDataWithStatus(&before), is = data.getCharacterDataWithStatus(&after);
    if (!was || !is) return;
    callback_ = std::move(callback);
    showUnit(*is);
    parts::setPicture(*LevelUpStatus, "element", CResource::I()->getElemnetSprite(is->element, is->weapon));
    RarityStar::placeIn(*LevelUpStatus->find("Rarity")).SetRarity(is->id);
    // A card carries its level as a field, while that of equipment is worked out by
    // getEquipLevel() from its record.
    showRise(*was, *is,
        {before.level, after.level, data.getNeedExpNextLevel(&after), data.getCharacterExpProgress(&after)});
}

void CReinforceResult::ShowLevelUp(const CSaveEquip& before, const CSaveEquip& after, Closed callback) {
    const CData& data = *CData::I();
    const auto was = data.getEquipDataWithStatus(&before), is = data.getEquipDataWithStatus(&after);
    if (!was || !is) return;
    callback_ = std::move(callback);
    // Unit and equipment have separate pictures in one layout, so the unit's is switched off here,
    // along with the element, which this entry doesn't fill.
    MainImage->setActive(false);
    parts::show(*LevelUpStatus, "element", false);
    EquipImage->sprite = CResource::I()->getEquipSprite(is->id);
    EquipImage->object().setActive(true);
    RarityStar::placeIn(*LevelUpStatus->find("Rarity")).SetRarity(&*is);
    showRise(*was, *is,
        {data.getEquipLevel(&before), data.getEquipLevel(&after), data.getEquipNeedExpNextLevel(&after),
            data.getEquipExpProgress(&after)});
}

// A template because units and equipment have different row types with the same names for stats,
// name and rarity. Only those shared names may be used in it.
template <class Row>
void CReinforceResult::showRise(const Row& before, const Row& after, const Rise& rise) {
    const engine::Object& status = *LevelUpStatus;
    parts::setPicture(status, "Rare", CResource::I()->getRaritySprite(after.Rarity2()));
    parts::write(status, "name", after.name);
    for (const auto& [stat, was, is] : {std::tuple<std::string, int, int>{"hp", before.hp, after.hp},
             {"atk", before.atk, after.atk}, {"def", before.def, after.def},
             {"mdef", before.mdef, after.mdef}, {"luck", before.luck, after.luck}}) {
        parts::write(status, "before/" + stat, std::to_string(was));
        parts::write(status, "after/" + stat, std::to_string(is));
        // Only a rise gets a mark: hp from 100 to 120 shows "+20", 50 to 50 shows none. Nothing
        // here hides a mark, so the layout has to start with them hidden.
        if (is <= was) continue;
        parts::show(status, "diff/" + stat + "Up", true);
        parts::write(status, "diff/" + stat + "Up/upNum", "+" + std::to_string(is - was));
    }
    parts::write(status, "Exp/num", std::to_string(rise.missing));
    // Below one percent the gauge isn't switched on. Above it the width is a share of GAUGE_MAX,
    // so 0.5 fills half.
    if (rise.progress >= 0.01f) {
        parts::setWidth(status, "Exp/num/Gauge", rise.progress * GAUGE_MAX);
        parts::show(status, "Exp/num/Gauge", true);
    }

    // The banner and the level line show only for a real rise; the stats and the experience are
    // filled in either way.
    const bool isHigher = rise.levelBefore < rise.levelAfter;
    Result->object().setActive(isHigher);
    ResultLevelUp->setActive(isHigher);
    parts::write(*ResultLevelUp, "from", "Lv." + std::to_string(rise.levelBefore));
    parts::write(*ResultLevelUp, "to", std::to_string(rise.levelAfter));
    appear(LevelUp);
    slideTo(*LevelUpStatus, STATUS_PLACE);
}

// --- a new unit, or an evolved one ---

void CReinforceResult::welcome(const CSaveCard& newCard, const engine::SpritePtr& banner, Closed callback) {
    const auto unit = CData::I()->getCharacterDataWithStatus(&newCard);
    if (!unit) return object().destroy();
    callback_ = std::move(callback);
    ResultLevelUp->setActive(false);
    showUnit(*unit);
    // Elements count from 1, the colours from 0: element 1 takes ElementLights[0]. Element 0 wraps
    // round to the largest size_t and fails the test, as does a number too high, and the rays keep
    // their colour.
    if (const size_t light = size_t(unit->element) - 1; light < ElementLights.size())
        rays->color = ElementLights[light];
    Who->setActive(true);
    parts::write(*Who, "name", unit->name);
    parts::setPicture(*Who, "Rare", CResource::I()->getRaritySprite(unit->Rarity2()));
    RarityStar::placeIn(*Who->find("Rarity")).SetRarity(unit->id);
    appear(banner);
    slideTo(*Who, NAME_PLACE);
    CEffectManager::I()->shotEffect(
        "effect/lvup", "lvup2", RESULT_BURST_PLACE, {1, 1, 1}, 0, {}, RESULT_EFFECT_LAYER);
}

// --- what all of them show ---

void CReinforceResult::showUnit(const CTCharacter& unit) {
    const CTCharacterImage* const middle = CData::I()->getCharacterImageData(unit.resourceId);
    MainImage->get<CharacterImageController>()->setResource(unit.resourceId, CHARA_FACE::NORMAL);
    // Shifts the picture by its own centre from the tables: a centre of (30, 200) puts it at (-30,
    // 50). Without an entry it stays at the origin.
    MainImage->setPosition(middle ? Vec3{-float(middle->center_x), 250 - float(middle->center_y)} : Vec3{});
}

// Expects the caller to have filled its parts already, since this makes the object visible. The
// frame slides to the origin, the image to IMAGE_PLACE.
void CReinforceResult::appear(const engine::SpritePtr& banner) {
    Result->sprite = banner;
    object().setActive(true);
    slideTo(*object().find("ResultFrame"), {});
    slideTo(*object().find("ImageContainer"), IMAGE_PLACE);
}

void CReinforceResult::slideTo(engine::Object& part, Vec3 place) {
    // One duration for all parts, so those started together arrive together, fast at first and
    // slowing towards the end.
    runAction(Vel::MoveTo::create(&part, place, ARRIVAL_SECONDS, Vel::Ease::CUBE_OUT));
}

void CReinforceResult::frame() {
    // This override replaces the base's frame(), so that has to be called explicitly.
    Action::frame();
    engine::Object& turning = rays->object();
    // Scaled by the time step, so the speed doesn't depend on the frame rate: at 60 frames a
    // second it is 0.2 degrees a frame, a full turn in 30 seconds.
    turning.setRotation(turning.rotation() + Vec3{0, 0, RAYS_TURN * engine::Time::frameStep()});
}

void CReinforceResult::close() {
    // The callback runs first, while this object still exists.
    callback_();
    object().destroyLater();
}
