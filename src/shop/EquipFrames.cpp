// Room for more equipment, sold for gems.
#include "data/CData.h"
#include "data/Parameter.h"
#include "engine/device/Device.h"
#include "engine/file/Settings.h"
#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/dialogs/Confirm.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/UnderLoading.h"
#include "shop/CShopManager.h"
#include "shop/Goods.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"

namespace {

int frameParameter(GAME_PARAM_IDS id) {
    return CData::I()->GetGameParameterInt(id, GAME_PARAM_INDEX::VALUE1);
}

void tell(const std::string& message) {
    notice(CMSG::T("EQUIP_FRAME_UP_TITLE"), message);
}

// The first extension counts in both events, a later one only in the general one.
void trackExtension(bool isFirst) {
    using engine::Settings::text;
    if (isFirst)
        engine::Device::track({.token = text("firstEquipFrameEvent"), .transactionId = "transactionId"});
    engine::Device::track({.token = text("equipFrameEvent")});
}

} // namespace

void CShopManager::extendEquipFrames(Shortage shortage) {
    if (!CSave::I()->CanExtendEquipFrameNum()) return tell(CMSG::T("EQUIP_FRAME_UP_MAX_ERROR"));

    // Taken before the request, because a success raises the number in the save: the answer needs
    // the old one to tell whether this was the first extension.
    const int before = CSave::I()->GetMaxEquipFrameNum();
    const auto extend = [this, before, shortage] {
        CNetwork::I()->ExtendEquipFrameNum(underLoading(
            then([this, before, shortage](int result) { tellExtended(result, before, shortage); })));
    };
    // With 100 frames and a rate of 5 the question names 100 and 105. Nothing is sent unless the
    // player agrees.
    confirm(CMSG::T("EQUIP_FRAME_UP_TITLE"),
        CMSG::T("EQUIP_FRAME_UP_MESSAGE", goodsName(ITEM_TYPE::STONE, ""),
            frameParameter(GAME_PARAM_IDS::EQUIP_UP_NEED_NUM), before,
            before + frameParameter(GAME_PARAM_IDS::EQUIP_UP_RATE)),
        then(extend));
}

void CShopManager::tellExtended(int result, int before, Shortage shortage) {
    COverlayManager::I()->UpdateHomeHeader();
    // Only a caller that offers gems leads on to their shop; for the others a shortage ends in the
    // general failure below.
    if (result == NET_TOO_FEW_GEMS && shortage == Shortage::OFFERS_GEMS) return offerGems();
    if (result != NET_OK) return tell(CMSG::T("EQUIP_FRAME_UP_FAIL"));
    tell(CMSG::T("EQUIP_FRAME_UP_SUCCESS", CSave::I()->GetMaxEquipFrameNum()));
    // Were the parameter 100, an extension from 100 would count as the first and one from 105
    // would not.
    trackExtension(before == frameParameter(GAME_PARAM_IDS::MAX_EQUIP_FRAME));
}

void CShopManager::offerGems() {
    confirm(CMSG::T("GEM_SHORTAGE_TITLE"), CMSG::T("GEM_SHORTAGE_TEXT"),
        then([this] { SelectShopBanner(CData::I()->GetShopData(CData::DEFAULT_SHOP_ID)); }));
}
