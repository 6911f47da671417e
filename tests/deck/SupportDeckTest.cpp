/*
 * Covers the units a player lends to others, one slot for each element and one for all.
 * SupportSlot changes the save directly, and lent() reads it back; the page shows such a change
 * only after SetDeck(). The other tests go through the screen: a tap on a slot opens the list for
 * it, holding a unit opens the screen where it grows, and the back button leads through these in
 * reverse until it leaves the editor, which the fixture counts in left. The last test shows the
 * units of another player in a dialog instead.
 */
#include "data/Equip.h"
#include "data/Unit.h"
#include "deck/CFriendSupportList.h"
#include "deck/CSupportDeck.h"
#include "deck/SupportSlot.h"
#include "engine/steps/Onlooker.h"
#include "engine/text/Lettering.h"
#include "shell/lists/IconNode.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "support/RunningGame.h"
#include "unit/CUnitModel.h"

using engine::Object;

namespace {

constexpr const char *FIRE = "1112000110", *FIRE2 = "0000000010", *WOOD = "1412000110"; // book, sword, bow
constexpr const char *BOW = "4001003", *SWORD = "1001003";

// The editor over the menu, with the tables of the sample world.
struct SupportDeckTest : RunningGame {
    Object* page = nullptr;

    void SetUp() override {
        RunningGame::SetUp();
        loadFromWorld({"character", "characterExp", "characterEvolution", "equip", "equipExp", "skill",
            "mystery_mastery", "item", "gameParams"});
        CSaveData& player = save().m_save;
        // Cards 1 and 2 are of fire and card 3 is of wood; the tests name them by these ids.
        for (const auto& [id, unit] : {std::pair("1", FIRE), {"2", FIRE2}, {"3", WOOD}}) {
            auto card = std::make_shared<CSaveCard>();
            card->id = id;
            card->tid = unit;
            card->Update();
            player.cardList.list.push_back(card);
        }
        player.cardList.Update();
        for (const auto& [id, kind] : {std::pair("bow", BOW), {"sword", SWORD}}) {
            auto piece = std::make_shared<CSaveEquip>();
            piece->id = id;
            piece->tid = kind;
            player.equipList.list.push_back(piece);
        }
        player.equipList.Update();
        player.supportDeck.Update();
        player.tutorial = TUTORIAL_FLAG::FINISH;
        *save().m_localSave = CLocalSave::firstRun();
        save().SaveFunctionalTutorialFlag(~0); // no pages in the way
        open("main_inner");
        if (Object* news = dialog()) news->parent()->destroy();
        page = GetSupportDeckEditView();
        page->setActive(true);
        page->get<CSupportDeck>()->SetDeck();
        // Stacked below whatever a test opens, so it is reached only when no list or other screen
        // is left to close.
        CGlobalNavigation::I()->StackCallback({engine::nobody, [this] { ++left; }}, CGlobalNavigation::deck);
        pass(0.1f);
    }

    static CSave& save() { return *CSave::I(); }
    // Gives unit:equipment for the slots in the order of ELEMENTS, where FIRE comes first, WOOD
    // third and ALL last. "0" is an empty place.
    static std::string lent() {
        std::string all;
        for (const Element element : SupportSlot::ELEMENTS) {
            const auto slot = save().GetSupportDeck(element);
            all += slot->cardId + ":" + slot->equipId + " ";
        }
        return all;
    }
    // Gives the object names of the visible entries in the order of the list: Unit and the id of
    // the card, or Unitremove for the entry that empties the slot.
    std::vector<std::string> entries() const {
        std::vector<std::string> names;
        for (const IconNode* node : page->find("Picker/List/place")->allBelow<IconNode>())
            if (node->object().isActive()) names.push_back(node->object().name());
        return names;
    }
    void hold(const char* name) const {
        for (const IconNode* node : page->find("Picker/List/place")->allBelow<IconNode>())
            if (node->object().isActive() && node->object().name() == name)
                return press(node->object()); // the list may be gone now
    }
    // Keeps the finger down for 1.2 seconds, long enough to count as holding and not as a tap. The
    // time after lifting lets the next screen come up.
    static void press(const Object& object) {
        engine::Hand::press(1, screenPoint(object));
        pass(1.2f);
        engine::Hand::lift(1, screenPoint(object));
        pass(1.5f);
    }
    static CUnitModel* growth() { return overlay().Main->getBelow<CUnitModel>(); }
    static std::string text(const Object& whole, const std::string& part) {
        return whole.find(part)->get<engine::Lettering>()->text;
    }

