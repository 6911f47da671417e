/*
 * Chooses what the gacha screen shows on entry, by the tutorial flag and by whether the scene
 * parameters bring results of a draw. Results go to a dialog first, and closing it leads on to the
 * list; without them the gacha data is fetched and its answer leads there. A sheet that waits to
 * be scratched diverts to its own scene before the list, unless "toList" is set. Answers may come
 * after the screen was left, so building the pages depends on content still being there.
 */
#include "gacha/CGachaManager.h"

#include "data/CData.h"
#include "data/DisplayOrder.h"
#include "data/Item.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Column.h"
#include "engine/ui/ScrollView.h"
#include "gacha/CGachaPageNode.h"
#include "gacha/CGachaResult.h"
#include "gacha/CGachaUI.h"
#include "gacha/GachaOffer.h"
#include "gacha/scratch/CScratch.h"
#include "gacha/scratch/CScratchManager.h"
#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CInnerManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/action/Tweens.h"

#include <algorithm>

using engine::Object;

namespace {

void openGuide() {
    COverlayManager::I()->ShowTutorialUI();
}

void explainFragments() {
    CSceneManager::I()->ShowFunctionalTutorialHelp(FUNCTIONAL_TUTORIAL_FLAG::FRAGMENT_GET, false);
}

bool isFragment(const CTGachaResult& drawn) {
    // A contentId is looked up as an item only when the type says so, since units and equipment
    // use the same field. An item that the data lacks counts as no fragment.
    const CTItem* const item = drawn.type == DRAWN_ITEM ? CData::I()->GetItemData(drawn.contentId) : nullptr;
    return item && item->type == ITEM_EFFECT_TYPE::FRAGMENT;
}

// As they stand in the list.
std::vector<const CTGachaInfo*> listedGachas() {
    std::vector<const CTGachaInfo*> gachas;
    if (const auto* table = CData::I()->getGachaInfo())
        for (const auto& [id, gacha] : *table)
            if (isListed(*gacha)) gachas.push_back(gacha);
    std::ranges::sort(gachas, inDisplayOrder);
    return gachas;
}

} // namespace

void CGachaManager::created() {
    engine::Newest<CGachaManager>::set(*this);
}

// --- entering ---

void CGachaManager::onSceneActiveAfter() {
    // A question left open on an earlier visit must not block the draws of this one.
    showingConfirm = false;
    gachaPageUIObject = GetGachaPageUI();
    content = gachaPageUIObject->find("list/Viewport/Content");

    // Holds copies of the results, so the parameters can be reset below while the dialog's
    // callback still needs them.
    const auto drawn = drawnIn(*CSceneManager::I()->getSceneParams());
    switch (CSave::I()->GetTutorialFlag()) {
    case TUTORIAL_FLAG::GACHA_DRAW2:
        return CNetwork::I()->GetTutorialGachaData(
            underLoading(then([this](int result, const std::string& gachaId) {
                if (result == NET_OK) return showTutorialGacha(gachaId);
                tellFailure(result, then([] { CSceneManager::I()->showScene("title", nullptr); }));
            })));
    case TUTORIAL_FLAG::GACHA_RESULT:
        if (!drawn) return openGuide();
        ShowGachaResultDialog(drawn->gotList, redrawKey(drawn->gachaId, drawn->type), then(openGuide));
        return CSceneManager::I()->ResetSceneParams();
    case TUTORIAL_FLAG::FINISH:
        if (!drawn)
            return CNetwork::I()->GetGachaDataAll(
                underLoading(then([this](int result) { onGetGachaDataAll(result); })));
        ShowGachaResultDialog(drawn->gotList, redrawKey(drawn->gachaId, drawn->type),
            then([this, drawn] { showListAfter(*drawn); }));
        return CSceneManager::I()->ResetSceneParams(); // they act once
    default: CSceneManager::I()->showScene("tutorial", sceneParams({}));
    }
}

std::optional<CGachaManager::Drawn> CGachaManager::drawnIn(const SceneParams& params) {
    const auto* gotList = params.get<std::vector<CTGachaResult>>("gotList");
    // A draw counts only when it is complete, since the redraw key needs both the ID and the type.
    // A "gachaId" alone is no draw; it merely names the page to scroll to.
    if (!gotList || gotList->empty() || !params.has("gachaId") || !params.has("gachaType")) return {};
    return Drawn{*gotList, params.text("gachaId"), GACHA_TYPE(params.number("gachaType"))};
}

// --- the list ---

bool isListed(const CTGachaInfo& gacha) {
    if (!CData::IsOpen(gacha.start_time, gacha.end_time)) return false;
    // The first row of the single draw stands for the whole gacha. If it costs an item, the player
    // must own at least one; a gacha without a single draw is listed whenever it is open.
    const CTGachaData* const single = CData::I()->getGachaData(gacha.id, GACHA_TYPE::SINGLE, 0);
    return !single || single->currencyType != GACHA_CURRENCY_TYPE::ITEM ||
           CSave::I()->GetHasItemNum(single->itemId) > 0;
}

