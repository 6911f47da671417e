/*
 * Checks the list of pieces marked for sale, which the equipment manager keeps for the whole
 * equipment screen: its limit, its toggling and its end when the screen is left.
 */
#include "unit/CEquipManager.h"

#include "shell/scenes/CInnerManager.h"
#include "state/CSave.h"
#include "support/RunningGame.h"

namespace {

struct EquipHubTest : RunningGame {
    void SetUp() override {
        RunningGame::SetUp();
        CSave::I()->m_save.tutorial = TUTORIAL_FLAG::FINISH;
        open("main_inner");
    }
    static CEquipManager& hub() { return *CEquipManager::I(); }
    // Makes new objects for each call, so a piece can be recognised as marked only by its id.
    static void mark(int from, int to) {
        for (int id = from; id <= to; ++id) {
            auto piece = std::make_shared<CSaveEquip>();
            piece->id = std::to_string(id);
            hub().AddSellList(piece);
        }
    }
};

TEST_F(EquipHubTest, TwentyPiecesCanBeMarkedForSaleUntilTheScreenIsLeft) {
    CInnerManager::OpenScreen("equip");
    pass(1.5f);
    // The limit is 20, so piece 21 is refused.
    mark(1, 21);
    EXPECT_EQ(hub().GetListCount(), 20);
    EXPECT_FALSE(hub().IsInSellList("21"));
    // Marking a marked piece takes the mark away: 20 becomes 19.
    mark(5, 5); // once more
    EXPECT_FALSE(hub().IsInSellList("5"));
    EXPECT_EQ(hub().GetListCount(), 19);
    CInnerManager::OpenScreen("home");
    pass(1.5f);
    EXPECT_EQ(hub().GetListCount(), 0);
}

} // namespace
