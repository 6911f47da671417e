// The banners of the home screen, whose pictures come from the server each time.
#include "data/CData.h"
#include "data/DisplayOrder.h"
#include "engine/Time.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/ui/Button.h"
#include "home/CHomeUI.h"
#include "net/CNetwork.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CSceneManager.h"
#include "toolkit/Parts.h"
#include "toolkit/TimeLeft.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

#include <algorithm>

using engine::Object;

namespace {

constexpr float PICTURE_FADES = 0.25f;
constexpr float bannerMoveSpan = 5; // seconds that each is shown

// Sorts a copy of its own. Rows of equal order keep the order in which they came, and the size
// only ever shrinks, since a larger one would add null rows: with a most of 5, seven rows become
// five and two stay two.
Rows<CTBanner> firstInOrder(Rows<CTBanner> banners, size_t most) {
    std::ranges::stable_sort(banners, inDisplayOrder);
    banners.resize(std::min(banners.size(), most));
    return banners;
}

// The picture may come when the banner is long gone.
void fetchPicture(Object& banner, const std::string& name, std::function<void()> arrived = {}) {
    // The request belongs to nobody, so leaving the screen doesn't cancel it. `arrived` runs after
    // the picture is set and only while the banner still exists; when no picture comes it doesn't
    // run at all, and the banner keeps the look it had.
    CNetwork::I()->GetBannerImageAsync(
        name, {engine::nobody, [banner = engine::Ref(&banner), arrived](engine::TexturePtr picture) {
                   if (!banner || !picture) return;
                   banner->get<engine::Image>()->texture = picture;
                   if (arrived) arrived();
               }});
}

} // namespace

void CHomeUI::UpdateBanners() {
    SetBannerNodes();
    SetMiniBannerNodes();
}

void CHomeUI::SelectBanner(const CTBanner& banner) {
    if (banner.Action) CSceneManager::I()->GlobalAction(*banner.Action, banner.param);
}

void CHomeUI::frame() {
    Action::frame();
    countDownLimitedShop();
    // Without dots there are fewer than two banners, so nothing has to turn and the time stands
    // still.
    if (!navigation) return;
    timeElapsed += engine::Time::frameStep();
    // turnBanners() sets the time back to zero, so a banner reached by hand also gets its full
    // five seconds.
    if (timeElapsed >= bannerMoveSpan) NextBanner();
}

// --- those that turn ---

void CHomeUI::SetBannerNodes() {
    Object& container = *Banners->find("container");
    // A movement still running would shift the container after it was put back to its beginning,
    // and its last step would choose among the new nodes by the old position.
    stopAction(bannerTurn_);
    container.destroyChildren();
    container.setPosition({});
    bannerPos = 0;
    timeElapsed = 0;

    for (const CTBanner* banner : firstInOrder(CData::I()->GetActiveBannerList(BANNER_TYPE::MAIN), 5)) {
        // The count is taken before the node is made, so the first banner stands at 0, the second
        // at one slideWay and the third at two. This needs the container to be empty at the start.
        const float x = engine::Canvas::slideWay() * float(container.childCount());
        Object& node = *BannerNodeTemplate.make(&container, {x, 0});
        Object& picture = *node.find("picture"); // over the banner's own, which stays when none comes
        fetchPicture(picture, banner->image,
            [this, &picture] { runAction(Vel::FadeTo::create(&picture, 1, PICTURE_FADES)); });
        // The handler keeps a pointer to the row, not a copy, so the row must live as long as the
        // node.
        node.get<engine::Button>()->click.add(this, [this, banner] { SelectBanner(*banner); });
    }
    showOnlyBanner(0);

    // The old dots were made for the old number of banners. With one banner or none no new ones
    // follow, and frame() and turnBanners() then rely on this reference being empty.
    if (navigation) navigation->object().destroy();
    const bool turns = container.childCount() > 1;
    if (turns) {
        Object* const dots = COverlayManager::I()->InstantiateDotNavigation(Banners->find("navigator"));
        navigation = dots->get<CDotNavigator>();
        navigation->InitializeNavigation(0, container.childCount(), true);
    }
    parts::show(*Banners, "switcher", turns);
    parts::show(*Banners, "navigator", turns);
}

void CHomeUI::showOnlyBanner(int index) {
    for (Object* node : Banners->find("container")->children())
        node->setActive(node->siblingIndex() == index);
}

void CHomeUI::turnBanners(int direction) {
    if (!navigation) return;
    timeElapsed = 0;
    navigation->slide(direction > 0 ? CDotNavigator::RIGHT : CDotNavigator::LEFT);
    Object* const container = Banners->find("container");
    const int count = container->childCount();
    // Adding the count keeps the remainder from going negative: of three banners, one step back
    // from 0 gives (0 - 1 + 3) % 3 = 2.
    bannerPos = (bannerPos + direction + count) % count;
    // Any of them may pass by on the way: from the last of three back to the first, the strip
    // crosses the second. Only when the movement is done are the others switched off again.
    for (Object* node : container->children()) node->setActive(true);

    // The strip moves against the place of its banner: the third, at two slideWays, comes into
    // view when the container stands at minus two.
    const float place = container->child(bannerPos)->position().x;
    stopAction(bannerTurn_); // the strip goes on to its new goal from where it is
    bannerTurn_ = runAction(
        Vel::Sequence::create({Vel::MoveTo::create(container, {-place, 0}, 0.5f, Vel::Ease::QUAD_OUT),
            Vel::Callback::create(this, [this] { showOnlyBanner(bannerPos); })}));
}

// --- the small ones, whose time does not matter ---

void CHomeUI::SetMiniBannerNodes() {
    const auto banners = firstInOrder(CData::I()->GetBannerList(BANNER_TYPE::SMALL), 3);
    for (int i = 0; i < 3; ++i) {
        Object& slot = *SmallBanners->child(i);
        // The old banner's handler goes at once, though its picture may still be seen until the
        // new one arrives. A tap in between does nothing.
        slot.get<engine::Button>()->click.clear();
        if (size_t(i) < banners.size()) {
            setMiniBanner(slot, *banners[size_t(i)]);
        } else {
            slot.setActive(false);
            // Outside on the left, where a later banner begins its slide. A slot in use isn't
            // moved here, so a new picture simply replaces the old one in its place.
            slot.setPosition({-500, slot.position().y, slot.position().z});
        }
    }
}

// It slides in when its picture has come.
void CHomeUI::setMiniBanner(Object& slot, const CTBanner& banner) {
    // The slot is looked after by fetchPicture(), but the handler and the movement belong to this
    // panel, which may be gone by then as well.
    fetchPicture(slot, banner.image, [this, self = engine::Ref(this), &slot, &banner] {
        if (!self) return;
        // Two updates in quick succession leave two requests for one slot. Clearing again here
        // keeps a tap from selecting twice.
        slot.get<engine::Button>()->click.clear();
        slot.get<engine::Button>()->click.add(this, [this, &banner] { SelectBanner(banner); });
        slot.setActive(true);
        Object& time = *slot.find("timeLeft");
        time.destroyChildren();
        if (banner.displayTime) TimeLeft::placeOn(time).SetTimeLimit(banner.end_time, 3);
        runAction(
            Vel::MoveTo::create(&slot, {0, slot.position().y, slot.position().z}, 0.5f, Vel::Ease::CUBE_OUT));
    });
}
