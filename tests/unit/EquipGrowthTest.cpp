/*
 * Drives the screens for levelling and evolving a weapon as a player would, with master data of
 * its own. The fixture fills the save with one blade and opens the inner scene; tests then replace
 * what is owned, open the popup or the detail screen and press its buttons. The chosen pieces come
 * back through a callback into the field decided. Most expectations read the texts and button
 * states that the player would see.
 */
#include "unit/equipment/CEquipModel.h"

#include "data/Equip.h"
#include "engine/text/Lettering.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "support/RunningGame.h"
#include "unit/equipment/CEquipEvolutionPopup.h"

using engine::Object;

namespace {

constexpr const char* ROWS = "CommonListView/Scroll View/Viewport/Content/ContentParent";

// A blade at its highest level, whose evolution takes two pieces and three ores.
struct EquipGrowthTest : RunningGame {
    // The first value is the id of the owned piece, the second the row in the equip table. Several
    // pieces can share a row, so choices are told by the first.
    std::shared_ptr<CSaveEquip> blade = add("1", "10013");
    std::vector<std::string> decided;

    void SetUp() override {
        RunningGame::SetUp();
        load("equip", R"({"id": "10013", "name": "blade", "max_level": 1, "rarity": 3},
                         {"id": "10014", "name": "blade", "max_level": 1, "rarity": 4},
                         {"id": "20012", "name": "axe", "max_level": 1, "rarity": 2})");
        load("equipExp", R"({"id": 0, "level": 1, "exp": 0})");
        // Two slots ask for the same row, 10013, so a piece taken for one must disappear from the
        // list of the other.
        load("equipEvolution", R"({"id": "10013", "afterEvoId": "10014", "money": 0, "type1": 1,
            "itemId1": "10013", "num1": 1, "type2": 1, "itemId2": "10013", "num2": 1, "type3": 3,
            "itemId3": "ore", "num3": 3})");
        CSave::I()->m_save.tutorial = TUTORIAL_FLAG::FINISH;
        CSave::I()->m_save.deck.emplace();
        *CSave::I()->m_localSave = CLocalSave::firstRun();
        // Sets all bits, so every feature counts as explained.
        CSave::I()->SaveFunctionalTutorialFlag(~0); // no pages in the way
        own({blade});
        open("main_inner");
    }

    static std::shared_ptr<CSaveEquip> add(const char* id, const char* tid) {
        auto piece = std::make_shared<CSaveEquip>();
        piece->id = id;
        piece->tid = tid;
        return piece;
    }
    // Replaces the whole list, so the blade must be passed again if it is to stay owned.
    static void own(std::vector<std::shared_ptr<CSaveEquip>> pieces) {
        CSave::I()->m_save.equipList.list = std::move(pieces);
        CSave::I()->m_save.equipList.Update();
    }
    static void ownOre(int count) {
        auto ore = std::make_shared<CSaveItem>();
        ore->itemId = "ore";
        ore->num = count;
        CSave::I()->m_save.itemList.list = {ore};
        CSave::I()->m_save.itemList.Update();
    }

    CEquipEvolutionPopup& openPopup() {
        Object& popup = *GetEquipEvolutionPopup();
        popup.setActive(true);
        auto& made = *popup.get<CEquipEvolutionPopup>();
        // The callback writes into the fixture, so decided holds the ids from the last decision.
        made.SetInformation(blade, {engine::nobody, [this](std::vector<std::string> ids) { decided = ids; }});
        return made;
    }
    // What the list of a slot offers.
    static std::vector<Object*> rows(CEquipEvolutionPopup& popup, size_t slot) {
        popup.Items[slot]->Tap();
        pass(0.3f);
        std::vector<Object*> shown;
        for (Object* row : popup.place->find(ROWS)->children())
            if (row->isActiveSelf()) shown.push_back(row);
        return shown;
    }
    static void choose(Object& row) {
        row.get<engine::Button>()->click();
        pass(0.3f);
    }
};

