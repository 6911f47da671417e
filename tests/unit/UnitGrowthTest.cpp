/*
 * Drives the growth of a unit through its real screens and popups. The fixture puts one card into
 * the save; a test then sets experience, items or currency, opens the screen or popup, acts on it
 * and reads texts, gauges and buttons back. Card and save are shared with the screen, so a
 * purchase shows up directly in them. Values changed behind an open screen need card->Update() or
 * a new opening before they are compared. The mystery popup has a fixture of its own, which also
 * records what was decided.
 */
#include "unit/CUnitModel.h"

#include "data/Filter.h"
#include "engine/Time.h"
#include "engine/draw/Image.h"
#include "engine/steps/Hand.h"
#include "engine/steps/Onlooker.h"
#include "engine/text/Lettering.h"
#include "engine/ui/Button.h"
#include "shell/lists/CCardListView.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "support/RunUntil.h"
#include "support/RunningGame.h"
#include "unit/CEvolutionPopup.h"
#include "unit/CMysteryMasterPopup.h"
#include "unit/growth/CReinforceResult.h"

using engine::Object;

namespace {

constexpr const char* FAMILY = "1412000110"; // カエデ, SR

// The screen of a unit over the menu, with the tables of the sample world.
struct UnitGrowthTest : RunningGame {
    // The save's list holds this same object, so what the screen changes in the card can be
    // checked here without looking it up again.
    std::shared_ptr<CSaveCard> card = std::make_shared<CSaveCard>();
    Object* screen = nullptr;

    void SetUp() override {
        RunningGame::SetUp();
        loadFromWorld({"character", "characterExp", "characterEvolution", "mystery_mastery", "item", "skill",
            "gameParams", "equip", "equipExp"});
        card->id = "3";
        card->tid = FAMILY;
        card->mystery = "304100";
        card->Update();
        save().m_save.cardList.list = {card};
        save().m_save.cardList.Update();
        save().m_save.tutorial = TUTORIAL_FLAG::FINISH;
        save().m_save.releasedFunction = 126;
        *save().m_localSave = CLocalSave::firstRun();
        save().SaveFunctionalTutorialFlag(~0); // no pages in the way
        open("main_inner");
    }

    static CSave& save() { return *CSave::I(); }
    // Sets the count and does not add to it: give("200600", 2) followed by give("200600", 3)
    // leaves 3. An item already held is changed in place, so the list never gets a second entry
    // for it from here.
    static void give(const char* item, int count) {
        if (const auto old = save().GetItem(item)) return void(old->num = count);
        auto held = std::make_shared<CSaveItem>();
        held->itemId = item;
        held->num = count;
        save().m_save.itemList.list.push_back(held);
        save().m_save.itemList.Update();
    }
    // The total experience at which the level begins, counted from zero. For a new card,
    // experienceOf(3) is therefore also the price of the two levels from 1 to 3.
    int experienceOf(int level) const { return CData::I()->getExp(level, FAMILY); }
    // Lands exactly on the first point of the level; Update() then derives the level from the
    // experience.
    void setLevel(int level) {
        card->exp = experienceOf(level);
        card->Update();
    }

