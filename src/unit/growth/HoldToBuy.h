// Levels that are bought by holding a button, for units and for equipment. As long as it is held, a ring
// fills, and each time it is full one level more is paid for: ever faster, with its number, light and sound.
// All that changes on the device alone; when the button is released, or the highest level reached, the screen
// sends everything at once.
//
// Stands on a screen that is an IHeldGrowth, whose button calls Step and Finish:
//
//     "LButton": { "OnContinuousPress": "HoldToBuy.Step", "OnContinuousPressFinish": "HoldToBuy.Finish" }
#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/Template.h"
#include "toolkit/action/Action.h"
#include "toolkit/touch/LButton.h"

#include <optional>

// What a screen raises.
class IHeldGrowth {
public:
    virtual ~IHeldGrowth() = default;

    struct Growth {
        int level, maxLevel;
        float progress; // the share of the level that is done
        int price;      // of what is missing to the next one
        int balance;    // that the player can pay with
        bool isUnsent;  // levels were bought that the server doesn't know of yet
    };
    virtual std::optional<Growth> growth() const = 0; // none while nothing is shown

    // Takes the price, and adds a level.
    virtual void buyLevel(int price) = 0;
    virtual void playLevelSound() = 0;
    virtual void sendGrowth() = 0;
};

class HoldToBuy : public Vel::Action {
public:
    void Step();
    void Finish();
    // From the first step to the release. Nothing else opens meanwhile.
    bool isHeld() const { return isHeld_; }

    // Writes what the player has.
    void showBalance();

    engine::Ref<Vel::LButton> button;
    engine::Ref<engine::Object> amount;                     // the text of the balance
    engine::Ref<engine::Object> status;                     // slides aside meanwhile
    engine::Ref<engine::Object> picture;                    // steps into the middle
    engine::Ref<engine::Object> Mask;                       // over all other buttons
    engine::Ref<engine::Object> ring, ReinforceEffectImage; // shown meanwhile, and what fills in it
    engine::Template LevelUpTemplate;           // the number of a level: "hundreds", "tens", "ones"
    std::vector<engine::SpritePtr> LevelImages; // the digits, from 0

    void created() override;
    void hidden() override;
    REFLECT(HoldToBuy, button, amount, status, picture, Mask, ring, ReinforceEffectImage, LevelUpTemplate,
        LevelImages, Step, Finish)

private:
    IHeldGrowth& raised() const { return *object().get<IHeldGrowth>(); }

    void begin(int level);
    void stopAtMaximum(bool isUnsent);
    void fill(const IHeldGrowth::Growth& now);
    void complete(int price);
    void announce(int level);
    void countBalance(int before, int after, float seconds);
    void clear();
    void slide(float statusTo, float pictureTo);

    bool isHeld_ = false;
    bool isStepDone_ = false;
    int startLevel_ = 0;
    int effect_ = 0, burst_ = 0, step_ = 0, count_ = 0; // what runs
    engine::Ref<engine::Object> number_;                // of the level that was announced last
    float statusPlace_ = 0, picturePlace_ = 0;
};
