/*
 * Presents the results of a draw as icons in a dialog and, where the gacha allows it, offers the
 * same kind of draw again. The dialog is filled before it is activated, and its icons then pop up
 * one after another. The redraw key yields the gacha's ID, which the redraw button and the web
 * pages use later. Closing removes the dialog and then runs the caller's callback, on which the
 * gacha screen relies to go on.
 */
#include "gacha/CGachaResult.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/Unit.h"
#include "engine/ui/Button.h"
#include "gacha/CGachaCheckUnit.h"
#include "gacha/CGachaManager.h"
#include "gacha/DrawButton.h"
#include "gacha/DrawnThing.h"
#include "gacha/GachaOffer.h"
#include "net/CResource.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/Panel.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

#include <set>

using engine::Object;

namespace {

constexpr Panel RESULT{"gacha/result", Panel::MODAL};

engine::Ref<CGachaResult> shownResult;

// The kind of draw that brings so many again; none when the gacha has none.
std::optional<GACHA_TYPE> kindOfDraw(const std::string& gachaId, int count) {
    const auto draws = CData::I()->getGachaData(gachaId);
    const auto has = [&](GACHA_TYPE type) {
        const auto* rows = draws.find(type);
        return rows && !rows->empty();
    };
    // The count picks the kind only if the gacha has rows for it. Any other count, or a 1 or 10
    // without rows, falls through to the draw of five.
    if (count == 1 && has(GACHA_TYPE::SINGLE)) return GACHA_TYPE::SINGLE;
    if (count == 10 && has(GACHA_TYPE::MULTIPLE10)) return GACHA_TYPE::MULTIPLE10;
    if (has(GACHA_TYPE::MULTIPLE5)) return GACHA_TYPE::MULTIPLE5;
    return {};
}

} // namespace

void ShowGachaResultDialog(const std::vector<CTGachaResult>& gotList, const std::string& redrawKey,
    engine::Callback<void()> closed) {
    Object* const dialog = RESULT();
    // Whoever waits for the closing must go on even if no dialog could be made.
    if (!dialog) return closed();
    shownResult = dialog->get<CGachaResult>();
    shownResult->SetGachaResult(gotList, redrawKey, std::move(closed));
    dialog->setActive(true);
}

void HideGachaResultDialog() {
    if (shownResult) COverlayManager::I()->DestroyTemplate(&shownResult->object());
}

void CGachaResult::SetGachaResult(const std::vector<CTGachaResult>& gotList, const std::string& redrawKey,
    engine::Callback<void()> callback) {
    // The key "12_3" gives "12". Without an underscore find returns npos, and substr then takes
    // the whole key.
    gachaId = redrawKey.substr(0, redrawKey.find('_'));
    m_callback = std::move(callback);

    showIcons(gotList);
    const CTGachaInfo* const gacha = CData::I()->getGachaInfo(gachaId);
    parts::show(object(), "info", gacha && gacha->stepup);
    if (gacha && !CSave::I()->isInTutorial()) showRedraw(int(gotList.size()));
}

void CGachaResult::showIcons(const std::vector<CTGachaResult>& gotList) {
    Object* const results = object().find("Results");
    std::set<std::string> announced; // names of new units
    size_t slot = 0;
    for (const CTGachaResult& drawn : gotList) {
        // Results beyond the last place are left out.
        if (slot == iconPos.size()) break;
        Object* const icon = gachaResultIcon.make(results, placeOf(slot, gotList.size()));
        // A result that can't be shown gives up its icon but not its slot, so the next one moves
        // up and no hole remains.
        if (!fillIcon(*icon, drawn)) {
            icon->destroy();
            continue;
        }
        parts::write(*icon, "name", nameOf(drawn));
        if (gotList.size() == 1) icon->setScale({SINGLE_SCALE, SINGLE_SCALE, 1});
        const CTCharacter* const unit = unitIn(drawn);
        if (unit && unit->rarity2 == "SSR") {
            highlight(*icon);
            // When a new unit was drawn twice, only its first icon is marked: the second insert of
            // the same name reports false. A unit that isn't new never enters the set.
            parts::show(*icon, "isNew", drawn.isNew && announced.insert(unit->name).second);
        }
        // Comes last because it shrinks the icon to zero. The scale for a single result has to be
        // set by then, and highlight copies it for the light.
        popUp(*icon, slot++);
    }
}

