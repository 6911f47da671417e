// The gacha screen: the list of gachas, and the way of a draw.
//
// A draw is confirmed, paid and sent here. Its results travel through the scene "gacha", which presents them
// (summoning/CGachaEffectManager.h), and come back: the screen shows them in a dialog, and its list only when
// that is closed. While there is a card to scratch, the scene "scratch" comes first.
//
//   CGachaManager.cpp  entering, the list, the pages that it opens
//   GachaDraw.cpp      what happens after a tap on a draw
//
// Parameters: "gachaId" is the gacha to scroll to. A draw brings "gotList", "gachaId" and "gachaType"; the way
// back from a card brings "gotFragments", which are explained once the list is there, and "toList" when the list
// is to show in any case.
#pragma once

#include "data/Gacha.h"
#include "engine/Newest.h"
#include "engine/scene/Template.h"
#include "shell/scenes/IInnerManagerReciever.h"
#include "shell/scenes/SceneParams.h"
#include "toolkit/action/Action.h"

struct GachaOffer;

class CGachaManager : public Vel::Action, public IInnerManagerReciever {
public:
    // The newest one; none outside of the menu.
    static CGachaManager* I() { return engine::Newest<CGachaManager>::get(); }

    // Asks whether to draw; see redrawKey. Nothing while another question is open.
    void LogGacha(const std::string& key);
    void LotGacha(const std::string& gachaId, GACHA_TYPE type);

    // The card of a gacha, over the list.
    void ShowScratchInfo(const std::string& scratchId);

    // Web pages.
    void ShowEmissionRate(const std::string& gachaId); // at the present step
    void ShowDetail(const std::string& gachaId);
    void ShowCommercial();
    void ShowSettlement();

    engine::Template GachaNode, noticeObject, ScratchObject;

    void created() override;
    void onSceneActiveAfter() override;

    REFLECT(CGachaManager, GachaNode, noticeObject, ScratchObject)

private:
    struct Drawn {
        std::vector<CTGachaResult> gotList;
        std::string gachaId;
        GACHA_TYPE type;
    };
    static std::optional<Drawn> drawnIn(const SceneParams& params);

    // --- the list ---

    void showTutorialGacha(const std::string& gachaId);
    void onGetGachaDataAll(int returnCode);
    void showListAfter(const Drawn& drawn);
    bool checkScratch(const std::string& gachaId, bool gotFragments);
    void showList(const std::string& scrollTo);
    void addPage(const std::string& gachaId);
    void scrollGachaListView(const std::string& gachaId);

    // --- a draw ---

    void ask(const CTGachaInfo& gacha, const GachaOffer& offer);
    void tellShortage(const GachaOffer& offer);
    // With a button to close it, and then another draw can be asked for.
    void tell(const std::string& title, const std::string& message, engine::Callback<void()> closed = {});
    // Its time may have run out since the list was shown, or since the player was asked.
    void tellEnded();
    void sendDraw(const std::string& gachaId, GACHA_TYPE type);
    void tellFailure(int result, engine::Callback<void()> closed);

    engine::Ref<engine::Object> gachaPageUIObject, content;
    bool showingConfirm = false; // the player has not answered yet
};

// Whether the gacha shows in the list: in its time, and one that is drawn for an item only to who has one.
bool isListed(const CTGachaInfo& gacha);
