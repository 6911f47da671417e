// One unit in full, with everything that makes it grow, and below it the list of all units: the player's own,
// and those of whom there are only fragments yet. The deck screens open it for a unit of theirs, without the
// list.
//
//     engine::Object* screen = GetUnitObject();
//     screen->get<CUnitModel>()->SetUnit(card, false, then([screen] { ...slides it in... }));
//
// After each request the records are new ones: the screen takes its unit again, and builds itself anew.
//
//   CUnitModel.cpp  opening it, choosing a unit, its skills and quests
//   UnitStatus.cpp  what it shows of the unit
//   UnitGrowth.cpp  the steps of growth
#pragma once

#include "shell/dialogs/Popup.h"
#include "shell/lists/PickListPanel.h"
#include "shell/overlay/Panel.h"
#include "unit/growth/HoldToBuy.h"

struct CTCharacter;

// Out of sight while it is built.
inline constexpr Panel GetUnitObject{"unit/unit", Panel::MAIN, Panel::ACTIVE, {10'000, 0}};

class CUnitModel : public Vel::Action, public IHeldGrowth {
public:
    using Card = std::shared_ptr<CSaveCard>;

    // Builds the screen over some frames, in which nothing can be touched, and then calls back. Without a
    // card it shows the one that was looked at last.
    void SetUnit(Card card, bool showList, engine::Callback<void()> loadEndCallback);
    Card card() const { return m_card; }

    // --- what its buttons do ---

    void ShowSkillLearning();
    // By its place: 1 attack, 2 support, 3 to 5 passive, 10 mystery, 20 all-mystery.
    void ShowSKillDesc(int skillType);
    void ShowCharacterQuest();
    void showCharacterDetail();
    void ShowEvolutionDialog(); // or that of more luck, at the last rarity
    void ShowMysteryMasterDialog();
    void ShowCharacterReleaseDialog();
    void ChangeFavorite();

    // --- levels, by holding ---

    std::optional<Growth> growth() const override;
    void buyLevel(int price) override;
    void playLevelSound() override;
    void sendGrowth() override;

    static constexpr float STATUS_GAUGE_MAX_WIDTH = 167.5f;

    engine::Ref<engine::Object> character, Status, Actions;
    engine::Ref<PickListPanel> UnitSelect;
    engine::Template unitNode;

    void start() override;
    REFLECT(CUnitModel, character, Status, Actions, UnitSelect, unitNode, ShowSkillLearning, ShowSKillDesc,
        ShowCharacterQuest, showCharacterDetail, ShowEvolutionDialog, ShowMysteryMasterDialog,
        ShowCharacterReleaseDialog, ChangeFavorite)

private:
    // --- building ---

    engine::Routine build();
    void rebuild();
    const CTCharacter* unit() const; // none for a card that the tables don't know
    bool isMaxRarity() const;
    bool isFeeding() const { return object().get<HoldToBuy>()->isHeld(); }

    void showPicture();
    void showStats();
    void showSkills();
    void showActions();
    void showStepUp();
    void showExtras();
    void showButton(const char* name, bool isShown, bool isUsable, bool isMarked);
    void showFragments(const char* button, int needed);

    // --- the list ---

    void showList();
    void SelectCard(const Card& card);

    // --- growing ---

    // For the answer to a request: runs the call when the unit has been taken anew.
    template <class Call>
    auto answered(Call call);
    void takeAnew(const Card& card);
    void tellReinforced(int success, int levels);
    void askForLuck();
    void tellLuck(int result);
    void Evolution();
    void tellEvolution(int result);
    void MysteryMaster(int useNum, int useBookNum);
    void tellMystery(int result);
    void ReleaseUnit();
    void tellRelease(int result, const Card& newCard);

    Card m_card;
    Card beforeCard; // as it was when the screen was built
    engine::Callback<void()> loaded_;
    std::string characterQuestId = "0";
    engine::Ref<Popup> popup_; // what a step costs
};
