/*
 * Builds a tiny world of three units and two pieces of equipment and checks what list nodes, sort
 * and filter dialogs, stars and slots show and report. SetUp fills the tables first, makes cards
 * from them and puts one unit and one piece into the only deck. The node tests hand an item to a
 * row and read its visible marks and status line back as one string. The dialog tests press
 * buttons by their path and look into the local save for the result. Slides and dialogs take time,
 * so pass() lets the game run before the tests look at them.
 */
#include "support/RunningGame.h"

#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "shell/lists/CListView.h"
#include "shell/lists/EquipIcon.h"
#include "shell/lists/IListNode.h"
#include "shell/lists/RarityStar.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "toolkit/touch/LButton.h"

using namespace engine;

namespace {

class UnitListsTest : public RunningGame {
protected:
    // The knight is released and in the deck; the archer stays as GetDummy made it. The third card
    // is no unit: it only carries the word "remove" as both of its ids.
    std::shared_ptr<CSaveCard> knight, archer, remove = std::make_shared<CSaveCard>();
    std::shared_ptr<CSaveEquip> sword = std::make_shared<CSaveEquip>(), own = std::make_shared<CSaveEquip>();

    void SetUp() override {
        RunningGame::SetUp();
        CData& data = *CData::I();
        // Units 10 and 11 share cId2 "1" with rarities 4 and 6. The test of the stars relies on
        // it: unit 10 has four stars lit out of six.
        data.loadTable("character", R"({"character": [
            {"id": "10", "cId2": "1", "rarity": 4, "hp": 100, "hp_growth": 1.5, "element": 1, "max_level": 40},
            {"id": "11", "cId2": "1", "rarity": 6, "hp": 100, "hp_growth": 1.5, "element": 1, "max_level": 40},
            {"id": "20", "cId2": "2", "rarity": 3, "hp": 80, "hp_growth": 1.5, "element": 2, "max_level": 40}]})");
        // Its id is the cId2 of the archer, whose fragments suffice from 50 on.
        data.loadTable("characterEvolution",
            R"({"characterEvolution": [{"id": "2", "rarity": 3, "releaseNum": 50, "defaultFlg": true}]})");
        // The sword has rarity 3 and can reach 5. The other piece leaves out its numbers and names
        // character "1", the cId2 of the knight.
        data.loadTable("equip",
            R"({"equip": [{"id": "s", "rarity": 3, "max_rarity": 5, "atk": 12, "atk_growth": 1, "character": "0"},
            {"id": "o", "character": "1"}]})");
        knight = CSaveCard::GetDummy(data.getCharacterData("10"), 0);
        archer = CSaveCard::GetDummy(data.getCharacterData("20"), 0);
        knight->id = "k";
        knight->isReleased = true;
        // At level 2, the hp of 100 and the growth of 1.5 are shown as 150.
        knight->level = 2;
        knight->GetTime = *Vel::parseDate("2018/03/03 10:00");
        remove->id = remove->tid = "remove";
        // id tells one owned piece from another, tid names its row in the table. The deck below
        // refers to the id.
        sword->id = "1", sword->tid = "s";
        own->id = "2", own->tid = "o";

        *save().m_localSave = CLocalSave::firstRun();
        const auto deck = std::make_shared<CSaveSingleDeck>();
        deck->cardIds = {"k", "0", "0", "0"};
        deck->equipIds = {"1", "0", "0", "0"};
        CSaveDeck& decks = save().m_save.deck.emplace();
        decks.decks = {deck};
        // Called after the decks are set, as they were put in directly.
        decks.Update();
    }

    static CSave& save() { return *CSave::I(); }

    static Object& node(const char* name) {
        Object& made = *Template(name).make(overlay().Main.get());
        made.get<IListNode>()->setChildren();
        return made;
    }
    // Its marks and its line, as they are seen.
    static std::string draw(Object& node, const ListItem& item) {
        // Joins the names of the visible direct children, in their order and each with a space
        // behind it, and then the status line: "inDeck Lv.2". A node without marks and line gives
        // "". The status child has to exist, since its text is read without a test.
        node.get<IListNode>()->UpdateData(item);
        std::string seen;
        for (const Object* child : node.children())
            if (child->isActiveSelf() && child->name() != "status") seen += child->name() + " ";
        return seen + *node.find("status")->get<Text>()->text;
    }
};

