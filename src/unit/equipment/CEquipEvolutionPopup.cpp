/*
 * Weighs a recipe against what the player owns and enables the button only when nothing is
 * lacking. fill() draws slots, price and warning from m_equip and materialEquips. A piece slot
 * opens a list, pick() stores the choice under the slot's index, and fill() runs again. Decide()
 * hands the chosen ids to the callback, so SetInformation() has to come first.
 */
#include "unit/equipment/CEquipEvolutionPopup.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "shell/dialogs/Confirm.h"
#include "shell/overlay/COverlayManager.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"

#include <algorithm>

namespace {

constexpr int EQUIPMENT_MATERIAL = 1; // the type; all others are items
constexpr float NOT_PICKED = 0.5f;    // how faint its picture is

// The last digit of an equipment id. All before it names the line.
char starOf(const std::string& equipId) {
    return equipId.empty() ? '0' : equipId.back();
}

// Ids of equal length that differ at most in the last character are one line: "1023" and "1021"
// match, "1023" and "1033" don't. The sizes are compared first because std::equal reads as far
// into other as into equipId.
bool isOfLine(const std::string& equipId, const std::string& other) {
    return !equipId.empty() && equipId.size() == other.size() &&
           std::equal(equipId.begin(), equipId.end() - 1, other.begin());
}

} // namespace

// --- the recipe ---

void CEquipEvolutionPopup::SetInformation(Piece equip, Decided decideCallback) {
    m_equip = std::move(equip);
    decided_ = std::move(decideCallback);
    fill();
}

void CEquipEvolutionPopup::fill() {
    const CData& data = *CData::I();
    const bool isKnown = m_equip && data.getEquipData(m_equip->tid);
    const CTEquipEvolution* const recipe = isKnown ? data.GetEquipEvolution(m_equip->tid) : nullptr;
    const std::vector<CTMaterial> materials = recipe ? recipe->material : std::vector<CTMaterial>();

    bool hasItems = true, hasPieces = true;
    for (int i = 0; i < int(Items.size()); ++i) {
        if (i >= int(materials.size())) {
            Items[size_t(i)]->clear();
            continue;
        }
        const CTMaterial& material = materials[size_t(i)];
        showSlot(i, material);
        if (material.type == EQUIPMENT_MATERIAL)
            hasPieces = hasPieces && isPicked(i);
        else
            hasItems = hasItems && Items[size_t(i)]->isEnough();
    }

    Money->object().setActive(recipe);
    // show() also tells whether the money is enough. The && keeps recipe->money from being read
    // without a recipe.
    const bool isPaid = recipe && Money->show(CSave::I()->getMoney(), recipe->money);
    const bool isGrown = data.getEquipLevel(m_equip.get()) >= data.getEquipMaxLevel(m_equip.get());
    // Only the first reason that holds is told: too little money hides a level that is too low.
    Warning->text = !recipe                ? "習得できません"
                    : !hasItems || !isPaid ? "素材が足りません"
                    : !hasPieces           ? "素材にする武器を選んでください"
                    : !isGrown             ? "レベルが最大ではありません"
                                           : "武器進化させますか？";
    // Without a recipe hasItems and hasPieces stay true, as no slot is checked; isPaid is what
    // keeps the button off.
    DecideButton->setInteractable(hasItems && isPaid && hasPieces && isGrown);
}

void CEquipEvolutionPopup::showSlot(int index, const CTMaterial& material) {
    CostSlot& slot = *Items[size_t(index)];
    const bool isPiece = material.type == EQUIPMENT_MATERIAL;
    if (isPiece) {
        const bool isKnown = CData::I()->getEquipData(material.itemId);
        // The callback holds its own copy of the material, since the one passed in belongs to a
        // vector local to fill().
        slot.show(
            isKnown ? CResource::I()->getEquipIconSprite(material.itemId, CResource::normal) : SelectIcon,
            isPicked(index), material.num,
            then([this, index, material] { ShowMaterialList(index, material); }));
    } else {
        slot.showItem(material.itemId, material.num);
    }
    parts::setAlpha(slot.object(), "item", isPiece && !isPicked(index) ? NOT_PICKED : 1);
}

