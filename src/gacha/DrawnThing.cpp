/*
 * Answers questions about one drawn thing by looking up its contentId in the table that its type
 * calls for. unitIn and equipmentIn give null both for another type and for an unknown id, so the
 * other functions try them in turn and end in a plain default. The rarity found this way also
 * serves as an index when the book's look and the reveal are chosen.
 */
#include "gacha/DrawnThing.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/Item.h"
#include "data/Unit.h"
#include "net/CResource.h"
#include "net/ScaledPixels.h"

#include <algorithm>

using engine::Texture;
using engine::TexturePtr;

namespace {

constexpr int PICTURE = 1024;

const CTEquip* equipmentIn(const CTGachaResult& drawn) {
    return drawn.type == DRAWN_EQUIPMENT ? CData::I()->getEquipData(drawn.contentId) : nullptr;
}

// An item has no more than an icon: it stands in the middle, larger.
TexturePtr enlargedIcon(const std::string& itemId) {
    // The icon is scaled to 256 pixels a side and covers 350 to 606 across and 454 to 710 in
    // height.
    constexpr int size = 256, left = 350, bottom = 454;
    const TexturePtr icon = CResource::I()->getItemIconTexture(itemId, CResource::normal);
    if (!icon) return nullptr;
    const TexturePtr picture = Texture::create(PICTURE, PICTURE);
    picture->write(left, bottom, size, size, scaledPixels(*icon, size, size));
    return picture;
}

} // namespace

const CTCharacter* unitIn(const CTGachaResult& drawn) {
    return drawn.type == DRAWN_UNIT ? CData::I()->getCharacterData(drawn.contentId) : nullptr;
}

std::string nameOf(const CTGachaResult& drawn) {
    switch (drawn.type) {
    case DRAWN_UNIT: return nameOf(ITEM_TYPE::UNIT, drawn.contentId);
    case DRAWN_EQUIPMENT: return nameOf(ITEM_TYPE::EQUIPMENT, drawn.contentId);
    default: return nameOf(ITEM_TYPE::ITEM, drawn.contentId);
    }
}

UNIT_RARITY rarityOf(const CTGachaResult& drawn) {
    UNIT_RARITY rarity = UNIT_RARITY::N;
    if (const CTCharacter* unit = unitIn(drawn)) rarity = unit->Rarity2();
    if (const CTEquip* piece = equipmentIn(drawn)) rarity = piece->Rarity2();
    // Lifts anything lower to N, because bookOf and revealOf index arrays of four with the result.
    return std::max(rarity, UNIT_RARITY::N);
}

int bookOf(const CTGachaResult& drawn) {
    const UNIT_RARITY rarity = rarityOf(drawn);
    if (unitIn(drawn)) return int(rarity);
    if (equipmentIn(drawn)) {
        // One look for each rarity from N to SSR: N and R share 5, SR gets 6 and SSR 8.
        constexpr int looks[] = {5, 5, 6, 8};
        return looks[int(rarity)];
    }
    // Fragments carry the id of their unit.
    const CTCharacter* const owner =
        drawn.type == DRAWN_ITEM ? CData::I()->getCharacterData(drawn.contentId) : nullptr;
    // 1 for fragments of a unit above R. Other items find no unit under their id and get 0.
    return owner && owner->Rarity2() > UNIT_RARITY::R ? 1 : 0;
}

std::string revealOf(const CTGachaResult& drawn) {
    const int rarity = int(rarityOf(drawn));
    if (equipmentIn(drawn)) {
        constexpr const char* names[] = {"10_n2", "12_r2", "14_sr2", "16_ssr2"};
        return names[rarity];
    }
    const CTCharacter* const unit = unitIn(drawn);
    const int stars = unit ? unit->rarity : 0;
    // An SSR unit with 6 stars gets "06_ssr_chara". With stars outside 5 to 7 it falls through to
    // the last name below, which is the one for N. Items arrive there as N too.
    if (rarity == int(UNIT_RARITY::SSR) && stars >= 5 && stars <= 7)
        return "0" + std::to_string(stars) + "_ssr_chara";
    constexpr const char* names[] = {"00_n_chara", "02_r_chara", "04_sr_chara", "00_n_chara"};
    return names[rarity];
}

TexturePtr pictureOf(const CTGachaResult& drawn) {
    CResource& pictures = *CResource::I();
    if (const CTCharacter* unit = unitIn(drawn))
        return pictures.getCharacterTexture(unit->resourceId, CHARA_FACE::NORMAL);
    if (const CTEquip* piece = equipmentIn(drawn)) return pictures.getEquipTexture(piece->id);
    return drawn.type == DRAWN_ITEM ? enlargedIcon(drawn.contentId) : nullptr;
}

TexturePtr coverOf(const CTGachaResult& drawn) {
    // Units and equipment use the same picture as in the reveal. An item's icon is set into a
    // small texture instead of the 1024 pixel one, as the book takes any size.
    if (drawn.type != DRAWN_ITEM) return pictureOf(drawn);
    constexpr int size = 256, corner = 70;
    const TexturePtr icon = CResource::I()->getItemIconTexture(drawn.contentId, CResource::normal);
    return icon ? Texture::composed(size, size, {{icon, corner, corner}}) : nullptr;
}
