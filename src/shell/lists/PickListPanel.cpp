/*
 * Runs a panel that lists units or equipment to pick from, with sorting, filtering and a search by
 * name. show stores the content and callback, makes the list and fills it; later changes go
 * through fill, which replaces the shown entries. Sort and Filter end in fillAnew, while Search
 * narrows the entries by a word. close destroys the list once the panel has slid out.
 */
#include "shell/lists/PickListPanel.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/Unit.h"
#include "engine/draw/Canvas.h"
#include "state/CSave.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

namespace {

constexpr float LIST_SLIDE_SECONDS = 0.3f;

template <class Row>
bool begins(const Row* row, const std::string& word) {
    // An empty word fits even an entry without a table row. Otherwise the name must start with the
    // word, in the same letter case: "Sw" finds "Sword" but not "Long Sword".
    return word.empty() || (row && row->name.starts_with(word));
}

} // namespace

// --- what a list may hold ---

bool isFound(const CSaveCard& card, const std::string& word) {
    return begins(CData::I()->getCharacterData(card.tid), word);
}

ListItems ownUnits(const std::string& word) {
    ListItems entries;
    for (const auto& card : CSave::I()->getFilterdCardList())
        if (isFound(*card, word)) entries.push_back(card);
    return entries;
}

ListItems ownEquipment(const std::string& word) {
    ListItems entries;
    for (const auto& piece : CSave::I()->getFilterdEquipList())
        if (begins(CData::I()->getEquipData(piece->tid), word)) entries.push_back(piece);
    return entries;
}

// --- opening and closing ---

void PickListPanel::created() {
    // The search slides move the box, so its resting place is noted before the first of them.
    searchPlace_ = searchBox->position();
}

void PickListPanel::show(Content content, Chosen chosen) {
    if (isOpen()) return;
    content_ = std::move(content);
    chosen_ = std::move(chosen);
    setSearching(false);
    // Search does nothing while the panel isn't open, so clearing the text can't fill a list that
    // isn't there yet.
    input->setText("");
    searchBox->setActive(false);
    info->setActive(true);
    panel->setActive(true);
    const engine::Vec2 size = place->size();
    list_ = COverlayManager::I()->GetCardListView({size, {}, size, {}}, place.get());
    // The opening entries serve for this first fill only; fillAnew and Search ask
    // content_.entries.
    showAll(content_.opening.empty() ? content_.entries("") : content_.opening);
}

void PickListPanel::slideUp(Content content, Chosen chosen) {
    if (isOpen()) return;
    // Starts one own height below: with a height of 800, at y = -800. The check above keeps an
    // open panel from jumping there.
    panel->setPosition({0, -object().size().y});
    show(std::move(content), std::move(chosen));
    // What lies behind stays visible until the panel has covered it.
    runAction(Vel::Sequence::create({Vel::MoveTo::create(panel, {}, LIST_SLIDE_SECONDS, Vel::Ease::CUBE_OUT),
        Vel::SetActive::create(covered, false)}));
}

void PickListPanel::close(engine::Callback<void()> gone) {
    // Stopping first also keeps the slide's last step from hiding `covered` after it is shown
    // again below.
    stopAllAction(); // it may still be sliding in
    if (covered) covered->setActive(true);
    // With nothing to slide out, the caller is told at once.
    if (!isOpen()) return gone();
    const engine::Vec3 below{0, -object().size().y};
    // The list stays alive during the slide, so the panel doesn't empty before the player's eyes.
    runAction(
        Vel::Sequence::create({Vel::MoveTo::create(panel, below, LIST_SLIDE_SECONDS, Vel::Ease::CUBE_IN),
            Vel::Callback::create(this, [this, gone] {
                panel->setActive(false);
                list_->destroy();
                gone();
            })}));
}

// --- what it holds ---

void PickListPanel::fill(const ListItems& entries) {
    COverlayManager::I()->ShowCardListView(list_.get(), content_.node, entries, chosen_, false, false);
    nothing->setActive(entries.empty());
}

void PickListPanel::showAll(const ListItems& all) {
    fill(all);
    // Search calls fill directly, so the count goes on telling the whole list and not just the
    // matches.
    count->text = content_.count(all);
}

void PickListPanel::fillAnew() {
    if (!isOpen()) return;
    // All entries come first to renew the count; a word still in the input then narrows them
    // again.
    showAll(content_.entries(""));
    if (!input->text().empty()) Search(input->text()); // which goes on
}

void PickListPanel::refresh() {
    COverlayManager::I()->UpdateCardListView(list_.get());
}

// --- sort, filter and search ---

void PickListPanel::Sort() {
    chooseOrder(content_.kind, then([this] { fillAnew(); }));
}

void PickListPanel::Filter() {
    chooseFilter(content_.kind, then([this] { fillAnew(); }));
}

void PickListPanel::setSearching(bool isOn) {
    isSearching_ = isOn;
    searchLabel->text = isOn ? "解除" : "検索";
}

void PickListPanel::SwitchSearchBox() {
    setSearching(!isSearching_);
    searchBox->setActive(true);
    // Off the canvas at the same height, so the box moves sideways only.
    const engine::Vec3 outside{engine::Canvas::slideWay(), searchPlace_.y};
    if (isSearching_) {
        info->setActive(false);
        searchBox->setPosition(outside);
        input->focus();
        runAction(Vel::MoveTo::create(searchBox, searchPlace_, LIST_SLIDE_SECONDS));
        return;
    }
    input->setText(""); // which brings all entries back
    // The info returns only when the box is gone, so the two don't overlap.
    runAction(Vel::Sequence::create({Vel::MoveTo::create(searchBox, outside, LIST_SLIDE_SECONDS),
        Vel::SetActive::create(searchBox, false), Vel::SetActive::create(info, true)}));
}

void PickListPanel::endSearch() {
    // SwitchSearchBox toggles, so without this check it would start a search.
    if (isSearching_) SwitchSearchBox();
}

void PickListPanel::Search(const std::string& word) {
    if (isOpen()) fill(content_.entries(word));
}
