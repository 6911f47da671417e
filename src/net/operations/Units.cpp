// The operations on decks, units and equipment.
#include "engine/Numbers.h"
#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "net/operations/Decks.h"
#include "net/operations/JsonText.h"
#include "state/CSave.h"

void CNetwork::ChangeDeck(Done callback) {
    const CSave& save = *CSave::I();
    const Decks::Changes changes = Decks::changes();
    // With nothing to send, the callback gets 1 at once, before this method returns. afterDecks
    // relies on this answer to go on without a request.
    if (changes.decks->empty() && !save.IsActiveDeckChanged() && !save.IsSupportDeckChanged())
        return callback(1);
    // Parts that did not change are still present: -1 for the indices and an empty list for the
    // support deck.
    ask("Deck/ChangeDeckAtOnce",
        {{"decks", changes.decks}, {"activeIndex", changes.activeIndex},
            {"activeArenaIndex", changes.activeArenaIndex},
            {"supportDeck", save.IsSupportDeckChanged() ? save.GetSupportDeckForSave() : Vel::Value::List()}},
        PIPELINE, callback);
}

namespace {

// Growth shows, and costs, before the server is asked. Its reply brings how things stand; without one, all is
// as it was before.
template <class Record>
void takeBackGrowth(const std::shared_ptr<Record>& record, int& purse) {
    // The record is looked up again when the reply arrives, and by then it may no longer be there.
    if (!record) return;
    // The growth was paid one for one. With exp grown from 1200 to 1500, 300 go back. This has to
    // come before revert, since the sum needs the grown exp.
    purse += record->exp - record->startExp;
    record->revert();
}

} // namespace

void CNetwork::AddCharaExp(const CSaveCard& card, Gives<int> callback) {
    // Only the difference is sent, not the new total. The id is copied into the callback, because
    // the card is a reference that may be gone when the reply comes.
    ask("Deck/Reinforce", {{"cardId", card.id}, {"addExp", card.exp - card.startExp}},
        [callback, id = card.id](int result, const Reply& reply) {
            // Cards are paid from od, equipment from money; the purse must be the one the growth
            // was taken from.
            if (result != NET_OK) takeBackGrowth(CSave::I()->getCardData(id), CSave::I()->m_save.od);
            // addNum arrives as text, and anything that is no number gives 0.
            callback(reply.Int("success"), engine::parseNumber<int>(reply.String("addNum")).value_or(0));
        });
}

void CNetwork::EvolutionCharacter(const Text& id, Done callback) {
    ask("Deck/Evolution", {{"cardId", id}}, PIPELINE, callback);
}

void CNetwork::ReleaseCharacter(const Text& id, Gives<std::shared_ptr<CSaveCard>> callback) {
    ask("Deck/ReleaseUnit", {{"characterId", id}}, [callback](int result, const Reply& reply) {
        // The reply only names the new card, so the save must already hold it at this point. If it
        // is not found, the callback gets -1 even after a success.
        const auto card = CSave::I()->getCardData(reply.String("newCard"));
        callback(card ? result : -1, card);
    });
}

void CNetwork::ChangeFavorite(const CSaveCard& card, Done callback) {
    ask("Deck/ChangeFavorite", {{"cardId", card.id}}, REPLY, callback);
}

void CNetwork::LuckLevelUp(const Text& cardId, Done callback) {
    ask("Deck/LuckLevelUp", {{"cardId", cardId}}, REPLY, callback);
}

void CNetwork::MysteryLevelUp(const Text& cardId, int useNum, int useBookNum, Done callback) {
    ask("Deck/MysteryLevelUp", {{"cardId", cardId}, {"useNum", useNum}, {"useBookNum", useBookNum}}, PIPELINE,
        callback);
}

void CNetwork::ChangeSkill(const Text& cardId, const Text& skillId, SKILL_TYPE type, Done callback) {
    ask("Deck/ChangeSkill", {{"cardId", cardId}, {"skillId", skillId}, {"skillType", int(type)}}, PIPELINE,
        callback);
}

void CNetwork::ChangeSkillAtOnce(const CSaveCard* card, Done callback) {
    // Null sends nothing and gives -1 at once.
    if (!card) return callback(-1);
    ask("Deck/ChangeSkillAtOnce", {{"cardId", card->id}, {"skillIds", card->GetSkillIds()}}, PIPELINE,
        callback);
}

void CNetwork::MasterSkill(const CSaveCard* card, const Text& skillId, Done callback) {
    if (!card) return callback(-1);
    // Skills that the same card was just given go along.
    const auto changed = CSave::I()->GetSkillChangedCardList();
    // The test for empty must stand first, since front() may not be called on an empty list. If
    // another card was changed, an empty object goes along instead of its skills.
    const bool isChanged = !changed.empty() && changed.front()->id == card->id;
    ask("Deck/MasterSkill",
        {{"cardId", card->id}, {"skillId", skillId},
            {"equipSkillIds",
                isChanged ? changed.front()->GetSkillIds() : std::make_shared<Vel::DataStore>()}},
        PIPELINE, callback);
}

void CNetwork::ReinforceEquip(const Text& targetId, int addNum, Done callback) {
    ask("Deck/ReinforceEquip", {{"equipId", targetId}, {"addNum", addNum}},
        [callback, targetId](int result, const Reply& reply) {
            // addNum is not used for the refund. What goes back is the exp the piece has gained
            // since startExp, read from the save by its id.
            if (result != NET_OK)
                takeBackGrowth(CSave::I()->getEquipData(targetId), CSave::I()->m_save.money);
            callback(reply.Int("success"));
        });
}

namespace {

// The server takes no piece that it believes to be worn. Deck changes that have not arrived yet go first.
void afterDecks(const CNetwork::Done& callback, std::function<void()> send) {
    // Only a failed transport stops here and reaches the caller. Any other result, even a refusal
    // of the decks, lets the real request go out, and its own reply then decides. Both functions
    // are copied, as the answer can come after this one has returned.
    CNetwork::I()->ChangeDeck({engine::nobody,
        [callback, send](int result) { result == NET_TRANSPORT_FAILED ? callback(result) : send(); }});
}

} // namespace

void CNetwork::EvolutionEquip(const Text& equipId, const Texts& feedList, Done callback) {
    // The id and the list are copied into the function, because the request is built only once the
    // decks are through.
    afterDecks(callback, [this, equipId, feedList, callback] {
        ask("Deck/EvolutionEquip", {{"equipId", equipId}, {"feedList", JsonText::list(feedList)}}, REPLY,
            callback);
    });
}

void CNetwork::ChangeEquipLock(const Text& equipId, bool locked, Done callback) {
    ask("Deck/LockEquip", {{"equipId", equipId}, {"locked", locked}}, PIPELINE, callback);
}

void CNetwork::SellEquip(const Texts& sellList, Done callback) {
    // Waits for the decks as well: a piece just taken off would otherwise still count as worn and
    // could not be sold.
    afterDecks(callback, [this, sellList, callback] {
        ask("Deck/SellEquip", {{"sellList", JsonText::list(sellList)}}, REPLY, callback);
    });
}

void CNetwork::SellFragment(const Vel::OrderedMap<Text, int>& sellList, Done callback) {
    auto counts = std::make_shared<Vel::DataStore>();
    // Sent as an object from id to count, so four of fragment 31 go as "31": 4. Fragments do not
    // wait for the decks.
    for (const auto& [id, count] : sellList) counts->set(id, count);
    ask("Deck/SellFragment", {{"sellList", counts}}, PIPELINE, callback);
}
