// What a draw has brought, each with its icon to tap, and a button to draw once more. It covers the gacha
// screen, which has no list yet.
#pragma once

#include "data/Gacha.h"
#include "engine/scene/Template.h"
#include "toolkit/action/Action.h"

#include <array>

// Calls back when the player closes it, and not when another draw does.
void ShowGachaResultDialog(
    const std::vector<CTGachaResult>& gotList, const std::string& redrawKey, engine::Callback<void()> closed);
void HideGachaResultDialog();

class CGachaResult : public Vel::Action {
public:
    void SetGachaResult(const std::vector<CTGachaResult>& gotList, const std::string& redrawKey,
        engine::Callback<void()> callback);

    void CloseSelf();
    void ShowGachaDetail();
    void ShowGachaRate();

    engine::Template gachaResultIcon, SSREffect;
    REFLECT(CGachaResult, gachaResultIcon, SSREffect, CloseSelf, ShowGachaDetail, ShowGachaRate)

private:
    // Where the icon of that slot stands among so many.
    static engine::Vec3 placeOf(size_t slot, size_t count);
    static constexpr engine::Vec3 SINGLE_PLACE{0, 100};
    static constexpr float SINGLE_SCALE = 1.4f;
    static constexpr std::array<engine::Vec3, 10> iconPos{{{-169, 251}, {1, 251}, {171, 251}, {-265, 63},
        {-93, 63}, {79, 63}, {251, 63}, {169, -125}, {1, -125}, {-171, -125}}};
    static constexpr std::array<engine::Vec3, 5> FIVE_PLACES{
        {{-169, 157}, {1, 157}, {171, 157}, {-85, -31}, {87, -31}}};

    void showIcons(const std::vector<CTGachaResult>& gotList);
    // The icon's picture and what a tap opens. False for what the tables don't know.
    bool fillIcon(engine::Object& icon, const CTGachaResult& drawn);
    void highlight(const engine::Object& icon);
    // One after the other.
    void popUp(engine::Object& icon, size_t slot);
    void showRedraw(int drawn);

    std::string gachaId;
    engine::Callback<void()> m_callback;
};
