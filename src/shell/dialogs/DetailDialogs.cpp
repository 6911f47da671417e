// What an item or a piece of equipment is, over any screen.
#include "data/CData.h"
#include "data/Equip.h"
#include "data/Item.h"
#include "data/Skill.h"
#include "data/TableTexts.h"
#include "engine/ui/Button.h"
#include "net/CNetwork.h"
#include "net/CResource.h"
#include "shell/lists/RarityStar.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"
#include "toolkit/Parts.h"

#include <algorithm>

using engine::Object;

namespace {

constexpr const char* ITEM_DETAIL = "showItemDetailDialog";
constexpr const char* EQUIP_DETAIL = "EquipDetailDialog";
// The bar's width at full progress; half way gives 119.5.
constexpr float EQUIP_GAUGE_WIDTH = 239;

void showKind(Object& frame, const CTEquip& equip) {
    CResource& resource = *CResource::I();
    parts::write(frame, "title", CMSG::T("EQUIP_DETAIL_TITLE"));
    parts::write(frame, "detail/info/name", equip.name);
    parts::write(frame, "detail/description", equip.desc);
    parts::setPicture(frame, "detail/icon", resource.getEquipIconSprite(equip.id, CResource::normal));
    parts::setPicture(frame, "detail/rarity", resource.getRaritySprite(equip.Rarity2()));
    RarityStar::placeIn(*frame.find("detail/RareStar")).SetRarity(&equip);
}

// Switches between two blocks of the dialog, the skill and its absence. Without a skill the
// function ends before anything reads from the null pointer.
void showSkill(const Object& frame, const CTSkillData* skill) {
    parts::show(frame, "detail/skill", skill);
    parts::show(frame, "detail/skillNone", !skill);
    if (!skill) return;
    parts::setPicture(frame, "detail/skill/icon", CResource::I()->getSkillIcon(skill, CResource::normal));
    parts::write(frame, "detail/skill/skillName", skill->name);
    parts::write(frame, "detail/skill/effect", withLineBreaks(skill->desc));
}

void showStats(const Object& frame, const CTEquip& equip) {
    for (const auto& [part, value] : {std::pair("hp", equip.hp), {"attack", equip.atk},
             {"defense", equip.def}, {"mdef", equip.mdef}, {"luck", equip.luck}})
        parts::write(frame, "detail/status/" + std::string(part), std::to_string(value));
}

// The bar takes a whole size, not just a width, so a caller that wants it visible has to supply
// the height as well.
void showGrowth(const Object& frame, const std::string& level, int missingExp, engine::Vec2 bar) {
    parts::write(frame, "detail/level/text", level);
    parts::write(frame, "detail/info/after", std::to_string(missingExp));
    frame.find("detail/info/exp/Gauge/bar")->setSize(bar);
}

void showOwn(const Object& frame, const CSaveEquip& piece) {
    const CData& data = *CData::I();
    // If no grown stats are found, the stat texts stay as they are.
    if (const auto grown = data.getEquipDataWithStatus(&piece)) showStats(frame, *grown);
    // Read back from the bar, because showGrowth replaces both dimensions and only the width
    // depends on progress.
    const float height = frame.find("detail/info/exp/Gauge/bar")->size().y;
    showGrowth(frame,
        std::to_string(data.getEquipLevel(&piece)) + "/" + std::to_string(data.getEquipMaxLevel(&piece)),
        data.getEquipNeedExpNextLevel(&piece),
        {EQUIP_GAUGE_WIDTH * std::min(1.f, data.getEquipExpProgress(&piece)), height});
}

// As it is when the player gets one.
void showNew(const Object& frame, const CTEquip& equip) {
    // Unlike showOwn, this writes the level without its maximum and passes an empty size, so that
    // no experience bar is seen.
    const CData& data = *CData::I();
    showStats(frame, equip);
    const int level = data.getEquipLevel(0, &equip);
    showGrowth(frame, std::to_string(level), data.getEquipNeedExpNextLevel(&equip, level), {});
}

// Shows what the player's state says, before and after each request.
void showLock(const engine::Button& lock, const std::string& equipId) {
    // Looked up by id on each call instead of being kept, so the mark follows the current state.
    // An id that the player does not own switches the mark off.
    const auto piece = CSave::I()->getEquipData(equipId);
    parts::show(lock.object(), "on", piece && piece->locked);
}

// Asks for the opposite of the saved lock state. The mark is not switched here but when the answer
// comes, by reading the state again, so the number passed to the callback is not needed. For a
// piece that is no longer there, no request is sent.
void changeLock(engine::Ref<engine::Button> lock, const std::string& equipId) {
    const auto piece = CSave::I()->getEquipData(equipId);
    if (!piece) return;
    // The dialog may be closed by then.
    const auto changed = [lock, equipId](int) {
        if (lock) showLock(*lock, equipId);
    };
    CNetwork::I()->ChangeEquipLock(
        equipId, !piece->locked, underLoading(CNetwork::Done(engine::nobody, changed)));
}

} // namespace

