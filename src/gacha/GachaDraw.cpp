// The way of a draw: the question, the payment, and the results for the scene that presents them.
#include "data/CData.h"
#include "engine/Numbers.h"
#include "engine/device/Device.h"
#include "gacha/CGachaManager.h"
#include "gacha/CGachaResult.h"
#include "gacha/GachaOffer.h"
#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/dialogs/Confirm.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"

namespace {

void trackDraw(GACHA_TYPE type) {
    // Tracks one event for each thing drawn: ten for MULTIPLE10, one for SINGLE, none for other
    // kinds.
    const int units = type == GACHA_TYPE::MULTIPLE10 ? 10 : type == GACHA_TYPE::SINGLE ? 1 : 0;
    for (int i = 0; i < units; ++i) engine::Device::track({"p5wlqd"});
}

} // namespace

// Takes apart what redrawKey has joined: "12_3" becomes gacha "12" and kind 3. The split is at the
// first "_", so the id itself must not contain one. A key without "_" or without a number behind
// it does nothing.
void CGachaManager::LogGacha(const std::string& key) {
    const auto end = key.find('_');
    if (end == std::string::npos) return;
    if (const auto type = engine::parseNumber<int>(key.substr(end + 1)))
        LotGacha(key.substr(0, end), GACHA_TYPE(*type));
}

void CGachaManager::LotGacha(const std::string& gachaId, GACHA_TYPE type) {
    // The flag stops a second tap from opening another dialog. Every way out of here has to clear
    // it again, at once or when its dialog closes, or no further draw could start.
    if (std::exchange(showingConfirm, true)) return;
    const CTGachaInfo* const gacha = CData::I()->getGachaInfo(gachaId);
    const auto offer = offerOf(gachaId, type);
    const TUTORIAL_FLAG stage = CSave::I()->GetTutorialFlag();
    // At this stage of the tutorial the draw needs no listing, no balance and no question.
    const bool isGift = stage == TUTORIAL_FLAG::GACHA_DRAW2;
    if (!gacha || !offer || !(isGift || isListed(*gacha))) return tellEnded();

    // Price and question matter only once the tutorial is finished. A balance equal to the price
    // is enough.
    if (stage == TUTORIAL_FLAG::FINISH)
        return offer->balance() < offer->price ? tellShortage(*offer) : ask(*gacha, *offer);
    showingConfirm = false;
    if (isGift) return sendDraw(gachaId, type);
    CSceneManager::I()->showScene("tutorial", sceneParams({}));
}

void CGachaManager::ask(const CTGachaInfo& gacha, const GachaOffer& offer) {
    const std::string name = gacha.name + offer.step;
    const int balance = offer.balance();
    // The answer comes later, when the references to gacha and offer may no longer hold, so the id
    // and the kind are copied.
    const auto yes = [this, gachaId = gacha.id, type = offer.draw->type] {
        const CTGachaInfo* const gacha = CData::I()->getGachaInfo(gachaId);
        // The gacha may have ended while the question stood open, so it is looked up again. The
        // flag then stays set until the message of tellEnded is closed.
        if (!gacha || !isListed(*gacha)) return tellEnded();
        HideGachaResultDialog();
        trackDraw(type);
        sendDraw(gachaId, type);
        showingConfirm = false;
    };
    // The last number is what would remain: 300 gems and a price of 250 show 50.
    confirm(name,
        CMSG::T("GACHA_CONFIRM_MESSAGE", name, offer.draw->count, offer.currency(), offer.price, balance,
            balance - offer.price),
        then(yes), then([this] { showingConfirm = false; }));
}

void CGachaManager::tellShortage(const GachaOffer& offer) {
    const bool isPaid = offer.draw->currencyType == GACHA_CURRENCY_TYPE::PAID_STONE;
    // Only STONE and PAID_STONE lead on to the shop. Other currencies, free gems among them, get a
    // plain message.
    if (!isPaid && offer.draw->currencyType != GACHA_CURRENCY_TYPE::STONE)
        return tell(CMSG::T("COMMON_ITEM_SHORTAGE_TITLE", offer.currency()),
            CMSG::T("COMMON_ITEM_SHORTAGE_MESSAGE", offer.currency()));

    const std::string kind = isPaid ? "PAID_GEM_SHORTAGE_" : "GEM_SHORTAGE_";
    const auto toShop = [this] {
        CSceneManager::I()->GlobalAction(GLOBAL_ACTION::SHOP, CData::DEFAULT_SHOP_ID);
        showingConfirm = false;
    };
    confirm(CMSG::T(kind + "TITLE"), CMSG::T(kind + "TEXT"), then(toShop),
        then([this] { showingConfirm = false; }));
}

void CGachaManager::tell(
    const std::string& title, const std::string& message, engine::Callback<void()> closed) {
    CSceneManager::I()->showSingleDialog(title, message, then([this, closed](int) {
        // Cleared before closed runs, so that whatever it starts finds the way free.
        showingConfirm = false;
        closed();
    }));
}

void CGachaManager::tellEnded() {
    const auto renewList = [this] {
        // The list is renewed only while its page is on screen and the tutorial is over.
        const bool isShown = gachaPageUIObject && gachaPageUIObject->isActive();
        if (isShown && !CSave::I()->isInTutorial()) showList("");
    };
    tell(CMSG::T("COMMON_NOT_IN_PERIOD_TITLE"), CMSG::T("COMMON_NOT_IN_PERIOD_MESSAGE"), then(renewList));
}

// On success the results go to the scene "gacha" together with the gacha and kind they came from.
// On failure the message comes first, and the next step waits until it is closed: the title during
// the tutorial, otherwise the list, opened at the same gacha.
void CGachaManager::sendDraw(const std::string& gachaId, GACHA_TYPE type) {
    const auto answered = [this, gachaId, type](int result, const CNetwork::Draws& gotList,
                              const CNetwork::NextDraws& updateInfo) {
        if (!isAlive()) return; // the player finds what was drawn among the units
        if (result == NET_OK) {
            CSceneManager::I()->showScene(
                "gacha", sceneParams({{"gotList", gotList}, {"gachaId", gachaId}, {"gachaType", int(type)},
                             {"updateInfo", updateInfo}}));
            return;
        }
        tellFailure(result, then([this, gachaId] {
            if (CSave::I()->isInTutorial())
                CSceneManager::I()->showScene("title", nullptr);
            else
                showList(gachaId); // the server may have told other prices
        }));
    };
    CNetwork::I()->LotGacha(gachaId, type, underLoading(then(answered)));
}

// Shows the result in the message, so 7 reads "gacha_7". Unlike tell, it leaves showingConfirm
// alone, which the callers of sendDraw clear themselves.
void CGachaManager::tellFailure(int result, engine::Callback<void()> closed) {
    CSceneManager::I()->showSingleDialog(CMSG::T("NETWORK_ERROR_TITLE"),
        CMSG::T("NETWORK_ERROR_MESSAGE", "gacha_" + std::to_string(result)),
        then([closed](int) { closed(); }));
}