    // Can be called again after the card has changed; SetUnit() then shows the new state. The half
    // second lets the screen settle before anything is read or pressed.
    void openScreen() {
        screen = GetUnitObject();
        screen->setPosition({});
        screen->get<CUnitModel>()->SetUnit(card, true, {});
        pass(0.5f);
    }
    // One whole press: down, wait, up. The time in between is what separates a tap from a hold,
    // and the last tenth of a second lets the release take effect.
    void hold(float seconds) {
        auto& button = *screen->find("Actions/Reinforce")->get<Vel::LButton>();
        const engine::PointerEvent event{.pressTime = engine::Time::sinceStart()};
        button.pointerDown(event);
        pass(seconds);
        button.pointerUp(event);
        pass(0.1f);
    }
    bool isShown(const char* part) const { return screen->find(part)->isActive(); }
    // Differs from isShown(): a button can be in view and still refuse to be pressed, as LuckUp
    // does at its limit.
    bool isUsable(const char* button) const {
        return screen->find(button)->get<engine::Button>()->isInteractable();
    }
    static std::string text(const Object& whole, const char* part) {
        return whole.find(part)->get<engine::Lettering>()->text;
    }
};

// --- levels by holding ---

TEST_F(UnitGrowthTest, HoldingBuysWholeLevelsAsLongAsTheyCanBePaid) {
    const int twoLevels = experienceOf(3);
    save().m_save.od = twoLevels; // exactly
    // Turns the badge on beforehand; otherwise the wait at the end would prove nothing.
    save().m_save.growthStatus.set(card->id, 1);
    openScreen();
    hold(0.2f); // a tap
    EXPECT_EQ(card->level, 1);
    // Longer than two levels take, so it is the empty purse that ends the buying and not the
    // release.
    hold(4);
    EXPECT_EQ(card->level, 3);
    // Measured from startExp, so that it covers the whole purchase: both levels and not just the
    // last one.
    EXPECT_EQ(card->exp - card->startExp, twoLevels); // what was sent
    EXPECT_EQ(save().getOd(), 0);
    EXPECT_FALSE(isShown("Mask"));
    EXPECT_TRUE(runUntil([] { return !save().canUpgradeUnit(); })) << "its badge stays";
}

TEST_F(UnitGrowthTest, WithoutEnoughForALevelNothingIsTaken) {
    // One short of the second level. A purchase by single points would spend it all; one by whole
    // levels must leave it alone.
    save().m_save.od = experienceOf(2) - 1;
    openScreen();
    hold(2);
    EXPECT_EQ(card->exp, 0);
    EXPECT_EQ(text(*screen, "Actions/Reinforce/num"), std::to_string(save().getOd()));
}

TEST_F(UnitGrowthTest, AHoldGoesFasterAndFaster) {
    save().m_save.od = 1'000'000;
    openScreen();
    auto& button = *screen->find("Actions/Reinforce")->get<Vel::LButton>();
    // Pressed by hand instead of with hold(), which would let go between the two measurements and
    // start the pace over.
    button.pointerDown({.pressTime = engine::Time::sinceStart()});
    const auto levelsIn = [this](float seconds) {
        const int before = card->level;
        pass(seconds);
        return card->level - before;
    };
    const int first = levelsIn(2.4f);
    levelsIn(1); // between
    // Both spans are equally long, so only the pace can make the difference: after 4 levels in the
    // first, the second must bring at least 9. Neither the currency nor the highest level may run
    // out before the end, or the second count would be cut short.
    EXPECT_GT(levelsIn(2.4f), 2 * first);
    button.pointerUp({});
}

TEST_F(UnitGrowthTest, TheHighestLevelEndsTheHoldBeforeTheFingerIsLifted) {
    save().m_save.od = 1'000'000;
    // One level below the highest, so a single purchase reaches the limit while the button is
    // still down.
    setLevel(39);
    openScreen();
    auto& button = *screen->find("Actions/Reinforce")->get<Vel::LButton>();
    button.pointerDown({.pressTime = engine::Time::sinceStart()});
    pass(2);
    EXPECT_EQ(card->level, 40);
    // Checked before pointerUp(), since releasing the button would end the hold anyway.
    EXPECT_FALSE(screen->get<HoldToBuy>()->isHeld());
    button.pointerUp({});

    card->Update(); // as the reply brings it
    // A new press at the limit buys nothing and is answered by a dialog.
    hold(1);
    EXPECT_EQ(card->level, 40);
    ASSERT_TRUE(dialog());
    EXPECT_EQ(text(*dialog(), "Message"), "最大レベルです");
}

// --- which steps are offered ---

TEST_F(UnitGrowthTest, AUnitIsReleasedThenEvolvesThenItsLuckRises) {
    openScreen();
    EXPECT_TRUE(isShown("Actions/Evolution"));
    EXPECT_FALSE(isShown("Actions/LuckUp"));

    card->tid = "1412000120"; // evolved
    openScreen();
    EXPECT_FALSE(isShown("Actions/Evolution"));
    EXPECT_TRUE(isShown("Actions/LuckUp") && isUsable("Actions/LuckUp"));
    // At the limit the button stays in view but can no longer be pressed.
    card->additionalLuck = 89; // 99 are the most
    openScreen();
    EXPECT_TRUE(isShown("Actions/LuckUp") && !isUsable("Actions/LuckUp"));

    // Stands for a unit the player does not own. Only the fixture's pointer changes; the save's
    // list keeps the first card.
    card = CSaveCard::GetDummy(CData::I()->getCharacterData("2411000110"), 0);
    openScreen();
    EXPECT_TRUE(isShown("Actions/Release"));
    for (const char* button : {"Actions/Reinforce", "Actions/Skill", "Actions/Mystery", "favorite"})
        EXPECT_FALSE(isUsable(button)) << button;
}

TEST_F(UnitGrowthTest, TheLastUnitIsShownAgainAlsoWhenItIsNotOwned) {
    // The item that releases a unit has the same id as the unit. Five are held of the 20 needed,
    // which gives the "5/20" below.
    give("2411000110", 5);
    openScreen();
    tap(*engine::Onlooker::find("\"ユニット一覧\""));
    tap(*engine::Onlooker::find("Unitdummy_2411000110"));
    screen = GetUnitObject();
    // Without a card the screen falls back on the unit looked at last, here the one just tapped in
    // the list, which is not in the save.
    screen->get<CUnitModel>()->SetUnit(nullptr, true, {});
    pass(0.5f);
    EXPECT_EQ(text(*screen, "ribbon/name"), "ガルド");
    EXPECT_EQ(text(*screen, "Actions/Release/num"), "5/20");
}

TEST_F(UnitGrowthTest, EachSlotTellsOfItsOwnSkill) {
    // Every skill gets a name of its own, so that two slots mixed up cannot go unnoticed.
    load("skill", R"({"id": "a", "name": "斬る"}, {"id": "s", "name": "癒す"}, {"id": "1", "name": "壱"},
        {"id": "2", "name": "弐"}, {"id": "3", "name": "参"}, {"id": "m", "name": "奥"})");
    card->attackSkill = "a";
    card->supportSkill = "s";
    card->passive1 = "1";
    card->passive2 = "2";
    card->passive3 = "3";
    card->mystery = "m";
    openScreen();
    // Slots 3 to 5 are the three passives, and the mystery is 10, not 6.
    for (const auto& [slot, name] :
        {std::pair(1, "斬る"), {2, "癒す"}, {3, "壱"}, {4, "弐"}, {5, "参"}, {10, "奥"}}) {
        screen->get<CUnitModel>()->ShowSKillDesc(slot);
        pass(0.1f);
        EXPECT_TRUE(engine::Onlooker::find('"' + std::string(name) + '"')) << slot;
        press("OK");
        // Gives the closed description time to go, so that the next search does not meet the old
        // one.
        pass(0.5f);
    }
}

TEST_F(UnitGrowthTest, TheCountGoesWithTheFilter) {
    save().m_localSave->SaveCardFilter(int(CARD_FILTER_TYPE::STAR7));
    openScreen();
    PickListPanel& list = *screen->get<CUnitModel>()->UnitSelect;
    // std::stoi reads the leading number and ignores what follows it, but throws if the text does
    // not begin with one.
    const auto listed = [&list] { return std::stoi(list.count->text); };
    EXPECT_EQ(listed(), 0);
    save().m_localSave->SaveCardFilter(0);
    // The list is already open, so it has to be filled again to follow the filter just saved.
    list.fillAnew();
    EXPECT_EQ(listed(), 1);
}

TEST_F(UnitGrowthTest, ASearchOutlivesWhatFillsTheListAnew) {
    openScreen();
    PickListPanel& list = *screen->get<CUnitModel>()->UnitSelect;
    const auto showsUnits = [&list] {
        pass(0.1f);
        // A single visible item is not enough to count as units.
        return list.place->getBelow<CCardListView>()->getNowVisibleItems().size() > 1;
    };
    EXPECT_TRUE(showsUnits());
    list.SwitchSearchBox();
    engine::Hand::type("nobody"); // at once, while the box slides in
    pass(0.1f);
    // Filling must apply the typed text again. If it were dropped here, the units would come back
    // and the last check would fail.
    list.fillAnew();
    EXPECT_FALSE(showsUnits());
}

TEST_F(UnitGrowthTest, AnEvolutionNeedsMaterialsFirstAndThenTheHighestLevel) {
    // Returns the warning, or "" when the evolution can be decided. On the way it checks that the
    // warning is visible exactly when the button is barred.
    const auto warning = [this] {
        Object& popup = *GetEvolutionPopup();
        popup.setActive(true);
        popup.get<CEvolutionPopup>()->SetInformation(*card, {});
        const bool canDecide = popup.get<CEvolutionPopup>()->DecideButton->isInteractable();
        EXPECT_EQ(popup.find("Dialog/Warning")->isActive(), !canDecide);
        return canDecide ? "" : text(popup, "Dialog/Warning");
    };
    give(FAMILY, 20);
    give("200300", 5);
    give("200600", 2); // of 3
    // The card is still at level 1, so both conditions fail here; the missing materials are the
    // ones that must be named.
    EXPECT_EQ(warning(), "素材が足りません");
    give("200600", 3);
    setLevel(39);
    EXPECT_EQ(warning(), "レベルが足りません");
    setLevel(40);
    EXPECT_EQ(warning(), "");
}

// --- the mystery ---

struct MysteryPopupTest : UnitGrowthTest {
    CMysteryMasterPopup* popup = nullptr;
    // Starts as 0 and 0 and is filled only when the popup calls back with the decision.
    std::pair<int, int> decided;

