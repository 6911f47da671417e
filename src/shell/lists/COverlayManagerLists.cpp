// The lists that screens place into the overlay.
#include "engine/draw/Canvas.h"
#include "shell/lists/CCardListView.h"
#include "shell/lists/CListView.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/overlay/COverlayManager.h"
#include "state/CSaveCard.h"
#include "state/CSaveEquip.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

using engine::Object;
using engine::Vec3;

namespace {

// In seconds, for the way in and the way out.
constexpr float SLIDE_TIME = 0.3f;

// Gives null for no object, for one without a scroll view and for a list of another kind, so
// callers need only test the result.
template <class List>
List* listOn(const Object* listObject) {
    Object* const view = listObject ? listObject->find("Scroll View") : nullptr;
    return view ? view->get<List>() : nullptr;
}

// Replaces what the list held, but shows nothing yet: the caller has to follow with an
// UpdateContent of the list's own kind.
void fill(PooledList& list, const engine::Template& node, const ListItems& items) {
    list.resetListView();
    list.setListItemTemplate(node);
    for (const ListItem& item : items) list.AddListItemData(item);
}

void shape(Object& listObject, const COverlayManager::STListViewStruct& strct) {
    listObject.setSize(strct.ListVsize);
    listObject.setPosition(strct.ListVpos);
    Object& view = *listObject.find("Scroll View");
    view.setSize(strct.ScrollVsize);
    view.setPosition(strct.ScrollVpos);
}

// Two separate objects count as the same if both hold a Record and their ids agree. Anything else,
// such as an empty item, is not the same.
template <class Record>
bool isSame(const ListItem& a, const ListItem& b) {
    const auto one = a.as<Record>(), other = b.as<Record>();
    return one && other && one->id == other->id;
}

} // namespace

// --- lists of rows ---

Object* COverlayManager::createListViewObject() {
    return CommonListViewTemplate.make(Main.get());
}

Object* COverlayManager::createListViewObject(const STListViewStruct& strct, Object* place) {
    Object* const made = CommonListViewTemplate.make(place ? place : Main.get());
    if (made) shape(*made, strct);
    return made;
}

int COverlayManager::enterList(Object& listObject) {
    // Raised before use, so m_listViewId is the id of the list entered last. ShowListView relies
    // on this for its result.
    m_listViewList[++m_listViewId] = &listObject;
    return m_listViewId;
}

void COverlayManager::SetListViewItems(
    Object* listObject, const engine::Template& listNodeTemplate, const ListItems& nodeList) {
    auto* const list = listOn<CListView>(listObject);
    if (!list) return;
    fill(*list, listNodeTemplate, nodeList);
    enterList(*listObject);
    list->UpdateContent(true);
}

void COverlayManager::SetListViewItemCallback(Object* listObject, ItemCallback callback) {
    // Asks for the common base, so this serves rows and grids alike; SetCardListCallback depends
    // on that.
    if (auto* list = listOn<PooledList>(listObject)) list->SetSelectCallback(std::move(callback));
}

void COverlayManager::UpdateListView(Object* listObject, bool resetPosition) {
    if (auto* list = listOn<CListView>(listObject)) list->UpdateContent(resetPosition);
}

void COverlayManager::ScrollListView(Object* listObject, const ListItem& item, bool animation) {
    if (auto* list = listOn<CListView>(listObject); list && item) list->ScrollToNode(item, animation);
}

// Slides the list away but, unlike the form that takes an id, neither destroys it nor removes its
// entry here. Without a CCommonAction on the object nothing happens, and the callback does not
// come.
void COverlayManager::HideListView(Object* listObject, engine::Callback<void()> callback) {
    if (auto* slide = listObject ? listObject->get<CCommonAction>() : nullptr)
        slide->Hide(CCommonAction::LEFT, std::move(callback));
}

int COverlayManager::ShowListView(const engine::Template& listNodeTemplate, const ListItems& nodeList,
    Object* listObject, CListViewUI::SKIN_TYPE skinType, engine::Callback<void()> animationEndCallback) {
    if (!listObject) listObject = createListViewObject();
    listObject->get<CListViewUI>()->SetListViewSkin(skinType);
    // Read after the skin, which may move the list, and before the shift aside. With a way of 750,
    // a list that rests at 20 starts at 770 and comes back to 20.
    const Vec3 rest = listObject->position();
    listObject->setPosition(rest + Vec3{engine::Canvas::slideWay(), 0});
    listObject->setActive(true);
    SetListViewItems(listObject, listNodeTemplate, nodeList);
    runAction(Vel::Sequence::create({Vel::MoveTo::create(listObject, rest, SLIDE_TIME, Vel::Ease::QUAD_INOUT),
        Vel::Callback::create(this, [animationEndCallback] { animationEndCallback(); })}));
    // SetListViewItems has just entered the list, so this is its id. It is returned while the list
    // still slides in; the callback tells of the arrival.
    return m_listViewId;
}

