// The operations on what the player spends or buys.
#include "data/Gacha.h"
#include "data/Shop.h"
#include "engine/file/Preferences.h"
#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "net/operations/JsonText.h"

namespace {

// When there was no reply to read, draws call back with -1 and all others with 0.
int drawResult(const CNetwork::Reply& reply) {
    return reply.Int("success", -1);
}

} // namespace

void CNetwork::GetGachaDataAll(Done callback) {
    ask("Shop/GetGachaData", {}, [callback](int, const Reply& reply) { callback(drawResult(reply)); });
}

void CNetwork::GetTutorialGachaData(Gives<Text> callback) {
    // A reply without a gachaId gives "0", so the callback gets a text in any case and has to
    // check the result to know whether the id counts.
    ask("Tutorial/GetGachaData", {},
        [callback](int result, const Reply& reply) { callback(result, reply.String("gachaId", "0")); });
}

void CNetwork::LotGacha(
    const Text& gachaId, GACHA_TYPE type, Gives<const Draws&, const NextDraws&> callback) {
    ask("Shop/Lot", {{"gachaId", gachaId}, {"type", int(type)}}, [callback](int, const Reply& reply) {
        const auto draws = JsonText::rows<CTGachaResult>(reply, "gotList", "gachaResult");
        // A gotList that cannot be read gives -1, whatever success the reply tells. A missing one
        // is no failure here: it gives empty draws, and the reply's own result decides.
        if (!draws) return callback(-1, {}, {});
        NextDraws next;
        // What comes next is less vital than what was drawn. If this part is missing or cannot be
        // read, next stays empty and the draws are still delivered.
        const auto entries = JsonText::rows<CTNextGachaData>(reply, "nextGachaData", "nextGachaData");
        // value_or returns a list of its own, which the loop keeps alive until it ends. The
        // entries are then stored by gachaId, so callers can look them up.
        for (const CTNextGachaData& entry : entries.value_or(std::vector<CTNextGachaData>()))
            next.set(entry.gachaId, entry);
        // Goes through drawResult, so a reply that has draws but no success value still counts as
        // -1.
        callback(drawResult(reply), *draws, next);
    });
}

void CNetwork::PlayScratch(const Text& scratchId, int place, Done callback) {
    ask("Shop/PlayScratch", {{"scratchId", scratchId}, {"place", place}}, REPLY, callback);
}

void CNetwork::RenewScratch(const Text& scratchId, Done callback) {
    ask("Shop/RenewScratch", {{"scratchId", scratchId}}, REPLY, callback);
}

void CNetwork::GetShopList(Done callback) {
    ask("Shop/GetShopList", {}, PIPELINE, callback);
}

void CNetwork::BuyStone(const Text& shopId, int seq, Done callback) {
    ask("Shop/BuyStone", {{"id", shopId}, {"seq", seq}}, PIPELINE, callback);
}

void CNetwork::ExchangeShopItem(const CTShopItem& shopItem, int num, Done callback) {
    // The item is named by id and seq together, both taken from the same shop entry.
    ask("Shop/ExchangeShopItem", {{"id", shopItem.id}, {"seq", shopItem.seq}, {"num", num}}, REPLY, callback);
}

void CNetwork::CheckPurchaseLimit(Gives<int> callback) {
    ask("Shop/CheckPurchaseLimit", {},
        [callback](int, const Reply& reply) { callback(reply.Int("success"), reply.Int("amount")); });
}

void CNetwork::SetBirthDay(int year, int month, int day, Done callback) {
    ask("Player/SetBirthDay", {{"year", year}, {"month", month}, {"day", day}}, REPLY, callback);
}

void CNetwork::purchaseReciept(const Text& receipt, Done callback) {
    ask("Payment/checkReceiptAndroid", {{"receipt", receipt}}, [callback](int, const Reply& reply) {
        // A reply without a success value gives 0 here, which must not be taken for NET_OK, or a
        // receipt that never arrived would be removed.
        const int result = reply.Int("success");
        if (result == NET_OK) { // the server has it; until then it stays, to be sent again
            engine::Preferences::remove("Receipt");
            // Written out at once and before the callback. If the app were killed with the removal
            // still unsaved, the receipt would be sent a second time.
            engine::Preferences::save();
        }
        callback(result);
    });
}

void CNetwork::RecoverStamina(const Text& itemId, int useNum, Done callback) {
    ask("Player/RecoverStamina", {{"itemId", itemId}, {"useNum", useNum}}, PIPELINE, callback);
}

void CNetwork::RecoverArenaStamina(const Text& itemId, int useNum, Done callback) {
    ask("Player/RecoverArenaStamina", {{"itemId", itemId}, {"useNum", useNum}}, PIPELINE, callback);
}

void CNetwork::ExtendEquipFrameNum(Done callback) {
    ask("Player/ExtendEquipFrameNum", {}, PIPELINE, callback);
}
