/*
 * Drives the compact deck page and the screens reached from it: the list of supporters, the slot
 * picker and the deck editor. The fixture puts one card and one deck into the save and draws the
 * page; a test then taps or changes the save, lets time pass and reads the texts and active parts,
 * or looks into the save again. A change made directly in the save needs another draw() before the
 * page is read. The two tests at the end need no running game.
 */
#include "deck/CDeckFrameCompact.h"
#include "deck/CSupportUnitNode.h"
#include "deck/DeckEditor.h"
#include "deck/UnitView.h"
#include "engine/Time.h"
#include "engine/draw/Image.h"
#include "engine/text/Lettering.h"
#include "shell/lists/CDotNavigator.h"
#include "shell/lists/IconNode.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "support/RunningGame.h"
#include "toolkit/Clock.h"

using engine::Object;

namespace {

// A page over the menu, with the tables of the sample world; the player's one deck has a place to spare.
struct CompactDeckTest : RunningGame {
    void SetUp() override {
        RunningGame::SetUp();
        loadFromWorld(
            {"quest", "battle", "battleDetail", "character", "equip", "skill", "ally", "gameParams"});
        auto card = std::make_shared<CSaveCard>();
        card->id = "3";
        card->tid = "1412000110";
        // The list is replaced as a whole, and Update follows before the page is drawn from it.
        CSave::I()->m_save.cardList.list = {card};
        CSave::I()->m_save.cardList.Update();
        auto deck = std::make_shared<CSaveSingleDeck>();
        deck->name = "灯守り隊";
        // "0" stands for an empty place, in the cards as in the equipment.
        deck->cardIds = {"3", "0", "0", "0"};
        deck->equipIds = {"0", "0", "0", "0"};
        CSave::I()->m_save.deck = CSaveDeck();
        CSave::I()->m_save.deck->decks = {deck};
        CSave::I()->m_save.deck->Update();
        open("main_inner");
        // A dialog that came up with the menu would lie over the page, so it goes together with
        // its parent.
        if (Object* news = dialog()) news->parent()->destroy();
        page = engine::Template("deck/compact").make(overlay().Main.get());
        draw(0);
    }

    // Draws the page anew for a deck and a battle. The defaults are a quest battle that allows a
    // supporter.
    void draw(int deckIndex, const char* battle = "800_010_010_010", DECK_TYPE type = DECK_TYPE::QUEST) {
        page->get<CDeckFrameCompact>()->SetDeckFrame(battle, 1, deckIndex, type);
    }
    bool isShown(const char* part) const { return page->find(part)->isActive(); }
    std::string text(const char* part) const { return page->find(part)->get<engine::Lettering>()->text; }

