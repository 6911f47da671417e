/*
 * Moves the header and footer bars, fades the loading views, and makes and destroys the panels
 * that screens place in the layers. The ids of slides out and of fades are kept, so that a later
 * call can stop one that still runs; otherwise its end would switch off what has just been shown.
 * Panels placed as volatile are noted in m_volatileObjects, from which DestroyTemplate and
 * DestroyAllTemplate take them. frame counts down the pause between button clicks.
 */
#include "shell/overlay/COverlayManager.h"

#include "engine/Time.h"
#include "engine/draw/Arrivals.h"
#include "engine/draw/Canvas.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CSceneManager.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

using engine::Object;
using engine::Vec3;

namespace {

// Where the bars of each kind rest, and where they wait outside of the screen.
struct Bar {
    const char* name;
    float headerIn, headerOut, footerIn, footerOut;

    Vec3 in(bool header) const { return {375, header ? headerIn : footerIn}; }
    Vec3 out(bool header) const { return {375, header ? headerOut : footerOut}; }
};
// In the order of MENU_TYPE, whose values index this table as well as leavingBars_.
constexpr Bar BARS[] = {
    {"home", 1274, 1394, 60, -60},
    {"battle", 1268, 1400, 72, -72},
    {"CardStatus", 1233, 1435, 101, -101},
    {"BattleStatus", 1238, 1425, 101, -101},
    {"singlebattle", 1229, 1439, 101, -101},
};

constexpr float BAR_TIME = 0.2f, FADE_TIME = 0.3f;

} // namespace

void COverlayManager::created() {
    // Set first, so that I() already gives this manager when the scene manager is told.
    engine::Newest<COverlayManager>::set(*this);
    if (CSceneManager::I()) CSceneManager::I()->endLoadOverlay();
}

void COverlayManager::frame() {
    Action::frame();
    if (globalButtonWaitTime > 0) globalButtonWaitTime -= engine::Time::frameStep();
}

void COverlayManager::SetGlobalButtonInterval(float inteval, bool reset) {
    globalButtonWaitTimeBase = inteval;
    // Without reset, a pause that is running keeps its time, and the new length counts from the
    // next ResetGlobalButtonInterval.
    if (reset) globalButtonWaitTime = inteval;
}

// --- header and footer ---

void COverlayManager::showBar(bool header, MENU_TYPE type, bool animate) {
    // From home to battle, the home header glides from 1274 to 1268 and goes inactive there, while
    // the battle header comes from 1400 to the same place.
    const Vec3 rest = BARS[type].in(header);
    for (int i = 0; i < NUM; ++i) {
        Object* const bar = (header ? Header : Footer)->find(BARS[i].name);
        if (!bar) continue;
        if (i != type) {
            // The old bar glides to where the new one comes to rest.
            if (bar->isActiveSelf()) leaveBar(header, i, *bar, rest, animate);
            continue;
        }
        // A bar on its way out is still active, so being active doesn't prove that it is to stay.
        // Its slide is stopped, as the end of it would switch the bar off, and when animated the
        // bar turns back from where it is; one that wasn't active starts from outside.
        const bool isLeaving = leavingBars_[header][i] != 0;
        stopAction(std::exchange(leavingBars_[header][i], 0));
        if (bar->isActiveSelf() && !isLeaving) continue;
        bar->setActive(true);
        if (!animate)
            bar->setPosition(rest);
        else if (!isLeaving)
            bar->setPosition(BARS[i].out(header));
        if (animate) runAction(Vel::MoveTo::create(bar, rest, BAR_TIME, Vel::Ease::QUART_OUT));
    }
}

void COverlayManager::hideBar(bool header, bool animate) {
    for (int i = 0; i < NUM; ++i)
        if (Object* bar = (header ? Header : Footer)->find(BARS[i].name); bar && bar->isActiveSelf())
            leaveBar(header, i, *bar, BARS[i].out(header), animate);
}

// A bar that is shown again before it is gone stays.
void COverlayManager::leaveBar(bool header, int kind, Object& bar, Vec3 to, bool animate) {
    // Refers to the entry in leavingBars_, not to a local, so the callback below can still clear
    // it after this method has returned.
    int& leaving = leavingBars_[header][kind];
    stopAction(leaving);
    leaving = 0;
    if (!animate) {
        bar.setPosition(to);
        return bar.setActive(false);
    }
    leaving = runAction(Vel::Sequence::create({Vel::MoveTo::create(&bar, to, BAR_TIME, Vel::Ease::QUART_OUT),
        Vel::Callback::create(this, [&leaving, bar = &bar] {
            leaving = 0;
            bar->setActive(false);
        })}));
}

void COverlayManager::showFooter(MENU_TYPE type, bool animate) {
    showBar(false, type, animate);
    if (type == HOME) highlightFooter();
}

// --- loading views ---

