/*
 * Draws the icon, marks and text line that unit and equipment nodes share, and wires up their
 * button. A derived node notes its item with take, gets its text from statusLine if it wants the
 * sort value, and ends in draw, which names the object, sets the sprite and calls write.
 */
#include "shell/lists/IconNode.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/Unit.h"
#include "engine/text/Text.h"
#include "net/CResource.h"
#include "shell/overlay/COverlayManager.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "toolkit/touch/LButton.h"

void IconNode::setChildren() {
    auto& button = *object().get<Vel::LButton>();
    // m_Data is read at the tap, so this one listener serves whatever item the node shows by then.
    button.click.add(this, [this] { object().sendUp("SelectListNodeCallback", m_Data); });
    button.OnLongPress.add(this, [this] { showDetail(); });
}

void IconNode::draw(const CSaveCard& card, Marks marks, const std::string& status) {
    object().setName("Unit" + card.id);
    baseImage().sprite = CResource::I()->getCharaIconSpriteAsync(card.tid, &baseImage());
    write(marks, status);
}

void IconNode::draw(const CSaveEquip& piece, Marks marks, const std::string& status) {
    object().setName("Equip" + piece.id);
    baseImage().sprite = CResource::I()->getEquipIconSprite(piece.tid, CResource::normal);
    write(marks, status);
}

void IconNode::write(Marks marks, const std::string& status) {
    // A mark's name must exist in the template, since find is not checked here; the "status" line
    // may be missing.
    for (const auto& [name, isSeen] : marks) object().find(name)->setActive(isSeen);
    if (engine::Object* line = object().find("status")) line->get<engine::Text>()->text = status;
}

namespace {

// Units and equipment are sorted by much the same.
template <class Key, class Values>
std::string valueOf(Key key, Vel::DateTime obtained, int level, const Values& values) {
    // Both sort enums must have the enumerators named here. LEVEL with level 12 gives "Lv.12"; a
    // key without a case gives an empty line.
    switch (key) {
    case Key::OBTAIN: return Vel::formatDate(obtained, "yyyy/MM/dd");
    case Key::LEVEL: return "Lv." + std::to_string(level);
    case Key::HP: return std::to_string(values.hp);
    case Key::ATK: return std::to_string(values.atk);
    case Key::DEF: return std::to_string(values.def);
    case Key::MDEF: return std::to_string(values.mdef);
    case Key::LUCK: return std::to_string(values.luck);
    default: return "";
    }
}

} // namespace

std::string IconNode::statusLine(const CSaveCard& card, const CTCharacter* values) {
    // Without values the line is empty even for OBTAIN and LEVEL, which don't read them. The sort
    // type is fetched on each call, so the text follows the saved choice.
    if (!values || card.id == REMOVE) return "";
    return valueOf(CSave::I()->m_localSave->GetCardSort().sortType, card.GetTime, card.level, *values);
}

std::string IconNode::statusLine(const CSaveEquip& piece, const CTEquip* values) {
    if (!values || piece.id == REMOVE) return "";
    // A unit's level stands in its record, but that of equipment has to be asked of CData.
    const int level = CData::I()->getEquipLevel(&piece);
    return valueOf(CSave::I()->m_localSave->GetEquipSort().sortType, piece.GetTime, level, *values);
}
