// One piece of equipment in full, with everything that makes it grow, and below it the list of all pieces.
// The deck screens open it for a piece of theirs, without the list. They load the table of evolutions first:
//
//     CData::I()->LoadEquipEvolution(then([this, piece] {
//         engine::Object* screen = GetEquipObject();
//         screen->get<CEquipModel>()->SetEquip(piece, false);
//         ...slides it in...
//     }));
//
// After each request the records are new ones: the screen takes its piece again, and shows it anew.
#pragma once

#include "shell/dialogs/Popup.h"
#include "shell/lists/PickListPanel.h"
#include "shell/overlay/Panel.h"
#include "unit/growth/HoldToBuy.h"

inline constexpr Panel GetEquipObject{"unit/equipment/equip"};

class CEquipModel : public Vel::Action, public IHeldGrowth, public IListOwner {
public:
    using Piece = std::shared_ptr<CSaveEquip>;

    // Without a piece it shows the one that was looked at last, or the first one. The callback comes when one
    // is shown.
    void SetEquip(Piece equip, bool showList, engine::Callback<void()> endLoad = {});

    // --- what its buttons do ---

    void Lock(); // or unlock
    void showDetail();
    void ShowEvolutionDialog();
    void pushToShop();

    void ShowEquipDetail(const Piece& piece) override; // one in the list was held

    // --- levels, by holding ---

    std::optional<Growth> growth() const override;
    void buyLevel(int price) override;
    void playLevelSound() override;
    void sendGrowth() override;

    static constexpr float STATUS_GAUGE_MAX_WIDTH = 128;

    engine::Ref<engine::Object> EquipImage, Status, Actions, LockButton;
    engine::Ref<PickListPanel> EquipSelect;
    engine::Template EquipNodeTemplate;

    void start() override;
    REFLECT(CEquipModel, EquipImage, Status, Actions, LockButton, EquipSelect, EquipNodeTemplate, Lock,
        showDetail, ShowEvolutionDialog, pushToShop)

private:
    // --- what it shows ---

    void show(Piece piece);
    void setStatus();
    void showSkill(const std::string& id);
    void showButtons();

    void showList();
    void SelectEquip(const Piece& piece);

    // --- growing ---

    // For the answer to a request: runs the call when the piece has been taken anew.
    template <class Call>
    auto answered(Call call);
    void takeAnew();
    void tellReinforced(int result);
    void Evolution(const std::vector<std::string>& materials);
    void tellEvolution(int result);

    Piece m_equip;
    Piece beforeEquip; // as it was when it was shown
    engine::Ref<Popup> evolutionPop;
};