namespace {

void setAlpha(LoadingView& view, float alpha) {
    if (auto* group = view.object().get<engine::CanvasGroup>()) group->alpha = alpha;
}

Vel::NodeRef fadeOut(LoadingView& view) {
    Object* const object = &view.object();
    return Vel::Sequence::create(
        {Vel::FadeTo::create(object, 0, FADE_TIME), Vel::SetActive::create(object, false)});
}

// Ends when the screen under the cover is whole.
class PicturesAreThere : public Vel::Node {
public:
    PicturesAreThere() { engine::Arrivals::askAnew(); }

    // Until End is called the sequence doesn't reach the fade, so the cover stays as it is.
    void update(float) override {
        if (engine::Arrivals::areWhole()) End();
    }
};

} // namespace

void COverlayManager::showAllLoading(bool needCallback) {
    // A hide that still waits or fades would otherwise go on and switch off the cover shown now.
    stopAction(hidingId);
    allLoading->object().setActive(true);
    setAlpha(*allLoading, 1);
    allLoading->startProgress();
    if (needCallback)
        runAction(Vel::Sequence::create({Vel::Wait::create(FADE_TIME),
            Vel::SendMessage::create(&CSceneManager::I()->object(), "_callbackShowLoading")}));
}

void COverlayManager::hideAllLoading() {
    stopAction(hidingId);
    allLoading->hide();
    hidingId = runAction(Vel::Sequence::create({Vel::makeNode<PicturesAreThere>(), fadeOut(*allLoading)}));
}

void COverlayManager::showMiniLoading() {
    // Shows aren't counted: each stops both fades and starts one of its own, so a single hide is
    // enough.
    stopAction(miniHiding);
    stopAction(miniShowing_);
    if (!miniLoading->object().isActive()) setAlpha(*miniLoading, 0); // else it fades on from where it is
    miniLoading->object().moveToLast();
    miniLoading->object().setActive(true);
    miniLoading->startProgress();
    miniShowing_ = runAction(Vel::FadeTo::create(&miniLoading->object(), 1, FADE_TIME));
}

void COverlayManager::hideMiniLoading() {
    if (!miniLoading || !miniLoading->object().isActive()) return;
    stopAction(miniHiding);
    stopAction(miniShowing_);
    // The answer may be told in a dialog, which the fading view would shine through.
    miniLoading->object().moveToLast();
    // From the last place, taking Modal's index pushes Modal one up: Modal at 3 goes to 4, and the
    // view lies right below it. From a place below Modal the same index would end above it, so the
    // move to the end comes first.
    miniLoading->object().setSiblingIndex(Modal->siblingIndex());
    miniHiding = runAction(fadeOut(*miniLoading));
    miniLoading->hide();
}

void COverlayManager::setLoadingProgress(float progress) {
    for (const auto& view : {miniLoading, allLoading})
        if (view && view->object().isActive()) view->setProgress(progress);
}

// --- placing objects ---

Object* COverlayManager::place(const engine::Template& kind, const engine::Ref<Object>& layer, Vec3 position,
    bool isActive, bool isVolatile) {
    Object* const object = kind.make(layer.get(), position, isActive);
    if (object && isVolatile) m_volatileObjects.emplace_back(object);
    return object;
}

void COverlayManager::DestroyAllTemplate() {
    for (const auto& object : std::exchange(m_volatileObjects, {}))
        if (object) object->destroy();
    // From the last to the first, so that a child that goes doesn't shift those still to come.
    for (int i = Main->childCount() - 1; i >= 0; --i)
        if (Object* panel = Main->child(i); panel && panel->name() != "DeckMenu") panel->destroy();
    FullScreen->destroyChildren();
}

void COverlayManager::DestroyTemplate(Object* target) {
    // An entry whose object is gone may compare equal to null, so a null target could be found
    // here; that is why target itself is tested as well.
    const auto entry = std::ranges::find(m_volatileObjects, target, &engine::Ref<Object>::get);
    if (!target || entry == m_volatileObjects.end()) return;
    m_volatileObjects.erase(entry);
    target->destroy();
}

void COverlayManager::FlickScene() {
    const float width = engine::Canvas::visibleSize().x;
    runAction(Vel::Sequence::create({Vel::MoveBy::create(Main, {-width, 0, 0}, 0.3f, Vel::Ease::QUAD_OUT),
        Vel::Callback::create(this, [this] {
            // Main returns to the origin and its panels go inactive in the same callback, so they
            // don't show up again after sliding out. They aren't destroyed here.
            Main->setPosition({});
            for (int i = 0; i < Main->childCount(); ++i) Main->child(i)->setActive(false);
            highlightFooter();
        })}));
}

// --- hooks of the inner screens ---

void COverlayManager::onSceneDeactiveBefore() {
    if (auto* navigation = CGlobalNavigation::I()) navigation->ResetStackCallback();
}

void COverlayManager::onSceneActiveAfter() {
    if (Object* navigation = Header->find("GlobalNavigation")) navigation->setActive(true);
}