TEST_F(UnitListsTest, AUnitTellsWhatTheListIsSortedByAndWhereItStands) {
    // One node serves the whole test, so the knight and the empty entry take turns in it and each
    // has to clear what the other left.
    Object& shown = node("lists/card_node");
    using enum CARD_SORT_TYPE;
    const std::pair<CARD_SORT_TYPE, std::string> cases[]{
        {ID, ""}, {OBTAIN, "2018/03/03"}, {LEVEL, "Lv.2"}, {ELEMENT, ""}, {HP, "150"}};
    for (const auto& [type, line] : cases) {
        save().m_localSave->SaveCardSort(SORT_ORDER::ASCENDING, type);
        EXPECT_EQ(draw(shown, knight), "inDeck " + line);
        EXPECT_EQ(draw(shown, remove), "");
    }
    // The loop ended with HP, which still holds here, hence the 150. The mark of the selected card
    // takes the place of "inDeck".
    overlay().SetSelectedCardId("k");
    EXPECT_EQ(draw(shown, knight), "selected 150");
    save().m_save.favorite = "k";
    // The event runs from 2018 to the end of 2037, and the sp_attack row points to it by its
    // target. The id 10 in that row is the knight's row in the character table.
    load("events", R"({"id": "now", "start": "2018/01/01 00:00:00", "end": "2037/12/31 23:59:59"})");
    load("sp_attack", R"({"id": "10", "type": 30, "target": "now"})");
    EXPECT_EQ(draw(shown, knight), "selected favorite sp_attack 150");
    // A card node refuses a piece of equipment with an exception instead of showing something
    // wrong.
    EXPECT_THROW(draw(shown, sword), std::logic_error);
}

TEST_F(UnitListsTest, AUnitThatCanBeHadIsGreyAndMarkedOnceItsFragmentsSuffice) {
    Object& shown = node("lists/simple_card_node");
    const auto fragments = std::make_shared<CSaveItem>();
    // The same id as the archer's cId2 and as the row in characterEvolution, which ties the three
    // together.
    fragments->itemId = "2";
    save().m_save.itemList.list = {fragments};
    save().m_save.itemList.Update();
    // 49 is one short of the 50 that are needed. The save holds this very object, so the new count
    // is seen without another Update. The unit is grey both times; only the mark appears.
    for (const int count : {49, 50}) {
        fragments->num = count;
        EXPECT_EQ(draw(shown, archer), count == 50 ? "upgrade " : "");
        EXPECT_LT(Color(shown.get<Image>()->color).r, 0.5f);
    }
    EXPECT_EQ(draw(shown, remove), "");
    // Color() is the colour of a node that isn't darkened; the entry for removing has to bring it
    // back.
    EXPECT_EQ(Color(shown.get<Image>()->color), Color()) << "the node showed a grey unit before";
}

TEST_F(UnitListsTest, EquipmentAsksTheScreenBehindItsListWhatMayBeChosen) {
    // Plays the screen that owns the list. Only pieces of the tid "s" may be chosen, only the
    // piece with the id "2" is in the sell list, and held gathers the tids of the pieces whose
    // details are asked for.
    struct : Component, IListOwner {
        SELL_MODE mode = SELL_MODE::LIST;
        std::string held;
        bool canChoose(const CSaveEquip& piece) const override { return piece.tid == "s"; }
        void ShowEquipDetail(const std::shared_ptr<CSaveEquip>& piece) override { held += piece->tid; }
        SELL_MODE sellMode() const override { return mode; }
        bool isInSellList(const CSaveEquip& piece) const override { return piece.id == "2"; }
    } owner;
    Object& shown = node("lists/equip_node");
    const auto isOpen = [&] { return shown.get<Button>()->isInteractable(); };
    draw(shown, own);
    EXPECT_TRUE(isOpen()) << "nobody says otherwise";

    // The piece is the same as before; its tid is "o", so the owner now refuses it.
    overlay().SetListOwner(&owner);
    draw(shown, own);
    EXPECT_FALSE(isOpen());
    const auto empty = std::make_shared<CSaveEquip>();
    empty->id = empty->tid = "remove";
    // The entry for removing stays open although canChoose would say no to its tid.
    draw(shown, empty);
    EXPECT_TRUE(isOpen());
    save().m_localSave->SaveEquipSort(SORT_ORDER::ASCENDING, EQUIP_SORT_TYPE::ATK);
    EXPECT_EQ(draw(shown, sword), "isEquiped 12");
    // A long press asks the owner for the details of the piece that the node showed last.
    shown.get<Vel::LButton>()->OnLongPress();
    EXPECT_EQ(owner.held, "s");

    // An exp of 10 reaches level 2, while the sword without exp stays at level 1. The table has to
    // be there before the nodes below show a level, which they do even though the list is sorted
    // by attack.
    load("equipExp", R"({"id": 0, "level": 1, "exp": 0}, {"id": 0, "level": 2, "exp": 10})");
    Object& sold = node("lists/simple_equip_node");
    own->exp = 10;
    own->locked = sword->locked = true;
    overlay().SetSelected(own);
    // In the LIST mode of the owner, the selected piece gets no mark. It appears once the mode is
    // SELL and the owner counts the piece as part of the sell list.
    EXPECT_EQ(draw(sold, own), "locked Lv.2");
    owner.mode = IListOwner::SELL_MODE::SELL;
    EXPECT_EQ(draw(sold, own), "selected locked Lv.2");
    EXPECT_LT(Color(sold.get<Image>()->color).r, 0.6f);
    EXPECT_EQ(draw(sold, sword), "isEquiped locked Lv.1");
    // The same node was dark for the piece before and has to be bright again for the sword.
    EXPECT_EQ(Color(sold.get<Image>()->color), Color());
    // The owner lives only as long as this test, so it is taken out before it goes. The copy below
    // is another object with the same id: what is selected is recognised by id, not by address.
    overlay().SetListOwner(nullptr);
    EXPECT_EQ(draw(sold, std::make_shared<CSaveEquip>(*own)), "selected2 locked Lv.2")
        << "a reply brought it anew";
}