engine::Vec3 CGachaResult::placeOf(size_t slot, size_t count) {
    // The total picks the layout, not the slot, so the icons of one draw share the same set of
    // places.
    if (count == 1) return SINGLE_PLACE;
    return count <= FIVE_PLACES.size() ? FIVE_PLACES[slot] : iconPos[slot];
}

bool CGachaResult::fillIcon(Object& icon, const CTGachaResult& drawn) {
    CResource& pictures = *CResource::I();
    auto& image = *icon.get<engine::Image>();
    auto& tapped = icon.get<engine::Button>()->click;
    const std::string& id = drawn.contentId;
    switch (drawn.type) {
    case DRAWN_UNIT: {
        const CTCharacter* const unit = unitIn(drawn);
        // False tells showIcons to destroy the icon, here for a unit that the data doesn't know.
        if (!unit) return false;
        image.sprite = pictures.getCharaIconSpriteAsync(unit->id, &image);
        auto* const details = icon.get<CGachaCheckUnit>();
        details->setData(unit, 1);
        tapped.add(details, [details] { details->Select(); });
        return true;
    }
    case DRAWN_EQUIPMENT:
        if (!CData::I()->getEquipData(id)) return false;
        image.sprite = pictures.getEquipIconSprite(id, CResource::normal);
        // The ID is captured as a copy, because the tap comes long after the list of results may
        // be gone.
        tapped.add(this, [id] { CSceneManager::I()->showEquipDetailDialog(id, ""); });
        return true;
    case DRAWN_ITEM:
        image.sprite = pictures.getItemIcon(id, CResource::normal);
        tapped.add(this, [id] { CSceneManager::I()->showItemDetailDialog(id); });
        return true;
    default: return false;
    }
}

// Slowly turning light, below all icons.
void CGachaResult::highlight(const Object& icon) {
    // The light is a sibling of the icon, not its child, so it can lie below the other icons too
    // and doesn't shrink when the icon starts from zero.
    Object* const light = SSREffect.make(icon.parent(), icon.position());
    light->setScale(icon.scale());
    light->setSiblingIndex(0);
    runAction(Vel::Repeat::create(Vel::RotateBy::create(light, 360, 24)));
}

void CGachaResult::popUp(Object& icon, size_t slot) {
    constexpr float loadingLeaves = 0.4f;
    const engine::Vec3 size = icon.scale();
    icon.setScale({0, 0, 1});
    auto* const button = icon.get<engine::Button>();
    button->setEnabled(false); // it would take the size at which it is tapped for its own
    // Slot 0 starts after 0.4 seconds and slot 9 after 0.94, so ten icons stand complete at about
    // 1.19 seconds.
    runAction(Vel::Sequence::create({Vel::Wait::create(loadingLeaves + 0.06f * float(slot)),
        Vel::ScaleTo::create(&icon, size, 0.25f, Vel::Ease::BACK_OUT),
        Vel::Callback::create(button, [button] { button->setEnabled(true); })}));
}

void CGachaResult::showRedraw(int drawn) {
    const auto type = kindOfDraw(gachaId, drawn);
    const CTGachaData* const first = type ? CData::I()->getGachaData(gachaId, *type, 0) : nullptr;
    // The first row tells how this kind of draw is paid and whether it brings a card; neither a
    // draw for an item nor one with a card is offered again.
    if (!first || first->currencyType == GACHA_CURRENCY_TYPE::ITEM || first->scratchId != "0") return;
    // The offer is for the step that is due now, which may differ from the first row checked
    // above.
    const auto offer = offerOf(gachaId, *type);
    if (!offer) return; // the table lacks the step that is due
    object().find("Btn2")->get<DrawButton>()->setDraw(gachaId, *type);

    const bool hasMerit = *type != GACHA_TYPE::MULTIPLE5 && !offer->draw->description.empty();
    parts::show(object(), "merit", hasMerit);
    parts::write(object(), "merit/GachaPeriod", offer->draw->description);
}

void CGachaResult::CloseSelf() {
    // Copied before hiding, because the dialog that owns m_callback is being destroyed and the
    // call comes after that.
    const engine::Callback<void()> closed = m_callback;
    HideGachaResultDialog();
    closed();
}
void CGachaResult::ShowGachaDetail() {
    CGachaManager::I()->ShowDetail(gachaId);
}
void CGachaResult::ShowGachaRate() {
    CGachaManager::I()->ShowEmissionRate(gachaId);
}
