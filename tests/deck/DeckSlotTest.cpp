/*
 * Checks the rules for putting units and equipment into the slots of one deck, without any page.
 * The fixture keeps a pointer to the deck that it also gives to the save; DeckSlot works on the
 * save, and shown() reads the outcome through that pointer as unit:equipment pairs.
 */
#include "deck/DeckSlot.h"
#include "deck/DeckNameField.h"
#include "engine/World.h"
#include "state/CSave.h"

#include <gtest/gtest.h>

namespace {

struct DeckSlotTest : testing::Test {
    const std::shared_ptr<CSaveSingleDeck> deck = std::make_shared<CSaveSingleDeck>();

    void SetUp() override {
        deck->cardIds = {"a", "b", "0", "c"};
        deck->equipIds = {"sword", "0", "0", "bow"};
        engine::Object::create("persistent").add<CSave>();
        CSaveDeck& all = CSave::I()->m_save.deck.emplace();
        all.decks = {deck};
        all.Update();
    }

    void TearDown() override { engine::World::clear(); }

    static DeckSlot slot(int index) { return {DECK_TYPE::QUEST, 0, index}; }
    std::string shown() const {
        std::string text;
        for (size_t i = 0; i < 4; ++i) text += deck->cardIds[i] + ":" + deck->equipIds[i] + " ";
        return text;
    }
};

TEST_F(DeckSlotTest, UnitsKeepTheirEquipmentWithinTheDeck) {
    const struct {
        int slot;
        const char *unit, *expected;
    } cases[] = {
        {1, "c", "a:sword c:bow 0:0 b:0 "},    // both change places
        {2, "a", "0:0 b:0 a:sword c:bow "},    // into an empty slot
        {0, "a", "a:sword b:0 0:0 c:bow "},    // it stands there already
        {0, "new", "new:0 b:0 0:0 c:bow "},    // from outside
        {3, "remove", "a:sword b:0 0:0 0:0 "}, // nobody
        {4, "new", "a:sword b:0 0:0 c:bow "},  // there is no such slot
    };
    // Each case starts from the same deck, so the order of the rows doesn't matter. In the first,
    // c leaves slot 3 with its bow and b takes its place there.
    for (const auto& each : cases) {
        deck->cardIds = {"a", "b", "0", "c"};
        deck->equipIds = {"sword", "0", "0", "bow"};
        slot(each.slot).place(each.unit);
        EXPECT_EQ(shown(), each.expected) << each.unit << " to " << each.slot;
    }
}

TEST_F(DeckSlotTest, ADeckThatCameWithoutEquipmentHasRoomForIt) {
    // shown() reads four pieces without checking, so the missing places must have been filled in
    // by then.
    deck->equipIds.clear();
    CSave::I()->m_save.deck->Update();
    slot(1).place("c");
    EXPECT_EQ(shown(), "a:0 c:0 0:0 b:0 ");
}

TEST_F(DeckSlotTest, APieceIsWornOnce) {
    // The slot that wears the piece doesn't count as another.
    EXPECT_TRUE(slot(1).isWornByAnother("sword"));
    EXPECT_FALSE(slot(0).isWornByAnother("sword"));
    // The sword leaves slot 0, though the unit there stays.
    slot(1).equip("sword");
    EXPECT_EQ(shown(), "a:0 b:sword 0:0 c:bow ");
    slot(1).equip("remove");
    EXPECT_EQ(shown(), "a:0 b:0 0:0 c:bow ");
}

TEST_F(DeckSlotTest, AnEmptyNameIsThatOfANewDeck) {
    // The new field has no text, and deck 0 is counted as number 1.
    takeDeckName(engine::Object::create("field").add<engine::InputField>(), DECK_TYPE::QUEST, 0);
    EXPECT_EQ(deck->name, "部隊1");
}

} // namespace