TEST_F(UnitListsTest, ListsSlideInReportToTheirScreenAndCloseWithIt) {
    const Template row = Template::fromJson(Json::parse(R"({ "size": [600, 99] })"), "test");
    Object* const given = overlay().createListViewObject();
    // The place is set before the list is shown, as the slide ends there: it starts 900 further
    // right, at 940, and is back at 40 within half a second.
    given->setPosition({40, 0});
    const int first = overlay().ShowListView(row, {}, given, CListViewUI::NUM, {});
    EXPECT_EQ(given->position().x, 940);
    pass(0.5f);
    EXPECT_EQ(given->position().x, 40);
    // Without an object of its own the list still opens and gets the next number.
    const int second = overlay().ShowListView(row, {}, nullptr, CListViewUI::SKILL, {});
    EXPECT_EQ(first, 1);
    EXPECT_EQ(second, 2);
    // A Ref turns empty when its object is destroyed, which shows that the hidden list is really
    // gone and not just out of sight.
    const Ref<Object> hidden = given;
    overlay().HideListView(first);
    pass(0.5f);
    EXPECT_FALSE(hidden);
    overlay().HideListviewAll();
    // Numbers aren't used again, even after the lists have been closed: a late call with an old
    // number can't hit a newer list.
    EXPECT_EQ(overlay().ShowListView(row, {}, nullptr, CListViewUI::NUM, {}), 3);

    Object* const grid = overlay().GetCardListView();
    ListItem chosen;
    overlay().ShowCardListView(grid, Template("lists/card_node"), std::vector{knight, archer},
        {nobody, [&](const ListItem& item) { chosen = item; }}, true, false);
    pass(0.5f);
    EXPECT_EQ(grid->position().x, 0);
    // The nodes stand in the order of the vector, so child 1 is the archer.
    grid->find("Scroll View/Viewport/Content/ContentParent")->child(1)->get<Button>()->click();
    EXPECT_EQ(chosen, archer);

    // A dialog with a grid of its own comes and goes.
    Object* const other = overlay().GetCardListView();
    ListItem chosenThere;
    overlay().ShowCardListView(other, Template("lists/card_node"), std::vector{knight},
        {nobody, [&](const ListItem& item) { chosenThere = item; }}, false, false);
    pass(0.5f);
    // The first grid still reports to its own callback after a second one was opened; nothing
    // reaches the callback of the other.
    grid->find("Scroll View/Viewport/Content/ContentParent")->child(0)->get<Button>()->click();
    EXPECT_EQ(chosen, knight);
    EXPECT_FALSE(chosenThere);
}

TEST_F(UnitListsTest, TheChosenOrderIsKeptOnlyByTheLastButton) {
    int sorted = 0, closed = 0;
    // Counts the two ways out apart: sorted for the button that decides, closed for the one that
    // only closes. The half second lets the dialog come in before a button is pressed.
    const auto open = [&] {
        scenes().showCardSortDialog("", {nobody, [&] { ++sorted; }}, {nobody, [&] { ++closed; }});
        pass(0.5f);
    };
    // The chosen button is the one that can't be pressed again. One is expected from each group,
    // the order first: "ascending id ".
    const auto chosen = [] {
        std::string all;
        for (const char* buttons : {"Order", "SortType"})
            for (const Object* each : dialog()->find(buttons)->children())
                if (!each->get<Button>()->isInteractable()) all += each->name() + " ";
        return all;
    };
    open();
    EXPECT_EQ(*dialog()->find("Title")->get<Text>()->text, "ソート");
    EXPECT_EQ(chosen(), "ascending id ");
    press("Order/descending");
    press("SortType/level");
    EXPECT_EQ(chosen(), "descending level ");
    press("Close");
    pass(0.5f);
    // The choices live in the dialog until they are decided on, so closing leaves the save as it
    // was.
    EXPECT_EQ(save().m_localSave->GetCardSort().sortType, CARD_SORT_TYPE::ID);
    EXPECT_EQ(closed, 1);

    open();
    press("Order/descending");
    press("SortType/level");
    press("Decide");
    pass(0.5f);
    EXPECT_EQ(save().m_localSave->GetCardSort().order, SORT_ORDER::DESCENDING);
    EXPECT_EQ(save().m_localSave->GetCardSort().sortType, CARD_SORT_TYPE::LEVEL);
    EXPECT_EQ(sorted, 1);
    EXPECT_FALSE(dialog());
    open();
    EXPECT_EQ(chosen(), "descending level ");
    // Goes back to what a first run shows, not to what was saved last.
    press("Reset");
    EXPECT_EQ(chosen(), "ascending id ");
}