// A pick counts only while the save still has its piece.
bool CEquipEvolutionPopup::isPicked(int index) const {
    const auto picked = materialEquips.find(index);
    return picked != materialEquips.end() && CSave::I()->getEquipData(picked->second);
}

void CEquipEvolutionPopup::Decide() {
    std::vector<std::string> ids;
    // The map is sorted by slot, so the ids leave in slot order, whatever the order of picking.
    for (const auto& [slot, id] : materialEquips) ids.push_back(id);
    decided_(ids);
}

// --- picking a piece ---

bool CEquipEvolutionPopup::isPickedElsewhere(const CSaveEquip& piece, int index) const {
    // The slot's own pick is passed over, so it is still listed when the slot is opened again.
    return std::ranges::any_of(materialEquips,
        [&](const auto& picked) { return picked.first != index && picked.second == piece.id; });
}

// The pieces of the line, also those that have to evolve first.
ListItems CEquipEvolutionPopup::candidates(int index, const std::string& wanted) const {
    std::vector<Piece> pieces;
    for (const Piece& piece : CSave::I()->getEquipList().list)
        if (piece->id != m_equip->id && isOfLine(piece->tid, wanted) &&
            starOf(piece->tid) <= starOf(wanted) && !isPickedElsewhere(*piece, index)) {
            // For a wanted id ending in 3, pieces ending in 3 can be picked, 1 and 2 are listed
            // grayed, and 4 is left out. The flag sits on the shared record, so false has to be
            // written too.
            piece->grayed = starOf(piece->tid) < starOf(wanted);
            pieces.push_back(piece);
        }
    // Within one line this puts the highest last digit first, so the pieces that can be picked
    // come before the grayed ones.
    std::ranges::stable_sort(pieces, std::ranges::greater(), &CSaveEquip::tid);
    return pieces;
}

void CEquipEvolutionPopup::ShowMaterialList(int index, const CTMaterial& material) {
    if (EquipSelectList) EquipSelectList->destroy();
    COverlayManager& overlay = *COverlayManager::I();
    const engine::Vec2 size = place->size();
    EquipSelectList = overlay.createListViewObject({size, {}, size, {}}, place.get());
    const ListItems pieces = candidates(index, material.itemId);
    parts::show(MaterialSelect->object(), "none", pieces.empty());
    overlay.SetListViewItems(EquipSelectList.get(), EquipMaterialNode, pieces);
    overlay.SetListViewItemCallback(
        EquipSelectList.get(), then([this, index, wanted = material.itemId](const ListItem& item) {
            if (const Piece piece = item.as<CSaveEquip>()) pick(index, wanted, *piece);
        }));
    MaterialSelect->Show(CCommonAction::RIGHT);
}

void CEquipEvolutionPopup::pick(int index, const std::string& wanted, const CSaveEquip& piece) {
    // Graying is only a look, so the stars are checked again here. If the tables don't know the
    // wanted id, its last digit serves as the number: '3' - '0' gives 3.
    if (starOf(piece.tid) < starOf(wanted)) {
        const CTEquip* const needed = CData::I()->getEquipData(wanted);
        const int stars = needed ? needed->rarity : starOf(wanted) - '0';
        return notice("進化不足", "★" + std::to_string(stars) + "まで進化が必要です");
    }
    materialEquips[index] = piece.id;
    fill();
    HideMaterialList();
}

void CEquipEvolutionPopup::HideMaterialList() {
    MaterialSelect->Hide(CCommonAction::RIGHT, then([this] {
        if (EquipSelectList) EquipSelectList->destroy();
    }));
}
