/*
 * Checks decks and lent units by feeding server replies to the save through receive() and then
 * changing them through the save's own methods. DeckTest supplies cards, equipment and three
 * decks, and SupportTest builds on it with one lent unit, so its replies arrive after those of the
 * decks. The tests look at the stored ids, at the marks for unsent changes and at the JSON meant
 * for the server. Throughout, the id "0" stands for an empty place.
 */
#include "StateTest.h"

using enum DECK_TYPE;

struct DeckTest : StateTest {
    // The defence deck comes first in the list and has index 7, so neither its place in the reply
    // nor its index equals its place among its kind, which is 0. c2 stands in the first quest deck
    // twice, and e1 is worn by c1.
    DeckTest() {
        receive({{"CardList", R"({"list": [{"id": "c1", "tid": "10"}, {"id": "c2", "tid": "20"},
                                           {"id": "c3", "tid": "30"}]})"},
            {"EquipList", R"({"list": [{"id": "e1", "tid": "s1"}, {"id": "e2", "tid": "s2"},
                                            {"id": "e3", "tid": "b1"}]})"},
            {"Deck", R"({"activeIndex": 0, "activeArenaIndex": 0, "decks": [
                     {"type": 1, "index": 7, "name": "d", "cardIds": ["0","0","0","0"], "equipIds": ["0","0","0","0"]},
                     {"type": 0, "index": 0, "name": "a", "cardIds": ["c1","c2","0","c2"],
                      "equipIds": ["e1","0","0","0"]},
                     {"type": 0, "index": 1, "name": "b", "cardIds": ["0","0","0","0"],
                      "equipIds": ["0","0","0","0"]}]})"}});
    }
    // Does not check the index, so it must be below the number of quest decks, which is 2 here.
    static CSaveSingleDeck& quest(int index) { return *save().getDeck().deck.at(QUEST)[index]; }
};

TEST_F(DeckTest, AddressesDecksByTheirPlaceAmongTheirKind) {
    EXPECT_EQ(save().GetDeckCount(QUEST), 2);
    EXPECT_EQ(save().GetDeckCount(ARENA), 0);
    EXPECT_TRUE(save().validateDeck(DEFENCE, 0));
    EXPECT_FALSE(save().validateDeck(DEFENCE, 1));
    // c2 is in slots 1 and 3; the first one is reported. A deck that does not exist gives -1, as
    // in the next line.
    EXPECT_EQ(save().getDeckFrameNum("c2", QUEST, 0), 1);
    EXPECT_EQ(save().getDeckFrameNum("c2", QUEST, 5), -1);
    EXPECT_TRUE(save().isInDeck("c1"));
    EXPECT_EQ(save().getCardEquip(0, QUEST, 0)->id, "e1");
    EXPECT_FALSE(save().getCardEquip(0, QUEST, 1));

    EXPECT_EQ(save().ChangeActiveDeckIndex(QUEST, 1), 1);
    EXPECT_TRUE(save().IsActiveDeckChanged());
    // Only the active deck counts: c1 is in deck 0, and deck 1 is active now.
    EXPECT_FALSE(save().isInDeck("c1"));
    // With two quest decks an index of 2 wraps round to 0.
    EXPECT_EQ(save().ChangeActiveDeckIndex(QUEST, 2), 0);
    save().ChangeActiveDeckIndex(QUEST, 0);
    // Going back to the index that the server sent takes the mark away again.
    EXPECT_FALSE(save().IsActiveDeckChanged());
}

TEST_F(DeckTest, MarksWhatDiffers) {
    // None of these five calls may mark the deck: the name and the empty slot 2 are as before,
    // equipment needs a unit in its slot, and 4 and -1 lie outside the slots 0 to 3.
    save().ChangeDeckName(0, QUEST, "a");
    save().ChangeDeckFrame(0, QUEST, 2, "0");
    save().ChangeDeckEquip(0, QUEST, 2, "e2"); // nobody there to wear it
    save().ChangeDeckFrame(0, QUEST, 4, "c3");
    save().ChangeDeckFrame(0, QUEST, -1, "c3");
    EXPECT_FALSE(save().IsDeckChanged(QUEST));

    save().ChangeDeckFrame(0, QUEST, 0, "0");
    EXPECT_EQ(quest(0).equipIds[0], "0") << "equipment leaves with its unit";
    EXPECT_TRUE(quest(0).isChanged);
    EXPECT_FALSE(quest(1).isChanged);
    // Putting c1 back does not bring e1 back with it, as the JSON below shows.
    save().ChangeDeckFrame(0, QUEST, 0, "c1");
    EXPECT_TRUE(quest(0).isChanged) << "until a request sent it";
    EXPECT_EQ(quest(0).ToDictionary()->toJson(),
        R"({"type":0,"index":0,"name":"a","cardIds":["c1","c2","0","c2"],"equipIds":["0","0","0","0"]})");
}

