#include "shell/lists/PickListPanel.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/Unit.h"
#include "shell/lists/IconNode.h"
#include "state/CSave.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

namespace {

constexpr float LIST_SLIDE_SECONDS = 0.3f;
constexpr engine::Vec3 SEARCH_SHOWN{54, 15}, SEARCH_HIDDEN{900, 15};

template <class Record>
std::shared_ptr<Record> removeEntry() {
    auto entry = std::make_shared<Record>();
    entry->id = entry->tid = IconNode::REMOVE;
    return entry;
}

ListItems firstPiece() {
    ListItems entries{removeEntry<CSaveEquip>()};
    const auto pieces = CSave::I()->getFilterdEquipList();
    if (!pieces.empty()) entries.push_back(pieces.front());
    return entries;
}

} // namespace

// --- opening and closing ---

void PickListPanel::openUnits(Chosen chosen, const std::shared_ptr<CSaveCard>& guest) {
    if (isOpen()) return;
    listed_ = Listed::UNITS;
    ListItems all = units("");
    if (guest) all.insert(all.begin() + 1, guest);
    open(std::move(chosen), all);
    if (guest) count->text = std::to_string(all.size() - 1); // nobody owns the guest
}

void PickListPanel::openEquipment(const CTCharacter& wearer, Chosen chosen) {
    if (isOpen()) return;
    listed_ = Listed::EQUIPMENT;
    weapon_ = wearer.weapon;
    character_ = wearer.cId2;
    open(std::move(chosen), CSave::I()->isInTutorial() ? firstPiece() : equipment(""));
}

void PickListPanel::open(Chosen chosen, const ListItems& entries) {
    chosen_ = std::move(chosen);
    const engine::Vec3 below{0, -object().size().y};
    panel->setPosition(below);
    panel->setActive(true);
    const engine::Vec2 size = place->size();
    list_ = COverlayManager::I()->GetCardListView({size, {}, size, {}}, place.get());

    isSearching_ = false;
    input->setText("");
    searchBox->setActive(false);
    info->setActive(true);
    showWithCount(entries);
    runAction(Vel::Sequence::create({Vel::MoveTo::create(panel, {}, LIST_SLIDE_SECONDS, Vel::Ease::CUBE_OUT),
        Vel::SetActive::create(covered, false)}));
}

void PickListPanel::close() {
    stopAllAction(); // it may still be sliding in
    covered->setActive(true);
    if (!isOpen()) return;
    const engine::Vec3 below{0, -object().size().y};
    runAction(
        Vel::Sequence::create({Vel::MoveTo::create(panel, below, LIST_SLIDE_SECONDS, Vel::Ease::CUBE_IN),
            Vel::Callback::create(this, [this] {
                panel->setActive(false);
                list_->destroy();
            })}));
}

// --- what it holds ---

ListItems PickListPanel::units(const std::string& word) const {
    ListItems entries{removeEntry<CSaveCard>()};
    for (const auto& card : CSave::I()->getFilterdCardList()) {
        const CTCharacter* const unit = CData::I()->getCharacterData(card->tid);
        if (word.empty() || (unit && unit->name.starts_with(word))) entries.push_back(card);
    }
    return entries;
}

ListItems PickListPanel::equipment(const std::string& word) const {
    ListItems entries{removeEntry<CSaveEquip>()};
    for (const auto& piece : CSave::I()->getFilterdEquipList()) {
        const CTEquip* const equip = CData::I()->getEquipData(piece->tid);
        if (equip && equip->type == weapon_ && equip->name.starts_with(word)) entries.push_back(piece);
    }
    return entries;
}

bool PickListPanel::canChoose(const CSaveEquip& piece) const {
    const CTEquip* const equip = CData::I()->getEquipData(piece.tid);
    return CSave::I()->isInTutorial() ||
           (equip && (equip->character == "0" || equip->character == character_));
}

ListItems PickListPanel::entries(const std::string& word) const {
    return listed_ == Listed::UNITS ? units(word) : equipment(word);
}

void PickListPanel::show(const ListItems& entries) {
    COverlayManager::I()->ShowCardListView(
        list_.get(), listed_ == Listed::UNITS ? cardNode : equipNode, entries, chosen_, false, false);
}

void PickListPanel::showWithCount(const ListItems& entries) {
    show(entries);
    const int owned = listed_ == Listed::UNITS ? CSave::I()->GetCardCount() : CSave::I()->GetEquipCount();
    const size_t listed = entries.size() - 1; // without the one that empties the slot
    count->text = std::to_string(owned) + "(" + std::to_string(listed) + ")";
}

void PickListPanel::fillAnew() {
    if (isOpen()) showWithCount(entries(""));
}

void PickListPanel::refresh() {
    COverlayManager::I()->UpdateCardListView(list_.get());
}

// --- sort, filter and search ---

void PickListPanel::Sort() {
    chooseOrder(listed_, then([this] { fillAnew(); }));
}

void PickListPanel::Filter() {
    chooseFilter(listed_, then([this] { fillAnew(); }));
}

void PickListPanel::SwitchSearchBox() {
    isSearching_ = !isSearching_;
    searchBox->setActive(true);
    if (isSearching_) {
        info->setActive(false);
        searchBox->setPosition(SEARCH_HIDDEN);
        runAction(Vel::MoveTo::create(searchBox, SEARCH_SHOWN, LIST_SLIDE_SECONDS));
        return;
    }
    input->setText(""); // which brings all entries back
    runAction(Vel::Sequence::create({Vel::MoveTo::create(searchBox, SEARCH_HIDDEN, LIST_SLIDE_SECONDS),
        Vel::SetActive::create(searchBox, false), Vel::SetActive::create(info, true)}));
}

void PickListPanel::Search(const std::string& word) {
    if (isOpen()) show(entries(word));
}
