// The feast after a step of growth, over the whole screen: who or what has grown, and by how much. The caller
// makes a new one each time, and goes on when the player closes it:
//
//     GetReinforceReusltObject()->get<CReinforceResult>()->ShowLevelUp(before, *after, then([this] { ... }));
#pragma once

#include "engine/Callback.h"
#include "engine/draw/Image.h"
#include "shell/overlay/Panel.h"
#include "toolkit/action/Action.h"

struct CSaveCard;
struct CSaveEquip;
struct CTCharacter;

inline constexpr Panel GetReinforceReusltObject{"unit/result", Panel::MODAL};

class CReinforceResult : public Vel::Action {
public:
    using Closed = engine::Callback<void()>;

    // With the stats of before and after. Nothing is shown, and no call comes, for what the tables don't
    // know.
    void ShowLevelUp(const CSaveCard& before, const CSaveCard& after, Closed callback);
    void ShowLevelUp(const CSaveEquip& before, const CSaveEquip& after, Closed callback);
    void ShowNewCharacter(const CSaveCard& newCard, Closed callback) { welcome(newCard, Obtain, callback); }
    void ShowEvolutionCharacter(const CSaveCard& newCard, Closed callback) {
        welcome(newCard, Evolution, callback);
    }
    void close();

    static constexpr float GAUGE_MAX = 336.24f;

    engine::SpritePtr Evolution, Obtain, LevelUp; // for the banner
    engine::Ref<engine::Image> Result;            // the banner
    engine::Ref<engine::Object> ResultLevelUp;    // the levels, and what else is told of them alone
    engine::Ref<engine::Object> LevelUpStatus;    // the stats
    engine::Ref<engine::Object> Who;              // the name, of those who are shown without stats
    engine::Ref<engine::Object> MainImage;        // the unit
    engine::Ref<engine::Image> EquipImage;
    engine::Ref<engine::Image> rays;
    std::vector<engine::Color> ElementLights; // for the rays behind a unit that is new, by its element

    void frame() override;
    REFLECT(CReinforceResult, Evolution, Obtain, LevelUp, Result, ResultLevelUp, LevelUpStatus, Who,
        MainImage, EquipImage, rays, ElementLights, close)

private:
    struct Rise {
        int levelBefore, levelAfter;
        int missing;    // to the next level
        float progress; // on the way there
    };
    template <class Row>
    void showRise(const Row& before, const Row& after, const Rise& rise);
    void showUnit(const CTCharacter& unit);
    void welcome(const CSaveCard& newCard, const engine::SpritePtr& banner, Closed callback);
    void appear(const engine::SpritePtr& banner);
    void slideTo(engine::Object& part, engine::Vec3 place);

    Closed callback_;
};