    Object* page = nullptr;
};

TEST_F(CompactDeckTest, TheLeaderGivesItsSkillsToTheDeck) {
    EXPECT_EQ(text("LeaderSkill/name"), "木の導き");
    EXPECT_TRUE(isShown("Units/1/stutas"));
    EXPECT_FALSE(isShown("Units/2/stutas"));

    int changes = 0;
    // The callback belongs to nobody and only counts: dismissing the deck has to report one
    // change, not one for each place.
    page->get<CDeckFrameCompact>()->SetOnDeckChangeCallback({engine::nobody, [&](bool) { ++changes; }});
    page->get<CDeckFrameCompact>()->DismissDeck();
    EXPECT_EQ(changes, 1);
    EXPECT_TRUE(CSave::I()->IsDeckChanged(DECK_TYPE::QUEST));
    EXPECT_FALSE(isShown("LeaderSkill/name"));
    EXPECT_FALSE(isShown("Units/1/equip"));
}

TEST_F(CompactDeckTest, ADeckWithoutANameGetsOne) {
    auto& deck = *page->get<CDeckFrameCompact>();
    deck.StartEditDeckName();
    EXPECT_EQ(deck.PartyNameEditor->text(), "灯守り隊");
    deck.PartyNameEditor->setText("");
    // The name is taken over when editing ends, not while the text changes. An empty one becomes
    // 部隊 and the number of the deck, counted from 1, so index 0 gives 部隊1.
    deck.PartyNameEditor->end();
    EXPECT_EQ(text("PartyName/party"), "部隊1");
    EXPECT_FALSE(isShown("PartyNameEditor"));
}

TEST_F(CompactDeckTest, OnlySomeBattlesAllowASupporter) {
    const auto supporter = std::make_shared<CSaveSupportUnit>();
    supporter->tid = "1412000110";
    supporter->name = "コハク";
    CSave::I()->SetSupportUnit(supporter);
    draw(0);
    EXPECT_EQ(text("Friend/Status/name"), "コハク");
    EXPECT_FALSE(isShown("Friend/select"));
    EXPECT_FALSE(isShown("Friend/disabled"));

    // The arena refuses supporters, but the chosen one stays in the save for the next battle that
    // allows one.
    draw(0, "", DECK_TYPE::ARENA);
    EXPECT_FALSE(isShown("Friend/Status"));
    EXPECT_TRUE(isShown("Friend/disabled"));
    EXPECT_TRUE(isShown("Infomation/disableAllMystery"));
    EXPECT_EQ(text("PartyName/party"), "灯守り隊") << "the arena has no decks of its own";
    EXPECT_EQ(CSave::I()->GetSupportUnit(), supporter);

    // Neither the deck nor the battle exists. The page has to draw itself without a name.
    draw(7, "no battle");
    EXPECT_EQ(text("PartyName/party"), "");
}

TEST_F(CompactDeckTest, ASupporterIsChosenAndShown) {
    tap(*page->find("Friend"));
    pass(0.5f);
    const auto supporters = overlay().Main->allBelow<CSupportUnitNode>();
    ASSERT_FALSE(supporters.empty());
    // Copied into a string of its own, because the row it comes from is gone once a supporter is
    // selected.
    const std::string name = supporters[0]->object().find("body/Status/name")->get<engine::Lettering>()->text;
    supporters[0]->SelectSupport();
    pass(0.5f);
    EXPECT_TRUE(overlay().Main->allBelow<CSupportUnitNode>().empty());
    EXPECT_EQ(text("Friend/Status/name"), name);
    ASSERT_TRUE(CSave::I()->GetSupportUnit());
    EXPECT_EQ(CSave::I()->GetSupportUnit()->name, name);
    tap(*page->find("Friend/clear"));
    EXPECT_TRUE(isShown("Friend/select"));
}

TEST_F(CompactDeckTest, GuestsAndFriendsAreOfferedWhereTheBattleAllowsThem) {
    const auto lent = std::make_shared<CSaveSupportUnit>();
    lent->tid = "1412000110";
    lent->element = Element::FIRE;
    lent->name = "コハク";
    CSave::I()->m_save.supportList.list = {lent};
    CSave::I()->m_save.supportList.Update();
    // Guests may help twice in this quest; the play count below says how often one already has.
    load("quest", R"({"world": 1, "midmap": 1, "quest": 1, "max_npc_support_num": 2})");
    const auto played = std::make_shared<CSavePlayerPlayCount>();
    played->questId = "001_001_001";
    CSave::I()->m_save.playerPlayCount.list = {played};
    CSave::I()->m_save.playerPlayCount.Update();
    // Builds rows that differ in number and support_type only. The battle number ends the id, so
    // number 2 becomes 001_001_001_002.
    const auto battle = [](int number, const char* allowed) {
        return R"({"world": 1, "midmap": 1, "quest": 1, "difficulty": 1, "support1": "ally2", "battle": )" +
               std::to_string(number) + R"(, "support_type": )" + allowed + "}";
    };
    load("battleDetail", battle(1, "1") + "," + battle(2, "2") + "," + battle(3, "3"));
    struct Case {
        const char* battle;
        int guestsToday;
        const char* offered;
    };
    // Type 1 offers the guest ガルド, type 2 the lent コハク and type 3 both. In the last case the guest
    // has been used 2 times out of 2, so type 3 is left with コハク.
    for (const auto& [battle, guestsToday, offered] :
        {Case{"001_001_001_001", 1, "ガルド "}, Case{"001_001_001_002", 1, "コハク "},
            Case{"001_001_001_003", 1, "ガルド コハク "}, Case{"001_001_001_003", 2, "コハク "}}) {
        // The save holds the same object, so the new count is seen without filling the list again.
        played->npcUseCount = guestsToday;
        draw(0, battle);
        tap(*page->find("Friend"));
        pass(0.5f);
        std::string names;
        for (const CSupportUnitNode* node : overlay().Main->allBelow<CSupportUnitNode>())
            if (node->object().isActive())
                names += node->object().find("body/Status/name")->get<engine::Lettering>()->text.get() + " ";
        EXPECT_EQ(names, offered) << battle << " after " << guestsToday;
        // Closes the list, so that the next tap meets the page again.
        CGlobalNavigation::I()->Back();
        pass(0.5f);
    }
}

TEST_F(CompactDeckTest, ASupporterIsListedWithWhatTheEquipmentAdds) {
    // Four different bonuses on equal values, so that two stats changed round would show: 10 + 1,
    // 10 + 2, 10 + 3 and 10 + 4.
    load("character", R"({"id": "u", "hp": 10, "atk": 10, "def": 10, "mdef": 10})");
    load("equip", R"({"id": "e", "hp": 1, "atk": 2, "def": 3, "mdef": 4})");
    const auto lent = std::make_shared<CSaveSupportUnit>();
    lent->tid = "u";
    lent->equipId = "e";
    lent->level = lent->equipLevel = 1;
    const Object& row = *engine::Template("deck/support_unit").make(overlay().Main.get());
    row.get<CSupportUnitNode>()->UpdateData(ListItem(lent));
    std::string stats;
    for (const char* stat : {"HP", "Attack", "Defence", "MDefence"})
        stats += row.find("body/Status/" + std::string(stat))->get<engine::Lettering>()->text.get() + " ";
    EXPECT_EQ(stats, "11 12 13 14 ");
}

// The tutorial lends a unit to put into the deck, and gives it something to wear.
TEST_F(CompactDeckTest, TheLessonOffersAGuest) {
    CSave& save = *CSave::I();
    save.m_save.tutorial = TUTORIAL_FLAG::DECK;
    // Asked anew for each use, since the picker is filled again for another slot. Inactive nodes
    // are left out, which keeps the indexes those of the entries on screen.
    const auto entries = [] {
        auto nodes = overlay().Main->find("slot_picker/List/place")->allBelow<IconNode>();
        std::erase_if(nodes, [](const IconNode* node) { return !node->object().isActive(); });
        return nodes;
    };
    // Picks an entry and then goes back from the picker, so that the slots of the page can be
    // tapped again.
    const auto choose = [&](size_t entry) {
        tap(entries().at(entry)->object());
        pass(0.6f);
        CGlobalNavigation::I()->Back();
        pass(0.6f);
    };

    tap(*page->find("Units/2/character"));
    pass(0.6f);
    EXPECT_EQ(entries().size(), 3u) << "none, the guest and the player's own";
    // The entry for none is not counted here, so 3 entries give 2.
    EXPECT_EQ(overlay().Main->find("slot_picker/List/BG/Info/num")->get<engine::Lettering>()->text, "2");
    choose(1);
    // Units are numbered from 1 on the page and from 0 in the save: Units/2 is cardIds[1].
    EXPECT_EQ(save.getDeck(DECK_TYPE::QUEST, 0)->cardIds[1], "dummy_1311000110");
    EXPECT_TRUE(isShown("Units/2/stutas"));
    EXPECT_FALSE(isShown("Units/3/stutas")) << "it stands there only once";

    tap(*page->find("Units/2/equip"));
    pass(0.6f);
    EXPECT_EQ(entries().size(), 1u) << "the player has no equipment";
    choose(0);
    for (const char* id : {"a", "b"}) {
        save.m_save.equipList.list.push_back(std::make_shared<CSaveEquip>());
        save.m_save.equipList.list.back()->id = id;
        save.m_save.equipList.list.back()->tid = "1001003";
    }
    save.m_save.equipList.Update();
    save.m_localSave->SaveEquipFilter(int(EQUIP_FILTER_TYPE::STAR7)); // which neither has
    tap(*page->find("Units/2/equip"));
    pass(0.6f);
    // None and a single piece. The saved filter would leave nothing to wear, so the lesson passes
    // over it, and of the two pieces it offers only the first.
    EXPECT_EQ(entries().size(), 2u);
    choose(1);
    EXPECT_EQ(save.getDeck(DECK_TYPE::QUEST, 0)->equipIds[1], "a");
}

TEST_F(CompactDeckTest, TheEditorsDotsTellWhichDeckIsShown) {
    CSaveDeck& all = *CSave::I()->m_save.deck;
    // Copies, not the same pointer again, so the three decks are separate objects.
    for (int i = 0; i < 2; ++i) all.decks.push_back(std::make_shared<CSaveSingleDeck>(*all.decks[0]));
    all.Update();
    Object& screen = *ShowDeckEditView();
    screen.get<DeckEditor>()->open(DECK_TYPE::QUEST);
    screen.get<DeckEditor>()->ShowNextDeck();
    pass(0.5f);
    const auto& row = *screen.getBelow<CDotNavigator>();
    const auto dots = row.object().find("Container")->children();
    // Stops here if the count is off, as the next line reads the second dot.
    ASSERT_EQ(dots.size(), 3u);
    EXPECT_EQ(dots[1]->get<engine::Image>()->sprite, row.dotOn);
}

TEST(UnitViewTest, EquipmentIsWrittenBehindWhatTheUnitHas) {
    // The first number is printed as it is given, with nothing added: 500 stays 500. The sign
    // picks the colour, and a bonus of 0 leaves the brackets out.
    EXPECT_EQ(withBonus(500, 30), "500<color=#F7D358>(+30)</color>");
    EXPECT_EQ(withBonus(80, -5), "80<color=#FE2E2E>(-5)</color>");
    EXPECT_EQ(withBonus(80, 0), "80");
}

TEST(SupportUnitTest, TellsWhenItsOwnerWasThere) {
    engine::Time::fix(Vel::C::DateString2UnixTime("2018/05/10 12:00:00"));
    // Parts of a unit are dropped: 45 minutes and 30 seconds are 45 minutes, three and a half
    // hours are 3. Exactly 24 hours are a day and exactly 7 days already count as over a week. A
    // time ahead of the clock gives 0 minutes, an empty one two dashes.
    for (const auto& [date, told] : {std::pair("", "--"), {"2018/05/10 11:14:30", "45分前"},
             {"2018/05/10 08:30:00", "3時間前"}, {"2018/05/09 12:00:00", "1日前"},
             {"2018/05/03 12:00:00", "1週間以上前"}, {"2018/05/10 12:10:00", "0分前"}})
        EXPECT_EQ(CSupportUnitNode::getLastLogin(date), told) << date;
    // There is no fixture here to let the clock go.
    engine::Time::release();
}

} // namespace