TEST_F(DeckTest, DismissingForgetsTheSupporter) {
    save().SetSupportUnit(std::make_shared<CSaveSupportUnit>());
    // Deck 1 is empty already, so dismissing it marks no change, yet the chosen supporter is
    // dropped all the same.
    save().DismissDeck(1, QUEST);
    EXPECT_FALSE(save().IsDeckChanged(QUEST));
    EXPECT_FALSE(save().GetSupportUnit());
    save().DismissDeck(0, QUEST);
    EXPECT_EQ(quest(0).cardIds, std::vector<std::string>(4, "0"));
}

TEST_F(DeckTest, WornEquipmentIsKeptFromSale) {
    EXPECT_TRUE(save().IsEquippedEquip(*save().getEquipData("e1")));
    EXPECT_FALSE(save().IsEquippedEquip(*save().getEquipData("e2")));
    restart();
    // Until the decks are known the answer is yes, even for a piece without an id, so nothing worn
    // can be sold by mistake.
    EXPECT_TRUE(save().IsEquippedEquip(CSaveEquip())) << "nothing is known yet";
}

TEST_F(DeckTest, TheTutorialLendsAGuest) {
    const auto guest = CSaveCard::GetDummy(CData::I()->getCharacterData("30"), 120);
    // The level comes from the 120 experience points passed in, just as for an owned card.
    EXPECT_EQ(guest->level, 2);
    EXPECT_FALSE(guest->isReleased);
    save().ChangeTutorialDeckFrame(guest, 2);
    EXPECT_EQ(quest(0).cardIds[2], "dummy_30");
    EXPECT_EQ(save().getDummyCardData("dummy_30"), guest);
    // The guest exists on this side alone, so lending it must not mark the deck as a change to
    // send.
    EXPECT_FALSE(quest(0).isChanged);

    save().UpdateLocalTutorialFlag(TUTORIAL_FLAG::FINISH);
    // Once the tutorial is finished the call does nothing, and slot 1 keeps c2.
    save().ChangeTutorialDeckFrame(guest, 1);
    EXPECT_EQ(quest(0).cardIds[1], "c2");
}

// --- lent units ---

struct SupportTest : DeckTest {
    SupportTest() {
        receive({{"PlayerSupport", R"({"list": [{"element": 3, "cardId": "9", "equipId": "0"}]})"}});
    }
    static void set(Element element, const char* cardId) {
        save().SetSupportDeck(save().getCardData(cardId).get(), element);
    }
    static std::string equip(Element element) { return save().GetSupportDeck(element)->equipId; }
};

TEST_F(SupportTest, HasASlotForEveryElement) {
    // The slots are in the order of the elements, so element 3 is at index 2. Elements missing
    // from the reply get a slot with zeros, and the numbers go out as strings.
    const auto slots = save().GetSupportDeckForSave();
    ASSERT_EQ(slots.size(), 6u);
    EXPECT_EQ((*slots[2].as<Vel::DataRef>())->toJson(), R"({"element":"3","cardId":"9","equipId":"0"})");
    EXPECT_EQ((*slots[5].as<Vel::DataRef>())->toJson(), R"({"element":"6","cardId":"0","equipId":"0"})");
}

TEST_F(SupportTest, TakesUnitsOfTheElementAndKeepsFittingEquipment) {
    set(Element::AQUA, "c1");
    // c1 is of another element, so the slot refuses it and no change is marked. The slot ALL takes
    // any of the three units used below.
    EXPECT_FALSE(save().IsSupportDeckChanged());
    set(Element::ALL, "c1");
    EXPECT_TRUE(save().IsSupportDeckChanged());
    save().SetSupportDeckEquip(save().getEquipData("e1").get(), Element::ALL);
    set(Element::ALL, "c3"); // a sword as well
    // Equipment belongs to the slot: e1, given while c1 stood there, passes to c3, which can use
    // it too.
    EXPECT_EQ(equip(Element::ALL), "e1");
    set(Element::ALL, "c2"); // a bow
    EXPECT_EQ(equip(Element::ALL), "0");
    set(Element::ALL, "c1");
    save().SetSupportDeckEquip(save().getEquipData("e2").get(), Element::ALL); // made for one family
    set(Element::ALL, "c3");
    // c3 can hold swords, but e2 is reserved for a family that c3 is not in, so the slot loses it
    // when c1 leaves.
    EXPECT_EQ(equip(Element::ALL), "0");
    EXPECT_TRUE(save().isInSupportDeck(save().getCardData("c3").get()));

    save().SetSupportDeckEquip(save().getEquipData("e1").get(), Element::FIRE);
    EXPECT_EQ(equip(Element::FIRE), "0") << "nobody there to wear it";
    // A card whose ids are both "remove" is the request to empty the slot.
    CSaveCard remove;
    remove.id = remove.tid = "remove";
    save().SetSupportDeck(&remove, Element::ALL);
    EXPECT_EQ(save().GetSupportDeck(Element::ALL)->cardId, "0");
}

