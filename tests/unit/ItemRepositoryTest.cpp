/*
 * Checks the item storage screen: what a sale yields, which items its tabs show, what can be
 * marked for sale, and how the contents of a pack are laid out. The fixture loads three rows of
 * equipment with the items they sell for and opens the equipment screen. The marks themselves live
 * in the shared equipment manager, so the tests read them there and not from the repository. Lists
 * are checked by counting the visible nodes.
 */
#include "unit/items/CitemRepositoryModel.h"

#include "engine/text/Lettering.h"
#include "shell/scenes/CInnerManager.h"
#include "state/CSave.h"
#include "support/RunningGame.h"
#include "toolkit/touch/LButton.h"
#include "unit/CEquipManager.h"
#include "unit/items/CItemPackResult.h"
#include "unit/items/CSellItemDialog.h"

namespace {

constexpr const char* NODES = "CardListView/Scroll View/Viewport/Content/ContentParent";

struct ItemRepositoryTest : RunningGame {
    void SetUp() override {
        RunningGame::SetUp();
        // Two rows sell for the same item, dust, so that their yields have to be added up.
        load("equip", R"({"id": "10013", "saleItemId": "dust", "saleItemNum": 3},
                         {"id": "20013", "saleItemId": "ore", "saleItemNum": 1},
                         {"id": "30013", "saleItemId": "dust", "saleItemNum": 5})");
        CSave::I()->m_save.tutorial = TUTORIAL_FLAG::FINISH;
        open("main_inner");
        CInnerManager::OpenScreen("equip");
        pass(1.5f);
    }
    static std::shared_ptr<CSaveEquip> piece(const char* id, const char* tid) {
        auto made = std::make_shared<CSaveEquip>();
        made->id = id;
        made->tid = tid;
        return made;
    }
    // Counts active nodes only; a child that is switched off is not seen by the player.
    static int shown(const CitemRepositoryModel& repository) {
        int nodes = 0;
        for (const engine::Object* node : repository.itemSelect->find(NODES)->children())
            nodes += node->isActiveSelf();
        return nodes;
    }
};

TEST_F(ItemRepositoryTest, ASaleYieldsEachItemOnce) {
    std::string told;
    // Pieces 1 and 4 give 3 + 5 = 8 dust in one entry, which keeps the place of its first
    // appearance before ore. Piece 3 has no row in the table and is skipped without harm to the
    // rest.
    for (const auto& item :
        saleYield({piece("1", "10013"), piece("2", "20013"), piece("3", "gone"), piece("4", "30013")}))
        told += item->id + " " + std::to_string(item->num) + ", ";
    EXPECT_EQ(told, "dust 8, ore 1, ");
}

TEST_F(ItemRepositoryTest, WhatIsOverOrUnknownIsInNoTab) {
    // The two time limits lie far in the past and far in the future, so the result does not depend
    // on the day of the run. The id unknown is owned below but has no row here.
    load("item",
        R"({"id": "m", "type": 1}, {"id": "book", "type": 11}, {"id": "pack", "type": 4}, {"id": "fragment", "type": 3},
                    {"id": "over", "type": 1, "isLimited": true, "limitedTime": "2001/01/01 00:00:00"},
                    {"id": "open", "type": 1, "isLimited": true, "limitedTime": "2199/01/01 00:00:00"})");
    for (const char* id : {"m", "book", "pack", "fragment", "over", "open", "unknown"}) {
        auto item = std::make_shared<CSaveItem>();
        item->itemId = id;
        item->num = 1;
        CSave::I()->m_save.itemList.list.push_back(item);
    }
    auto& repository = *GetitemRepositoryObject()->get<CitemRepositoryModel>();
    repository.object().setActive(true);
    repository.showEquipList();
    repository.showMaterialList();
    pass(0.1f);
    // Of the seven owned items two are shown here and one in the tab for others. The expired and
    // the unknown one must be in neither.
    EXPECT_EQ(shown(repository), 2);
    repository.showOthersList();
    pass(0.1f);
    EXPECT_EQ(shown(repository), 1);
}

TEST_F(ItemRepositoryTest, OnlyWhatNobodyNeedsCanBeMarkedAndAnotherTabForgetsTheMarks) {
    // A reference to the list in the save itself, so assigning to it changes what the player owns.
    auto& list = CSave::I()->m_save.equipList.list;
    list = {piece("1", "10013"), piece("2", "20013")};
    list[1]->locked = true;
    CSave::I()->m_save.deck.emplace();
    auto& repository = *GetitemRepositoryObject()->get<CitemRepositoryModel>();
    repository.object().setActive(true);
    repository.showEquipList();
    repository.SwitchSellMode();
    pass(0.1f);
    // With nothing marked there is nothing to sell, so the button stays locked until the first
    // mark.
    EXPECT_FALSE(repository.sellButton->isInteractable());
    for (const char* id : {"/Equip1", "/Equip2"})
        repository.itemSelect->find(NODES + std::string(id))->get<Vel::LButton>()->click();
    // Both nodes were clicked, but the locked piece takes no mark.
    EXPECT_EQ(CEquipManager::I()->GetListCount(), 1);
    EXPECT_TRUE(CEquipManager::I()->IsInSellList("1"));
    EXPECT_TRUE(repository.sellButton->isInteractable());
    // Marks from a tab that is no longer visible must not be sold by accident, so the switch
    // empties the list.
    repository.showMaterialList();
    EXPECT_EQ(CEquipManager::I()->GetListCount(), 0);
}

TEST_F(ItemRepositoryTest, APackBreaksIntoRowsOfFive) {
    load(
        "itemPack", R"({"id": "p", "seq": 1, "type": 2, "num": 1}, {"id": "p", "seq": 2, "type": 2, "num": 2},
        {"id": "p", "seq": 3, "type": 2, "num": 3}, {"id": "p", "seq": 4, "type": 2, "num": 4},
        {"id": "p", "seq": 5, "type": 2, "num": 5}, {"id": "p", "seq": 6, "type": 2, "num": 6})");
    engine::Object& panel = *GetItemPackResult();
    panel.get<CItemPackResult>()->SetResult("p", 3);
    // Six contents at five to a row need two rows of 120, which makes 240.
    EXPECT_EQ(panel.size().y, 240);
    ASSERT_EQ(panel.childCount(), 6);
    // Columns are 120 apart: the fifth stands at -295 + 4 * 120 = 185, and the sixth starts again
    // at -295, one row lower.
    EXPECT_EQ(panel.child(4)->position().x, 185);
    EXPECT_EQ(panel.child(5)->position().x, -295);
    EXPECT_EQ(panel.child(5)->position().y, -120);
    const std::string count = panel.child(5)->find("num")->get<engine::Lettering>()->text;
    // The sixth content has num 6, and three packs make 18.
    EXPECT_EQ(count, "x18"); // of three packs
}

} // namespace