TEST_F(EquipGrowthTest, EachSlotNeedsAPieceOfItsOwn) {
    own({blade, add("2", "10013"), add("3", "10014"), add("4", "20012"), add("5", "10013")});
    // One ore short of the three needed. After the stock has changed, SetInformation is called
    // again so that the popup checks it anew.
    ownOre(2);
    auto& popup = openPopup();
    EXPECT_EQ(popup.Warning->text, "素材が足りません");
    ownOre(3);
    popup.SetInformation(blade, {engine::nobody, [this](std::vector<std::string> ids) { decided = ids; }});
    EXPECT_EQ(popup.Warning->text, "素材にする武器を選んでください");

    ASSERT_EQ(rows(popup, 1).size(), 2u) << "neither itself, nor what has evolved further, nor the axe";
    // Takes piece 5 for the second slot, which leaves piece 2 alone for the first. One filled slot
    // is not enough to decide.
    choose(*rows(popup, 1)[1]);
    EXPECT_FALSE(popup.DecideButton->isInteractable());
    ASSERT_EQ(rows(popup, 0).size(), 1u);
    choose(*rows(popup, 0)[0]);
    EXPECT_EQ(popup.Warning->text, "武器進化させますか？");
    EXPECT_TRUE(popup.DecideButton->isInteractable());
    popup.Decide();
    // The second slot was filled first, yet its id comes last.
    EXPECT_EQ(decided, (std::vector<std::string>{"2", "5"})) << "by their slots";

    // The highest level rises from 1 to 2 while the blade remains at 1. Another choice makes the
    // popup look again, and the warning is now about the level.
    load("equip", R"({"id": "10013", "max_level": 2}, {"id": "10014", "max_level": 2})");
    choose(*rows(popup, 0)[0]);
    EXPECT_EQ(popup.Warning->text, "レベルが最大ではありません");
}

TEST_F(EquipGrowthTest, WhatIsLockedOrLentIsRefused) {
    const auto locked = add("2", "10013"), worn = add("3", "10013");
    locked->locked = true;
    own({blade, locked, worn});
    auto lent = std::make_shared<CSavePlayerSupport>();
    // A lent weapon is recognised by the id of the piece; the blade of the same row is not
    // affected.
    lent->equipId = worn->id;
    CSave::I()->m_save.supportDeck.dict[Element::FIRE] = lent;
    auto& popup = openPopup();
    // Both pieces are offered in the list, and only the choice is refused, with a dialog that
    // gives the reason. It must be closed before the next row is tried.
    for (const size_t row : {0u, 1u}) {
        choose(*rows(popup, 0).at(row));
        ASSERT_TRUE(dialog());
        EXPECT_EQ(dialog()->find("Message")->get<engine::Lettering>()->text,
            row == 0 ? "ロックされた武器です" : "デッキ配備中の武器です");
        press("OK");
        pass(0.5f);
    }
    // Neither refused piece has filled the slot.
    EXPECT_FALSE(popup.Items[0]->isEnough());
}

TEST_F(EquipGrowthTest, TheHeaderCountsALevelsPriceDownAtOnce) {
    CSave::I()->m_save.money = 1500;
    Object& screen = *GetEquipObject();
    screen.setActive(true);
    screen.get<CEquipModel>()->SetEquip(blade, false);
    screen.get<CEquipModel>()->buyLevel(400);
    pass(1);
    // 1500 - 400 = 1100, written with a comma; the second before gives the header time to count
    // down.
    EXPECT_EQ(overlay().Header->find("home/Money/Text")->get<engine::Lettering>()->text, "1,100");
}

TEST_F(EquipGrowthTest, WithoutEquipmentTheScreenIsEmpty) {
    own({});
    Object& screen = *GetEquipObject();
    screen.setActive(true);
    bool isCalled = false;
    // No piece is a valid input here: the screen shows placeholders, locks its button and leaves
    // the callback alone.
    screen.get<CEquipModel>()->SetEquip(nullptr, true, {engine::nobody, [&] { isCalled = true; }});
    pass(0.1f);
    EXPECT_EQ(screen.find("ribbon/name")->get<engine::Lettering>()->text, "--");
    EXPECT_EQ(screen.find("Status/Lv/Text")->get<engine::Lettering>()->text, "0/0");
    EXPECT_FALSE(screen.find("Actions/Reinforce")->get<engine::Button>()->isInteractable());
    EXPECT_FALSE(isCalled);

    own({blade}); // the filter that hid it is reset
    screen.get<CEquipModel>()->ShowEquipDetail(blade);
    press("close");
    pass(0.5f);
    // Looking at a piece through ShowEquipDetail does not select it, so closing brings the empty
    // screen back.
    EXPECT_EQ(screen.find("ribbon/name")->get<engine::Lettering>()->text, "--") << "it was only looked at";
}

} // namespace
