// The download screen: shows how far the installing is while six characters tell of themselves in turn, then
// goes on into the game.
//
// Parameters: "AssetDownload", a std::vector<Vel::DataRef>, lists the bundles to install.
#pragma once

#include "engine/text/Text.h"
#include "engine/ui/Gauge.h"
#include "net/download/AssetInstaller.h"
#include "toolkit/action/Action.h"
#include "toolkit/touch/Flick.h"

#include <array>

class CDownloadManager : public Vel::Action {
public:
    // Moves all cards one step to the right or to the left. While they move, it does nothing.
    void SelectMoveChar(FLICK direction);
    void buttonSelectRight() { SelectMoveChar(FLICK::RIGHT); }
    void buttonSelectLeft() { SelectMoveChar(FLICK::LEFT); }

    // Notes the hash of a single bundle, if the scene's parameter "AssetJson" tells one.
    void addPreferences(const std::string& name);

    engine::Ref<engine::Text> text, dlnum, point; // percent, version of versions, dots
    engine::Ref<engine::Gauge> progressBar;
    std::vector<engine::Ref<engine::Object>> cards; // in the order of their places: the third is in view
    std::vector<std::string> characters;            // who is on them

    void start() override;
    void frame() override;

    REFLECT(CDownloadManager, text, dlnum, point, progressBar, cards, characters, SelectMoveChar,
        buttonSelectRight, buttonSelectLeft)

private:
    void resetOverlay();
    void showProgress();
    void countTimers();
    void end();

    engine::Ref<AssetInstaller> installer_; // on the same object
    enum class Phase { Working, Over } phase_ = Phase::Working;
    bool m_bResetOverlay = false;
    bool SelectFlg = false; // a card moves
    float countTime = 0, pointCountTime = 0;
    std::array<int, 6> chrNum{1, 2, 3, 4, 5, 6}; // each card's place
};