TEST_F(SupportTest, OffersFriendsFirst) {
    receive(
        {{"PlayerFriendList", R"({"list": [{"friendId": 5, "status": 1}, {"friendId": 10, "status": 3}]})"},
            {"SupportList", R"({"list": [
                 {"supporterId": "10", "seq": 1, "tid": "10", "element": 1, "exp": 100},
                 {"supporterId": "9", "seq": 1, "tid": "10", "element": 1},
                 {"supporterId": "5", "seq": 2, "tid": "20", "element": 6},
                 {"supporterId": "5", "seq": 1, "tid": "30", "element": 1},
                 {"supporterId": "7", "seq": 1, "tid": "unknown", "element": 1}]})"}});
    std::string order;
    for (const auto& unit : save().GetSupportList(Element::FIRE)) order += unit->id + " ";
    // 5 leads as the one friend, because status 3 does not make 10 a friend. The second unit of 5
    // is of another element, and the one with the unknown tid is left out here.
    EXPECT_EQ(order, "friend_5_1 friend_9_1 friend_10_1 ");
    EXPECT_EQ(save().GetSupportList(EQUIP_TYPE::BOW).size(), 1u);
    // Without a filter all five are listed in the order of the reply, even the unknown unit, so
    // [0] is the one of 10 and [3] is the first unit of 5.
    EXPECT_EQ(save().GetSupportList().size(), 5u);
    EXPECT_EQ(save().GetSupportList()[0]->level, 2);
    EXPECT_EQ(save().GetSupportList()[0]->mystery, "m10");

    // As long as no supporter is chosen there is nothing to send.
    EXPECT_FALSE(save().GetSupportSendData());
    save().SetSupportUnit(save().GetSupportList()[3]);
    const auto sent = Vel::DataStore::fromJson(*save().GetSupportSendData());
    EXPECT_EQ(sent->String("supporterId"), "5");
    EXPECT_EQ(sent->String("tid"), "30");
    EXPECT_TRUE(sent->Bool("isFriend"));

    // No new SupportList comes with this, so the order has to follow the friend list that is
    // current when the units are asked for.
    receive({{"PlayerFriendList", R"({"list": [{"friendId": 9, "status": 1}]})"}});
    order.clear();
    for (const auto& unit : save().GetSupportList(Element::FIRE)) order += unit->id + " ";
    EXPECT_EQ(order, "friend_9_1 friend_5_1 friend_10_1 ") << "friendships change alone";
}

TEST_F(SupportTest, MakesSupportersOfABattlesAllies) {
    CData::I()->loadTable("ally", R"({"ally": [
        {"id": "a", "characterId": "10", "level": 2, "mysteryLevel": 3, "equipId": "s1", "equipLevel": 4,
         "attack": "a", "support": "s", "passive1": "1", "passive2": "2", "passive3": "3"},
        {"id": "b", "characterId": "none", "level": 2}]})");
    const auto ally = CSaveSupportUnit::CreateNPCData(CData::I()->GetAllyData("a"));
    EXPECT_EQ(ally->id, "friend_NPC_0");
    EXPECT_EQ(ally->level, 2);
    EXPECT_EQ(ally->mysteryLevel, 3);
    // The keys are numbers of skill places: 1 for the attack, 2 for the support and 4 to 6 for the
    // passives. 3 is not used.
    EXPECT_EQ(ally->GetSkillIds()->toJson(), R"({"1":"a","2":"s","4":"1","5":"2","6":"3"})");
    EXPECT_TRUE(ally->isNpc);
    // An ally whose character is not in the table still becomes a unit, with a placeholder for its
    // name; only a missing ally gives null.
    EXPECT_EQ(CSaveSupportUnit::CreateNPCData(CData::I()->GetAllyData("b"))->name, "？？？");
    EXPECT_FALSE(CSaveSupportUnit::CreateNPCData(nullptr));
}