    int left = 0; // the editor, by the back button
};

TEST_F(SupportDeckTest, AUnitIsLentForOneElementOnly) {
    SupportSlot(Element::WOOD).place("3");
    SupportSlot(Element::WOOD).equip("bow");
    SupportSlot(Element::FIRE).place("2");
    EXPECT_EQ(lent(), "2:0 0:0 3:bow 0:0 ");
    // Unit 3 leaves WOOD for ALL, and its bow goes along to neither slot.
    SupportSlot(Element::ALL).place("3");
    EXPECT_EQ(lent(), "2:0 0:0 0:0 3:0 ");
    SupportSlot(Element::ALL).equip("bow");
    SupportSlot(Element::ALL).place("1");
    EXPECT_EQ(lent(), "2:0 0:0 0:0 1:0 ") << "who holds a book can't use a bow";
    SupportSlot(Element::FIRE).place("remove");
    EXPECT_EQ(lent(), "0:0 0:0 0:0 1:0 ");
    EXPECT_TRUE(save().IsSupportDeckChanged());
}

TEST_F(SupportDeckTest, EquipmentMovesToWhomItIsGiven) {
    SupportSlot(Element::FIRE).place("2");
    SupportSlot(Element::ALL).place("1");
    SupportSlot(Element::FIRE).equip("sword");
    EXPECT_TRUE(SupportSlot(Element::ALL).isWornByAnother("sword"));
    EXPECT_FALSE(SupportSlot(Element::FIRE).isWornByAnother("sword"));
    // Giving the sword to ALL takes it from FIRE, so it is never lent twice.
    SupportSlot(Element::ALL).equip("sword");
    EXPECT_EQ(lent(), "2:0 0:0 0:0 1:sword ");
    SupportSlot(Element::ALL).equip("remove");
    EXPECT_EQ(lent(), "2:0 0:0 0:0 1:0 ");
}

TEST_F(SupportDeckTest, ASlotIsFilledFromTheUnitsOfItsElement) {
    tap(*page->find("Page/Deck/FIRE"));
    // Card 3 is missing, as it is of wood.
    EXPECT_EQ(entries(), (std::vector<std::string>{"Unitremove", "Unit2", "Unit1"}));
    PickListPanel& list = *page->getBelow<PickListPanel>();
    list.input->setText("nobody"); // is forgotten with the list
    CGlobalNavigation::I()->Back();
    pass(0.6f);
    tap(*page->find("Page/Deck/ALL"));
    // Had the search text stayed, this would filter by it. All 4 entries are there: remove and the
    // three cards.
    list.fillAnew();
    pass(0.1f);
    EXPECT_EQ(entries().size(), 4u);
}

TEST_F(SupportDeckTest, WhoIsLentElsewhereIsMarked) {
    SupportSlot(Element::FIRE).place("2");
    // The slot was filled behind the page's back, so the page has to be drawn again before its
    // character can be tapped.
    page->get<CSupportDeck>()->SetDeck();
    // Unit 2 stands in FIRE. Its own slot doesn't call that being elsewhere; the list for ALL
    // does.
    for (const auto& [slot, isElsewhere] : {std::pair("FIRE/character", false), {"ALL", true}}) {
        tap(*page->find(std::string("Page/Deck/") + slot));
        EXPECT_EQ(engine::Onlooker::find("Unit2/inDeck") != nullptr, isElsewhere) << slot;
        CGlobalNavigation::I()->Back();
        pass(0.6f);
    }
}

TEST_F(SupportDeckTest, AWeaponIsMarkedWhenItsWearerHasGivenIt) {
    SupportSlot(Element::ALL).place("1");
    SupportSlot(Element::ALL).equip("sword");
    SupportSlot(Element::FIRE).place("2");
    page->getBelow<SlotPicker>()->chooseEquipment(std::make_shared<SupportSlot>(Element::FIRE));
    pass(0.5f);
    for (const char* answer : {"No", "Yes"}) {
        tap(*engine::Onlooker::find("Equipsword"));
        // Named in full, because the press() of this fixture takes an object and hides the one
        // that takes a button's name.
        RunningGame::press(answer);
        // Building the entries again shows that the mark follows from what was saved and wasn't
        // just put on the tapped entry.
        page->getBelow<PickListPanel>()->fillAnew(); // as after sorting
        pass(0.1f);
        EXPECT_EQ(engine::Onlooker::find("Equipsword/selected") != nullptr, *answer == 'Y') << answer;
    }
}

// The screen where it grows leads back to the same list, and from there back to the editor.
TEST_F(SupportDeckTest, WhoIsHeldInTheListGrows) {
    tap(*page->find("Page/Deck/FIRE"));
    // The entry for nobody has no card that could grow.
    hold("Unitremove");
    EXPECT_FALSE(growth());
    hold("Unit2");
    ASSERT_TRUE(growth());
    EXPECT_EQ(growth()->card()->id, "2");
    EXPECT_FALSE(page->isActive());

    CGlobalNavigation::I()->Back();
    pass(0.6f);
    EXPECT_FALSE(growth());
    // Remove and the two units of fire, as before the visit.
    EXPECT_EQ(entries().size(), 3u) << "still that for the same slot";
    CGlobalNavigation::I()->Back();
    pass(0.6f);
    EXPECT_TRUE(page->find("Page")->isActive());
    // Closing the list must not use up the step that leaves the editor.
    EXPECT_EQ(left, 0);
    CGlobalNavigation::I()->Back();
    EXPECT_EQ(left, 1);
}

TEST_F(SupportDeckTest, WhoHasGrownIsShownSo) {
    SupportSlot(Element::FIRE).place("2");
    page->get<CSupportDeck>()->SetDeck();
    // Held in the slot itself, not in a list, so the way back leads straight to the page.
    press(*page->find("Page/Deck/FIRE/character"));
    ASSERT_TRUE(growth());
    const auto grown = save().getCardData("2");
    // The experience that level 5 takes for this kind of unit; Update then has to follow before
    // the level is read.
    grown->exp = CData::I()->getExp(5, FIRE2);
    grown->Update();
    CGlobalNavigation::I()->Back();
    EXPECT_EQ(text(*page, "Page/Deck/FIRE/Lv"), "lv.5");
    EXPECT_TRUE(page->find("Page")->isActive()) << "no list was open";
    page->get<CSupportDeck>()->DissmissDeck();
    EXPECT_FALSE(page->find("Page/Deck/FIRE/character")->isActive());
}

// The values are those with the equipment.
TEST_F(SupportDeckTest, AnotherPlayersUnitsAreShownAsTheyFight) {
    const auto unit = [](Element element, const char* kind, int level) {
        auto lent = std::make_shared<CSaveSupportUnit>();
        lent->element = element;
        lent->tid = kind;
        lent->level = level;
        return lent;
    };
    const auto archer = unit(Element::WOOD, WOOD, 7);
    // Equipment of other players is given by its kind and level, not by the id of a piece as in
    // the player's own slots.
    archer->equipId = BOW;
    archer->equipLevel = 1;
    Object& dialog = *Popup::open(engine::Template("deck/friend_support"));
    // Two units come for WOOD, and the first of them is shown, with level 7 and not 2. Nobody
    // comes for FIRE, which stays empty. An empty title gives way to the standard one.
    dialog.get<CFriendSupportList>()->SetDeck(
        {unit(Element::LIGHT, FIRE, 3), archer, unit(Element::WOOD, FIRE, 2)}, "", "よろしく");

    const CTCharacter own = *CData::I()->getCharacterDataWithStatus(WOOD, 7, 0);
    const int bonus = CData::I()->getEquipDataWithStatus(BOW, 1)->atk;
    // Without a bonus there would be no brackets, and the text compared below would not fit.
    ASSERT_GT(bonus, 0);
    const Object& deck = *dialog.find("Dialog/Deck");
    EXPECT_EQ(text(deck, "WOOD/Lv"), "Lv.7");
    // The number in front already includes the bonus, which is then repeated in brackets.
    EXPECT_EQ(text(deck, "WOOD/Attack/value"),
        std::to_string(own.atk + bonus) + "<color=#F7D358>(+" + std::to_string(bonus) + ")</color>");
    EXPECT_FALSE(deck.find("FIRE/character")->isActive());
    EXPECT_EQ(text(dialog, "Dialog/message"), "よろしく");
    EXPECT_EQ(text(dialog, "Dialog/title"), "サポート編成");
}

} // namespace
