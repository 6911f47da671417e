// The layer above every scene: header and footer, loading views, dialogs, and the panels that screens place
// here.
//
// It is loaded anew with each outer scene, and with it everything in it. What a screen places is volatile: it
// goes when the inner screen is left or the scene changes.
//
// How a screen declares its panels is told in Panel.h. Whatever else a feature offers through this manager is
// declared here, but defined in the feature's own folder: UpdateHomeHeader stands in home/CHomeHeader.cpp. So
// a caller needs this header alone, and the shell includes none of the features.
#pragma once

#include "data/Enums.h"
#include "engine/Newest.h"
#include "engine/scene/Template.h"
#include "shell/lists/CListViewUI.h"
#include "shell/lists/IListOwner.h"
#include "shell/lists/ListItem.h"
#include "shell/overlay/LoadingView.h"
#include "toolkit/action/Action.h"

#include <array>
#include <map>
#include <optional>
#include <vector>

struct CSaveCard;

class COverlayManager : public Vel::Action {
public:
    // The newest one; none for some frames of a scene change.
    static COverlayManager* I() { return engine::Newest<COverlayManager>::get(); }

    // --- header and footer ---

    // Each kind has a child of the Header and one of the Footer layer.
    enum MENU_TYPE { HOME, BATTLE, CARD_STATUS, BATLE_STATUS, SINGLE_BATTLE, NUM };
    void showHeader(MENU_TYPE type, bool animate) { showBar(true, type, animate); }
    void hideHeader(bool animate) { hideBar(true, animate); }
    void showFooter(MENU_TYPE type, bool animate);
    void hideFooter(bool animate) { hideBar(false, animate); }
    void hideBars(bool animate) {
        hideHeader(animate);
        hideFooter(animate);
    }
    void UpdateHomeHeader();
    void UpdateHeaderMoney(bool animation);
    void UpdateHeaderOd(bool animation);

    // While it is disabled, inner screens are not switched.
    void SetFooterDisabled() { footerDisabled = true; }
    void SetFooterEnabled() { footerDisabled = false; }
    bool FooterDisabled() const { return footerDisabled; }

    // --- loading views ---

    // Covers the screen. With the callback, the scene manager is told 0.3 s later.
    void showAllLoading(bool needCallback);
    void hideAllLoading();
    // Covers it lightly, while a request runs. Any number of shows end with one hide.
    void showMiniLoading();
    void hideMiniLoading();
    void setLoadingProgress(float progress); // in percent

    // --- the interval of all buttons ---

    // For a moment after a click, all other buttons ignore clicks.
    bool IsInButtonInterval() const { return globalButtonWaitTime > 0; }
    void ResetGlobalButtonInterval() { globalButtonWaitTime = globalButtonWaitTimeBase; }
    void SetGlobalButtonInterval(float inteval, bool reset);

    // --- placing objects ---

    engine::Object* showTemplateInMain(
        const engine::Template& kind, engine::Vec3 position, bool isActive, bool isVolatile) {
        return place(kind, Main, position, isActive, isVolatile);
    }
    engine::Object* showTemplateInFullScreen(
        const engine::Template& kind, engine::Vec3 position, bool isActive, bool isVolatile) {
        return place(kind, FullScreen, position, isActive, isVolatile);
    }
    engine::Object* showTemplateInModal(
        const engine::Template& kind, engine::Vec3 position, bool isActive, bool isVolatile) {
        return place(kind, Modal, position, isActive, isVolatile);
    }
    engine::Object* showTemplateInHeader(
        const engine::Template& kind, engine::Vec3 position, bool isActive, bool isVolatile) {
        return place(kind, Header, position, isActive, isVolatile);
    }
    engine::Object* showTemplateInFooter(
        const engine::Template& kind, engine::Vec3 position, bool isActive, bool isVolatile) {
        return place(kind, Footer, position, isActive, isVolatile);
    }

    // Everything volatile, and all else in the Main and FullScreen layers but the permanent "DeckMenu".
    void DestroyAllTemplate();
    void DestroyTemplate(engine::Object* target); // only a volatile one
    engine::Object* InstantiateDotNavigation(engine::Object* parent);
    // The guide through the first-play tutorial, over every screen, but below its dialogs and stories; none
    // while there is none.
    engine::Object* ShowTutorialUI() {
        return showTemplateInFullScreen(TutorialUITemplate, {0, 0, -1}, true, true);
    }
    // A unit's picture, over everything until the player closes it.
    void ShowCharacterViewer(const CSaveCard& card);

    // Slides the Main layer away to the left, with all its panels.
    void FlickScene();

    // --- lists of rows: rankings, rewards, shop goods ---
    // An object that is none, or that has no list, is passed by. A list that was given items has an id and is
    // closed when the inner screen is left.

    using ItemCallback = engine::Callback<void(ListItem)>;

    // Sizes and places of the frame and of the scroll view in it.
    struct STListViewStruct {
        engine::Vec2 ListVsize, ListVpos, ScrollVsize, ScrollVpos;
    };
    engine::Object* createListViewObject();
    engine::Object* createListViewObject(const STListViewStruct& strct, engine::Object* place = nullptr);

