/*
 * Checks the picture book of characters, where the evolution stages of one character form a family
 * with a single entry. The fixture loads the families and the tests choose which cards are owned.
 * Some tests read the entries of the book as one text, the others open the detail page and press
 * through its voices and stages. What the page offers depends on the stages owned, so each case
 * sets up the cards before it opens the page.
 */
#include "unit/book/BookEntries.h"
#include "unit/book/CPictureBookDetailStatus.h"

#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "state/CSave.h"
#include "support/RunningGame.h"

namespace {

// Two families: "a" has three stages, "b" one. "hidden" stands in no book.
struct PictureBookTest : RunningGame {
    void SetUp() override {
        RunningGame::SetUp();
        // Stages of a family share cId2. Their max_level is 1, 2 and 3, so the level shown on the
        // page tells which stage is on display.
        load("character", R"(
            {"id": "a", "cId2": "a", "name": "アオイ", "display": 1, "max_level": 1, "resourceId": "r"},
            {"id": "a2", "cId2": "a", "name": "アオイ", "display": 1, "max_level": 2, "resourceId": "r"},
            {"id": "a3", "cId2": "a", "name": "アオイ", "display": 1, "max_level": 3, "resourceId": "r"},
            {"id": "b", "cId2": "b", "name": "ベニ", "display": 1},
            {"id": "hidden", "cId2": "hidden", "display": 0})");
        // Both steps are stored under the family's first id and differ by rarity.
        load("characterEvolution",
            R"({"id": "a", "rarity": 1, "afterEvoId": "a2"}, {"id": "a", "rarity": 2, "afterEvoId": "a3"})");
        CSave::I()->m_save.tutorial = TUTORIAL_FLAG::FINISH;
        open("main_inner");
    }
    // Empties the list first, so the units of an earlier case are not owned any more.
    static void own(std::initializer_list<const char*> units) {
        auto& list = CSave::I()->m_save.cardList;
        list = {};
        for (const char* unit : units) {
            auto card = std::make_shared<CSaveCard>();
            card->id = std::string("card_") + unit;
            card->tid = unit;
            list.list.push_back(card);
        }
    }
    // Writes the entries in their order, with a plus after those that are owned, so one comparison
    // covers order, filter and ownership.
    static std::string entries(const std::string& word = "") {
        std::string told;
        for (const ListItem& item : bookEntries(word)) {
            const auto entry = item.as<CCharacterForPictureBook>();
            told += entry->tid + (entry->isPossession ? "+ " : " ");
        }
        return told;
    }
    // Outside the book no card list is passed. The data is set before the page is switched on, and
    // setting it starts the page afresh, though the tests reuse the same object.
    static CPictureBookDetailStatus& page(const char* unit, bool isFromBook = true) {
        auto& made = *GetCharacterDetailObject()->get<CPictureBookDetailStatus>();
        made.SetDetailData(unit, isFromBook ? &CSave::I()->getCardList() : nullptr);
        made.object().setActive(true);
        pass(0.1f);
        return made;
    }
    static std::string voice(const CPictureBookDetailStatus& page) {
        return page.Info->find("Status/voice/voiceTitle")->get<engine::Text>()->text;
    }
};

TEST_F(PictureBookTest, AFamilyStandsThereOnceAndIsOwnedAtAnyStage) {
    own({"a2"});
    // Owning a2 marks the family's entry a. The search word must match the beginning of the name:
    // ベ finds ベニ, but ニ does not. The count gives owned families over all that are displayed, 1/2.
    EXPECT_EQ(entries(), "a+ b ");
    EXPECT_EQ(entries("ベ"), "b ");
    EXPECT_EQ(entries("ニ"), "");
    EXPECT_EQ(countBook(), "1/2");
}

TEST_F(PictureBookTest, OnlyAnEvolvedUnitSpeaksAllItsVoices) {
    struct Case {
        const char *owned, *last;
        bool hasSecondSide;
    };
    for (const auto& [owned, last, hasSecondSide] :
        {Case{"a", "ボイス006", true}, {"a3", "ボイス009", true}, {"b", "ボイス006", false}}) {
        own({owned});
        auto& shown = page("a");
        EXPECT_EQ(voice(shown), "ボイス001") << owned;
        // One step back from the first voice wraps to the last, which tells how many there are:
        // six with the first stage, nine with the third. The step forward wraps back to the first.
        shown.decVoiceIndex();
        EXPECT_EQ(voice(shown), last) << owned;
        shown.incVoiceIndex();
        EXPECT_EQ(voice(shown), "ボイス001") << owned;
        // The buttons show if some stage of this family is owned; owning b does not help a.
        EXPECT_EQ(shown.Buttons->isActiveSelf(), hasSecondSide) << owned;
    }
}

TEST_F(PictureBookTest, TheLastStageStaysDarkUntilItIsReached) {
    load("character_image", R"({"id": "r"})");
    // Four presses go once round the three stages and one further, from stage 1 over 2, 3 and 1 to
    // 2. The minus marks a darkened picture: with only a owned, stage 3 is dark while stage 2 is
    // already bright.
    for (const auto& [owned, stages] : {std::pair("a", "2 3- 1 2 "), {"a3", "2 3 1 2 "}}) {
        own({owned});
        auto& shown = page("a");
        std::string told;
        for (int press = 0; press < 4; ++press) {
            shown.OnPushChangeImage();
            told += shown.Info->find("Status/Lv")->get<engine::Text>()->text;
            const engine::Color tint = shown.character->find("body")->get<engine::Image>()->color;
            told += tint.r < 0.5f ? "- " : " ";
        }
        EXPECT_EQ(told, stages) << owned;
    }
}

TEST_F(PictureBookTest, TheStagesGoOnFromTheOneThatIsShown) {
    // Without the book the page starts at the unit it was given: a goes on to 2, a2 to 3, and a3
    // wraps round to 1.
    for (const auto& [unit, next] : {std::pair("a", "2"), {"a2", "3"}, {"a3", "1"}}) {
        auto& shown = page(unit, false);
        shown.OnPushChangeImage();
        EXPECT_EQ(shown.Info->find("Status/Lv")->get<engine::Text>()->text, next) << unit;
    }
}

} // namespace
