// One deck on a page of another screen: the sortie and the arena show a page for each. The player may change
// the deck here, and choose a supporter for the battle. Changes are made in CSave at once; the screen that
// owns the page hears of them, and sends them.
#pragma once

#include "data/Enums.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Template.h"
#include "engine/ui/InputField.h"
#include "toolkit/action/Action.h"

class SlotPicker;
class UnitSlot;

class CDeckFrameCompact : public Vel::Action {
public:
    // Shows the deck, and all of it anew with every call. The arena's pages show the quest decks, and have no
    // battle.
    void SetDeckFrame(const std::string& battleId, int difficulty, int deckIndex, DECK_TYPE type);
    void SetOnDeckChangeCallback(engine::Callback<void(bool)> callback) {
        m_onDeckChangeCallback = std::move(callback);
    }

    std::string arenaRule; // which the arena's pages show in place of a battle

    // --- what its buttons do ---

    void DismissDeck(); // empties it
    void StartEditDeckName();
    void EndEditDeckName();
    void showSupportEdit();
    void DissmissSupport();
    void SelectUnitFrame(int frame); // opens a list to fill it from
    void SelectEquipFrame(int frame);
    void ShowUnitDetail(int frame); // where it grows
    void ShowEquipDetail(int frame);

    engine::Ref<engine::Object> PartyName, LeaderSkillObject, AllMysteryObject, FriendFrame, FriendIcon,
        Information;
    std::vector<engine::Ref<engine::Object>> Frames;
    engine::Ref<engine::InputField> PartyNameEditor;
    engine::SpritePtr UnitSelect, EquipSelect; // the signs of empty places

    engine::Template cardNodeForDeckCompact; // in the list of units

    void start() override;
    void destroyed() override;

    REFLECT(CDeckFrameCompact, PartyName, LeaderSkillObject, AllMysteryObject, FriendFrame, FriendIcon,
        Information, Frames, PartyNameEditor, UnitSelect, EquipSelect, DismissDeck, StartEditDeckName,
        EndEditDeckName, showSupportEdit, DissmissSupport, SelectUnitFrame, SelectEquipFrame, ShowUnitDetail,
        ShowEquipDetail, cardNodeForDeckCompact)

private:
    // The arena has no decks of its own.
    DECK_TYPE deckType() const { return m_type == DECK_TYPE::ARENA ? DECK_TYPE::QUEST : m_type; }
    void redraw() { SetDeckFrame(m_battleId, m_difficulty, m_index, m_type); }
    void tellChange();
    std::shared_ptr<const UnitSlot> slotAt(int frame) const;
    SlotPicker* picker();

    void showHeader();
    void showFrame(int frame);
    void showSkills();
    void showSupporter();

    int m_index = 0;
    std::string m_battleId; // empty in the arena
    int m_difficulty = 0;
    DECK_TYPE m_type{};
    engine::Ref<engine::Object> supportUnitFrame; // the panel with the supporters, while it is open
    engine::Ref<SlotPicker> picker_;              // from the first choice on
    engine::Callback<void(bool)> m_onDeckChangeCallback;
    bool isDeckChanged = false; // by this page
};
