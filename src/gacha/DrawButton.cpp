/*
 * Fills a button from the offer for one draw and, on a tap, hands CGachaManager the key that
 * setDraw has kept. Before setDraw the key is empty, and LogGacha ignores it.
 */
#include "gacha/DrawButton.h"

#include "gacha/CGachaManager.h"
#include "gacha/GachaOffer.h"
#include "net/CResource.h"
#include "toolkit/Parts.h"

namespace {

// Gems that must have been paid for, or must not: their icon tells nothing of that.
bool isOfOneKind(const GachaOffer& offer) {
    const GACHA_CURRENCY_TYPE type = offer.draw->currencyType;
    return type == GACHA_CURRENCY_TYPE::PAID_STONE || type == GACHA_CURRENCY_TYPE::FREE_STONE;
}

} // namespace

void DrawButton::setDraw(const std::string& gachaId, GACHA_TYPE type) {
    const auto offer = offerOf(gachaId, type);
    object().setActive(offer.has_value());
    if (!offer) return;

    key_ = redrawKey(gachaId, type);
    const engine::SpritePtr icon = offer->currencyIcon();
    parts::write(object(), "label", std::to_string(offer->draw->count) + "回召喚" + offer->step);
    parts::write(object(), "Price", std::to_string(offer->price));
    parts::setPicture(object(), "currency", icon);
    // The name is written only where the icon says too little: when there is none, or for paid and
    // free gems, which share theirs with the other gems.
    parts::write(object(), "currencyName", icon && !isOfOneKind(*offer) ? "" : offer->currency());

    CResource& pictures = *CResource::I();
    parts::setPicture(object(), "Merit", pictures.getGachaSprite(gachaId, "merit_1"));
    parts::setPicture(object(), "Scratch", pictures.getGachaSprite(gachaId, "scratch_icon"));
    // A scratchId of "0" means that no scratch comes with the draw, so the picture is hidden
    // whatever was found for it.
    if (offer->draw->scratchId == "0") parts::show(object(), "Scratch", false);
}

void DrawButton::Draw() {
    if (auto* screen = CGachaManager::I()) screen->LogGacha(key_);
}