int COverlayManager::ShowShopList(const engine::Template& listNodeTemplate, const ListItems& shopList,
    Object* parent, const STListViewStruct& strct) {
    Object* const listObject = createListViewObject(strct, parent);
    listObject->get<CListViewUI>()->SetCloseActive(false);
    // NUM keeps the place and size from strct, which the frame of a real skin would overwrite.
    return ShowListView(listNodeTemplate, shopList, listObject, CListViewUI::NUM, {});
}

void COverlayManager::HideListView(int id) {
    const auto entry = m_listViewList.find(id);
    Object* const listObject = entry == m_listViewList.end() ? nullptr : entry->second.get();
    if (!listObject) return;
    // Only x changes, so the list leaves sideways at its own height.
    const Vec3 away{-engine::Canvas::slideWay(), listObject->position().y, listObject->position().z};
    runAction(Vel::Sequence::create({Vel::MoveTo::create(listObject, away, SLIDE_TIME, Vel::Ease::QUAD_INOUT),
        Vel::Callback::create(this, [this, id, listObject = engine::Ref(listObject)] {
            if (listObject) listObject->destroy();
            m_listViewList.erase(id);
        })}));
}

void COverlayManager::UpdateListView(int id) {
    const auto entry = m_listViewList.find(id);
    // Always returns to the top; the form that takes the object lets the caller choose.
    if (entry != m_listViewList.end()) UpdateListView(entry->second.get(), true);
}

void COverlayManager::UpdateListViewAll() {
    // An entry whose object has gone passes null on, which is ignored.
    for (const auto& [id, listObject] : m_listViewList) UpdateListView(listObject.get(), true);
}

void COverlayManager::HideListviewAll() {
    // The map is emptied before the first list is destroyed, so nothing that happens then can
    // disturb the walk. There is no slide and no call back.
    for (const auto& [id, listObject] : std::exchange(m_listViewList, {}))
        if (listObject) listObject->destroy();
}

// --- grids ---

Object* COverlayManager::GetCardListView() {
    // Made one slide's way to the side, from where ShowCardListView brings it in with `slideIn`.
    return showTemplateInMain(CardListViewTemplate, {engine::Canvas::slideWay(), 0}, false, false);
}

Object* COverlayManager::GetCardListView(const STListViewStruct& strct, Object* parent) {
    Object* const made = CardListViewTemplate.make(parent ? parent : Main.get());
    if (made) shape(*made, strct);
    return made;
}

// Fills the grid, sets its callback and then has it shown, at once or over some frames. Only the
// `async` way uses `endCallback`. The slide needs a CCommonAction on the object; without one the
// grid stays where it is.
void COverlayManager::ShowCardListView(Object* listObject, const engine::Template& cardNode,
    const ListItems& list, ItemCallback callback, bool slideIn, bool async,
    engine::Callback<void()> endCallback) {
    if (!listObject) return;
    listObject->setActive(true);
    auto* const grid = listOn<CCardListView>(listObject);
    if (grid) fill(*grid, cardNode, list);
    SetCardListCallback(listObject, std::move(callback));
    if (grid && async)
        grid->UpdateContentAsync(std::move(endCallback));
    else if (grid)
        grid->UpdateContent();
    auto* const slide = listObject->get<CCommonAction>();
    if (slideIn && slide) slide->Show(CCommonAction::RIGHT);
}

// For a grid that is already set up: it changes the items and their template, but neither
// activates the object nor sets a callback.
void COverlayManager::ResetCardListView(
    Object* listObject, const engine::Template& cardNode, const ListItems& list) {
    auto* const grid = listOn<CCardListView>(listObject);
    if (!grid) return;
    fill(*grid, cardNode, list);
    grid->UpdateContent();
}

void COverlayManager::UpdateCardListView(Object* listObject) {
    if (auto* grid = listOn<CCardListView>(listObject)) grid->UpdateContent();
}

void COverlayManager::UpdateCardListViewAsync(Object* listObject, engine::Callback<void()> endCallback) {
    if (!listObject) return;
    // Unlike UpdateCardListView, this also activates the object.
    listObject->setActive(true);
    if (auto* grid = listOn<CCardListView>(listObject)) grid->UpdateContentAsync(std::move(endCallback));
}

void COverlayManager::SetCardListCallback(Object* listObject, ItemCallback callback) {
    SetListViewItemCallback(listObject, std::move(callback));
}

void COverlayManager::HideCardListView(Object* listObject, engine::Callback<void()> callback) {
    HideListView(listObject, std::move(callback));
}

bool COverlayManager::IsSelected(const ListItem& obj) const {
    // Records are compared by id within their own kind, so card 7 does not match equipment 7. An
    // empty item is never selected, not even while `selected` is empty too.
    return obj && (obj == selected || isSame<CSaveCard>(obj, selected) || isSame<CSaveEquip>(obj, selected));
}

IListOwner& COverlayManager::listOwner() const {
    // Stands in while no owner is set, so callers get a reference they can use without a test. All
    // of them share this one object.
    static IListOwner nobody;
    return listOwner_ ? *listOwner_ : nobody;
}
