/*
 * Lays the pages out in a row under "Decks" and moves the whole row to bring one into view. open
 * makes the active deck's page at once and the rest over the following frames. turn changes the
 * active deck in CSave, redraws its page and slides there; when the slide ends, the other pages
 * are hidden again. Pages are found by their index as name, so the names must stay as needPage
 * sets them.
 */
#include "deck/DeckPager.h"

#include "engine/draw/Canvas.h"
#include "shell/lists/CDotNavigator.h"
#include "shell/overlay/COverlayManager.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

using engine::Object;

namespace {

constexpr float TURN_SECONDS = 0.2f;

// Where the page is in the middle.
engine::Vec3 placeOfPages(const Object& pages, int index) {
    // The row moves against the page: a page at x 1600 needs the row at -1600. One that is not
    // made yet gives x 0.
    const Object* const page = pages.find(std::to_string(index));
    return {page ? -page->position().x : 0, pages.position().y, pages.position().z};
}

} // namespace

void DeckPager::open(const engine::Template& page, DECK_TYPE type, Draw draw) {
    page_ = page;
    type_ = type;
    draw_ = std::move(draw);
    index_ = CSave::I()->GetActiveDeckIndex(type);
    const int count = CSave::I()->GetDeckCount(type);

    Object& pages = *object().find("Decks");
    if (index_ >= 0 && index_ < count) needPage(index_);
    run(makeOtherPages(count));
    // Has to follow needPage, as the place is read from the page in view.
    pages.setPosition(placeOfPages(pages, index_));

    parts::show(object(), "Change/forward", count > 1);
    parts::show(object(), "Change/reward", count > 1);
    dots_ = count > 1 ? COverlayManager::I()->InstantiateDotNavigation(object().find("Nav")) : nullptr;
    if (dots_) dots_->get<CDotNavigator>()->InitializeNavigation(index_, count, true);
}

void DeckPager::needPage(int index) {
    Object& pages = *object().find("Decks");
    // makeOtherPages and turn may both ask for a page; the first to do so makes it.
    if (pages.find(std::to_string(index))) return;
    Object* const made = page_.make(&pages, {engine::Canvas::slideWay() * float(index), 0}, true);
    if (!made) return;
    made->setName(std::to_string(index));
    draw_(*made, index);
    made->setActive(index == index_);
}

// One a frame: all at once would hold up the one in which the screen opens.
engine::Routine DeckPager::makeOtherPages(int count) {
    for (int i = 0; i < count; ++i) {
        co_await engine::nextFrame();
        needPage(i);
    }
}

void DeckPager::showOnly(int index) {
    for (Object* page : object().find("Decks")->children())
        page->setActive(page->name() == std::to_string(index));
}

void DeckPager::turn(int step) {
    const int count = CSave::I()->GetDeckCount(type_);
    if (count < 2) return;
    // A turn can come before makeOtherPages is done, and the goal of the slide is read from the
    // page.
    for (int i = 0; i < count; ++i) needPage(i);
    // Adding count keeps the sum from falling below 0: with 3 decks, -1 from index 0 gives 2, and
    // 1 from index 2 gives 0.
    CSave::I()->ChangeActiveDeckIndex(type_, (index_ + step + count) % count);
    index_ = CSave::I()->GetActiveDeckIndex(type_);

    Object& pages = *object().find("Decks");
    for (Object* page : pages.children()) page->setActive(true); // its neighbours are seen on the way
    redraw();
    dots_->get<CDotNavigator>()->slide(step > 0 ? CDotNavigator::RIGHT : CDotNavigator::LEFT);
    dots_->setActive(false);
    stopAction(turning_); // the pages go on to their new goal from where they are
    turning_ = runAction(Vel::Sequence::create(
        {Vel::MoveTo::create(&pages, placeOfPages(pages, index_), TURN_SECONDS, Vel::Ease::QUAD_INOUT),
            Vel::Callback::create(this, [this] {
                showOnly(index_);
                dots_->setActive(true);
            })}));
}

void DeckPager::redraw() {
    if (Object* page = object().find("Decks/" + std::to_string(index_))) draw_(*page, index_);
}
