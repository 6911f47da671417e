/*
 * Opens detail windows and notices in a running game and compares their texts and sizes with the
 * tables and the save they are drawn from. SetUp() loads the tables from the world's data, and
 * single tests replace rows or put entries into the save before they open a window. Windows are
 * reached through dialog(), and pass() gives them time to come and go. Lists in the save are
 * filled directly, and Update() is called on them before anything reads them.
 */
#include "data/Unit.h"
#include "engine/draw/Image.h"
#include "engine/text/Lettering.h"
#include "engine/text/Text.h"
#include "engine/touch/Input.h"
#include "shell/dialogs/CCardStatusView.h"
#include "shell/dialogs/CUnitDetail.h"
#include "state/CSave.h"
#include "support/RunningGame.h"

using namespace engine;

namespace {

struct DetailsTest : RunningGame {
    void SetUp() override {
        RunningGame::SetUp();
        loadFromWorld({"character", "characterExp", "skill", "equip", "equipExp", "item", "mission"});
    }

    static CSave& save() { return *CSave::I(); }
    // The part must exist and carry a Text, since neither lookup is checked.
    static std::string text(const Object& whole, const char* part) {
        return whole.find(part)->get<Text>()->text;
    }
};

TEST_F(DetailsTest, AWindowGrowsWithItsContentUpToAHeight) {
    // The frame is the area plus 300 in every row. With no fixed height, content up to 440 gets an
    // area of 480, whose scroll view of 480 - 40 = 440 just holds it. From 441 on the area equals
    // the content, so 441 gives a frame of 741 and a scroll view of 401. A fixed height overrules
    // the content: 2000 in 500 stays 500.
    struct {
        float fixed, content, frame, area;
        bool scrolls = true;
    } const cases[] = {{500, 2000, 800, 500}, {0, 300, 780, 480}, {0, 440, 780, 480}, {0, 441, 741, 441},
        {0, 600, 900, 600}, {900, 1000, 1200, 900}, {0, 600, 900, 600, false}};
    for (const auto& [fixed, height, frame, area, scrolls] : cases) {
        Object& content = Object::create("content");
        content.setSize({100, height});
        const int id = scrolls ? scenes().showScalableSingleDialog("", "", "", &content, fixed, {})
                               : scenes().ShowContentsDialog("", "", "", &content, fixed, {});
        EXPECT_EQ(dialog()->size(), (Vec2{722, frame})) << height;
        const Object& shown = *dialog()->find(scrolls ? "content" : "fixedContent");
        EXPECT_EQ(shown.size(), (Vec2{652, area})) << height;
        EXPECT_TRUE(content.isActive());
        if (scrolls) {
            EXPECT_EQ(shown.find("Scroll View")->size(), (Vec2{645, area - 40})) << height;
        }
        // Closes both kinds of dialog by id. The half second lets it leave before the next round
        // asks for dialog().
        scenes().hideScalableSingleDialog(id);
        pass(0.5f);
    }
}

TEST_F(DetailsTest, EquipmentShowsItsGrowthOnlyToItsOwner) {
    const auto piece = std::make_shared<CSaveEquip>();
    piece->id = "7";
    piece->tid = "1001003";
    piece->locked = true;
    save().m_save.equipList.list = {piece};
    save().m_save.equipList.Update();
    // The second id picks the owned piece out of the save. With it the level reads "1/" and a
    // maximum and the lock shows as a favorite; with an empty id there is a bare "1" and no
    // favorite mark.
    scenes().showEquipDetailDialog("1001003", "7");
    EXPECT_EQ(text(*dialog(), "detail/level/text").substr(0, 2), "1/");
    EXPECT_TRUE(dialog()->find("detail/favorite/on")->isActiveSelf());
    press("close");

    scenes().showEquipDetailDialog("1001003", "");
    EXPECT_EQ(text(*dialog(), "detail/level/text"), "1");
    EXPECT_FALSE(dialog()->find("detail/favorite")->isActiveSelf());
    press("close");

    // An unknown table id opens nothing, even with the id of a piece that is owned.
    scenes().showEquipDetailDialog("none", "7");
    scenes().showItemDetailDialog("none");
    EXPECT_FALSE(dialog());
}

TEST_F(DetailsTest, TheHeaderTellsWhatEquipmentAdds) {
    // Five different digits, read back in a fixed order as "12345", reveal a value that landed in
    // the wrong label.
    load("equip", R"({"id": "shield", "hp": 1, "atk": 2, "def": 3, "mdef": 4, "luck": 5})");
    load("equipExp", R"({"id": 0, "level": 1, "exp": 0})");
    overlay().showHeader(COverlayManager::BATLE_STATUS, false);
    CSaveEquip piece;
    piece.tid = "shield";
    CCardStatusView::ChangeStatus(&piece);
    const Object& view = *overlay().Header->find("BattleStatus/LeftStatus/Single");
    std::string added;
    for (const char* part : {"hp", "atk", "def", "mdef", "luck"})
        added += view.find(part)->get<Lettering>()->text;
    EXPECT_EQ(added, "12345");
}

TEST_F(DetailsTest, TheSkillOfEquipmentIsWrittenInLines) {
    std::string equip = worldTable("equip");
    const std::string none = "\"skill\": \"0\"";
    // Only the first row without a skill is changed. If the table had no such text, find() would
    // return npos and replace() would throw.
    CData::I()->loadTable("equip", equip.replace(equip.find(none), none.size(), "\"skill\": \"101200\""));
    scenes().showEquipDetailDialog("1001003", "");
    EXPECT_EQ(text(*dialog(), "detail/skill/effect"), "隣の敵を十字に斬り、\nときどき防御を下げる。");
}

TEST_F(DetailsTest, AUnitIsShownAnewWithEachFill) {
    Object& popup = *overlay().showTemplateInModal(Template("dialogs/unit_detail"), {}, true, true);
    auto& details = *popup.get<CUnitDetail>();
    // A copy, so the change of cId further down does not reach the loaded table.
    CTCharacter unit = *CData::I()->getCharacterData("0000000010");
    details.setStatusAll(unit, 1);
    EXPECT_EQ(text(popup, "Status/Lv/Text"), "1/" + std::to_string(unit.max_level));
    EXPECT_EQ(text(popup, "Status/HP/Base"), std::to_string(unit.hp));
    EXPECT_EQ(popup.find("Status/EXP/Gauge/bar")->size().x, 0);

    details.setStatusAll(unit, unit.max_level);
    const auto best = CData::I()->getCharacterDataForPicturebook(unit.id, unit.max_level, unit.max_luck);
    EXPECT_EQ(text(popup, "Status/HP/Base"), std::to_string(best->hp));
    EXPECT_EQ(text(popup, "Status/EXP/Title/Text"), "0");
    // The second fill must replace the stars of the first, not add to them.
    EXPECT_EQ(popup.find("ribbon/RareStar")->childCount(), 1);

    unit.cId = "9_1"; // an enemy
    details.setStatusAll(unit, 3);
    EXPECT_EQ(text(popup, "Status/Lv/Text"), "3");
}

TEST_F(DetailsTest, ClearedMissionsAreToldOnce) {
    // Marks the first two missions of the table as cleared. The table needs at least two for the
    // count below to hold.
    for (const auto& [id, mission] : *CData::I()->GetMission()) {
        const auto cleared = std::make_shared<CSavePlayerMission>();
        cleared->missionId = id;
        cleared->isCleared = true;
        save().m_save.playerMisson.list.push_back(cleared);
        if (save().m_save.playerMisson.list.size() == 2) break;
    }
    save().m_save.playerMisson.Update();
    const auto notice = [] {
        return dialog() && dialog()->find("message") ? text(*dialog(), "message") : "";
    };
    scenes().ShowMissionCompleteNotice();
    // Showing the notice records both missions as told, which is why the second call finds nothing
    // to say.
    EXPECT_EQ(save().getCompletedMissionIds().size(), 2u);
    EXPECT_TRUE(dialog());
    pass(4);
    EXPECT_FALSE(dialog());
    scenes().ShowMissionCompleteNotice();
    EXPECT_FALSE(dialog());

    // The end of a notice that was replaced does not take the new one away.
    scenes().ShowBarNoticeDialog("1", {});
    pass(1);
    scenes().ShowBarNoticeDialog("2", {});
    pass(1);
    EXPECT_EQ(notice(), "2");

    // A double tap ends no second one unread. After the last one the next tap counts at once.
    scenes().ShowBarNoticeDialog(std::vector<std::string>{"3", "4"}, {});
    pass(1);
    // The first tap moves on from "3" to "4", and the second comes too soon after it to close "4".
    for (int i = 0; i < 2; ++i) tapOnly(overlay().object());
    EXPECT_EQ(notice(), "4");
    pass(0.5f);
    tapOnly(overlay().object());
    EXPECT_EQ(notice(), "");
    tapOnly(overlay().object());
    EXPECT_FALSE(Input::pointer().isSecond);
}

} // namespace