    void openPopup() {
        Object& made = *GetMysteryMasterPopup();
        made.setActive(true);
        popup = made.get<CMysteryMasterPopup>();
        popup->SetInformation(card, {engine::nobody, [this](int fragments, int books) {
                                         decided = {fragments, books};
                                     }});
    }
    // Adds one by one, as repeated taps would, so a limit can be met in the middle of the count.
    void add(int count) {
        for (int i = 0; i < count; ++i) popup->Add(1);
    }
    // The filled part of a bar, from 0 for empty to 1 for full.
    float share(const char* bar) const {
        return popup->Progress->find(bar)->size().x / CMysteryMasterPopup::EXP_GAUGE_WIDTH;
    }
};

// Levels of 10, 12, 15 and 18; a fragment gives 1.
TEST_F(MysteryPopupTest, EachLevelFillsABarOfItsOwnOverTheLastOne) {
    give(FAMILY, 100);
    card->mysteryExp = 4;
    card->Update();
    openPopup();
    EXPECT_FLOAT_EQ(share("Gauge"), 0.4f);

    // 4 + 12 = 16: the first 10 fill their level, and the other 6 are half of the 12 in the
    // second.
    add(6 + 6);
    EXPECT_FLOAT_EQ(share("AddGauge"), 1);
    EXPECT_NEAR(share("OvergaugeOdd"), 0.5f, 0.001f);
    EXPECT_FLOAT_EQ(share("OvergaugeEven"), 0);

    // 16 + 9 = 25, which is 3 beyond the 22 of the first two levels: 3 of 15 is a fifth.
    add(6 + 3);
    EXPECT_FLOAT_EQ(share("OvergaugeOdd"), 1);
    EXPECT_NEAR(share("OvergaugeEven"), 0.2f, 0.001f);
    const auto place = [this](const char* bar) { return popup->Progress->find(bar)->siblingIndex(); };
    // The two bars take turns, and the one for the newer level needs the higher sibling index to
    // be drawn over the full one.
    EXPECT_GT(place("OvergaugeEven"), place("OvergaugeOdd"));
    EXPECT_EQ(card->mysteryLevel, 3);
    // 25 + 21 = 46, which is 9 beyond 37: half of the 18. The odd bar is used a second time and
    // has to move back to the front.
    add(12 + 9);
    EXPECT_NEAR(share("OvergaugeOdd"), 0.5f, 0.001f);
    EXPECT_GT(place("OvergaugeOdd"), place("OvergaugeEven"));

    // The popup raises the card itself while choosing, so Cancel() has to restore both its
    // experience and its level.
    popup->Cancel();
    EXPECT_EQ(card->mysteryExp, 4);
    EXPECT_EQ(card->mysteryLevel, 1);
}

TEST_F(MysteryPopupTest, NoMoreIsChosenThanThePlayerHasOrTheLevelsTake) {
    give(FAMILY, 3);
    openPopup();
    // Neither step may count: nothing is chosen yet that could be taken away, and no books are
    // held.
    popup->Add(-1);
    popup->AddBook(1);
    EXPECT_FALSE(popup->DecideButton->isInteractable());
    add(5);
    popup->Decide();
    EXPECT_EQ(decided, std::pair(3, 0));
    popup->Cancel();

    give(FAMILY, 100);
    openPopup();
    add(100);
    popup->Add(-1);
    // One step back from the full 55 leaves 54, so one fragment is needed again.
    EXPECT_EQ(popup->needNum->text, "1");
    add(100);
    popup->Decide();
    EXPECT_EQ(decided.first, 10 + 12 + 15 + 18); // to the fifth level, the highest
    EXPECT_EQ(popup->needNum->text, "0");
    EXPECT_TRUE(popup->DecideButton->isInteractable()); // it still has to be paid

    popup->Cancel();
    popup->Add(1); // a finger that has not left the button yet
    EXPECT_EQ(card->mysteryExp, 0);
}

TEST_F(UnitGrowthTest, AMysteryAtItsHighestLevelAsksForNothingMore) {
    give(FAMILY, 30);
    // 54 of 55: the first round lacks one fragment and shows "30/1". The increment at the end of
    // the loop completes the last level, and the second round shows only what is held.
    card->mysteryExp = 10 + 12 + 15 + 18 - 1;
    for (const char* fragments : {"30/1", "30"}) {
        card->Update();
        openScreen();
        EXPECT_EQ(text(*screen, "Actions/Mystery/num"), fragments);
        ++card->mysteryExp;
    }
}

// --- the feast ---

TEST_F(UnitGrowthTest, TheResultTellsTheLevelsAndWhatHasRisen) {
    setLevel(9);
    // A copy, so that raising the card below does not change the state it is compared with.
    const CSaveCard before = *card;
    setLevel(12);
    // Half of the way from level 12 to 13, which the gauge must show as half its width.
    card->exp += CData::I()->getNeedExpNextLevel(card.get()) / 2;
    Object& result = *GetReinforceReusltObject();
    bool isClosed = false;
    // The callback notes whether the result is still active at that moment, so isClosed becomes
    // true only if the call comes before the object is hidden.
    result.get<CReinforceResult>()->ShowLevelUp(
        before, *card, {engine::nobody, [&] { isClosed = result.isActive(); }});
    // The two texts are joined without a gap: "Lv.9" and "12".
    EXPECT_EQ(text(result, "ResultFrame/resultLv/from") + text(result, "ResultFrame/resultLv/to"), "Lv.912");
    EXPECT_TRUE(result.find("LevelUpStatus/diff/hpUp")->isActive());
    EXPECT_FALSE(result.find("LevelUpStatus/diff/luckUp")->isActive());
    EXPECT_NEAR(result.find("LevelUpStatus/Exp/num/Gauge")->size().x, CReinforceResult::GAUGE_MAX / 2, 1);
    result.get<CReinforceResult>()->close();
    EXPECT_TRUE(isClosed); // before it goes
}

} // namespace