// An unknown id opens nothing, and okCallback is not called then.
void CSceneManager::showItemDetailDialog(const Text& itemId, onDialogCallback okCallback) {
    const CTItem* const item = CData::I()->GetItemData(itemId);
    if (!item) return;
    // The function that fills the frame captures locals by reference, so it must run before
    // openDialog returns.
    openDialog(ItemDetailDialogTemplate, ITEM_DETAIL, [&](Object& frame, int id) {
        parts::write(frame, "Title", CMSG::T("ITEM_DETAIL_TITLE"));
        parts::write(frame, "name/text", item->name);
        parts::write(frame, "base/detail", item->description);
        // The empty text clears the line for an item without a time limit.
        parts::write(frame, "limit",
            item->isLimited ? "使用期限　" + Vel::formatDate(item->LimitedTime, "yyyy/MM/dd HH:mm") + "　まで"
                            : "");
        parts::setPicture(frame, "base/icon", CResource::I()->getItemIcon(itemId, CResource::normal));
        // The name has to be the one that hideItemDetailDialog passes to closeDialog.
        onClose(frame, "OK", id, ITEM_DETAIL, okCallback);
    });
}

void CSceneManager::hideItemDetailDialog(int Id, Hidden hideCallback) {
    closeDialog(Id, ITEM_DETAIL, hideCallback);
}

// equiptId names the kind of equipment and must be known, or nothing opens. equipId names the
// player's own piece and may match none: the dialog then shows the kind as new, without the lock
// button.
void CSceneManager::showEquipDetailDialog(const Text& equiptId, const Text& equipId, Hidden closeCallback) {
    const CTEquip* const equip = CData::I()->getEquipData(equiptId);
    if (!equip) return;
    openDialog(EquipDetailDialogTemplate, EQUIP_DETAIL, [&](Object& frame, int id) {
        showKind(frame, *equip);
        showSkill(frame, CData::I()->getSkillData(equip->skill));
        const auto piece = CSave::I()->getEquipData(equipId);
        parts::show(frame, "detail/favorite", piece != nullptr);
        if (piece) {
            showOwn(frame, *piece);
            auto* const lock = frame.find("detail/favorite")->get<engine::Button>();
            showLock(*lock, equipId);
            // Runs long after this function has returned, so the button and the id are captured by
            // copy, unlike in the function around it.
            lock->click.add(lock, [lock, equipId] { changeLock(lock, equipId); });
        } else {
            showNew(frame, *equip);
        }
        onPress(frame, "close", [this, id, closeCallback] { hideEquipDetailDialog(id, closeCallback); });
    });
}

void CSceneManager::hideEquipDetailDialog(int Id, Hidden hideCallback) {
    closeDialog(Id, EQUIP_DETAIL, hideCallback);
}