TEST_F(UnitListsTest, EachFilterButtonStandsForItsBit) {
    // Works for both dialogs: show opens one, names pairs each enum name with its bit, saved reads
    // the filter from the local save. Each round presses its button twice, in two openings, and so
    // ends at 0. That is why the next round can expect exactly its own bit.
    const auto bits = [](auto show, auto names, auto saved) {
        for (const auto& [name, bit] : names) {
            (scenes().*show)("", {}, {});
            pass(0.5f);
            std::string button(name);
            // The buttons are named like the enum values, but in small letters.
            for (char& letter : button) letter = char(std::tolower(letter));
            Object& pressed = *dialog()->find("Filters/" + button);
            press(("Filters/" + button).c_str());
            EXPECT_EQ(Color(pressed.get<Image>()->color), Color()) << name;
            press("Decide");
            pass(0.5f);
            EXPECT_EQ((*save().m_localSave.*saved)(), int(bit)) << name;
            (scenes().*show)("", {}, {});
            pass(0.5f);
            press(("Filters/" + button).c_str());
            press("Decide");
            pass(0.5f);
            EXPECT_EQ((*save().m_localSave.*saved)(), 0) << name;
        }
    };
    // The empty enum value is there only for its type, from which the names and bits are listed.
    bits(&CSceneManager::showCardFilterDialog, reflectedEnum(CARD_FILTER_TYPE{}), &CLocalSave::GetCardFilter);
    bits(&CSceneManager::showEquipFilterDialog, reflectedEnum(EQUIP_FILTER_TYPE{}),
        &CLocalSave::GetEquipFilter);
}

TEST_F(UnitListsTest, StarsAreAsManyAsCanEverBeReached) {
    // Lets the caller set the stars and then draws the visible ones as text: '*' for the active
    // sprite, '.' for another one.
    const auto row = [](auto set) {
        Object& made = *Template("lists/rarity_star").make(overlay().Main.get());
        auto& stars = *made.get<RarityStar>();
        set(stars);
        std::string lit;
        for (const Object* star : made.children())
            if (star->isActiveSelf()) {
                // The length so far is the index of this star: 0, 43, 86 and so on. Hidden stars
                // take no room.
                EXPECT_EQ(star->position().x, 43 * float(lit.size()));
                lit += star->get<Image>()->sprite.get() == stars.activeStar ? '*' : '.';
            }
        return lit;
    };
    EXPECT_EQ(row([](RarityStar& stars) { stars.SetRarity("10"); }), "****..");
    // An unknown unit gets a single lit star instead of an error.
    EXPECT_EQ(row([](RarityStar& stars) { stars.SetRarity("nobody"); }), "*");
    EXPECT_EQ(row([](RarityStar& stars) { stars.SetRarity(CData::I()->getEquipData("s")); }), "***..");
    // Out of 12 stars only nine are shown, two of them lit.
    EXPECT_EQ(row([](RarityStar& stars) { stars.setRarity(2, 12); }), "**.......");
}

TEST_F(UnitListsTest, ASlotShowsItsPieceOrThatItIsEmpty) {
    Object& slot = *Template("lists/equip_icon").make(overlay().Main.get());
    auto& icon = *slot.get<EquipIcon>();
    using enum EQUIPL_SLOT_TYPE;
    int chosen = 0;
    // No piece is given, so the slot is empty. The last argument switches on the "selected" mark,
    // and a click still reports which slot it was.
    icon.SetEquipIcon(
        {}, ARMOR, EquipIcon::CHANGE, {nobody, [&](EQUIPL_SLOT_TYPE at) { chosen = int(at); }}, true);
    EXPECT_EQ(slot.size(), (Vec2{90, 90}));
    EXPECT_TRUE(slot.find("selected")->isActive());
    slot.get<Button>()->click();
    EXPECT_EQ(chosen, int(ARMOR));
}

} // namespace
