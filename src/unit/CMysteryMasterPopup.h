// How many fragments and books a unit's mystery gets. Each choice is tried out on the unit's own record, so
// that the bar and the level show what it would bring; giving up takes it back.
#pragma once

#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "shell/dialogs/Popup.h"
#include "shell/overlay/Panel.h"

#include <memory>

struct CSaveCard;

inline constexpr Panel GetMysteryMasterPopup{"unit/mystery", Panel::MODAL};

class CMysteryMasterPopup : public Popup {
public:
    using Decided = engine::Callback<void(int fragments, int books)>;

    // The unit is one that the tables know.
    void SetInformation(std::shared_ptr<CSaveCard> card, Decided decideCallback);

    // One more or less: 1 or -1.
    void Add(int num) { choose(fragment_, num); }
    void AddBook(int num) { choose(book_, num); }
    void Decide() { decided_(fragment_.chosen, book_.chosen); }
    void Cancel();

    static constexpr float EXP_GAUGE_WIDTH = 282;

    engine::Ref<engine::Object> Fragment, Book;
    engine::Ref<engine::Object> Progress; // the layers of the bar
    engine::Ref<engine::Text> needNum, level;
    engine::Ref<engine::Button> DecideButton;
    engine::Ref<engine::Text> Warning, Conf;

    void start() override;
    REFLECT(CMysteryMasterPopup, Fragment, Book, Progress, needNum, level, DecideButton, Warning, Conf, Add,
        AddBook, Decide, Cancel)

private:
    struct Material {
        std::string id; // none: the unit has no use for it
        int experience = 0, held = 0, chosen = 0;
    };
    void choose(Material& material, int num);
    bool isHighest() const; // with what is chosen
    void show();
    void showMaterial(const engine::Object& place, const Material& material);
    void setGauge();

    std::shared_ptr<CSaveCard> m_card;
    Decided decided_;
    Material fragment_, book_;
    float rateBase = 0; // how far the mystery had come
};