    void SetListViewItems(
        engine::Object* listObject, const engine::Template& listNodeTemplate, const ListItems& nodeList);
    void SetListViewItemCallback(engine::Object* listObject, ItemCallback callback);
    void UpdateListView(engine::Object* listObject, bool resetPosition);
    void ScrollListView(engine::Object* listObject, const ListItem& item, bool animation);
    // It slides away and goes inactive.
    void HideListView(engine::Object* listObject, engine::Callback<void()> callback);

    // Fills a list and slides it in from the right; without an object, a new one. Returns its id.
    int ShowListView(const engine::Template& listNodeTemplate, const ListItems& nodeList,
        engine::Object* listObject, CListViewUI::SKIN_TYPE skinType,
        engine::Callback<void()> animationEndCallback);
    int ShowShopList(const engine::Template& listNodeTemplate, const ListItems& shopList,
        engine::Object* parent, const STListViewStruct& strct);
    void HideListView(int id); // it slides away and is destroyed
    void UpdateListView(int id);
    void UpdateListViewAll();
    void HideListviewAll();

    // --- grids of units and equipment: each calls back with the entry that was chosen in it ---

    engine::Object* GetCardListView();
    engine::Object* GetCardListView(const STListViewStruct& strct, engine::Object* parent = nullptr);

    // At once, or a node a frame; only then there is a call at the end.
    void ShowCardListView(engine::Object* listObject, const engine::Template& cardNode, const ListItems& list,
        ItemCallback callback, bool slideIn, bool async, engine::Callback<void()> endCallback = {});
    void ResetCardListView(
        engine::Object* listObject, const engine::Template& cardNode, const ListItems& list);
    // Its nodes show what has changed.
    void UpdateCardListView(engine::Object* listObject);
    void UpdateCardListViewAsync(engine::Object* listObject, engine::Callback<void()> endCallback);
    // One that has no CCommonAction to slide with stays, and does not call back.
    void HideCardListView(engine::Object* listObject, engine::Callback<void()> callback);

    void SetCardListCallback(engine::Object* listObject, ItemCallback callback);

    // The screen whose list shows. There is always an owner: without a screen, one that does nothing.
    void SetListOwner(IListOwner* owner) { listOwner_ = owner; }
    IListOwner& listOwner() const;

    // --- what is selected in lists and in the deck screens ---

    // A unit or a piece of equipment stays selected when a reply brings a new record of it.
    void SetSelected(ListItem obj) { selected = std::move(obj); }
    bool IsSelected(const ListItem& obj) const;
    void SetSelectedCardId(std::string cardId) { selectedCardId = std::move(cardId); }
    bool IsSelectedCard(std::string_view cardId) const { return selectedCardId == cardId; }
    void SetSelectedEquipId(std::string equipId) { selectedEquipId = std::move(equipId); }
    bool IsSelectedEquip(std::string_view equipId) const { return selectedEquipId == equipId; }
    void SetShowingDeckType(DECK_TYPE type) { currentDeckType = type; }
    DECK_TYPE GetShowingDeckType() const { return currentDeckType; }

    // --- called by the inner-screen switcher, beside the screens' own hooks ---

    void onSceneDeactiveBefore();
    void onSceneDeactiveAfter() {
        HideListviewAll();
        DestroyAllTemplate();
    }
    void onSceneActiveBefore() {}
    void onSceneActiveAfter();

    engine::Ref<engine::Object> Main, Footer, Header, FullScreen, Modal;
    engine::Ref<LoadingView> miniLoading, allLoading;
    engine::Template DotNavigationTemplate, CommonListViewTemplate, CardListViewTemplate, TutorialUITemplate;

    void created() override;
    void frame() override;

    REFLECT(COverlayManager, Main, Footer, Header, FullScreen, Modal, miniLoading, allLoading,
        DotNavigationTemplate, CommonListViewTemplate, CardListViewTemplate, TutorialUITemplate)

private:
    engine::Object* place(const engine::Template& kind, const engine::Ref<engine::Object>& layer,
        engine::Vec3 position, bool isActive, bool isVolatile);
    void showBar(bool header, MENU_TYPE type, bool animate);
    void hideBar(bool header, bool animate);
    void leaveBar(bool header, int kind, engine::Object& bar, engine::Vec3 to, bool animate);
    void highlightFooter();

    int enterList(engine::Object& listObject);

    int leavingBars_[2][NUM] = {}; // the slide out of each footer and header; 0 for none

    std::vector<engine::Ref<engine::Object>> m_volatileObjects;
    bool footerDisabled = false;
    float globalButtonWaitTime = 0, globalButtonWaitTimeBase = 0.5f;
    int hidingId = -1, miniHiding = -1, miniShowing_ = -1; // fades of the loading views
    int m_listViewId = 0;                                  // the last one given
    std::map<int, engine::Ref<engine::Object>> m_listViewList;
    engine::Ref<IListOwner> listOwner_;
    ListItem selected;
    std::string selectedCardId = "0", selectedEquipId = "0";
    DECK_TYPE currentDeckType = DECK_TYPE::QUEST;
};
