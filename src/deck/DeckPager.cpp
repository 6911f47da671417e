#include "deck/DeckPager.h"

#include "shell/lists/CDotNavigator.h"
#include "shell/overlay/COverlayManager.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

using engine::Object;

namespace {

constexpr float PAGE_WIDTH = 900, TURN_SECONDS = 0.2f;

engine::Vec3 placeOfPages(const Object& pages, int index) {
    return {-PAGE_WIDTH * float(index), pages.position().y, pages.position().z};
}

} // namespace

void DeckPager::open(const engine::Template& page, DECK_TYPE type, Draw draw) {
    type_ = type;
    draw_ = std::move(draw);
    index_ = CSave::I()->GetActiveDeckIndex(type);
    const int count = CSave::I()->GetDeckCount(type);

    Object& pages = *object().find("Decks");
    for (int i = 0; i < count; ++i) {
        Object* const made = page.make(&pages, {PAGE_WIDTH * float(i), 0}, true);
        if (!made) return;
        made->setName(std::to_string(i));
        draw_(*made, i);
    }
    showOnly(index_);
    pages.setPosition(placeOfPages(pages, index_));

    parts::show(object(), "Change/forward", count > 1);
    parts::show(object(), "Change/reward", count > 1);
    dots_ = count > 1 ? COverlayManager::I()->InstantiateDotNavigation(object().find("Nav")) : nullptr;
    if (dots_) dots_->get<CDotNavigator>()->InitializeNavigation(index_, count, true);
}

void DeckPager::showOnly(int index) {
    for (Object* page : object().find("Decks")->children())
        page->setActive(page->name() == std::to_string(index));
}

void DeckPager::turn(int step, engine::Callback<void()> turned) {
    const int count = CSave::I()->GetDeckCount(type_);
    if (count < 2) return;
    CSave::I()->ChangeActiveDeckIndex(type_, (index_ + step + count) % count);
    index_ = CSave::I()->GetActiveDeckIndex(type_);

    Object& pages = *object().find("Decks");
    for (Object* page : pages.children()) page->setActive(true); // its neighbours are seen on the way
    redraw();
    dots_->setActive(false);
    runAction(Vel::Sequence::create(
        {Vel::MoveTo::create(&pages, placeOfPages(pages, index_), TURN_SECONDS, Vel::Ease::QUAD_INOUT),
            Vel::Callback::create(this, [this, step, turned] {
                showOnly(index_);
                dots_->get<CDotNavigator>()->slide(step > 0 ? CDotNavigator::RIGHT : CDotNavigator::LEFT);
                dots_->setActive(true);
                turned();
            })}));
}

void DeckPager::redraw() {
    if (Object* page = object().find("Decks/" + std::to_string(index_))) draw_(*page, index_);
}