void CGachaManager::showTutorialGacha(const std::string& gachaId) {
    if (!content) return;
    openGuide();
    addPage(gachaId);
    content->get<engine::Column>()->arrange();
    gachaPageUIObject->setActive(true);
}

void CGachaManager::onGetGachaDataAll(int returnCode) {
    const SceneParamsRef ofScene = CSceneManager::I()->getSceneParams();
    const bool gotFragments = ofScene->number("gotFragments") != 0;
    const bool toList = ofScene->number("toList") != 0; // even if the server can't be reached
    ofScene->set("toList", 0);                          // the next way here leads to the card again
    if (!content) return;
    // With "toList" neither a failed request nor a waiting sheet stops the list. Otherwise a
    // failure ends here without looking for a sheet, and a true from checkScratch means that the
    // scene is already changing.
    if (!toList && (returnCode != NET_OK || checkScratch("0", gotFragments))) return;
    const SceneParamsRef wanted = CInnerManager::I()->GetSceneParams();
    const std::string gachaId = ofScene->text("gachaId");
    // The inner manager's parameters win, and the scene's own "gachaId" fills in when they name
    // none.
    showList(wanted ? wanted->text("gachaId", gachaId) : gachaId);
    if (gotFragments) explainFragments();
}

void CGachaManager::showListAfter(const Drawn& drawn) {
    const bool gotFragments = std::ranges::any_of(drawn.gotList, isFragment);
    // The flag travels along because the explanation has to wait: after the cards it comes back as
    // a parameter, and onGetGachaDataAll explains then.
    if (checkScratch(drawn.gachaId, gotFragments)) return;
    showList(drawn.gachaId);
    if (gotFragments) explainFragments();
}

// Leaves for the cards while there is something to scratch. The way back leads to the list.
bool CGachaManager::checkScratch(const std::string& gachaId, bool gotFragments) {
    if (!sheetToScratch()) return false;
    CSceneManager::I()->showScene(
        "scratch", sceneParams({{"gachaId", gachaId}, {"gotFragments", int(gotFragments)}}));
    return true;
}

void CGachaManager::showList(const std::string& scrollTo) {
    if (!content) return; // the screen was left meanwhile
    // The list can be built more than once on the same screen, and old pages would stay beside the
    // new ones.
    content->destroyChildren();
    for (const CTGachaInfo* gacha : listedGachas()) addPage(gacha->id);
    noticeObject.make(content.get());
    // Must come before scrolling, which reads the position that the page gets here.
    content->get<engine::Column>()->arrange();
    gachaPageUIObject->setActive(true);
    scrollGachaListView(scrollTo);
}

void CGachaManager::addPage(const std::string& gachaId) {
    Object* const page = GachaNode.make(content.get());
    // The ID serves as the name by which scrollGachaListView finds the page.
    page->setName(gachaId);
    page->get<CGachaPageNode>()->initilizeGacha(gachaId);
}

void CGachaManager::scrollGachaListView(const std::string& gachaId) {
    const Object* const page = gachaId.empty() ? nullptr : content->find(gachaId);
    // Moves the content up by as much as the page lies below its top: a page at y -900 puts the
    // content at 900. An empty or unlisted ID shows the top.
    content->setPosition({0, page ? -page->position().y : 0});
    // Asked only after the move, because the overshoot depends on the new position. Without it a
    // page near the end could pull the list past its edge.
    content->setPosition(content->position() + content->getAbove<engine::ScrollView>()->overshoot());
}

// --- what the list opens ---

void CGachaManager::ShowScratchInfo(const std::string& scratchId) {
    Object* const card =
        COverlayManager::I()->showTemplateInModal(ScratchObject, {engine::Canvas::slideWay(), 0}, true, true);
    if (!card) return;
    // The card is filled while it is still off to the side, so it slides in with its contents.
    card->get<CScratch>()->ShowScratch(scratchId, true, engine::Color{0, 0, 0, 0.8f});
    runAction(Vel::MoveTo::create(card, {}, 0.2f, Vel::Ease::CUBE_OUT));
}

void CGachaManager::ShowEmissionRate(const std::string& gachaId) {
    // The step is taken from the draw of ten, whichever draw the player has in mind; without such
    // an offer the page is asked for step 0.
    const auto offer = offerOf(gachaId, GACHA_TYPE::MULTIPLE10);
    const std::string step = std::to_string(offer ? offer->draw->sub : 0);
    CSceneManager::I()->ShowNoticePage(
        "Notice/GachaEmission?gachaId=" + gachaId + "&step=" + step, "ガチャ提供割合");
}
void CGachaManager::ShowDetail(const std::string& gachaId) {
    CSceneManager::I()->ShowNoticePage("Notice/GachaDetail?gachaId=" + gachaId, "ガチャ詳細");
}
void CGachaManager::ShowCommercial() {
    CSceneManager::I()->ShowNoticePage("Notice/Commercial", "特定商取引法に基づく表記");
}
void CGachaManager::ShowSettlement() {
    CSceneManager::I()->ShowNoticePage("Notice/Settlement", "資金決済法について");
}
